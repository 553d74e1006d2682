import type { Clipboard } from '~/platform/clipboard'
import type { PlatformFailure } from '~/platform/http'
import { holdTaps } from '../feedback/notices'

/**
 * The way for pages that are given no clipboard, as over plain http, or may not use it, as in web views
 * and frames: the browser copies what is selected.
 */
function copySelected(text: string) {
  const field = document.createElement('textarea')
  Object.assign(field, { value: text, readOnly: true })
  Object.assign(field.style, { position: 'fixed', opacity: '0', fontSize: '16px' })
  const before = document.activeElement
  // Behind an open dialog nothing can be selected.
  const place = before?.closest('dialog') ?? document.body
  place.append(field)
  field.select()
  const isCopied = document.execCommand('copy')
  field.remove()
  if (before instanceof HTMLElement) before.focus({ preventScroll: true })
  if (!isCopied) throw { errMsg: 'copy:fail' } satisfies PlatformFailure
}

export const browserClipboard: Clipboard = {
  async writeClipboard(text) {
    try {
      await navigator.clipboard.writeText(text)
    } catch {
      copySelected(text)
    }
  },
  readClipboard: async () => navigator.clipboard.readText(),
  async callPhone(number) {
    window.location.href = `tel:${number}`
  },
  async share({ href, title, summary, provider }) {
    // A browser reaches no app by its name.
    if (provider || !navigator.share) {
      throw { errMsg: 'share:fail not supported' } satisfies PlatformFailure
    }
    await navigator.share({ url: href, title, text: summary }).catch((failure: unknown) => {
      const left = failure instanceof Error && failure.name === 'AbortError'
      throw { errMsg: `share:fail ${left ? 'cancel' : String(failure)}` } satisfies PlatformFailure
    })
  },
  openLink(address) {
    if (!/^https?:\/\//i.test(address)) return
    window.open(address, '_blank', 'noopener')
    // A second tap would open it once more.
    holdTaps()
  },
}
