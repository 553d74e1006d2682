import { compressVideoForUpload } from '~/common/publish'
import { lastMember } from '~/common/lastMember'
import { hasMemberSession } from '~/common/memberSession'
import { failureText } from '~/common/records'
import type { KindName } from '~/config/kinds'
import {
  getUploadUrl,
  uploadPublishImage,
  uploadPublishVideo,
  uploadWithoutLogin,
  type StoredFile,
} from '~/data/uploads'
import { platform } from '~/platform/current'
import { logger } from '~/platform/log'
import type { PickedFile } from '~/platform/media'
import { t } from '~/texts/translate'

/** Whatever is smaller holds no pictures. */
const MIN_UPLOAD_VIDEO_BYTES = 16_384

export interface PickedVideo extends PickedFile {
  /** Shot for this post. */
  recordedVideo?: boolean
}

const uploadText = (name: string) => t(`publish.form.upload.${name}`)
const wait = (ms: number) => new Promise((done) => setTimeout(done, ms))

/** What a member reads about a failed upload. */
export function normalizeUploadErrorMessage(failure: unknown, fallback = uploadText('statusFail')) {
  const message = failureText(failure, 'message').trim()
  const isEmptyFile = /empty|zero|tmp_name|temporary|空文件|禁止上传空|비여|비어|빈 파일|파일크기/i
  if (isEmptyFile.test(message)) return uploadText('videoInvalid')
  return /^(upload failed|fail|失败|)$/i.test(message) ? fallback : message
}

/** A film that has just been shot may still be on its way into its file. */
async function assertUploadableVideoFile(path: string, { size = 0, recordedVideo }: PickedVideo) {
  const [tries, pause] = recordedVideo ? [8, 220] : [2, 120]
  for (let attempt = 1; ; attempt++) {
    const info = await platform()
      .media.fileInfo(path)
      .catch(() => undefined)
    if (info && info.size >= MIN_UPLOAD_VIDEO_BYTES) return
    if (attempt < tries) await wait(pause)
    else if (info && (recordedVideo || size < MIN_UPLOAD_VIDEO_BYTES)) {
      throw new Error(uploadText('videoInvalid'))
    } else return
  }
}

/** Where nobody is logged in, files go to a place of their own, if there is one. */
async function uploadAsGuest(path: string): Promise<StoredFile> {
  // A member whose login has just ended is no guest: the post would come out without the photo.
  if (lastMember() || !getUploadUrl()) throw new Error(t('mine.mallLoginRequired'))
  await uploadWithoutLogin(path)
  return { fileId: '', url: '', posterId: '', posterUrl: '' }
}

export const uploadPhoto = (kind: KindName, path: string): Promise<StoredFile> =>
  hasMemberSession() ? uploadPublishImage(kind, path) : uploadAsGuest(path)

async function uploadPoster(kind: KindName, path: string): Promise<Partial<StoredFile>> {
  if (!path) return {}
  try {
    const { fileId, url } = await uploadPublishImage(kind, path)
    return { posterId: fileId, posterUrl: url }
  } catch (failure) {
    logger.warn('[publish] video poster upload failed', failure)
    return {}
  }
}

export interface VideoUpload {
  kind: KindName
  video: PickedVideo
  poster: Promise<string>
  shrinks: boolean
}

/** Answers also with the file that went up. */
export async function uploadVideo({ kind, video, poster, shrinks }: VideoUpload) {
  const picked = video.tempFilePath
  if (!hasMemberSession()) return { ...(await uploadAsGuest(picked)), path: picked }
  await assertUploadableVideoFile(picked, video)
  const path = shrinks ? await compressVideoForUpload(picked) : picked
  if (path !== picked) await assertUploadableVideoFile(path, video)
  const stored = await uploadPublishVideo(kind, path, {
    originalName: video.name,
    fileSize: video.size,
    fileExt: /\.([a-z\d]{2,5})$/i.exec(path)?.[1],
  })
  return { ...stored, ...(stored.posterId ? {} : await uploadPoster(kind, await poster)), path }
}
