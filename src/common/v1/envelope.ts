import { getCurrentLocale } from '~/texts/locale'
import { getApiKey } from '../memberSession'

export type Params = Readonly<Record<string, unknown>>

/** The caller's fields with those that every request carries. Its own language and key win. */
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
