import { numberInOnePiece } from '~/common/phoneNumber'
import { v1PostJson } from '~/common/v1Api'
import { keepAsFriend } from './addedFriends'
import { fetchMemberList } from './lists'
import { firstMediaRef, resolveAvatar, resolveAvatarUrl } from './media'
import { friendDisplayName, initialOfName, maskMobileForFriend } from './names'
import { asRecord, fields, numberIn, textIn, type LooseRecord } from './values'

/** A friend, or somebody whom the search for friends found. */
export interface FriendRecord {
  id: number
  /** What the viewer calls this friend. */
  friendAlias: string
  /** The same as it was typed: a phone number has no stars there. */
  writtenAlias: string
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
  const writtenAlias = textIn(row, 'friend_alias', 'friendAlias')
  const friendAlias = maskMobileForFriend(writtenAlias)
  const name = friendAlias || friendDisplayName(row)
  // Unlike elsewhere, friends show even the default picture.
  const avatar =
    resolveAvatar(row).avatar || resolveAvatarUrl(firstMediaRef(...fields(row, ...AVATARS)))
  return {
    id: numberIn(row, 'member_id', 'id'),
    friendAlias,
    writtenAlias,
    name,
    rawName: masked('raw_name', 'rawName', 'name') || friendDisplayName(row),
    memberName: masked('member_name', 'memberName'),
    mobile: masked('member_mobile', 'memberMobile'),
    friendStatus: textIn(row, 'friend_status', 'friendStatus').trim().toLowerCase() || 'none',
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

/** Blocked ones among them. */
export const fetchFriends = () =>
  fetchMemberList('member_friend', 'list', 'friend_list', mapFriend, {
    keyword: '',
    include_blocked: 1,
    limit: 120,
  })

/** By name or number. Where nobody is found, a number is looked for in one piece. */
export async function searchMembers(keyword: string): Promise<FriendRecord[]> {
  const { list } = await fetchMemberList('member_friend', 'search', 'member_list', mapFriend, {
    keyword,
    limit: 30,
  })
  const number = numberInOnePiece(keyword)
  return list.length || number === keyword ? list : searchMembers(number)
}

const change = (action: string, params: LooseRecord) =>
  v1PostJson('member_friend', action, params, { withAuth: true })

/** What only the member calls this friend; an empty alias takes it away. */
export async function setFriendAlias(memberId: number, alias: string): Promise<void> {
  await change('alias', { member_id: memberId, alias })
}

export async function deleteFriend(memberId: number): Promise<void> {
  await change('delete', { member_id: memberId })
  keepAsFriend(memberId, false)
}

export async function blockFriend(memberId: number): Promise<void> {
  await change('block', { member_id: memberId })
}
