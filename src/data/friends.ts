import { v1PostJson } from '~/common/v1Api'
import { firstMediaRef, resolveAvatar, resolveAvatarUrl } from './media'
import { friendDisplayName, initialOfName, maskMobileForFriend } from './names'
import { asRecord, fields, numberIn, textIn, type LooseRecord } from './values'

/** A friend, or somebody whom the search for friends found. */
export interface FriendRecord {
  id: number
  /** What the viewer calls this friend. */
  friendAlias: string
  name: string
  rawName: string
  memberName: string
  mobile: string
  /** "none", "accepted" or "blocked". */
  friendStatus: string
  avatar: string
  hasAvatar: boolean
  /** Stands in place of a missing avatar. */
  avatarInitial: string
  raw: LooseRecord
}

const AVATARS = [
  ...['avatar_url', 'avatar', 'member_avatar_url', 'member_avatar'],
  ...['user_avatar_url', 'user_avatar', 'avatar_file', 'member_avatar_file'],
]

export function mapFriend(row: unknown): FriendRecord {
  const masked = (...names: string[]) => maskMobileForFriend(textIn(row, ...names))
  const friendAlias = masked('friend_alias', 'friendAlias')
  const name = friendAlias || friendDisplayName(row)
  // Unlike elsewhere, friends show even the default picture.
  const avatar =
    resolveAvatar(row).avatar || resolveAvatarUrl(firstMediaRef(...fields(row, ...AVATARS)))
  return {
    id: numberIn(row, 'member_id', 'id'),
    friendAlias,
    name,
    rawName: masked('raw_name', 'rawName', 'name') || friendDisplayName(row),
    memberName: masked('member_name', 'memberName'),
    mobile: masked('member_mobile', 'memberMobile'),
    friendStatus: textIn(row, 'friend_status', 'friendStatus') || 'none',
    avatar,
    hasAvatar: avatar !== '',
    avatarInitial: textIn(row, 'avatar_initial', 'initial') || initialOfName(name),
    raw: asRecord(row),
  }
}

export async function requestFriendAdd(params: LooseRecord): Promise<FriendRecord> {
  const { data } = await v1PostJson('member_friend', 'add', params, { withAuth: true })
  return mapFriend(data)
}
