import { getApiBase } from '~/common/v1Api'
import { serviceDomain } from '~/config/hosts'
import { isRecord, type LooseRecord } from './values'
import { platform } from '~/platform/current'

const FORMATS = String.raw`\.(?:m3u8|mp4|m4v|mov|webm|ogg)`
/** Keeps hostile texts from stalling the search. */
const LONGEST = 2000
const VIDEO_ADDRESS = new RegExp(String.raw`^https?://.+${FORMATS}(?:\?.*)?$`, 'i')
const ADDRESSES_IN_TEXT = new RegExp(
  String.raw`https?://[^\s"'<>]{1,${LONGEST}}?${FORMATS}(?![\w/]|\.\w)(?:\?[^\s"'<>]*)?`,
  'gi',
)

const isVideoAddress = (text: string): boolean => text.length <= LONGEST && VIDEO_ADDRESS.test(text)

// What the phone can play

const ANDROID_CANNOT = /\.(?:webm|ogg|mov)(?:\?.*)?$/i
const IOS_CANNOT = /\.(?:webm|ogg)(?:\?.*)?$/i

function isUnsupportedVideoFormat(address: string): boolean {
  try {
    const { platform: name = '', osName = '' } = platform().device.deviceInfo()
    const system = `${name} ${osName}`
    if (/android/i.test(system)) return ANDROID_CANNOT.test(address)
    return /\bios\b|iphone|ipad/i.test(system) && IOS_CANNOT.test(address)
  } catch {
    return false
  }
}

/** The service's own hosts answer both ways; a page that came safely plays nothing else. */
function canUpgradeToHttps({ protocol, hostname }: URL): boolean {
  const base = new URL(getApiBase())
  const isOwn =
    hostname === base.hostname ||
    hostname === serviceDomain ||
    hostname.endsWith(`.${serviceDomain}`)
  return protocol === 'http:' && base.protocol === 'https:' && isOwn
}

/** An address that can be played here, else nothing. What is percent-encoded already stays so. */
function normalizeVideoUrl(value: string): string {
  const text = value.trim().replace(/&amp;/gi, '&')
  if (!isVideoAddress(text) || isUnsupportedVideoFormat(text)) return ''
  try {
    const url = new URL(text)
    if (canUpgradeToHttps(url)) url.protocol = 'https:'
    return url.href
  } catch {
    return ''
  }
}

/** Streams start at once, on any line; recordings of one maker's phones play in few places. */
const PREFERENCE = [/\.m3u8/i, /\.(?:mp4|m4v)/i, /\.mov/i]

function videoUrlScore(address: string): number {
  const score = PREFERENCE.findIndex((format) => format.test(address))
  return score < 0 ? PREFERENCE.length : score
}

/** The distinct addresses that can be played, the best one first. */
export const videoSourceList = ({ videos }: { videos: readonly string[] }): string[] =>
  [...new Set(videos.map(normalizeVideoUrl).filter(Boolean))].sort(
    (one, other) => videoUrlScore(one) - videoUrlScore(other),
  )

function* addressesIn(value: unknown): Generator<string> {
  if (typeof value === 'string') {
    yield* value.match(ADDRESSES_IN_TEXT) ?? [value].filter(isVideoAddress)
  } else if (isRecord(value) || Array.isArray(value)) {
    for (const entry of Object.values(value)) yield* addressesIn(entry)
  }
}

/** Older listings hold their videos anywhere in their row, even within the text of the body. */
export const collectVideoUrls = (row: LooseRecord): string[] => [...new Set(addressesIn(row))]
