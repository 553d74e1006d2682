import { wordsOf } from '~/texts/words'
import { contentOf } from '../markup'
import type { Params } from './envelope'

export type UploadKind = 'image' | 'video' | 'file'

export interface UploadFileOptions {
  /** "image" or "video". Without it, the name of the action decides. */
  uploadType?: string
  fileExt?: string
  uploadFileExt?: string
  fileName?: string
  uploadFileName?: string
}

/** The kind of file that the backend expects for an action. */
export function uploadKindOf(controller: string, action: string): UploadKind {
  const names = `${controller}:${action}`
  if (/video/i.test(names)) return 'video'
  return /image|photo|avatar/i.test(names) ? 'image' : 'file'
}

export function uploadKind(controller: string, action: string, wanted = ''): UploadKind {
  const kind = wanted.trim().toLowerCase()
  return kind === 'image' || kind === 'video' ? kind : uploadKindOf(controller, action)
}

function extensionOf(filePath: string, given: unknown): string {
  const cleaned = String(given ?? '').replace(/[^a-z\d]/gi, '')
  const [path = ''] = filePath.split(/[?#]/)
  return (cleaned || /\.([a-z\d]{2,5})$/i.exec(path)?.[1] || '').toLowerCase()
}

/** The backend uses these fields to name pictures and videos. Other files are sent without them. */
export function fileFields(
  kind: UploadKind,
  filePath: string,
  params: Params,
  options: UploadFileOptions,
): Record<string, unknown> {
  const given = options.fileExt || options.uploadFileExt || params.upload_file_ext
  const extension = extensionOf(filePath, given)
  if (kind === 'file' || !extension) return {}
  const name = params.upload_file_name || options.fileName || options.uploadFileName
  return {
    upload_file_ext: params.upload_file_ext || extension,
    upload_file_name: name || `upload_${Date.now()}.${extension}`,
  }
}

const tooLarge = wordsOf({
  video: ['上传视频过大，请缩短视频时长后重试', '영상이 너무 커요. 길이를 줄여 다시 올려 주세요'],
  image: ['上传图片过大，请压缩图片后重试', '사진이 너무 커요. 용량을 줄여 다시 올려 주세요'],
  file: ['上传文件过大，请压缩后重试', '파일이 너무 커요. 용량을 줄여 다시 올려 주세요'],
})

/** Why a server refused the upload, read from its error page. */
export function uploadStatusMessage(status: number, body: string, kind: UploadKind): string {
  if (status === 413) return tooLarge(kind)
  const text = body.replace(/<[^<>]*>/g, ' ').replace(/\s+/g, ' ')
  const told = [contentOf(body, 'title'), contentOf(body, 'h1'), text]
  return told.map((each) => each?.trim()).find(Boolean) ?? 'Upload failed'
}
