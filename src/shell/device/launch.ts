import type { LaunchOptions } from '~/platform/device'
import { splitQuery } from '../address'

/** What the app was opened with: the address's own query, and that of the page behind its "#". */
export function readLaunchOptions({
  search,
  hash,
}: Pick<Location, 'search' | 'hash'>): LaunchOptions {
  const [, inHash = ''] = hash.split(/\?(.*)/s)
  return { query: { ...splitQuery(inHash), ...splitQuery(search.slice(1)) } }
}

const invitation = /([?&])(?:invite_code|code|ref|click_id|invite_click_id|channel|scene)=[^&#]*/g

export const withoutInvitation = (address: string): string =>
  address
    .replace(invitation, '$1')
    .replace(/([?&])&+/g, '$1')
    .replace(/[?&](?=#|$)/g, '')

/** An invitation that the app has taken down doesn't come again with every reload. */
export function forgetInvitation() {
  const address = withoutInvitation(window.location.href)
  if (address === window.location.href) return
  const state = history.state as { url?: string } | null
  const kept = state?.url ? { ...state, url: withoutInvitation(state.url) } : state
  history.replaceState(kept, '', address)
}
