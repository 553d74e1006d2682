/*
 * Sends pictures and videos to the backend and reports how the stored file is named there. A
 * post's kind chooses the endpoint through lookup tables, the file's details are turned into form
 * fields and options, and the reply is reduced to one shape for all kinds. A reply that names no
 * file is turned into a rejection. Guests take a separate path, which goes straight to a plain
 * upload address and checks only the status.
 */
import { v1Upload, type UploadOptions, type UploadReply } from '~/common/upload'
import { appConfig } from '~/config/hosts'
import type { KindName } from '~/config/kinds'
import { platform } from '~/platform/current'
import { readStoredText } from '~/platform/store'
import { numberIn, textIn } from './values'

/** What a form knows of the file that it sends. */
export interface UploadMeta {
  fileExt?: string
  uploadFileExt?: string
  ext?: string
  fileName?: string
  uploadFileName?: string
  /** The file's name on the phone. */
  originalName?: string
  uploadOriginalName?: string
  sourceName?: string
  /** In bytes. */
  fileSize?: number
  size?: number
  videoSize?: number
}

/**
 * Each value is text, as in a form, and a detail that is unknown is left out instead of being sent
 * empty.
 */
export interface UploadFields {
  upload_file_ext?: string
  upload_file_name?: string
  upload_original_name?: string
  upload_file_size?: string
}

/** The form fields that describe a video, with the upload options that go with them. */
export function buildUploadFormData(meta: UploadMeta = {}): {
  formData: UploadFields
  options: { fileExt: string; fileName: string }
} {
  // Trimmed first, so that a dot after a space is still found; '.MP4' ends as 'mp4'.
  const fileExt = textIn(meta, 'fileExt', 'uploadFileExt', 'ext')
    .trim()
    .replace(/^\./, '')
    .toLowerCase()
  // A given name wins. Otherwise one is made from the clock and the extension, like
  // upload_1700000000000.mp4, and without an extension the name stays empty.
  const fileName =
    textIn(meta, 'fileName', 'uploadFileName').trim() ||
    (fileExt && `upload_${Date.now()}.${fileExt}`)
  const originalName = textIn(meta, 'originalName', 'uploadOriginalName', 'sourceName').trim()
  const fileSize = numberIn(meta, 'fileSize', 'size', 'videoSize')
  // Spreading an empty string or false adds no key, which is how unknown details drop out of the
  // form. The options keep both keys, empty if need be.
  return {
    formData: {
      ...(fileExt && { upload_file_ext: fileExt }),
      ...(fileName && { upload_file_name: fileName }),
      ...(originalName && { upload_original_name: originalName }),
      ...(fileSize > 0 && { upload_file_size: String(fileSize) }),
    },
    options: { fileExt, fileName },
  }
}

/**
 * Takes the extension and name as given, without trimming or lower case, and does not look at
 * `ext`. Videos pass their already normalised options through here.
 */
const buildUploadOptions = (meta: UploadMeta = {}): UploadOptions => ({
  withAuth: true,
  fileField: 'file',
  fileExt: textIn(meta, 'fileExt', 'uploadFileExt'),
  fileName: textIn(meta, 'fileName', 'uploadFileName'),
})

type UploadFile = (path: string, meta?: UploadMeta) => Promise<UploadReply>

/**
 * Fixes the endpoint and returns the upload function, so the tables below can hold ready functions
 * with one signature.
 */
const uploadTo =
  (controller: string, action: string): UploadFile =>
  (path, meta) =>
    v1Upload(controller, action, path, {}, buildUploadOptions(meta))

export const uploadPensionImage = uploadTo('member_pension', 'image_upload')
export const uploadCommunityImage = uploadTo('member_community_hub', 'image_upload')
const uploadAgricultureImage = uploadTo('member_agriculture', 'image_upload')
const uploadUsedImage = uploadTo('member_personal_store', 'image_upload')
const uploadNeighborhoodImage = uploadTo('member_neighborhood_hub', 'image_upload')

/**
 * The full record type makes the compiler ask for an entry whenever a kind is added. Several kinds
 * share an endpoint: cars and flats go where used things go.
 */
