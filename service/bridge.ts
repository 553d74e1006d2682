/*
 * Answers the calls that link an account login to the member data of the backend, and maps their
 * names to the methods for the table of cloud calls. A method finds its member in one of three
 * ways: by login token, by member number or by account uid. A failure travels inside the reply, as
 * `errCode` or, for the push id, as `synced: false`.
 */
import { accountProfile, loggedIn, memberByUid, noLogin } from './account'
import type { CloudMethod } from './cloud'
import { pictureUrl } from './files'
import { issueKey, memberById } from './members'
import { number, text, texts } from './wire'

/** Turns an account login into a key of the backend and the member's record. */
const syncSession: CloudMethod = (request) => {
  const member = loggedIn(request)
  if (!member) return noLogin
  if (text(request, 'invite_code') === 'refused') {
    return { errCode: 'invalid-invite-code', errMsg: 'invalid invite code' }
  }
  return {
    key: issueKey(request.world, member, request.token),
    member_id: member.member_id,
    nickname: member.nickname,
    truename: member.truename,
    member_name: member.member_name,
    usermobile: member.mobile,
    mobile: member.mobile,
  }
}

const ensureMemberChatUser: CloudMethod = (request) => {
  const member = memberById(request.world, number(request, 'memberId'))
  if (!member) return { errCode: 'no-member', errMsg: '找不到该用户' }
  // The member's own nickname and picture win. What the client sent fills in only where these are
  // empty.
  return {
    uid: member.uni_uid,
    nickname: member.nickname || text(request, 'nickname'),
    avatar: pictureUrl(request, member.avatar) || text(request, 'avatar'),
  }
}

const resolveCommunityProfiles: CloudMethod = (request) => ({
  profiles: texts(request, 'uids').flatMap((uid) => {
    // An unknown uid adds no entry: three uids with one stranger among them give two profiles, so
    // positions don't match the request.
    const member = memberByUid(request.world, uid)
    return member ? [accountProfile(request, member)] : []
  }),
})

/** The answer to a phone whose account login doesn't lead to a member. */
const syncPushCid: CloudMethod = (request) => {
  const synced = Boolean(loggedIn(request) && text(request, 'pushClientId'))
  return { synced, ...(!synced && { reason: 'no member' }) }
}

export const bridgeMethods = {
  'qm-auth-co/syncSession': syncSession,
  'qm-auth-co/ensureMemberChatUser': ensureMemberChatUser,
  'qm-auth-co/resolveCommunityProfiles': resolveCommunityProfiles,
  'qm-auth-co/syncPushCid': syncPushCid,
}
