import { getApiBase } from '~/common/v1Api'
import {
  asArray,
  asRecord,
  fields,
  firstSet,
  firstText,
  hasOwnKey,
  isRecord,
  listFromText,
  parseJson,
  textIn,
  textOf,
  toBool,
} from './values'

/** The address under which the backend keeps its files: the API's without its version. */
const siteRoot = (): string =>
  getApiBase()
    .replace(/\/v1\/?$/i, '')
    .replace(/\/+$/, '')

const plainAmps = (address: string): string => address.replace(/&amp;/gi, '&')

/** Stored paths can carry an escaped "&" and the slashes of another system. */
const cleanPath = (address: string): string => plainAmps(address).replaceAll('\\', '/')

const isWebAddress = (address: string): boolean => /^https?:\/\//i.test(address)

/** Of the web, of the cloud or of this phone; or a picture written out. */
const isWholeAddress = (address: string): boolean =>
  /^(?:(?:https?|cloud|file):\/\/|data:image\/|blob:)/i.test(address)

/** For paths that begin at the site's root, not in a folder of uploads. What names its host stays. */
export function resolveSiteUrl(value: unknown): string {
  const address = cleanPath(textOf(value).trim())
  if (!address || isWholeAddress(address) || address.startsWith('//')) return address
  return `${siteRoot()}/${address.replace(/^\/+/, '')}`
}

/** The address in a reference that is a text or a record with an address field. */
export const mediaRefText = (value: unknown): string =>
  isRecord(value)
    ? firstText(...fields(value, 'url', 'fileID', 'fileId', 'path', 'src', 'value'))
    : value
      ? textOf(value).trim()
      : ''

export const firstMediaRef = (...values: readonly unknown[]): string =>
  firstText(...values.map(mediaRefText))

// Avatars

export function resolveAvatarUrl(value: unknown): string {
  const address = cleanPath(mediaRefText(value))
  if (!address || isWholeAddress(address)) return address
  const path = address.replace(/^\/+/, '')
  if (path.startsWith('data/upload/')) return `${siteRoot()}/${path}`
  const folder = /^(?:avatar|common)\//.test(path) ? '' : 'avatar/'
  return `${siteRoot()}/data/upload/${folder}${path}`
}

const AVATAR_FIELDS = [
  'avatarUrl',
  'avatar_url',
  'avatar',
  'memberAvatarUrl',
  'member_avatar_url',
  'memberAvatar',
  'member_avatar',
  'userAvatarUrl',
  'user_avatar_url',
  'userAvatar',
  'user_avatar',
  'avatar_file',
  'member_avatar_file',
]
const DEFAULT_AVATARS = ['default_user_portrait', '/static/logo.png']

/** The flag in the first of these fields that the record has; undefined when it has none. */
function declaredFlag(record: unknown, ...names: string[]): boolean | undefined {
  const name = names.find((each) => hasOwnKey(record, each))
  return name === undefined ? undefined : toBool(asRecord(record)[name])
}

/** A member's own picture. Members without one come with a default picture, which isn't shown. */
export function resolveAvatar(record: unknown): { avatar: string; hasAvatar: boolean } {
  const url = resolveAvatarUrl(firstMediaRef(...fields(record, ...AVATAR_FIELDS)))
  const isDefault =
    declaredFlag(record, 'has_avatar', 'hasAvatar') === false ||
    declaredFlag(record, 'avatar_is_default', 'is_default_avatar', 'avatar_default') === true ||
    DEFAULT_AVATARS.some((mark) => url.toLowerCase().includes(mark))
  return isDefault ? { avatar: '', hasAvatar: false } : { avatar: url, hasAvatar: url !== '' }
}

// Pictures in several widths: the width stands behind an underscore, right before the extension

const PICTURE_END = String.raw`(\.(?:jpe?g|png|gif|webp|bmp)(?:[?#].*)?)$`
const PICTURE = new RegExp(`^https?://.*${PICTURE_END}`, 'i')
const SMALLER_WIDTH = new RegExp(`_(?:60|240|360|720|1024)${PICTURE_END}`, 'i')
const LARGEST_WIDTH = new RegExp(`_1280${PICTURE_END}`, 'i')

export const isImageUrl = (value: unknown): boolean => PICTURE.test(plainAmps(textOf(value).trim()))

/** The large or the small variant of an uploaded picture; empty for anything but a picture. */
export function resizeImageUrl(value: unknown, large: boolean): string {
  const address = plainAmps(textOf(value).trim())
  if (!PICTURE.test(address)) return ''
  const isCommon = address.includes('/data/upload/common/')
  if (large && (isCommon || address.includes('/store/items/'))) {
    return address.replace(SMALLER_WIDTH, '_1280$1')
  }
  // Other folders hold no small variants.
  return !large && isCommon ? address.replace(LARGEST_WIDTH, '_360$1') : address
}

const LARGE_PICTURE_FIELDS = [
  '_big',
  'levelD',
  'bimg',
  'origin',
  'original',
  'url',
  '_mid',
  'levelC',
  'mimg',
  '_small',
  'levelA',
  'simg',
]
const SMALL_PICTURE_FIELDS = [
  '_mid',
  'levelC',
  'mimg',
  'url',
  '_small',
  'levelA',
  'simg',
  '_big',
  'levelD',
  'bimg',
]

