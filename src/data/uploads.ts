import { v1Upload, type UploadOptions, type UploadReply } from '~/common/upload'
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
  const fileExt = textIn(meta, 'fileExt', 'uploadFileExt', 'ext')
    .trim()
    .replace(/^\./, '')
    .toLowerCase()
  const fileName =
    textIn(meta, 'fileName', 'uploadFileName').trim() ||
    (fileExt && `upload_${Date.now()}.${fileExt}`)
  const originalName = textIn(meta, 'originalName', 'uploadOriginalName', 'sourceName').trim()
  const fileSize = numberIn(meta, 'fileSize', 'size', 'videoSize')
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

export const buildUploadOptions = (meta: UploadMeta = {}): UploadOptions => ({
  withAuth: true,
  fileField: 'file',
  fileExt: textIn(meta, 'fileExt', 'uploadFileExt'),
  fileName: textIn(meta, 'fileName', 'uploadFileName'),
})

export const uploadPensionImage = (path: string, meta?: UploadMeta): Promise<UploadReply> =>
  v1Upload('member_pension', 'image_upload', path, {}, buildUploadOptions(meta))

export const uploadCommunityImage = (path: string, meta?: UploadMeta): Promise<UploadReply> =>
  v1Upload('member_community_hub', 'image_upload', path, {}, buildUploadOptions(meta))

export const uploadAgricultureImage = (path: string): Promise<UploadReply> =>
  v1Upload('member_agriculture', 'image_upload', path, {}, { withAuth: true, fileField: 'file' })
