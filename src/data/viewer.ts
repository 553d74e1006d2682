import { getApiKey } from '~/common/memberSession'
import { readCurrentUser, readKitUser, readMemberInfo } from '~/common/member'
import { platform } from '~/platform/current'
import { readStored } from '~/platform/store'
import { memberDisplayName } from './names'
import {
  asRecord,
  fields,
  firstSet,
  firstText,
  isRecord,
  recordIn,
  textIn,
  textOf,
  type LooseRecord,
} from './values'

/*
 * Who is using the app? Favourites, the member's own lists and the personal centre each look for an
 * id in an order of their own, and store their entries under what they find. With one common order
 * for all, members would no longer find what they have stored.
 */

const innerOrSelf = (record: LooseRecord, ...names: string[]): LooseRecord => {
  const inner = firstSet(...fields(record, ...names))
  return isRecord(inner) ? inner : record
}

/** The viewer as the account service, the backend and its key know them. */
function readIdentity() {
  const user = innerOrSelf(readKitUser(), 'userInfo', 'user_info')
  const info = readMemberInfo()
  const uid = firstText(...fields(user, '_id', 'uid'))
  const syncedUid = firstText(info.uni_uid)
  // A new login finds the backend's record of the member before, until its own has come.
  const isFormer = uid && syncedUid && uid !== syncedUid
  return isFormer ? { user, info: {}, key: '' } : { user, info, key: getApiKey().trim() }
}

/**
 * The names under which this member's favourites may be stored. New ones go under the first; the
 * others were used while less was known of the member. A guest has none.
 */
export function favoriteOwners(): string[] {
  const { user, info, key } = readIdentity()
  const inner = recordIn(info, 'member_info', 'memberInfo', 'user_info', 'userInfo')
  const memberId = firstText(
    ...fields(info, 'userid', 'user_id', 'member_id', 'memberId'),
    ...fields(inner, 'member_id', 'memberId', 'userid', 'user_id'),
  )
  const uid = firstText(...fields(user, '_id', 'uid', 'user_id'))
  const owners = [memberId && `member_${memberId}`, uid && `uid_${uid}`, key.slice(-16)]
  return owners.filter(Boolean)
}

/** The name under which this member's visits are stored. */
export const visitViewer = (): string =>
  firstText(
    ...fields(platform().account.accountUser(), '_id', 'uid', 'member_id', 'id', 'mobile'),
    readCurrentUser()?.uid,
  ) || 'guest'

/** The name under which the personal centre stores what it has last shown. */
export function minePageCacheKey(): string {
  const { user, info } = readIdentity()
  const member = innerOrSelf(info, 'member_info', 'userInfo', 'user_info')
  const owner =
    firstText(
      ...fields(member, 'userid', 'member_id', 'memberId', 'uid', '_id'),
      ...fields(member, 'usermobile', 'mobile', 'username', 'member_name'),
    ) || firstText(...fields(user, '_id', 'uid', 'id', 'mobile', 'username', 'nickname'))
  return `MINE_PAGE_CACHE_V2_${owner.trim() || 'guest'}`
}

export interface OwnProfile {
  /** Empty until the member has one that can be shown. */
  name: string
  avatar: string
  isProven: boolean
}

/** The member's own profile. A name that was chosen for the account wins over older ones. */
export function ownProfile(): OwnProfile {
  const { user, info } = readIdentity()
  const member = innerOrSelf(info, 'member_info', 'userInfo', 'user_info')
  const nickname = textIn(user, 'nickname')
  return {
    name: memberDisplayName({ ...user, ...member, ...(nickname && { nickname }) }, ''),
    avatar: textIn(user.avatar_file, 'url'),
    isProven: Boolean(textIn(recordIn(user, 'realname_auth', 'realNameAuth'), 'real_name')),
  }
}

const safePart = (value: unknown): string =>
  textOf(value)
    .trim()
    .replace(/[^\w.-]/g, '_')
    .slice(0, 80)

export interface Viewer {
  /**
   * The phone ends the names of this member's stored things with one of these. New things get the
   * first; the others were used while a login was still being synced. A guest has none.
   */
  suffixes: string[]
  /** The ids by which the viewer's own content is known. */
  ownIds: string[]
}

