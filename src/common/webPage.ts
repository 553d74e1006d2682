import { platform } from '~/platform/current'
import { webPage } from './routes'

/** Shows a web address inside the app. Without a title the page finds one itself. */
export const openWebPage = (address: string, title = ''): Promise<void> =>
  platform().router.openPage(webPage(address, title))
