import { logger } from '~/platform/log'
import { KEY_MISSING, openBackendSession, SYNC_FAILED } from './accountBridge'
import { failureText } from './records'
import {
  clearBackendSession,
  getApiKey,
  keyBoundToKitToken,
  readStoredMemberInfo,
  readValidKitToken,
  takePendingLoginPassword,
  type MemberInfo,
} from './session'

/**
 * Brings the backend session in line with the account login and answers the member's record.
 * Without a login the backend's refusal logs out: callers that mustn't do that ask `hasKitLogin`.
 */
export async function syncMemberSession(
  options: { force?: boolean } = {},
): Promise<MemberInfo | undefined> {
  const inLine = getApiKey() && readValidKitToken() && keyBoundToKitToken()
  if (inLine && !options.force) return readStoredMemberInfo()

  const password = takePendingLoginPassword()
  try {
    const info = await openBackendSession(password ? { password } : {})
    if (info.key) return info
    clearBackendSession()
    throw new Error(KEY_MISSING)
  } catch (failure) {
    logger.error('[qm-auth] syncSession failed', failure)
    if (failure instanceof Error) throw failure
    throw new Error(failureText(failure, 'message', 'errMsg') || SYNC_FAILED)
  }
}
