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
