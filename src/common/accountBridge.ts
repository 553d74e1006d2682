import type { CloudMethod } from '~/platform/cloud'
import { platform } from '~/platform/current'
import { clearInviteAttribution, getInviteAttribution } from './invite'
import type { MemberInfo } from './member'
import { asRecord, failureText, firstFilledField, isRecord } from './records'

const BRIDGE = 'qm-auth-co'

export const SYNC_FAILED = 'quilmar sync failed'

/** Some refusals come as an answer: they carry an error and no key. */
function assertSyncResult(answer: unknown) {
  const { key, errCode, errMsg } = asRecord(answer)
  if (key || !(errCode || errMsg)) return
  throw new Error(failureText(answer, 'errMsg', 'message', 'errCode') || SYNC_FAILED)
}

const refusalText = (failure: unknown): string =>
  failureText(failure, 'message', 'errMsg', 'errCode', 'code')

function isInviteCodeError(failure: unknown): boolean {
  const text = refusalText(failure).toLowerCase()
  const { invalidInviteCode } = platform().account.marks
  return ['invalid invite', 'invite code', '邀请码', invalidInviteCode.toLowerCase()].some((mark) =>
    text.includes(mark),
  )
}

const sessionWords =
  /token|session|login|auth|expired|invalid|not\s*found|not\s*exist|不存在|登录|会话|凭证|用户|회원|로그인|세션|토큰|인증/i

/** Whether the bridge refused because the account login is no longer good. */
export function isAuthSessionError(failure: unknown): boolean {
  const text = refusalText(failure)
  return (
    sessionWords.test(text) || text.toLowerCase().includes(platform().account.marks.errorPrefix)
  )
}

/** Whether nobody has answered: all that the phone knows then is its own word for it. */
export const isLostCall = (failure: unknown): boolean =>
  isRecord(failure) &&
  !(failure instanceof Error) &&
  !firstFilledField(failure, ['errCode', 'code'])

/** Undefined where this phone's bridge has no such method. */
export const bridgeMethod = (name: string): CloudMethod | undefined =>
  platform().cloud.cloudObject?.(BRIDGE)[name]

export function sessionBridge(): CloudMethod {
  const syncSession = bridgeMethod('syncSession')
  if (!syncSession) throw new Error(`${BRIDGE} unavailable`)
  return syncSession
}

/** Asks for a backend session of the present account login. A refused invite code is dropped. */
export async function requestSession(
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
