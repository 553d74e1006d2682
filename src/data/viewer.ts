import { getApiKey, readCurrentUser, readKitUser, readMemberInfo } from '~/common/session'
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

/**
 * Whose favourites these are: the names under which they may lie, the one to write first. None for
 * a guest. The end of the member key served before the member was known.
 */
export function favoriteOwners(): string[] {
  const info = readMemberInfo()
  const inner = recordIn(info, 'member_info', 'memberInfo', 'user_info', 'userInfo')
  const user = innerOrSelf(readKitUser(), 'userInfo', 'user_info')
  const memberId = firstText(
    ...fields(info, 'userid', 'user_id', 'member_id', 'memberId'),
    ...fields(inner, 'member_id', 'memberId', 'userid', 'user_id'),
  )
  const uid = firstText(...fields(user, '_id', 'uid', 'user_id'))
  const owner = (memberId && `member_${memberId}`) || (uid && `uid_${uid}`)
  return [...new Set([owner, getApiKey().trim().slice(-16)])].filter(Boolean)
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

export interface SafetyViewer {
  /** Ends the names of the viewer's block and report lists; empty for a guest. */
  suffix: string
  /** The ids by which the viewer's own content is known. */
  ownIds: string[]
}

/** Whose blocks and reports these are. */
export function safetyViewer(): SafetyViewer {
  const member = innerOrSelf(readMemberInfo(), 'member_info', 'userInfo', 'user_info')
  const user = innerOrSelf(readKitUser(), 'userInfo', 'user_info')
  const memberId = textIn(member, 'member_id', 'memberId', 'userid', 'user_id', 'uid', '_id', 'id')
  const uid = textIn(user, 'uid', '_id', 'id')
  const memberPart = safePart(
    memberId || textIn(member, 'usermobile', 'mobile', 'member_name', 'memberName', 'username'),
  )
  const userPart = safePart(uid || textIn(user, 'username', 'mobile'))
  const keyPart = safePart(getApiKey()).slice(0, 32)
  return {
    suffix:
      (memberPart && `_member_${memberPart}`) ||
      (userPart && `_uni_${userPart}`) ||
      (keyPart && `_token_${keyPart}`),
    ownIds: [...new Set([memberId, uid, memberPart, userPart])].filter((id) => id && id !== '0'),
  }
}
