/*
 * Keeps the media list of a post form and carries each entry from the picker through its upload.
 * The pickers and the recorded film all end in `add`, which puts new entries in the list and
 * starts `send` for each; `send` writes the outcome back by id. Changes made here go through
 * `change`, so that `items`, which is read here, and `model`, which belongs to the caller, stay
 * alike. Films upload at once, photos wait in one queue.
 */
import { shallowReactive, shallowRef, watch, type Ref } from 'vue'
import { followLastMember } from '~/common/lastMember'
import { isCancelError } from '~/common/publish'
import { memberGone } from '~/common/v1/asMember'
import { events, notes, type RecordedVideo } from '~/config/signals'
import { isVideoUrl } from '~/data/media'
import { pickedItem, previewOf, type PublishMediaItem } from '~/data/publishMedia'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import type { MediaSource, PickedFile } from '~/platform/media'
import { onEvent, onPageShow, useAfterRender, usePage } from '~/platform/page'
import { takeNote } from '~/platform/store'
import { publishText } from '~/texts/publishText'
import type { MediaRules } from './mediaRules'
import {
  normalizeUploadErrorMessage,
  uploadPhoto,
  uploadVideo,
  type PickedVideo,
} from './uploadMedia'

const MAX_SECONDS = 30
const isVideo = ({ fileType, tempFilePath }: PickedFile): boolean =>
  fileType ? fileType === 'video' : isVideoUrl(tempFilePath)

