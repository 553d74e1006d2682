import type { Clipboard } from '~/platform/clipboard'

export const browserClipboard: Clipboard = {
  writeClipboard: async (text) => navigator.clipboard.writeText(text),
  readClipboard: async () => navigator.clipboard.readText(),
  async callPhone(number) {
    window.location.href = `tel:${number}`
  },
}
