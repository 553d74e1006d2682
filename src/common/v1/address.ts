import { canonicalServiceHost, defaultApiBase, serviceDomain } from '~/config/hosts'
import { readStoredText } from '~/platform/store'

/** Testers can store another backend for their device here. The app itself never writes it. */
const BASE_OVERRIDE = 'V1_API_BASE'

const withoutSlashes = (text: string): string => text.replace(/\/+$/, '')

/**
 * The address of a backend, as calls need it. Whatever stands on the service's own domain means its
 * one backend; any other address gets the path "/v1".
 */
export function normalizeApiBase(address: string): string {
  const base = withoutSlashes(address.replace(/[?#].*$/s, ''))
  if (!base) return defaultApiBase()
  const [, scheme = 'https', host = ''] = /^(https?):\/\/([^/]*)/i.exec(base) ?? []
  const name = host.toLowerCase().replace(/:\d*$/, '')
  if (name === serviceDomain || name.endsWith(`.${serviceDomain}`)) {
    return `${scheme.toLowerCase()}://${canonicalServiceHost}/v1`
  }
  const path = base.replace(/\/index\.php$/i, '').replace(/\/api\/v1$/i, '/v1')
  return /\/v1$/i.test(path) ? path : `${path}/v1`
}

export const getApiBase = (): string =>
  normalizeApiBase(readStoredText(BASE_OVERRIDE) || defaultApiBase())

/** The addresses to ask: the second one only where the first gives no reply that can be read. */
export const apiBaseList = (): string[] => [
  ...new Set([getApiBase(), normalizeApiBase(defaultApiBase())]),
]

function encodePathSegment(name: string): string {
  const pieces = name.split('/').map((piece) => piece.trim())
  return pieces.filter(Boolean).map(encodeURIComponent).join('/') || 'index'
}

export type QueryFields = Readonly<Record<string, unknown>>

export function buildV1Url(
  base: string,
  controller: string,
  action: string,
  query: QueryFields = {},
): string {
  const root = withoutSlashes(normalizeApiBase(base))
  const url = `${root}/${encodePathSegment(controller)}/${encodePathSegment(action)}`
  const fields = Object.entries(query)
    .filter(([, value]) => value != null && value !== '')
    .map(([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(String(value))}`)
  return fields.length ? `${url}?${fields.join('&')}` : url
}
