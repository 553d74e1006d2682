import { shallowRef } from 'vue'
import { defaultApiBase } from '~/config/hosts'
import { events } from '~/config/signals'
import { emitEvent } from '~/platform/bus'
import { platform } from '~/platform/current'
import type { PackageInfo } from '~/platform/device'
import { logger } from '~/platform/log'
import { readStored, readStoredText, writeStored } from '~/platform/store'
import { isKorean } from '~/texts/locale'
import { t } from '~/texts/translate'
import { isWithin } from './dates'
import { asRecord, failureText } from './records'
import { isOffered, needsNewerApp, readUpdateReply, type WgtUpdateInfo } from './update/offer'

const WGT_LAST_CHECK_AT_KEY = 'WGT_LAST_CHECK_AT'
const WGT_BUILD_ID_KEY = 'WGT_BUILD_ID'
const CHECK_INTERVAL = 120_000
const FOLDER = '_doc/quilmar_update/'

export interface WgtUpdateState {
  /** This phone can take new pages without a new installation; no browser can. */
  supported: boolean
  checking: boolean
  /** The last check was answered. */
  checked: boolean
  downloading: boolean
  installing: boolean
  hasUpdate: boolean
  debugRuntime: boolean
  /** 0 to 100, over download and installation. */
  progress: number
  currentVersionName: string
  currentBuildId: string
  latestVersionName: string
  latestBuildId: string
  update?: WgtUpdateInfo
  error: string
}

const state = shallowRef<WgtUpdateState>({
  supported: false,
  checking: false,
  checked: false,
  downloading: false,
  installing: false,
  hasUpdate: false,
  debugRuntime: false,
  progress: 0,
  currentVersionName: '',
  currentBuildId: '',
  latestVersionName: '',
  latestBuildId: '',
  update: undefined,
  error: '',
})

/** A copy: whoever gets it may change it. */
export const getWgtUpdateState = (): WgtUpdateState => ({ ...state.value })

/** Tells everybody who shows the version. */
export function setWgtUpdateState(patch: Partial<WgtUpdateState> = {}): WgtUpdateState {
  state.value = { ...state.value, ...patch }
  const { hasUpdate, currentVersionName, latestVersionName } = state.value
  const { globalData } = platform().app
  globalData.appVersion = {
    ...asRecord(globalData.appVersion),
    ...state.value,
    hasNew: hasUpdate,
    version: currentVersionName,
    latestVersion: latestVersionName,
  }
  emitEvent(events.updateState, { ...getWgtUpdateState() })
  return getWgtUpdateState()
}

function getRuntimePlatform(): string {
  try {
    const name = String(platform().device.deviceInfo().platform ?? '').toLowerCase()
    return ['ios', 'android'].find((known) => name.includes(known)) ?? (name || 'unknown')
  } catch {
    return 'unknown'
  }
}

function canUpdate(): boolean {
  const { device, http } = platform()
  return Boolean(device.packageInfo && device.installPackage && device.restart && http.download)
}

/** Asks the service for the newest package. Rejects when there is no answer, or none to be read. */
async function fetchWgtUpdateInfo({ appid, version }: PackageInfo): Promise<WgtUpdateInfo> {
  const fields = {
    _Action: 'wgt_update',
    _Method: 'index',
    _: String(Date.now()),
    appid,
    version,
    platform: getRuntimePlatform(),
  }
  const query = new URLSearchParams(
    Object.entries(fields).flatMap(([name, value]) => (value ? [[name, value]] : [])),
  )
  const url = `${defaultApiBase()}/index.php?${query}`
  const { data } = await platform().http.request({ url, timeout: 10_000 })
  const info = readUpdateReply(data, getRuntimePlatform())
  if (!info) throw new Error('Invalid WGT update response')
  return info
}

