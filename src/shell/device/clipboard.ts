import type { Clipboard } from '~/platform/clipboard'
import type { PlatformFailure } from '~/platform/http'

export const browserClipboard: Clipboard = {
  writeClipboard: async (text) => navigator.clipboard.writeText(text),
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
    if (/^https?:\/\//i.test(address)) window.open(address, '_blank', 'noopener')
  },
}