const imageUploads: Readonly<Record<KindName, UploadFile>> = {
  usedThing: uploadUsedImage,
  car: uploadUsedImage,
  flat: uploadUsedImage,
  restaurant: uploadPensionImage,
  produce: uploadAgricultureImage,
  lesson: uploadTo('member_lesson', 'image_upload'),
  lifePost: uploadTo('member_neighborhood_hub', 'life_image_upload'),
  article: uploadCommunityImage,
  cafe: uploadCommunityImage,
  business: uploadNeighborhoodImage,
  meeting: uploadNeighborhoodImage,
}

/**
 * The details travel twice, as form fields beside the file and as upload options. Both come from
 * one `buildUploadFormData` call, so a name made from the clock is the same in both.
 */
const videoUpload =
  (controller: string, action = 'video_upload'): UploadFile =>
  (path, meta) => {
    const { formData, options } = buildUploadFormData(meta)
    return v1Upload(controller, action, path, { ...formData }, { ...buildUploadOptions(options) })
  }

/** Other kinds show pictures alone. */
const videoUploads: Readonly<Partial<Record<KindName, UploadFile>>> = {
  restaurant: videoUpload('member_pension'),
  produce: videoUpload('member_agriculture'),
  lesson: videoUpload('member_lesson'),
  lifePost: videoUpload('member_neighborhood_hub', 'life_video_upload'),
}
/**
 * Takes the videos of each kind that has no entry in the table above.
 */
const uploadUsedVideo = videoUpload('member_personal_store')

/** A file as the backend keeps it. */
export interface StoredFile {
  /** What a post names it by; lessons take paths. */
  fileId: string
  /** Empty when the server gave none. */
  url: string
  /**
   * For videos only; a picture upload leaves both poster fields empty.
   */
  posterId: string
  posterUrl: string
}

/**
 * One shared instance for a reply without a file name and for a failed guest upload, so a caller
 * cannot tell the two apart by it.
 */
const nothingStored = new Error('')

function toStoredFile(stored: StoredFile): StoredFile {
  // A post would come out without it.
  if (!stored.fileId) throw nothingStored
  return stored
}

/** A picture for a post of this kind. Rejects also when the reply names no file. */
export async function uploadPublishImage(
  kind: KindName,
  path: string,
  meta?: UploadMeta,
): Promise<StoredFile> {
  const { data } = await imageUploads[kind](path, meta)
  // Lessons are posted with a path, other kinds with a name or id, so the lists must not be
  // merged: a lesson would then get a name where a path is needed.
  const names =
    kind === 'lesson' ? ['image_path', 'file_path'] : ['image_name', 'file_id', 'file_name', 'name']
  return toStoredFile({
    fileId: textIn(data, ...names),
    url: textIn(data, 'image_url', 'file_url', 'file_insert', 'thumb_url'),
    posterId: '',
    posterUrl: '',
  })
}

export async function uploadPublishVideo(
  kind: KindName,
  path: string,
  meta?: UploadMeta,
): Promise<StoredFile> {
  const { data } = await (videoUploads[kind] ?? uploadUsedVideo)(path, meta)
  // Outside lessons a path is accepted as well, but it is listed after `video_name`.
  const names =
    kind === 'lesson'
      ? ['video_path', 'file_path']
      : ['video_name', 'video_path', 'file_id', 'file_path', 'file_name']
  return toStoredFile({
    fileId: textIn(data, ...names),
    url: textIn(data, 'video_url', 'file_url'),
    posterId: textIn(data, 'poster_name', 'image_name'),
    posterUrl: textIn(data, 'poster_url', 'image_url'),
  })
}

/** Where guests leave their files, but no member whose login has ended; empty for nowhere. */
export const getUploadUrl = (): string => readStoredText('UPLOAD_URL') || appConfig.uploadUrl

export async function uploadWithoutLogin(path: string): Promise<void> {
  const reply = await platform().http.upload({ url: getUploadUrl(), filePath: path, name: 'file' })
  // Statuses from 200 to 299 pass; the body is not read, so nothing is known of where the file
  // lies.
  if (reply.statusCode < 200 || reply.statusCode > 299) throw nothingStored
}