async function isDebugBuild(): Promise<boolean> {
  const control = await platform()
    .device.readPackageFile?.('_www/control.xml')
    .catch(() => '')
  return /\b(?:debug|syncDebug)\s*=\s*(["'])true\1/i.test(control ?? '')
}

function explain(failure: unknown): string {
  const message = failureText(failure, 'errMsg', 'message') || String(failure)
  logger.warn('[wgt-update]', message)
  return message
}

async function check(): Promise<Partial<WgtUpdateState>> {
  const { device } = platform()
  const found = await device.packageInfo?.(device.runtime().appId).catch(() => undefined)
  const installed = {
    ...found,
    platform: getRuntimePlatform(),
    buildId: readStoredText(WGT_BUILD_ID_KEY),
  }
  const current = {
    hasUpdate: false,
    update: undefined,
    progress: 0,
    currentVersionName: installed.version ?? '',
    currentBuildId: installed.buildId,
    latestVersionName: '',
    latestBuildId: '',
  }
  if (await isDebugBuild()) return { ...current, debugRuntime: true, error: 'debug_runtime' }
  const info = await fetchWgtUpdateInfo(installed)
  if (needsNewerApp(info, installed)) {
    const needed = info.minNativeVersion
    logger.warn('[wgt-update] native app version is lower than required:', needed)
  }
  const hasUpdate = isOffered(info, installed)
  return {
    ...current,
    checked: true,
    hasUpdate,
    latestVersionName: String(info.versionName ?? ''),
    latestBuildId: String(info.buildId ?? ''),
    update: hasUpdate ? info : undefined,
  }
}

export interface UpdateCheckOptions {
  /** Also when the last check was only just now. */
  force?: boolean
  /** In milliseconds: how long a check is good for. */
  interval?: number
}

/** One check or installation at a time; others get the state as it stands. Never rejects. */
export async function checkWgtUpdate({
  force = false,
  interval = CHECK_INTERVAL,
}: UpdateCheckOptions = {}): Promise<WgtUpdateState> {
  const { checking, downloading, installing } = state.value
  if (!canUpdate()) return setWgtUpdateState({ supported: false, hasUpdate: false })
  if (checking || downloading || installing) return getWgtUpdateState()
  const last = Number(readStored(WGT_LAST_CHECK_AT_KEY)) || 0
  if (!force && isWithin(interval, last)) return getWgtUpdateState()

  writeStored(WGT_LAST_CHECK_AT_KEY, Date.now())
  setWgtUpdateState({ supported: true, checking: true, debugRuntime: false, error: '' })
  const result = await check().catch((failure: unknown) => ({
    checked: false,
    error: explain(failure),
  }))
  return setWgtUpdateState({ checking: false, ...result })
}

async function download(url: string): Promise<string> {
  // Whoever stands between could put pages of their own into the app.
  if (!/^https:\/\//i.test(url)) throw new Error('WGT download failed: not https')
  const reply = await platform().http.download?.(url, FOLDER, ({ total, downloaded }) => {
    if (total <= 0) return
    const share = Math.floor((downloaded / total) * 96)
    setWgtUpdateState({ progress: Math.max(1, Math.min(96, share)) })
  })
  if (reply?.status !== 200 || !reply.fileName) {
    throw new Error(`WGT download failed: ${reply?.status ?? ''}`)
  }
  return reply.fileName
}

const languageFields = {
  ko: ['ko', 'kr', 'korean'],
  zh: ['zh-Hans', 'zhHans', 'zh', 'cn', 'chinese'],
}

/** What a record says in the language of the screen, the names of which differ between servers. */
export const valuesInLanguage = (record: unknown): unknown[] =>
  languageFields[isKorean() ? 'ko' : 'zh'].map((name) => asRecord(record)[name])

const pickLocalizedUpdateText = (record: WgtUpdateInfo, field: string, fallback: string): string =>
  valuesInLanguage(record[field])
    .map((value) => (typeof value === 'string' ? value.trim() : ''))
    .find(Boolean) ?? t(fallback)

async function restart(update: WgtUpdateInfo) {
  const { device, feedback } = platform()
  const text = (field: string, key: string) =>
    pickLocalizedUpdateText(update, field, `mine.drawer.${key}`)
  const isReady =
    update.autoRestart === true ||
    (await feedback.confirm({
      title: text('title', 'updateRestartTitle'),
      text: text('message', 'updateRestartContent'),
      cancelText: null,
    }))
  if (isReady) device.restart?.()
}

/** Loads what the last check has offered, puts it in place and starts the app anew. Never rejects. */
export async function installWgtUpdate(options: UpdateCheckOptions = {}): Promise<WgtUpdateState> {
  if (state.value.downloading || state.value.installing) return getWgtUpdateState()
  if (!state.value.update) await checkWgtUpdate({ ...options, force: true })
  const { update, downloading, installing, progress } = state.value
  if (!update || downloading || installing) return getWgtUpdateState()

  setWgtUpdateState({ downloading: true, progress: Math.max(1, progress), error: '' })
  try {
    const file = await download(String(update.url))
    setWgtUpdateState({ progress: 98 })
    setWgtUpdateState({ downloading: false, installing: true, progress: 99 })
    const force = update.forceInstall === true
    await platform().device.installPackage?.(file, { force })
    const currentBuildId = update.buildId ? String(update.buildId) : state.value.currentBuildId
    if (update.buildId) writeStored(WGT_BUILD_ID_KEY, currentBuildId)
    setWgtUpdateState({
      installing: false,
      hasUpdate: false,
      update: undefined,
      progress: 100,
      currentBuildId,
    })
    await restart(update)
  } catch (failure) {
    const error = explain(failure)
    setWgtUpdateState({ downloading: false, installing: false, progress: 0, error })
  }
  return getWgtUpdateState()
}

export async function checkAndInstallWgtUpdate({
  install = false,
  autoInstall = false,
  ...options
}: UpdateCheckOptions & { install?: boolean; autoInstall?: boolean } = {}) {
  const found = await checkWgtUpdate(options)
  return found.hasUpdate && (install || autoInstall) ? installWgtUpdate(options) : found
}

/** For pages that follow the state while they show. */
export const wgtUpdateState: Readonly<{ value: WgtUpdateState }> = state
