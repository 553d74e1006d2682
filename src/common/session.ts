import type { CurrentUser } from '~/platform/account'
import { platform } from '~/platform/current'
import { readStored, readStoredText, removeStored, writeStored } from '~/platform/store'
import { asRecord, failureText, isRecord, type LooseRecord } from './records'

/** The backend's own key comes first; the others were written by older versions. */
const API_KEYS = ['V1_API_KEY', 'V1_KEY', 'API_KEY', 'MOBILE_KEY', 'key', 'token'] as const
const MEMBER_INFO = 'V1_MEMBER_INFO'
/** The account login for which the backend issued its key. */
const KEY_BOUND_TO = 'V1_SESSION_UNI_ID_TOKEN'
const OLDER_MEMBER_INFO = 'member_info'

/** The account bridge's whole answer: the backend key and, beside it, the member's record. */
export type MemberInfo = LooseRecord

export function getApiKey(): string {
  for (const name of API_KEYS) {
    const key = readStoredText(name)
    if (key) return key
  }
  return ''
}

export function readStoredMemberInfo(): MemberInfo | undefined {
  const info = readStored(MEMBER_INFO)
  return isRecord(info) ? info : undefined
}

/** Empty while nobody is logged in. */
export const readMemberInfo = (): MemberInfo => readStoredMemberInfo() ?? {}

/** The account service's record of its user; empty while nobody is logged in. */
export function readKitUser(): LooseRecord {
  const { user, olderUsers } = platform().account.keys
  return asRecord([user, ...olderUsers].map(readStored).find(isRecord))
}

/** Below this a time counts as seconds. */
const FIRST_MILLIS = 1e11

export function normalizeExpiryMillis(value: unknown): number {
  const expiry = Number(value) || 0
  return expiry < FIRST_MILLIS ? expiry * 1000 : expiry
}

/** The account login, unless its time has passed. One without an expiry stays good. */
export function readValidKitToken(): string {
  const { keys } = platform().account
  const expiry = normalizeExpiryMillis(readStored(keys.expiry))
  return expiry && expiry <= Date.now() ? '' : readStoredText(keys.token)
}

export function readCurrentUser(): CurrentUser | undefined {
  try {
    return platform().account.currentUser()
  } catch {
    return undefined
  }
}

export function hasKitLogin(): boolean {
  if (readValidKitToken()) return true
  const user = readCurrentUser()
  return Boolean(user?.uid) && normalizeExpiryMillis(user?.tokenExpired) > Date.now()
}

/** Whether somebody is logged in as far as pages can tell without asking the backend. */
export const hasMemberSession = (): boolean => Boolean(getApiKey()) || hasKitLogin()

/** Whether member calls can be made at once. */
export const isBackendSessionReady = (): boolean => Boolean(getApiKey())

/** Whether the key belongs to the present login. A key outlives the login that brought it. */
export function keyBoundToKitToken(): boolean {
  const token = readValidKitToken()
  return !token || readStoredText(KEY_BOUND_TO) === token
}

export function storeBackendSession(key: string, info: MemberInfo) {
  writeStored(API_KEYS[0], key)
  writeStored(MEMBER_INFO, info)
  const token = readValidKitToken()
  if (token) writeStored(KEY_BOUND_TO, token)
}

export function clearBackendSession() {
  removeStored(MEMBER_INFO, KEY_BOUND_TO, ...API_KEYS)
}

export function clearAllSessions() {
  clearBackendSession()
  const { account } = platform()
  const { token, expiry, user, olderUsers } = account.keys
  removeStored(token, expiry, user, ...olderUsers, OLDER_MEMBER_INFO)
  writeStored(expiry, 0)
  try {
    account.forgetUser?.()
  } catch {
    // The stored login is gone already.
  }
}

const sessionWords =
  /token|session|login|auth|expired|invalid|not\s*found|not\s*exist|不存在|登录|会话|凭证|用户|회원|로그인|세션|토큰|인증/i

export function isAuthSessionError(failure: unknown): boolean {
  const text = failureText(failure, 'message', 'errMsg', 'errCode', 'code')
  return (
    sessionWords.test(text) || text.toLowerCase().includes(platform().account.marks.errorPrefix)
  )
}

let pendingLoginPassword = ''

/** Kept in memory alone, for the one sync that follows a login. */
export function setPendingLoginPassword(password: string) {
  pendingLoginPassword = password
}

export function takePendingLoginPassword(): string {
  const password = pendingLoginPassword
  pendingLoginPassword = ''
  return password
}
