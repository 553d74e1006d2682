import type { PackageInfo } from '~/platform/device'
import { asRecord, isRecord, type LooseRecord } from '../records'
import { readBody } from '../v1/reply'

/** A newer set of pages, as the server offers it. Its names and texts are the server's own. */
export interface WgtUpdateInfo extends LooseRecord {
  enabled?: boolean
  type?: string
  appId?: string
  url?: string
  versionName?: string | number
  versionCode?: number
  version_code?: number
  buildId?: string
  platforms?: readonly string[]
  minNativeVersion?: string | number
  forceInstall?: boolean
  autoRestart?: boolean
}

const copied = [
  'platforms',
  'minNativeVersion',
  'mandatory',
  'forceInstall',
  'autoRestart',
  'title',
  'message',
]

function fromOlderForm(record: LooseRecord): WgtUpdateInfo {
  return {
    enabled: true,
    type: 'wgt',
    appId: String(record.appid || record.appId || ''),
    versionName: String(record.version || record.versionName || ''),
    buildId: String(record.buildId || record.version || record.versionName || ''),
    url: String(record.wgtUrl),
    ...Object.fromEntries(copied.map((name) => [name, record[name]])),
  }
}

/** One record for all phones, or one for each kind; servers that are older have a form of their own. */
function normalizeWgtUpdateInfo(record: unknown, platform: string): WgtUpdateInfo | undefined {
  if (!isRecord(record)) return undefined
  const { updates, ...common } = record
  if (isRecord(updates)) {
    const name = [platform, String(record.defaultPlatform ?? ''), 'default'].find(
      (each) => Object.hasOwn(updates, each) && isRecord(updates[each]),
    )
    if (name === undefined) return undefined
    const entry = { ...common, ...asRecord(updates[name]) }
    // An entry is no map of its own.
    return normalizeWgtUpdateInfo({ ...entry, updates: undefined }, platform)
  }
  return record.update === true && record.wgtUrl ? fromOlderForm(record) : record
}

/** What the server answered, in whichever form; nothing when it can't be read. */
export function readUpdateReply(body: unknown, platform: string): WgtUpdateInfo | undefined {
  const read = readBody(body)
  const record = isRecord(read) && read.code === 0 && 'data' in read ? read.data : read
  return normalizeWgtUpdateInfo(record, platform)
}

const partsOf = (version: string | number) =>
  String(version)
    .split('.')
    .map((part) => Number(part) || 0)

/** 1, 0 or -1: "1.10" is newer than "1.9" and "1.2" the same as "1.2.0". */
function compareVersions(one: string | number, other: string | number): number {
  const [left, right] = [partsOf(one), partsOf(other)]
  for (let index = 0; index < Math.max(left.length, right.length); index += 1) {
    const step = Math.sign((left[index] ?? 0) - (right[index] ?? 0))
    if (step) return step
  }
  return 0
}

const codeOf = (info: { versionCode?: number; version_code?: number }) =>
  Number(info.versionCode || info.version_code) || 0

export interface Installed extends PackageInfo {
  version_code?: number
  platform: string
  /** Of the package that was last installed here; empty for the one that came with the app. */
  buildId: string
}

/** Whether this phone may take the package at all. */
function fits(info: WgtUpdateInfo, installed: Installed): boolean {
  const { platforms, appId } = info
  return (
    info.enabled !== false &&
    info.type === 'wgt' &&
    Boolean(info.url) &&
    !(appId && installed.appid && appId !== installed.appid) &&
    !(Array.isArray(platforms) && platforms.length && !platforms.includes(installed.platform))
  )
}

/** The app around the pages is older than what the package needs. */
export const needsNewerApp = ({ minNativeVersion }: WgtUpdateInfo, { version }: Installed) =>
  Boolean(minNativeVersion && version && compareVersions(version, minNativeVersion) < 0)

/** Whether the package is newer than what is installed. */
function isNewer(info: WgtUpdateInfo, installed: Installed): boolean {
  const [offered, present] = [codeOf(info), codeOf(installed)]
  if (offered > 0 && present > 0 && offered <= present) return false
  const isNamed = Boolean(info.versionName && installed.version)
  const step = isNamed ? compareVersions(info.versionName ?? '', installed.version ?? '') : 0
  if (step) return step > 0
  if (!info.buildId) return false
  // What has just come with the app is not offered once more.
  if (!installed.buildId && isNamed && !offered) return false
  return String(info.buildId) !== installed.buildId
}

export const isOffered = (info: WgtUpdateInfo, installed: Installed): boolean =>
  fits(info, installed) && !needsNewerApp(info, installed) && isNewer(info, installed)
