import { reactive } from 'vue'
import { platform } from '~/platform/current'

const isAddress = (reference: string): boolean =>
  /^(?:(?:https?|file|wxfile|alipay):|blob:|data:image\/|\/|_doc\/|_www\/|static\/)/i.test(
    reference,
  )

/**
 * Addresses of pictures that may be stored files: `urlOf(reference)` in a template is empty until the
 * chat module has told it. Each file is asked for once, also when there is no answer.
 */
export function useFileUrls() {
  const known = reactive(new Map<string, string>())
  const asked = new Set<string>()

  async function resolve(file: string) {
    asked.add(file)
    const url = await platform()
      .chat.fileUrl?.(file)
      .catch(() => '')
    known.set(file, url ?? '')
  }

  return (reference: string): string => {
    if (!reference || reference === platform().chat.defaultAvatar) return ''
    if (isAddress(reference)) return reference
    if (!asked.has(reference)) void resolve(reference)
    return known.get(reference) ?? ''
  }
}
