import { numberInOnePiece } from '~/common/phoneNumber'
import { t } from '~/texts/translate'
import { resolveAvatar } from './media'
import { fields, firstText, recordIn, textIn, textOf } from './values'

/** Whoever has no name that others may see. */
const someone = () => t('groupMain.defaultAuthor')

const compact = (value: unknown): string => textOf(value).replace(/\s/g, '')

// Account names are often mobile numbers, Chinese or Korean ones

const MOBILE = /^((?:\+?86)?1\d\d(?=\d{8}$)|01[016-9](?=\d{7,8}$))\d+$/
const MASKED_MOBILE = /^(?:(?:\+?86)?1\d\d|01\d)\*{3,5}\d{3}$/
const MASKED_MOBILE_OF_FRIEND = /^(?:(?:\+?86)?1\d\d|01\d)\*{3,}\d{3,4}$/

/** The number that this text is, however it was written; empty for any other text. */
function mobileIn(value: unknown): string {
  const text = compact(value)
  return [text, numberInOnePiece(text)].find((number) => MOBILE.test(number)) ?? ''
}

export const isPhoneLikeName = (value: unknown): boolean =>
  mobileIn(value) !== '' || MASKED_MOBILE.test(compact(value))

/** Posts and comments never show a number, not even a masked one. */
export const withoutPhoneName = (name: string): string => (isPhoneLikeName(name) ? someone() : name)

export function maskIdentifier(value: unknown): string {
  const text = compact(value)
  if (!text || text.includes('***')) return text
  const mobile = mobileIn(text)
  if (mobile) return mobile.replace(MOBILE, '$1*****') + mobile.slice(-3)
  const letters = [...text]
  const shown = letters.length < 4 ? 1 : 2
  const end = letters.length === 1 ? [] : letters.slice(-shown)
  return [...letters.slice(0, shown), '***', ...end].join('')
}

/**
 * For names that members and shops have chosen: they stay whole, unless somebody goes by a mobile
 * number. What may be an account's name alone passes `maskAccountLikeName`.
 */
export const maskMobileName = (name: string): string =>
  mobileIn(name) ? maskIdentifier(name) : name

/** Alone, or with the country's prefix; in one piece, or in groups of three, five and three. */
const MOBILE_IN_TEXT = /(^|\D)(?:(\+?86)[-\s]?)?(1\d\d)[-\s]?\d{5}[-\s]?(\d{3})(?!\d)/g

/** Members put their numbers into their names: "小王 13800001234" shows as "小王 138*****234". */
export const maskMobileNumbers = (name: string): string =>
  name.replace(
    MOBILE_IN_TEXT,
    (_number, before: string, country: string | undefined, start: string, end: string) =>
      `${before}${country ? `${country} ` : ''}${start}*****${end}`,
  )

/** Whether the account service made this name up: members choose words, not "wx_8a7f3c". */
function isGeneratedName(name: string): boolean {
  if (!/^[a-z\d][\w.-]{3,31}$/i.test(name)) return false
  return /\d/.test(name) || /^(?:uni|qm|wx)[_-]?[a-z\d]/i.test(name)
}

export function maskAccountLikeName(value: unknown): string {
  const name = compact(value)
  const isMasked = mobileIn(name) || name.includes('***') || isGeneratedName(name)
  return isMasked ? maskIdentifier(name) : textOf(value).trim()
}

export function maskMobileForFriend(value: unknown): string {
  const number = compact(value)
  if (MASKED_MOBILE_OF_FRIEND.test(number)) return number
  const mobile = mobileIn(number)
  return mobile ? mobile.replace(MOBILE, '$1****') + mobile.slice(-4) : textOf(value).trim()
}

// Which name a record of a person shows: a nickname whole, an account name masked

export function displayNameFromFields(
  record: unknown,
  nicknames: readonly string[],
  accountNames: readonly string[],
  fallback = someone(),
): string {
  return (
    maskMobileName(textIn(record, ...nicknames).trim()) ||
    maskAccountLikeName(textIn(record, ...accountNames)) ||
    fallback
  )
}

const NICKNAMES = [
  'nickname',
  'nick_name',
  'member_nickname',
  'memberNickname',
  'member_truename',
  'memberTruename',
]
const REAL_NAMES = ['truename', 'true_name', 'realname', 'real_name']
const ACCOUNT_NAMES = [
  'member_name',
  'memberName',
  'username',
  'user_name',
  'seller_name',
  'sellerName',
  'from_name',
  'to_name',
  'name',
]
const AUTHOR_NAMES = [
  'member_name',
  'memberName',
  'author_name',
  'authorName',
  'creator_name',
  'creatorName',
  'user_name',
  'userName',
  'name',
]

export const memberDisplayName = (record: unknown, fallback = someone()): string =>
  displayNameFromFields(record, [...NICKNAMES, ...REAL_NAMES], ACCOUNT_NAMES, fallback)

export const displayNameOrDefault = memberDisplayName

export const friendDisplayName = (record: unknown, fallback = someone()): string =>
  maskMobileForFriend(textIn(record, ...NICKNAMES, ...REAL_NAMES)) ||
  maskMobileForFriend(memberDisplayName(record, '')) ||
  fallback

export const initialOfName = (name: unknown): string => [...compact(name)][0] ?? someone().charAt(0)

export interface AuthorDisplay {
  memberName: string
  authorName: string
  avatar: string
  hasAvatar: boolean
  /** Stands in place of a missing avatar. */
  avatarInitial: string
}

export function buildAuthorDisplay(record: unknown, fallback = someone()): AuthorDisplay {
  const name = withoutPhoneName(displayNameFromFields(record, NICKNAMES, AUTHOR_NAMES, fallback))
  return {
    memberName: name,
    authorName: name,
    ...resolveAvatar(record),
    avatarInitial:
      textIn(record, 'avatar_initial', 'avatarInitial', 'initial') || initialOfName(name),
  }
}

// The member's user at the chat service

const OWN_UIDS = ['uni_uid', 'uniUid', 'user_id', 'uid', '_id']
const CHAT_UIDS = ['seller_uni_uid', 'sellerUniUid', 'member_uni_uid', 'memberUniUid', ...OWN_UIDS]

export const pickUniUid = (record: unknown): string =>
  firstText(
    ...fields(record, ...CHAT_UIDS),
    ...fields(recordIn(record, 'seller', 'seller_info', 'sellerInfo'), ...CHAT_UIDS),
    ...fields(recordIn(record, 'store_info', 'storeInfo'), ...CHAT_UIDS),
    ...fields(recordIn(record, 'member_info', 'memberInfo'), ...OWN_UIDS),
  )