/** The photos and the film of a post: picked, sent, shown, taken away. */
export function usePublishMedia(model: Ref<readonly PublishMediaItem[]>, rules: MediaRules) {
  const page = usePage()
  const { media } = platform()
  const text = (name: string) => publishText(rules.kind, `form.upload.${name}`)

  // The model of a component answers with a new value only after the next drawing. Uploads that end
  // together would undo each other.
  const items = shallowRef(model.value)
  // Runs at once, so an upload that ends right after an outside change builds on the new list and
  // not on the old one.
  watch(model, (value) => (items.value = value), { flush: 'sync' })
  function change(next: readonly PublishMediaItem[]) {
    items.value = next
    model.value = next
  }

  const free = () => rules.max - items.value.length
  const hasVideo = () => items.value.some(({ type }) => type === 'video')

  /** Items that were removed meanwhile stay away. */
  const update = (id: string, changes: (item: PublishMediaItem) => Partial<PublishMediaItem>) =>
    change(items.value.map((item) => (item.id === id ? { ...item, ...changes(item) } : item)))

  // The poster appears on the item as soon as it is made, while the same promise goes to the
  // upload, so the film is asked for it only once per upload.
  function fetchPoster(item: PublishMediaItem): Promise<string> {
    if (item.posterUrl) return Promise.resolve(item.posterUrl)
    const poster = media.videoPoster(item.url)
    void poster.then((posterUrl) => update(item.id, () => ({ posterUrl })))
    return poster
  }

  async function send(item: PublishMediaItem, video: PickedVideo, isStillHere: () => boolean) {
    // A photo may have been taken away, or its form left, before its turn came.
    if (page.closed || !items.value.some(({ id }) => id === item.id)) return
    const { kind } = rules
    const shrinks = Boolean(rules.shrinksAll || video.recordedVideo)
    try {
      // Thrown inside the `try`, so the item is marked `fail` like one whose upload broke off, and
      // the queue goes on.
      if (!isStillHere()) throw memberGone()
      const stored =
        item.type === 'image'
          ? { ...(await uploadPhoto(kind, item.url)), path: item.url }
          : await uploadVideo({ kind, video, poster: fetchPoster(item), shrinks })
      update(item.id, () => ({
        uploadStatus: 'done',
        url: stored.path,
        serverFileId: stored.fileId,
        serverFileUrl: stored.url,
        serverPosterFileId: stored.posterId,
        serverPosterUrl: stored.posterUrl,
      }))
    } catch (failure) {
      // The failure ends here. If `send` rejected, `photos` would stay rejected and no later photo
      // would start.
      update(item.id, () => ({ uploadStatus: 'fail' }))
      if (!rules.isQuiet && !page.closed && !isCancelError(failure)) {
        toast(normalizeUploadErrorMessage(failure))
      }
    }
  }

  /** On a weak line nine photos that went up together would all run out of time. */
  let photos: Promise<unknown> = Promise.resolve()

  function add(files: readonly PickedVideo[]) {
    // Files beyond the free places are dropped without a word: with `max` 9 and 8 items, three
    // files give one.
    const added = files.slice(0, Math.max(0, free())).map((file) => ({
      file,
      item: pickedItem(
        isVideo(file) ? 'video' : 'image',
        file.tempFilePath,
        file.thumbTempFilePath,
      ),
    }))
    // Must come before the uploads: `send` gives up at once on an item whose id isn't in the list.
    change([...items.value, ...added.map(({ item }) => item)])
    const isStillHere = followLastMember()
    for (const { item, file } of added) {
      const upload = () => send(item, file, isStillHere)
      if (item.type === 'video') void upload()
      else photos = photos.then(upload)
    }
  }

  function handleMixedMediaSelection(files: readonly PickedFile[]) {
    const videos = files.filter(isVideo)
    // With no film yet and two places free, photo A, film V, photo B and film W give A and V,
    // added as V, A unless `keepsOrder` is set. W goes beyond the one film and brings the toast.
    const film = hasVideo() ? undefined : videos[0]
    const taken = files.filter((file) => file === film || !isVideo(file)).slice(0, free())
    const isFilm = (file: PickedFile) => file === film
    add(
      rules.keepsOrder
        ? taken
        : [...taken.filter(isFilm), ...taken.filter((file) => !isFilm(file))],
    )
    if (videos.length > Number(Boolean(film)) && !rules.isQuiet) toast(text('videoLimit'))
  }

  // A cancelled picker ends in silence. What follows another failure is up to the caller: a toast
  // for photos and films, but for the mixed picker the sheet that asks for one of the two.
  async function pick(open: () => Promise<void>, failed: () => unknown) {
    try {
      await open()
    } catch (failure) {
      if (!isCancelError(failure)) await failed()
    }
  }

  async function pickImage(source: MediaSource) {
    if (free() <= 0) return
    await pick(
      async () => {
        const options = { count: free(), sources: [source], compressed: false }
        const paths = await media.pickImages(options)
        add(paths.map((tempFilePath) => ({ tempFilePath, fileType: 'image' })))
      },
      () => toast(text('selectPhotoFailed')),
    )
  }

  async function pickVideo(source: MediaSource) {
    if (hasVideo()) return toast(text('videoLimit'))
    if (free() <= 0) return
    await pick(
      async () => {
        const options = { sources: [source], maxSeconds: MAX_SECONDS, compressed: false }
        const video = await media.pickVideo(options)
        add([{ ...video, fileType: 'video', recordedVideo: source === 'camera' }])
      },
      () => toast(text('selectVideoFailed')),
    )
  }

  async function choose(...ways: readonly (readonly [name: string, open: () => Promise<void>])[]) {
    const index = await platform().feedback.actionSheet(ways.map(([name]) => text(name)))
    await ways[index]?.[1]()
  }
  const fromAlbum = ['selectPhoto', () => pickImage('album')] as const

  async function openAlbumPicker() {
    if (free() <= 0) return toast(text('maxReached'))
    const chooseKind = () => choose(fromAlbum, ['selectVideo', () => pickVideo('album')])
    if (!media.pickMedia) return chooseKind()
    const options = { count: free(), maxSeconds: MAX_SECONDS }
    await pick(
      async () => handleMixedMediaSelection((await media.pickMedia?.(options)) ?? []),
      chooseKind,
    )
  }

  const takePhotoFromCamera = () => pickImage('camera')

  /** Photos that this browser can't draw, such as an iPhone's. The server makes a JPEG of them. */
  const undrawn = shallowReactive(new Set<string>())
  const pictureOf = (item: PublishMediaItem): string =>
    (undrawn.has(item.id) && item.serverFileUrl) || previewOf(item)

  // The viewer gets photos only, so the place is counted among them: behind a film, the second
  // photo is 1, not 2. `indexOf` compares objects, so hand in the item of the current list, not a
  // copy.
  function onMediaTap(item: PublishMediaItem) {
    if (item.type === 'video') return toast(text('videoSelected'))
    const photos = items.value.filter(({ type }) => type === 'image')
    media.viewImages(photos.map(pictureOf), photos.indexOf(item))
  }

  // The same film can arrive by the event, on page show and after rendering. Its path stops a
  // repeat, which would otherwise replace the film and upload it again.
  let lastRecordedVideoPath = ''

  /** From the page that records films: it replaces the one that is there. */
  function applyRecordedVideo({ path, ...video }: RecordedVideo) {
    if (path === lastRecordedVideoPath) return
    lastRecordedVideoPath = path
    // The old film goes first, so its place counts as free: with `max` 9, eight photos and a film
    // leave room for the new one.
    change(items.value.filter(({ type }) => type !== 'video'))
    if (free() <= 0) return toast(text('maxReached'))
    add([{ ...video, tempFilePath: path, fileType: 'video', recordedVideo: true }])
  }

  function takeRecordedVideo() {
    const video = takeNote(notes.videoRecorded)
    if (video) applyRecordedVideo(video)
  }

  if (rules.hasVideo) {
    onEvent(events.videoRecorded, applyRecordedVideo)
    onPageShow(takeRecordedVideo)
    useAfterRender()(takeRecordedVideo)
  }

  return {
    items,
    openAlbumPicker,
    takePhotoFromCamera,
    recordVideo: () => pickVideo('camera'),
    handleMediaAddTap: () =>
      rules.hasVideo ? openAlbumPicker() : choose(fromAlbum, ['takePhoto', takePhotoFromCamera]),
    onMediaTap,
    pictureOf,
    onBroken: ({ id, type }: PublishMediaItem) => type === 'image' && undrawn.add(id),
    // An upload under way isn't stopped; its result finds no item with that id and alters none.
    removeMedia: (id: string) => change(items.value.filter((item) => item.id !== id)),
  }
}
