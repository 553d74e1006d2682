import { hasMemberSession } from '~/common/memberSession'
import { buildV1Url, getApiBase } from '~/common/v1/address'
import { ApiError, makeRequestError } from '~/common/v1/errors'
import { isKeyRefused, v1Request, withMemberKey, type ApiReply } from '~/common/v1Api'
import { platform } from '~/platform/current'
import type { HttpReply, HttpRequest } from '~/platform/http'
import { logger } from '~/platform/log'
import { localizeErrorMessage } from '~/texts/errors'
import { getCurrentLocale } from '~/texts/locale'
import { wordsOf } from '~/texts/words'
import { hasOwnKey, isRecord, textIn, toNumber, type LooseRecord } from '../values'
import { forgetSellerKey, readSellerKey } from './seller/session'

const TIMEOUT = 15_000

const word = wordsOf({
  // It names no login: pages would take it for the member's, and ask for that one.
  sellerLeft: ['卖家账号已退出，请重新进入', '판매자 계정에서 로그아웃됐어요. 다시 들어가 주세요'],
})

const withLocale = (fields?: LooseRecord): LooseRecord => {
  const locale = getCurrentLocale()
  return { locale, lang: locale, ...fields }
}

export interface MallRequestOptions {
  /** A form post; a GET otherwise. */
  post?: boolean
  /** The call acts for the member. */
  auth?: boolean
  /** Fields of the address, beside those of the call. */
  query?: LooseRecord
}

/** The shop's usual road to the backend. */
export const requestMallApi = (
  controller: string,
  action: string,
  params: LooseRecord = {},
  { post, auth, query }: MallRequestOptions = {},
): Promise<ApiReply> =>
  v1Request(controller, action, params, {
    httpMethod: post ? 'POST' : 'GET',
    withAuth: auth,
    query: withLocale(query),
  })

/** Reads a reply that didn't pass the request client. A plain object has no envelope around it. */
function unwrapMallResponse(body: unknown, allowPlainObject = false): ApiReply {
  if (isRecord(body) && hasOwnKey(body, 'code')) {
    if (toNumber(body.code, NaN) !== 0) {
      throw new ApiError(localizeErrorMessage(textIn(body.data, 'error') || 'API error'), {
        isApiError: true,
        payload: body,
      })
    }
    return { data: body.data, hasmore: body.hasmore, pageTotal: body.page_total, raw: body }
  }
  if (isRecord(body) && allowPlainObject) {
    return { data: body, hasmore: undefined, pageTotal: undefined, raw: body }
  }
  throw new ApiError('Invalid API response', { isParseError: true })
}

interface DirectOptions {
  headers?: Readonly<Record<string, string>>
  timeout?: number
  /** Takes an answer without envelope as the data. */
  allowPlainObject?: boolean
}

/** One call to the first base alone. */
async function requestDirectly(
  request: HttpRequest,
  { timeout = TIMEOUT, allowPlainObject }: DirectOptions,
): Promise<ApiReply> {
  let reply: HttpReply
  try {
    reply = await platform().http.request({ ...request, timeout })
  } catch (failure) {
    const error = makeRequestError(failure, request.url)
    logger.error('[mallApi:directRequest:fail]', request.url, error)
    throw error
  }
  try {
    return unwrapMallResponse(reply.data, allowPlainObject)
  } catch (failure) {
    throw makeRequestError(failure, request.url, { responseData: reply.data ?? null })
  }
}

/** The seller centre has sessions of its own: calls carry the seller's key, else the member's. */
export async function requestSellerApi(
  controller: string,
  action: string,
  params: LooseRecord = {},
  options: MallRequestOptions & DirectOptions = {},
): Promise<ApiReply> {
  const { post, auth, query, headers } = options
  const form = { 'Content-Type': 'application/x-www-form-urlencoded' }
  const send = (key: string) => {
    const request: HttpRequest = {
      url: buildV1Url(getApiBase(), controller, action, query),
      method: post ? 'POST' : 'GET',
      headers: { ...(post && form), ...headers },
      data: { ra: 1, ...params, ...(key && { key }) },
    }
    return requestDirectly(request, options)
  }

  if (!auth || params.key) return send('')
  const sellerKey = readSellerKey()
  try {
    return await (sellerKey || !hasMemberSession() ? send(sellerKey) : withMemberKey(send))
  } catch (failure) {
    if (!isKeyRefused(failure)) throw failure
    if (sellerKey) {
      // Only the seller can get a new one.
      forgetSellerKey(sellerKey)
      throw new ApiError(word('sellerLeft'), { isApiError: true })
    }
    if (hasMemberSession()) throw failure
    // The backend's words ask the owner for a merchant's login, but their own has ended.
    throw new ApiError(localizeErrorMessage('token expired'), { isApiError: true })
  }
}

/** Asks the root of the API, where some deployments serve the shop's home. */
export async function requestMallRoot(
  params: LooseRecord = {},
  options: DirectOptions & { httpMethod?: string } = {},
): Promise<ApiReply> {
  const request: HttpRequest = {
    url: `${getApiBase()}/`,
    method: options.httpMethod?.toUpperCase() === 'POST' ? 'POST' : 'GET',
    headers: { ...options.headers },
    data: withLocale(params),
  }
  return requestDirectly(request, options)
}
