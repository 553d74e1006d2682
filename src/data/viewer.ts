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
 * Who is looking? Three stores answer it in three orders, and name their entries after the answer.
 * A common order would lose what members have stored.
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
  // Until its sync is through, a new login finds the record of the one before.
  const isFormer = uid && syncedUid && uid !== syncedUid
  return isFormer ? { user, info: {}, key: '' } : { user, info, key: getApiKey().trim() }
}

/**
 * Whose favourites these are: the names under which they may lie, the one to write first. None for
 * a guest. The others served before the member was known.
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

/** Whose visits these are. */
export const visitViewer = (): string =>
  firstText(
    ...fields(platform().account.accountUser(), '_id', 'uid', 'member_id', 'id', 'mobile'),
    readCurrentUser()?.uid,
  ) || 'guest'

/** What the personal centre has last shown lies under this name. */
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

/** How the member sees themselves: a name chosen at the account service holds over older ones. */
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
   * They end the names of what the phone keeps for this member, the one to write first. A member was
   * known by the others while a login was still being synced. None for a guest.
   */
  suffixes: string[]
  /** The ids by which the viewer's own content is known. */
  ownIds: string[]
}

/** Whose blocks, reports and other lists these are: see `ownStore.ts`. */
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

// How others reach the member: what the forms for lessons, produce and a pickup begin with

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

/** Lessons know the member from the backend alone, the others also from the account. */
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

/** For a table. Name and number can stand in different records. */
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

/** Both empty for what nobody knows. A pickup takes the number that produce takes. */
export function memberContact(form: keyof typeof CONTACT_NAMES): { name: string; mobile: string } {
  const record = contactRecord(form)
  const proven = recordIn(record, 'realname_auth', 'realNameAuth').real_name
  const known = { ...record, real_name: record.real_name || proven }
  return {
    name: firstText(...fields(known, ...CONTACT_NAMES[form])),
    mobile: firstText(...fields(record, ...CONTACT_MOBILES[form])).replace(/\s/g, ''),
  }
}

/** Under which name the member asks in the shop; empty for somebody without any. */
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

/** Whose pickup the phone remembers. */
export const pickupOwner = (): string =>
  textIn(
    contactRecord('produce'),
    ...['member_id', 'memberId', 'userid', 'userId', 'id', 'uid', '_id'],
    ...['member_mobile', 'member_old_mobile', 'mobile'],
  ).trim() || 'guest'
