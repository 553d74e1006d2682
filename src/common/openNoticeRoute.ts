import { isTabPage } from '~/config/pages'
import { platform } from '~/platform/current'

/** Opens what a notice leads to, be it a page or a tab. What can't be opened leaves the member here. */
export async function openNoticeRoute(route: string) {
  if (!route) return
  const { router } = platform()
  const open = () => router.openPage(route)
  await (isTabPage(route.replace(/^\//, '')) ? router.switchTab(route) : open())
    .catch(open)
    .catch(() => {})
}
