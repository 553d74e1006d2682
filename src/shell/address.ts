import { entryRoute } from '~/config/app'
import type { RouteQuery } from '~/platform/router'

/**
 * Cuts a query into its values as they stand. Pages decode them, once: an address inside a value keeps
 * its own "&", and a lone "%" harms nothing.
 */
export function splitQuery(text: string): RouteQuery {
  const fields = text.split('&').map((field): [string, string] => {
    const [name = '', ...value] = field.split('=')
    return [name, value.join('=')]
  })
  return Object.fromEntries(fields.filter(([name]) => name))
}

export interface Address {
  /** With a leading slash, otherwise as it was given. */
  url: string
  route: string
  query: RouteQuery
}

export function readAddress(text: string): Address {
  const url = `/${text.trim().replace(/^\/+/, '')}`
  const cut = url.indexOf('?')
  return {
    url,
    route: (cut < 0 ? url : url.slice(0, cut)).slice(1).replace(/\/+$/, ''),
    query: splitQuery(cut < 0 ? '' : url.slice(cut + 1)),
  }
}

/** The page that the browser was sent to: behind "#", else as the path itself. */
export function addressOf(
  { hash, pathname, search }: Pick<Location, 'hash' | 'pathname' | 'search'>,
  base: string,
): string {
  if (hash.startsWith('#/')) return hash.slice(1)
  const path = pathname.slice(pathname.startsWith(base) ? base.length : 0)
  return /^\/?(index\.html)?$/.test(path) ? `/${entryRoute}` : `/${path}${search}`
}
