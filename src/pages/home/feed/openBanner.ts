/*
 * Turns a tap on a home banner into a move. The action type picks between an item, a search handed
 * back to the caller, and an address, which goes to a web page, a tab or an ordinary page by its
 * form. What fails on the way ends as a logged warning.
 */
import { openWebPage } from '~/common/webPage'
import { isTabPage } from '~/config/pages'
import type { UsedHomeBanner } from '~/data/usedGoods/home'
import { openUsedItemDetail } from '~/data/visits'
import { platform } from '~/platform/current'
import { logger } from '~/platform/log'

async function openLink(address: string, title: string) {
  const { router } = platform()
  // The tab check gets the address without its first character, so '/pages/home/index' is looked
  // up as 'pages/home/index'. An address of none of the three forms opens nothing.
  if (/^https?:\/\//i.test(address)) await openWebPage(address, title)
  else if (isTabPage(address.slice(1))) await router.switchTab(address)
  else if (address.startsWith('/pages/')) await router.openPage(address)
}

/** A banner leads to an item, a search on this screen, another page or a web page. */
export async function openUsedHomeBanner(
  { actionType, actionData: data, title }: UsedHomeBanner,
  search: (word: string) => void,
) {
  if (!data) return
  try {
    switch (actionType) {
      case 'items':
      case 'goods':
      case 'item':
        // Text that isn't a number becomes NaN and fails the comparison, just as 0 does.
        if (Number(data) > 0) await openUsedItemDetail({ id: data, routeType: 'used' })
        break
      case 'keyword':
      case 'search':
        search(data)
        break
      case 'url':
      case 'link':
        await openLink(data, title)
    }
  } catch (failure) {
    logger.warn('[home] A banner leads nowhere', failure)
  }
}
