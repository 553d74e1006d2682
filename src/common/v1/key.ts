import { logger } from '~/platform/log'
import { KEY_MISSING, openBackendSession } from '../accountBridge'
import { failureText } from '../records'
import { getApiKey, hasKitLogin, keyBoundToKitToken } from '../session'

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