/** The distinct pictures of a list, a text with commas or one entry. */
export function collectImageUrls(list: unknown, fallback: unknown, large: boolean): string[] {
  const names = large ? LARGE_PICTURE_FIELDS : SMALL_PICTURE_FIELDS
  const entries = list ? listFromText(list) : asArray(fallback)
  const addresses = entries.map((entry) =>
    resizeImageUrl(isRecord(entry) ? textIn(entry, ...names) : entry, large),
  )
  return [...new Set(addresses.filter(Boolean))]
}

// Pictures, videos and files of listings

const MEDIA_FIELDS = [
  'url',
  'file_url',
  'fileUrl',
  'image_url',
  'imageUrl',
  'image_path',
  'imagePath',
  'file_path',
  'filePath',
  'video_url',
  'videoUrl',
  'video_path',
  'videoPath',
  'path',
  'src',
  'cover',
  'cover_path',
  'coverPath',
  'cover_url',
  'coverUrl',
  'thumb',
  'thumbnail',
  '_big',
  'big',
  '_mid',
  'mid',
  '_small',
  'small',
]

const mediaPathOf = (value: unknown): unknown =>
  isRecord(value) ? firstSet(...fields(value, ...MEDIA_FIELDS)) : value

/** The texts of the first set field's list, or the addresses of its files, as they were sent. */
export const textsIn = (row: unknown, ...names: string[]): string[] =>
  asArray(firstSet(...fields(row, ...names)))
    .map((entry) => textOf(mediaPathOf(entry)))
    .filter(Boolean)

export function resolveMediaUrl(value: unknown): string {
  const path = cleanPath(textOf(mediaPathOf(value)).trim())
  if (!path || isWebAddress(path)) return path
  if (path.startsWith('/')) {
    return siteRoot() + (path.startsWith('/store/') ? '/data/upload' : '') + path
  }
  if (path.startsWith('data/upload/')) return `${siteRoot()}/${path}`
  const folder = path.startsWith('store/') ? '' : 'store/'
  return `${siteRoot()}/data/upload/${folder}${path}`
}

function* mediaUrls(value: unknown): Generator<string> {
  if (!value) return
  if (Array.isArray(value)) {
    for (const entry of value) yield* mediaUrls(entry)
  } else if (typeof value === 'string') {
    const text = value.trim()
    const nested = /^[[{]/.test(text) ? parseJson(text) : undefined
    if (nested !== undefined) yield* mediaUrls(nested)
    else if (text.includes(',')) yield* mediaUrls(text.split(','))
    else yield resolveMediaUrl(text)
  } else if (isRecord(value) && !mediaPathOf(value)) {
    yield* mediaUrls(Object.values(value))
  } else yield resolveMediaUrl(value)
}

/** The distinct addresses in any mix of texts, comma lists, JSON texts, lists and records. */
export const collectMediaUrls = (...values: readonly unknown[]): string[] => [
  ...new Set([...mediaUrls(values)].filter(Boolean)),
]

// Files of the shop that have moved here from the host in their address

export function resolveUploadUrl(value: unknown): string {
  const path = textOf(value)
  const root = siteRoot()
  if (!path || !root) return path
  if (isWebAddress(path)) {
    const at = path.search(/\/data\/upload\//i)
    return at < 0 ? path : root + path.slice(at)
  }
  return `${root}/${path.replace(/^\/+/, '')}`
}

export const isVideoUrl = (value: unknown): boolean =>
  /\.(?:mp4|mov|m4v|webm|3gp|3gpp|avi|mkv)$/i.test(textOf(value).split('?')[0] ?? '')

// Pictures of notices and chats

/** Those of other shells and of the app's own package count too. */
const isShownAsIs = (address: string): boolean =>
  /^(?:(?:https?|file|wxfile|alipay):|blob:|data:image\/|_doc\/|_www\/)/i.test(address)

const UPLOADS = /^\/?(?:data\/upload|uploads?|resource|avatar|store|shop|images|files)\//i

/** For the picture of a push; empty for what can't be shown. */
export function resolveNoticeImageUrl(value: unknown): string {
  const address = mediaRefText(value)
  if (address.startsWith('//')) return `https:${address}`
  if (!address || isShownAsIs(address)) return address
  if (UPLOADS.test(address)) return `${siteRoot()}/${address.replace(/^\/+/, '')}`
  return address.startsWith('/') ? address : ''
}

/** For the covers of notices and chats, which can come wrapped in a record. */
export function normalizeMessageMediaUrl(value: unknown): string {
  const inner = isRecord(value) && isRecord(value.value) ? value.value : value
  const names = ['url', 'file_url', 'image_url', 'fileID', 'fileId', 'path', 'cover', 'value']
  const address = cleanPath(
    isRecord(inner) ? firstText(...fields(inner, ...names)) : textOf(inner).trim(),
  )
  if (!address || isShownAsIs(address) || address.startsWith('static/')) return address
  if (address.startsWith('//')) return `https:${address}`
  if (address.startsWith('/')) return siteRoot() + address
  if (address.startsWith('data/upload/')) return `${siteRoot()}/${address}`
  return /^(?:store|avatar|common)\//.test(address)
    ? `${siteRoot()}/data/upload/${address}`
    : address
}