/** The member whose blocks, reports and other lists `ownStore.ts` keeps. */
export function currentViewer(): Viewer {
  const { user, info, key } = readIdentity()
  const member = innerOrSelf(info, 'member_info', 'userInfo', 'user_info')
  const memberId = textIn(member, 'member_id', 'memberId', 'userid', 'user_id', 'uid', '_id', 'id')
  const uid = textIn(user, 'uid', '_id', 'id')
  const memberPart = safePart(
    memberId || textIn(member, 'usermobile', 'mobile', 'member_name', 'memberName', 'username'),
  )
  const userPart = safePart(uid || textIn(user, 'username', 'mobile'))
  const keyPart = safePart(key).slice(0, 32)
  return {
    suffixes: [
      memberPart && `_member_${memberPart}`,
      userPart && `_uni_${userPart}`,
      keyPart && `_token_${keyPart}`,
    ].filter(Boolean),
    ownIds: [...new Set([memberId, uid, memberPart, userPart])].filter((id) => id && id !== '0'),
  }
}

// Name and number of the member, with which the forms for lessons, produce and a pickup begin

const CONTACT_NAMES = {
  lesson: [
    ...['truename', 'member_truename', 'nickname', 'member_nickname'],
    ...['username', 'member_name'],
  ],
  produce: [
    ...['member_truename', 'truename', 'realname', 'real_name'],
    ...['nickname', 'member_nickname', 'member_name', 'username'],
  ],
}
const CONTACT_MOBILES = {
  lesson: ['usermobile', 'member_mobile', 'member_old_mobile'],
  produce: [
    ...['member_mobile', 'memberMobile', 'member_old_mobile'],
    ...['usermobile', 'userMobile', 'mobile', 'phone'],
  ],
}

/** The form for lessons asks the backend's record alone, the others also the account. */
function contactRecord(form: keyof typeof CONTACT_NAMES): LooseRecord {
  const { info, user } = readIdentity()
  if (form === 'lesson') return info
  const records = [info, user, ...['USER_INFO', 'member_info'].map(readStored)]
  return (
    records
      .map((record) => innerOrSelf(asRecord(record), 'member_info', 'userInfo', 'user_info'))
      .find((record) => Object.keys(record).length > 0) ?? {}
  )
}

const BOOKING_NAMES = [
  ...['truename', 'member_truename', 'realname', 'real_name'],
  ...['nickname', 'member_name', 'username'],
]
const BOOKING_MOBILES = [
  ...['usermobile', 'member_mobile', 'member_old_mobile'],
  ...['mobile', 'phone', 'tel'],
]

/** Name and number for booking a table. They may come from different records. */
export function bookingContact(): { name: string; mobile: string } {
  const { info } = readIdentity()
  const { user, olderUsers } = platform().account.keys
  const accounts = [user, ...olderUsers].map((key) => asRecord(readStored(key)))
  const records = [
    recordIn(info, 'member_info', 'memberInfo', 'user_info', 'userInfo'),
    info,
    ...accounts.map((account) => innerOrSelf(account, 'userInfo')),
  ]
  const known = (names: readonly string[]) =>
    firstText(...records.flatMap((record) => fields(record, ...names)))
  return { name: known(BOOKING_NAMES), mobile: known(BOOKING_MOBILES) }
}

/** A name or number that nobody knows is empty. The form for a pickup uses those of "produce". */
export function memberContact(form: keyof typeof CONTACT_NAMES): { name: string; mobile: string } {
  const record = contactRecord(form)
  const proven = recordIn(record, 'realname_auth', 'realNameAuth').real_name
  const known = { ...record, real_name: record.real_name || proven }
  return {
    name: firstText(...fields(known, ...CONTACT_NAMES[form])),
    mobile: firstText(...fields(record, ...CONTACT_MOBILES[form])).replace(/\s/g, ''),
  }
}

interface Contact {
  contactName: string
  contactMobile: string
}

/** What a contact lacks comes from the member. */
export function fillContact(
  form: keyof typeof CONTACT_NAMES,
  { contactName, contactMobile }: Contact = { contactName: '', contactMobile: '' },
): Contact {
  const { name, mobile } = memberContact(form)
  return { contactName: contactName || name, contactMobile: contactMobile || mobile }
}

/** The name under which the member's questions stand in the shop; empty for a member without one. */
export const currentNickname = (): string =>
  firstText(
    ownProfile().name,
    ...['USER_INFO', 'member_info'].map((name) =>
      memberDisplayName(
        innerOrSelf(asRecord(readStored(name)), 'member_info', 'userInfo', 'user_info'),
        '',
      ),
    ),
  )

/** The name under which the phone remembers this member's pickup. */
export const pickupOwner = (): string =>
  textIn(
    contactRecord('produce'),
    ...['member_id', 'memberId', 'userid', 'userId', 'id', 'uid', '_id'],
    ...['member_mobile', 'member_old_mobile', 'mobile'],
  ).trim() || 'guest'
