import { getApiKey } from '~/common/memberSession'
import { readCurrentUser, readKitUser, readMemberInfo } from '~/common/member'
import { platform } from '~/platform/current'
import {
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
