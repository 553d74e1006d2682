import { platform } from '~/platform/current'
import { goneText, localizeErrorMessage } from '~/texts/errors'
import { t } from '~/texts/translate'
import { isLostCall } from '../accountBridge'
import { hasKitLogin, lastSyncError } from '../memberSession'
import { asRecord, failureText } from '../records'

/** The failure of a backend call. Its message is meant for members. */
export class ApiError extends Error {
  /** The backend answered and refused. */
  declare isApiError?: boolean
  /** Only a login helps. */
  declare isAuthRequired?: boolean
  /** There was no reply, and yet it is certain that nothing was done. */
  declare isUndone?: boolean
  /** The reply was no JSON object. */
  declare isParseError?: boolean
  /** The account login stands, but the backend gave no key for it. */
  declare isQmAuthSyncError?: boolean
  /** The backend's whole reply. */
  declare payload?: unknown
  declare requestUrl?: string
  declare statusCode?: number
  declare responseData?: unknown
  declare responseSnippet?: string
  declare originalError?: unknown
  /** Set as for a picker that was closed, when the member need not hear of the failure. */
  declare errMsg?: string

  constructor(message: string, details: ApiErrorDetails = {}) {
    super(message)
    this.name = 'ApiError'
    Object.assign(this, details)
  }
}

export type ApiErrorDetails = Partial<Omit<ApiError, keyof Error>>

/** Whether the backend answered, but nobody can tell what: the call may have worked all the same. */
export const isInvalidResponseError = (failure: unknown): boolean =>
  Boolean(asRecord(failure).isParseError) ||
  /invalid api response/i.test(failureText(failure, 'message'))

/** The start of a body on one line, for the log. */
export function makeResponseSnippet(body: unknown): string {
  if (body == null) return ''
  let text: string | undefined
  try {
    text = typeof body === 'string' ? body : JSON.stringify(body)
  } catch {
    // What can't be written as JSON is shown in its plain text form.
  }
  return (text ?? String(body)).replace(/\s+/g, ' ').trim().slice(0, 300)
}

/** Any failure as an `ApiError`; one that is an `ApiError` already keeps its flags. */
export function makeRequestError(
  failure: unknown,
  requestUrl = '',
  details: ApiErrorDetails = {},
): ApiError {
  const message = failureText(failure, 'errMsg', 'message') || 'Network request failed'
  const known = failure instanceof ApiError ? { ...failure } : {}
  return new ApiError(localizeErrorMessage(message), {
    ...known,
    ...details,
    requestUrl,
    originalError: failure,
  })
}

export function makeAuthRequiredError(payload?: unknown, requestUrl = ''): ApiError {
  const message = t('mall.detail.loginRequiredBuy')
  return new ApiError(message, {
    isApiError: true,
    isAuthRequired: true,
    payload: payload ?? { login: -1, data: { error: message } },
    requestUrl,
  })
}

/**
 * Asked for a thing that is gone, some backends refuse, others answer with an empty record: that counts
 * as a refusal, too. `told` is what a thing has; one of it is enough.
 */
export function unlessGone<Answer>(answer: Answer, ...told: unknown[]): Answer {
  if (told.some(Boolean)) return answer
  throw new ApiError(goneText(), { isApiError: true })
}

/** Why a member call has no key: nobody is logged in, or the session sync has failed. */
export function makeMissingKeyError(): ApiError {
  const failure = lastSyncError()
  if (!hasKitLogin() || !failure) return makeAuthRequiredError()
  // If the account service didn't answer, logging in again wouldn't help.
  const why = isLostCall(failure) ? { isUndone: true } : { isQmAuthSyncError: true }
  return makeRequestError(failure, '', why)
}

/** Whether a reply says that the member's key is missing or no longer good. */
export function isAuthLikePayload(body: unknown): boolean {
  const { login, data, error, message } = asRecord(body)
  if (Number(login) === -1) return true
  return /토큰|token|expired/i.test(String(asRecord(data).error || error || message || ''))
}

/** Whether the member has to log in again. Anything else is a message to show. */
export function isAuthError(failure: unknown): boolean {
  const { isAuthRequired, isQmAuthSyncError, payload } = asRecord(failure)
  if (isAuthRequired || isQmAuthSyncError || isAuthLikePayload(payload)) return true
  const text = failureText(failure, 'message', 'errMsg')
  return (
    /token|session|토큰|세션|인증키|로그인|登录|会话|凭证/i.test(text) ||
    text.toLowerCase().includes(platform().account.marks.errorPrefix)
  )
}

/**
 * Whether nobody can know if it was done, as no answer came, or none that can be read. False where
 * the member has logged out meanwhile.
 */
export const isUnanswered = (failure: unknown): boolean =>
  failure instanceof ApiError &&
  !failure.isApiError &&
  !failure.isUndone &&
  !failure.errMsg &&
  !isAuthError(failure)
