import { perPhone, platform } from '~/platform/current'
import { logger } from '~/platform/log'
import { readStored, readStoredText, removeStored, writeStored } from '~/platform/store'
import {
  isAuthSessionError,
  isLostCall,
  requestSession,
  sessionBridge,
  SYNC_FAILED,
} from './accountBridge'
import { forgetLastMember, lastMember, ownNotes } from './lastMember'
import { MEMBER_INFO, readCurrentUser, readStoredMemberInfo, type MemberInfo } from './member'
import { failureText } from './records'

// Two things make a session: the login at the account service, and the key that the backend gives
// for it. Pages ask `hasMemberSession`; member calls get their key by themselves.

/** The backend's own key comes first; the others were written by older versions. */
const API_KEYS = ['V1_API_KEY', 'V1_KEY', 'API_KEY', 'MOBILE_KEY', 'key', 'token'] as const
/** The account login for which the backend issued its key. */
const KEY_BOUND_TO = 'V1_SESSION_UNI_ID_TOKEN'
const OLDER_MEMBER_INFO = 'member_info'
const KEY_MISSING = 'quilmar key required'

export function getApiKey(): string {
  for (const name of API_KEYS) {
    const key = readStoredText(name)
    if (key) return key
  }
  return ''
}

/** Below this a time counts as seconds. */
const FIRST_MILLIS = 1e11

export function normalizeExpiryMillis(value: unknown): number {
  const expiry = Number(value) || 0
  return expiry < FIRST_MILLIS ? expiry * 1000 : expiry
}

/** The account login, unless its time has passed. One without an expiry stays good. */
function readValidKitToken(): string {
  const { keys } = platform().account
  const expiry = normalizeExpiryMillis(readStored(keys.expiry))
  return expiry && expiry <= Date.now() ? '' : readStoredText(keys.token)
}

export function hasKitLogin(): boolean {
  if (readValidKitToken()) return true
  const user = readCurrentUser()
  return Boolean(user?.uid) && normalizeExpiryMillis(user?.tokenExpired) > Date.now()
}

/** Whether somebody is logged in as far as pages can tell without asking the backend. */
export const hasMemberSession = (): boolean => getApiKey() !== '' || hasKitLogin()

/** Whoever was a member here hasn't logged out, but needs a new login. */
export const hasLoginEnded = (): boolean => !hasMemberSession() && lastMember() !== ''

/** Whether the key belongs to the present login. A key outlives the login that brought it. */
function keyBoundToKitToken(): boolean {
  const token = readValidKitToken()
  return !token || readStoredText(KEY_BOUND_TO) === token
}

function storeBackendSession(key: string, info: MemberInfo) {
  writeStored(API_KEYS[0], key)
  // Until its sync is through, the next login finds this record: it must tell whose it is.
  writeStored(MEMBER_INFO, { ...info, uni_uid: readCurrentUser()?.uid })
  const token = readValidKitToken()
  if (token) writeStored(KEY_BOUND_TO, token)
}

export function clearBackendSession() {
  removeStored(MEMBER_INFO, KEY_BOUND_TO, ...API_KEYS)
}

/** The login has ended, not the member: what they were about to do still waits for them. */
export function clearAllSessions() {
  clearBackendSession()
  const { account } = platform()
  const { token, expiry, user, olderUsers } = account.keys
  removeStored(token, expiry, user, ...olderUsers, OLDER_MEMBER_INFO, ...ownNotes)
  writeStored(expiry, 0)
  try {
    account.forgetUser?.()
  } catch {
    // The stored login is gone already.
  }
}

function endRefusedSession(failure: unknown) {
  const isLost = isLostCall(failure)
  // A bad line says nothing about the session, but the key may still be another member's.
  if (isLost && keyBoundToKitToken()) return
  if (!isLost && isAuthSessionError(failure)) clearAllSessions()
  else clearBackendSession()
}

const loginNow = () =>
  `${readStoredText(platform().account.keys.token)} ${readCurrentUser()?.uid ?? ''}`

