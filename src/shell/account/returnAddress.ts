import { decodedText } from '~/common/text'
import { entryRoute, tabBar } from '~/config/app'
import { findPage } from '~/config/pages'
import type { RouteQuery, StackedPage } from '~/platform/router'
import { readAddress } from '../address'

export type Destination = { go: 'back' } | { go: 'tab' | 'page'; url: string }

const home: Destination = { go: 'tab', url: `/${entryRoute}` }

/** A page of somebody else, right behind the login, could ask for the password again. */
const neverFollows = (route: string) =>
  /^pages\/(account\/(login|register)|common\/webview\/webview)$/.test(route)

/** Things on sale learn these when they are loaded, and ask for the login with them. */
const learned = ['common_id', 'sale_scene']

/** Whether the page shows what the address asks for; it may have been opened with more. */
const holds = (page: RouteQuery, asked: RouteQuery): boolean =>
  Object.entries(asked).every(([name, value]) => {
    const own = page[name] ?? (learned.includes(name) ? value : '')
    return decodedText(own) === decodedText(value)
  })

/** Where a login leads. The address comes from outside: only pages of the app open. */
export function afterLogin(returnUrl: string, below: StackedPage | undefined): Destination {
  if (!returnUrl.trim()) return below && !neverFollows(below.route) ? { go: 'back' } : home
  const { url, route, query } = readAddress(returnUrl)
  if (!findPage(route) || neverFollows(route)) return home
  if (below?.route === route && holds(below.query, query)) return { go: 'back' }
  if (tabBar.items.some((item) => item.route === route)) return { go: 'tab', url: `/${route}` }
  return { go: 'page', url }
}

/** Pages that ask for a login on every show: going back to them would open it for ever. */
const insisting = ['pages/message/message', 'pages/message/list']

export const leadsBackToLogin = (below: StackedPage | undefined): boolean =>
  below !== undefined && insisting.includes(below.route)
