import type { CloudMethod } from '~/platform/cloud'
import { platform } from '~/platform/current'
import { clearInviteAttribution, getInviteAttribution } from './invite'
import { asRecord, failureText } from './records'
import {
  clearAllSessions,
  clearBackendSession,
  isAuthSessionError,
  readCurrentUser,
  storeBackendSession,
  type MemberInfo,
} from './session'

const BRIDGE = 'qm-auth-co'

export const SYNC_FAILED = 'quilmar sync failed'
export const KEY_MISSING = 'quilmar key required'

/** Some refusals come as an answer: they carry an error and no key. */
function assertSyncResult(answer: unknown) {
  const { key, errCode, errMsg } = asRecord(answer)
  if (key || !(errCode || errMsg)) return
  throw new Error(failureText(answer, 'errMsg', 'message', 'errCode') || SYNC_FAILED)
}

function isInviteCodeError(failure: unknown): boolean {
  const text = failureText(failure, 'message', 'errMsg', 'errCode', 'code').toLowerCase()
  const { invalidInviteCode } = platform().account.marks
  return ['invalid invite', 'invite code', '邀请码', invalidInviteCode.toLowerCase()].some((mark) =>
    text.includes(mark),
  )
}

async function requestSession(
  syncSession: CloudMethod,
  fields: Record<string, unknown>,
): Promise<MemberInfo> {
  const ask = async (request: Record<string, unknown>) => {
    const answer = await syncSession(request)
    assertSyncResult(answer)
    return asRecord(answer)
  }

  const invite = getInviteAttribution()
  try {
    return await ask({ ...invite, ...fields })
  } catch (failure) {
    const invited = Boolean(invite.invite_code || invite.invite_click_id)
    if (!invited || !isInviteCodeError(failure)) throw failure
    clearInviteAttribution()
    return ask(fields)
  }
}

/**
 * Turns the account login into a backend session and keeps it. An answer without a key changes
 * nothing. What comes back after somebody else has logged in touches nobody's session.
 */
export async function openBackendSession(
  fields: Record<string, unknown> = {},
): Promise<MemberInfo> {
  const syncSession = platform().cloud.cloudObject?.(BRIDGE).syncSession
  if (!syncSession) throw new Error(`${BRIDGE} unavailable`)
  const uid = readCurrentUser()?.uid
  const sameLogin = () => readCurrentUser()?.uid === uid
  try {
    const info = await requestSession(syncSession, fields)
    if (!sameLogin()) throw new Error(SYNC_FAILED)
    if (info.key) storeBackendSession(String(info.key), info)
    return info
  } catch (failure) {
    if (!sameLogin()) throw failure
    if (isAuthSessionError(failure)) clearAllSessions()
    else clearBackendSession()
    throw failure
  }
}