/** All member calls wait for a session: they wait for it no longer than for any other answer. */
const PATIENCE = 15_000

const lateAnswer = () =>
  new Promise<never>((_answer, fail) => {
    setTimeout(() => fail({ errMsg: 'request:fail timeout' }), PATIENCE)
  })

/**
 * Turns the account login into a backend session and keeps it. An answer without a key changes
 * nothing. What comes back after somebody else has logged in touches nobody's session.
 */
async function requestBackendSession(fields: Record<string, unknown>): Promise<MemberInfo> {
  const syncSession = sessionBridge()
  const uid = readCurrentUser()?.uid
  const login = loginNow()
  try {
    const info = await Promise.race([requestSession(syncSession, fields), lateAnswer()])
    if (readCurrentUser()?.uid !== uid) throw new Error(SYNC_FAILED)
    if (info.key) storeBackendSession(String(info.key), info)
    return info
  } catch (failure) {
    // The refusal of an older login says nothing about the present one.
    if (loginNow() === login) endRefusedSession(failure)
    throw failure
  }
}

/** Sessions that are being asked for, each under its login. */
const underWay = perPhone(() => new Map<string, Promise<MemberInfo>>())

/**
 * One session for all who need one at the same time: a backend may let only the newest key count.
 * A password that waits goes out with a request of its own.
 */
function openBackendSession(password = ''): Promise<MemberInfo> {
  const sessions = underWay()
  const login = loginNow()
  const known = sessions.get(login)
  if (known && !password) return known

  const session = requestBackendSession(password ? { password } : {}).finally(() => {
    if (sessions.get(login) === session) sessions.delete(login)
  })
  sessions.set(login, session)
  return session
}

let syncError: unknown

/** Why the last call without a key got none; nothing after a success and without a login. */
export const lastSyncError = (): unknown => syncError

/** Answers the new key, or an empty text. Never rejects. */
async function syncBackendSession(): Promise<string> {
  if (!hasKitLogin()) {
    syncError = undefined
    return ''
  }
  try {
    const { key } = await openBackendSession()
    syncError = key ? undefined : new Error(KEY_MISSING)
    return String(key || '')
  } catch (failure) {
    syncError = failure
    logger.error(
      '[v1Api] session sync failed',
      failureText(failure, 'errMsg', 'message') || failure,
    )
    return ''
  }
}

/** The member's backend key, or an empty text when none can be had. Never rejects. */
export async function ensureApiKey(options: { force?: boolean } = {}): Promise<string> {
  const key = getApiKey()
  return key && !options.force && keyBoundToKitToken() ? key : syncBackendSession()
}

let pendingLoginPassword = ''

/** Kept in memory alone, for the one sync that follows a login. */
export function setPendingLoginPassword(password: string) {
  pendingLoginPassword = password
}

/** A logout takes along what the member was about to do. */
export function endMember() {
  clearAllSessions()
  forgetLastMember()
  pendingLoginPassword = ''
}

function takePendingLoginPassword(): string {
  const password = pendingLoginPassword
  pendingLoginPassword = ''
  return password
}

/**
 * Brings the backend session in line with the account login and answers the member's record.
 * Without a login the backend's refusal logs out: callers that mustn't do that ask `hasKitLogin`.
 */
export async function syncMemberSession(
  options: { force?: boolean } = {},
): Promise<MemberInfo | undefined> {
  const inLine = getApiKey() && readValidKitToken() && keyBoundToKitToken()
  if (inLine && !options.force) return readStoredMemberInfo()

  try {
    const info = await openBackendSession(takePendingLoginPassword())
    if (info.key) return info
    clearBackendSession()
    throw new Error(KEY_MISSING)
  } catch (failure) {
    logger.error('[qm-auth] syncSession failed', failure)
    if (failure instanceof Error) throw failure
    throw new Error(failureText(failure, 'message', 'errMsg') || SYNC_FAILED)
  }
}
