import { platform } from '~/platform/current'

/** Shows a web address inside the app. Without a title the page finds one itself. */
export const openWebPage = (address: string, title = ''): Promise<void> => {
  const query = `url=${encodeURIComponent(address)}&title=${encodeURIComponent(title)}`
  return platform().router.openPage(`/pages/common/webview/webview?${query}`)
}
