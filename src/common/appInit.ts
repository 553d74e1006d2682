import { appConfig } from '~/config/hosts'
import { ELSEWHERE } from '~/platform/account'
import { platform } from '~/platform/current'
import { listen } from '~/platform/bus'
import type { NetworkStatus } from '~/platform/device'
import { toast } from '~/platform/feedback'
import { logger } from '~/platform/log'
import { wordsOf } from '~/texts/words'
import { watchCloud } from './cloudWatch'
import { reportFirstOpen } from './invite'
import { captureLaunchInvite } from './launchInvite'
import { greetMember } from './lastMember'
import {
  clearAllSessions,
  clearBackendSession,
  endMember,
  normalizeExpiryMillis,
  syncMemberSession,
} from './memberSession'

const word = wordsOf({
  offline: ['网络类型：none', '네트워크 연결이 끊겼어요'],
  online: ['当前网络类型：', '현재 네트워크: '],
})

/** Puts down which version runs and whether a newer one exists; members are asked in the settings. */
async function recordVersion() {
  const { app, device } = platform()
  const { appId, version, versionCode } = device.runtime()
  const installed = await device.packageInfo?.(appId).catch(() => undefined)
  const newest =
    installed && (installed.versionCode ?? 0) >= versionCode ? installed : { version, versionCode }
  const appVersion = { ...newest, appid: appId, hasNew: false }
  app.appVersion = appVersion

  const upgrade = await device.checkUpgrade?.()
  if (!upgrade || upgrade.result.code <= 0) return
  appVersion.hasNew = true
  logger.log('[upgrade] update available; prompt deferred until manual check')
}

/** Brings the backend session in line with the account login that the last run left. */
async function bootstrapMemberSession() {
  const user = platform().account.currentUser()
  const expiry = normalizeExpiryMillis(user?.tokenExpired)
  if (!user?.uid || (expiry && expiry <= Date.now())) {
    clearAllSessions()
    return
  }
  await syncMemberSession({ force: true })
}

function tellNetwork({ isConnected, networkType }: NetworkStatus) {
  logger.log('[network]', isConnected, networkType)
  const text = networkType === 'none' ? word('offline') : word('online') + networkType
  toast(text, { icon: 'none', ms: 3000 })
}

function takeLogin() {
  greetMember()
  // Another member's login may only have run out: public pages would go on asking with that key.
  clearBackendSession()
  syncMemberSession({ force: true }).catch((failure: unknown) =>
    logger.error('[qm-auth] login sync failed', failure),
  )
}

/** Runs once at launch. Nothing in it stops the start. */
export async function appInit() {
  const { account, app, device } = platform()
  setTimeout(() => {
    app.globalData.config = appConfig
  }, 1)
  recordVersion().catch((failure: unknown) => logger.error('[app-init] version', failure))
  captureLaunchInvite()
  void reportFirstOpen()
  watchCloud()

  // Ahead of the wait: on a slow line somebody may log out while the first sync is under way.
  greetMember()
  listen(account.loginEvent, takeLogin)
  listen(account.logoutEvent, (where) => {
    // The next member may have logged in there by now.
    if (where !== ELSEWHERE) endMember()
  })
  await bootstrapMemberSession().catch((failure: unknown) =>
    logger.error('[qm-auth] bootstrap sync failed', failure),
  )
  device.onNetworkChange(tellNetwork)
}
