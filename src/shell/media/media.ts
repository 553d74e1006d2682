/*
 * Implements the app's media calls with what a browser offers. Picked files go through keepFile,
 * which returns a path as plain text; the pages hold that path, and fileUrl or localFile turn it
 * back into something to show or measure. Photos may be shrunk on the way, films are opened unseen
 * for their length or a poster. The viewer is loaded when it is first needed.
 */
import { isVideoUrl } from '~/data/media'
import { toast } from '~/platform/feedback'
import type { PlatformFailure } from '~/platform/http'
import type { Media, PickedFile } from '~/platform/media'
import { t } from '~/texts/translate'
import { openDialog } from '../feedback/dialogs'
import { fileUrl, keepFile, localFile, removeSavedFile, savedFiles, saveFile } from './files'
import { frameOf, withFilm } from './film'
import { pickFiles } from './picker'
import { createRecorder } from './recorder'
import { shrinkPhoto } from './shrink'

async function view(addresses: readonly string[], start: number) {
  const { default: ImageViewer } = await import('./ImageViewer.vue')
  await openDialog(ImageViewer, { addresses: addresses.map(fileUrl), start }, undefined)
}

/** 0 when the browser can't tell. */
const durationOf = (path: string): Promise<number> =>
  withFilm(fileUrl(path), ({ duration }) =>
    Number.isFinite(duration) ? Math.round(duration * 1000) : 0,
  ).catch(() => 0)

/** Browsers don't know the type of every film: then its ending tells. */
const withType = (file: File): File =>
  !file.type && isVideoUrl(file.name) ? new File([file], file.name, { type: 'video/mp4' }) : file

async function describe(picked: File): Promise<PickedFile> {
  const file = withType(picked)
  // Has to come before durationOf, which finds the film by this path.
  const tempFilePath = keepFile(file)
  const isVideo = file.type.startsWith('video/')
  return {
    tempFilePath,
    fileType: isVideo ? 'video' : 'image',
    size: file.size,
    mimeType: file.type,
    name: file.name,
    ...(isVideo && { durationMs: await durationOf(tempFilePath) }),
  }
}

export const browserMedia: Media = {
  async pickImages({ count, sources = ['album', 'camera'], compressed = true }) {
    // The camera is asked for directly just when the album isn't among the sources. With both, the
    // default, it is false.
    const camera = !sources.includes('album')
    const picked = await pickFiles({ accept: 'image/*', multiple: count > 1, camera })
    // Browsers don't know how many may be picked.
    const photos = picked.slice(0, count)
    // Uncompressed photos keep their content as picked; shrinkPhoto is left out altogether.
    if (!compressed) return photos.map(keepFile)
    const small: File[] = []
    // One at a time: drawn, a photo takes ten times its room, and phones throw such pages away.
    for (const photo of photos) small.push(await shrinkPhoto(photo))
    return small.map(keepFile)
  },
  async pickVideo({ sources = ['album', 'camera'] }) {
    const camera = !sources.includes('album')
    const [film] = await pickFiles({ accept: 'video/*', multiple: false, camera })
    return describe(film)
  },
  async pickMedia({ count }) {
    const picked = await pickFiles({
      accept: 'image/*,video/*',
      multiple: count > 1,
      camera: false,
    })
    // The films are measured side by side, yet the result keeps the order in which they were
    // picked.
    return Promise.all(picked.map(describe))
  },
  viewImages(addresses, current) {
    // An address that isn't in the list gives -1, which becomes 0 below: the viewer opens at the
    // first picture.
    const start = typeof current === 'number' ? current : addresses.indexOf(current)
    view(addresses, Math.max(0, start)).catch(() => toast(t('common.failed')))
  },
  fileUrl,
  async fileInfo(path) {
    const file = localFile(path)
    if (!file) throw { errMsg: 'fileInfo:fail no such file' } satisfies PlatformFailure
    return { size: file.size }
  },
  async videoPoster(path) {
    // A film that can't be played and a canvas that yields no picture end alike: the page gets an
    // empty path instead of an error.
    const frame = await withFilm(fileUrl(path), frameOf).catch(() => null)
    return frame ? keepFile(new File([frame], 'poster.jpg', { type: frame.type })) : ''
  },
  saveFile,
  savedFiles,
  removeSavedFile,
  recorder: createRecorder,
}
