import { pictureUrl } from './files'
import type { Member } from './members'
import type { Call } from './wire'

/** Names go out as stored, so an account name can be a whole mobile number: clients mask it. */
export const storedPersonName = (member: Member) => member.nickname || member.member_name

/** Fields of a member, next to something that they wrote, sell or belong to. */
export const person = (call: Pick<Call, 'origin'>, member: Member) => ({
  member_id: member.member_id,
  uni_uid: member.uni_uid,
  nickname: member.nickname,
  member_name: member.member_name,
  member_avatar_url: pictureUrl(call, member.avatar),
})
