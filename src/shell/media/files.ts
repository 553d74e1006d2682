import type { Media } from '~/platform/media'

interface LocalFile {
  content: Blob
  address?: string
}

/** Picked files by a path of our own: it can travel through forms and drafts as plain text. */
const files = new Map<string, LocalFile>()

const endings: Readonly<Record<string, string>> = {
  'image/jpeg': 'jpg',
  'video/quicktime': 'mov',
  'video/x-matroska': 'mkv',
}

function endingOf(file: File): string {
  const named = /\.([a-z\d]{2,5})$/i.exec(file.name)?.[1]
  const ending = named ?? endings[file.type] ?? /\/([a-z\d]{2,5})$/.exec(file.type)?.[1]
  return ending?.toLowerCase() ?? 'bin'
}

export function keepFile(file: File): string {
  const name = file.name.replace(/\.[^.]*$/, '').replace(/[^\p{L}\p{N}_-]+/gu, '-')
  // The time keeps paths apart that outlive a reload in some draft.
  const id = `${Date.now().toString(36)}-${files.size + 1}`
  const path = `local/${id}/${name.slice(0, 60) || 'file'}.${endingOf(file)}`
  files.set(path, { content: file })
  return path
}

/** What the app itself has written. */
const saved = new Set<string>()

/** A page writes into no folder of the phone: the file lives as long as the app is open. */
export const saveFile: Media['saveFile'] = async (_folder, name, content) => {
  const path = keepFile(new File([content], name, { type: content.type }))
  saved.add(path)
  return path
}

export const savedFiles = async () => [...saved].map((filePath) => ({ filePath }))

export async function removeSavedFile(path: string) {
  const address = files.get(path)?.address
  if (address) URL.revokeObjectURL(address)
  files.delete(path)
  saved.delete(path)
}

export const localFile = (path: string): Blob | undefined => files.get(path)?.content

/** What an image or a video can show. Web addresses stay as they are. */
export function fileUrl(path: string): string {
  const file = files.get(path)
  if (!file) return path
  return (file.address ??= URL.createObjectURL(file.content))
}
