import { platform } from '~/platform/current'
import type { HttpReply, HttpRequest } from '~/platform/http'
import { logger } from '~/platform/log'
import { isLostCall } from './accountBridge'
import { clearBackendSession, ensureApiKey, getApiKey, lastSyncError } from './memberSession'
import { apiBaseList, buildV1Url, type QueryFields } from './v1/address'
import { asMember } from './v1/asMember'
import { tryBases } from './v1/bases'
import { buildRequestEnvelope, type Params } from './v1/envelope'
import { ApiError, isAuthLikePayload, makeMissingKeyError, makeRequestError } from './v1/errors'
import { parseV1Response, type ApiReply } from './v1/reply'

export { getApiBase } from './v1/address'
export {
  ApiError,
  isAuthError,
  isInvalidResponseError,
  isUnanswered,
  unlessGone,
} from './v1/errors'
export type { ApiReply } from './v1/reply'

export interface RequestOptions {
  /** GET unless it says "POST", in any case. */
  httpMethod?: string
  /** The call acts for the member: it needs the backend's key, and gets a new one once. */
  withAuth?: boolean
  /** Fields of the address, beside those of the call. */
  query?: QueryFields
  timeout?: number
  headers?: Readonly<Record<string, string>>
}

async function send(request: HttpRequest, tag: string): Promise<ApiReply> {
  let reply: HttpReply
  try {
    reply = await platform().http.request(request)
  } catch (failure) {
    const error = makeRequestError(failure, request.url)
    logger.error(`[${tag}:fail]`, request.url, error)
    throw error
  }
  try {
    return parseV1Response(reply)
  } catch (failure) {
    if (!(failure instanceof ApiError && failure.isApiError)) {
      throw makeRequestError(failure, request.url)
    }
    failure.requestUrl = request.url
    throw failure
  }
}

/** Whether the backend has refused a call for the key that came with it. */
export const isKeyRefused = (error: unknown): boolean =>
  error instanceof ApiError && Boolean(error.isApiError) && isAuthLikePayload(error.payload)

/** Sends with the member's key; where that is refused, once more with a new one. */
export const withMemberKey = <Reply>(attempt: (key: string) => Promise<Reply>): Promise<Reply> =>
  asMember(async (key, isStillHere) => {
    try {
      return await attempt(key)
    } catch (error) {
      if (!isKeyRefused(error) || !isStillHere()) throw error
      // Another call may have brought a new one meanwhile.
      const renewed = await ensureApiKey({ force: getApiKey() === key })
      if (renewed) return attempt(renewed)
      if (isLostCall(lastSyncError())) throw makeMissingKeyError()
      if (isStillHere()) clearBackendSession()
      throw error
    }
  })

/** Sends what `compose` makes of a base and a key. */
function call(
  tag: string,
  withAuth: boolean,
  compose: (base: string, key: string) => HttpRequest,
): Promise<ApiReply> {
  const bases = apiBaseList()
  const attempt = (key: string) => tryBases(bases, (base) => send(compose(base, key), tag))
  return withAuth ? withMemberKey(attempt) : attempt('')
}

/** Calls a backend action: a GET, or a POST with form fields. Rejects with an `ApiError`. */
export function v1Request(
  controller: string,
  action: string,
  params: Params = {},
  options: RequestOptions = {},
): Promise<ApiReply> {
  const { withAuth = false, query, timeout = 15000 } = options
  const method = options.httpMethod?.toUpperCase() === 'POST' ? 'POST' : 'GET'
  const headers: Record<string, string> = { ...options.headers }
  if (method === 'POST' && !headers['Content-Type'] && !headers['content-type']) {
    headers['Content-Type'] = 'application/x-www-form-urlencoded'
  }
  return call('v1Request', withAuth, (base, key) => {
    const data = buildRequestEnvelope(params, withAuth, key)
    return {
      url: buildV1Url(base, controller, action, query),
      method,
      headers: withAuth ? { ...headers, token: String(data.key) } : headers,
      data,
      timeout,
    }
  })
}

/** Calls a backend action with a JSON body. Rejects with an `ApiError`. */
export function v1PostJson(
  controller: string,
  action: string,
  params: Params = {},
  options: Omit<RequestOptions, 'httpMethod' | 'query'> = {},
): Promise<ApiReply> {
  const { withAuth = false, timeout = 15000 } = options
  const headers = { 'Content-Type': 'application/json', ...options.headers }
  return call('v1PostJson', withAuth, (base, key) => ({
    url: buildV1Url(base, controller, action),
    method: 'POST',
    headers: key ? { ...headers, token: key } : headers,
    data: JSON.stringify({ ra: 1, params, ...(key && { key }) }),
    timeout,
  }))
}
