import { perPhone, platform } from '~/platform/current'
import type { DeviceInfo } from '~/platform/device'
import { logger } from '~/platform/log'
import { readStored } from '~/platform/store'
import { getCurrentLocale } from '~/texts/locale'
import { bridgeMethod } from './accountBridge'
import { isWithin } from './dates'
import { PUSH_BINDING } from './lastMember'
import { readCurrentUser } from './member'
import { normalizeExpiryMillis, syncMemberSession } from './memberSession'
import { asRecord, failureText } from './records'

const PAUSE = 60_000
const DAY = 86_400_000

/** The channel for all notices, under which members find them in the settings of their phone. */
export const PUSH_CHANNEL = { channelId: 'kelmo_messages', soundName: 'kelmo_notice' }

const state = perPhone(() => ({ isBinding: false, lastAttempt: -Infinity }))

/** The uid of a login that still holds. */
function loggedInUid(): string {
  const user = readCurrentUser()
  return user?.uid && normalizeExpiryMillis(user.tokenExpired) > Date.now() ? user.uid : ''
}

function deviceInfo(): DeviceInfo {
  try {
    return platform().device.deviceInfo()
  } catch {
    return {}
  }
}

function deviceFields(locale: string) {
  const { deviceId, platform: name, osName, system, osLanguage, language } = deviceInfo()
  return {
    deviceId: deviceId || '',
    platform: name || '',
    osName: osName || system || '',
    locale,
    osLanguage: osLanguage || language || '',
    tokenExpired: readCurrentUser()?.tokenExpired ?? 0,
  }
}

const succeeds = (tag: string, task: () => Promise<unknown>): Promise<boolean> =>
  task().then(
    () => true,
    (failure: unknown) => {
      logger.error(tag, failure)
      return false
    },
  )

async function tellAccount(pushClientId: string) {
  const { account, cloud } = platform()
  const answer = await cloud.cloudObject?.(account.marks.serviceName).setPushCid?.({ pushClientId })
  if (!answer || asRecord(answer).errCode) throw answer
}

async function tellBackend(pushClientId: string, locale: string) {
  const answer = await bridgeMethod('syncPushCid')?.({ pushClientId, ...deviceFields(locale) })
  const { errCode, synced } = asRecord(answer)
  if (!answer || errCode) throw answer
  if (synced === false || synced === '0') {
    throw new Error(failureText(answer, 'reason') || 'push cid not bound to member')
  }
}

async function readClientId(): Promise<string> {
  try {
    return (await platform().push.pushClientId?.())?.cid ?? ''
  } catch (failure) {
    logger.error('[push] getPushClientId failed', failure)
    return ''
  }
}

function isBoundAlready(cid: string, locale: string): boolean {
  const known = asRecord(readStored(PUSH_BINDING))
  return known.cid === cid && known.locale === locale && isWithin(DAY, Number(known.syncedAt))
}

async function bind(uid: string, force: boolean): Promise<boolean> {
  const cid = await readClientId()
  if (!cid) return false
  const locale = getCurrentLocale()
  if (!force && isBoundAlready(cid, locale)) return true

  const isAccountTold = await succeeds('[push] setPushClient failed', () => tellAccount(cid))
  await succeeds('[push] quilmar session sync before cid failed', syncMemberSession)
  const isBound = await succeeds('[push] quilmar setPushCid failed', async () => {
    await tellBackend(cid, locale)
    // Somebody else may have logged in meanwhile: their pushes are still to be bound.
    if (loggedInUid() !== uid) return
    platform().store.set(PUSH_BINDING, { cid, locale, syncedAt: Date.now() })
    logger.log('[push] setPushCid success', cid)
  })
  return isBound || isAccountTold
}

/**
 * Has the backend send the member's pushes to this phone. Answers whether they come; never rejects.
 * Without `force` it is told once a day, and after a change of language.
 */
export async function registerPushClient({ force = false } = {}): Promise<boolean> {
  const kept = state()
  if (kept.isBinding || !platform().push.pushClientId) return false
  if (!force && isWithin(PAUSE, kept.lastAttempt)) return false
  kept.lastAttempt = Date.now()
  const uid = loggedInUid()
  if (!uid) return false
  kept.isBinding = true
  const isBound = await bind(uid, force).finally(() => {
    kept.isBinding = false
  })
  // Whoever has logged in meanwhile found the phone busy.
  const next = loggedInUid()
  return next && next !== uid ? registerPushClient({ force: true }) : isBound
}

/** A little later, so that it holds up nothing that the member waits for. */
export function schedulePushRegistration(options: { delay?: number; force?: boolean } = {}) {
  setTimeout(() => void registerPushClient(options), options.delay || 1200)
}

/** Android shows a notice only in a channel. Answers whether there is one. */
export async function ensureAndroidPushChannel(): Promise<boolean> {
  const { push } = platform()
  try {
    if (deviceInfo().platform?.toLowerCase() !== 'android' || !push.setPushChannel) {
      return false
    }
    push.setPushChannel({
      ...PUSH_CHANNEL,
      channelDesc: 'Kelmo消息通知',
      enableLights: true,
      enableVibration: true,
      importance: 4,
      lockscreenVisibility: 1,
    })
    return true
  } catch (failure) {
    logger.error('[push] ensureAndroidPushChannel failed', failure)
    return false
  }
}
