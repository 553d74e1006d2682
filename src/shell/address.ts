import { decodedText } from '~/common/text'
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

/** Whether a page stands behind "#", not a place within a text. */
export const namesPage = (hash: string): boolean => /^#(\/|%(25)*2f)/i.test(hash)

/**
 * Messengers encode the "#" of a link, or all of it, once or twice. What stands behind a plain "?" is
 * as we wrote it.
 */
function withPlainRoute(link: string, tries = 3): string {
  if (!tries || !/^[^?]*%(25)*(23|2f|3f)/i.test(link)) return link
  return withPlainRoute(link.replace(/^[^?]*/, decodedText), tries - 1)
}

/** Some encode each "&". An address inside a value keeps its own. */
const withPlainFields = (url: string): string =>
  url.replace(/(=[^&]*\?[^&]*)|&(amp;)+|%26(?=\w+=)/gi, (_, value?: string) => value ?? '&')

/**
 * Phones take what is written right behind a link for its end: "…?id=7，很好用". A number ends before a
 * sign that no id has, be it plain or encoded by the browser; what we have encoded belongs to the id.
 */
const withPlainIds = (url: string): string =>
  url.replace(/([?&]\w*id=\d+)[-_]*([^\w%&-]|%([89a-f]|2[027]|3[ce]|60))[^&]*/gi, '$1')

/** The page that the browser was sent to: behind "#", else as the path itself. */
export function addressOf(
  { hash, pathname, search }: Pick<Location, 'hash' | 'pathname' | 'search'>,
  base: string,
): string {
  const path = pathname.slice(pathname.startsWith(base) ? base.length : 0)
  if (!namesPage(hash) && /^\/?(index\.html)?$/.test(path)) return `/${entryRoute}`
  const link = withPlainRoute(namesPage(hash) ? hash : path + search)
  const url = withPlainIds(withPlainFields(link.replace(/^\/?#?\/*/, '/')))
  return readAddress(url).route ? url : `/${entryRoute}`
}
