import { getCurrentLocale } from '~/texts/locale'
import { getApiKey } from '../memberSession'

export type Params = Readonly<Record<string, unknown>>

/** The caller's fields, which may name a language and a key, and those that every request carries. */
export function buildRequestEnvelope(
  params: Params,
  withAuth: boolean,
  attemptKey = '',
): Record<string, unknown> {
  const envelope: Record<string, unknown> = {
    ...params,
    ra: 1,
    locale: params.locale || getCurrentLocale(),
    lang: params.lang || getCurrentLocale(),
  }
  const key = params.key || attemptKey || getApiKey()
  if (withAuth && key) envelope.key = key
  return envelope
}
