/*
 * Answers the account calls: registering, logging in and out, and changing the profile, the
 * password or the push client. Members come from `memberState`, while `logins` leads from each
 * token to a uid, so one member can be logged in on several phones. Methods that need a member
 * find the caller through `loggedIn`. Problems are returned as an object with an `errCode` and not
 * thrown.
 */
import type { CloudMethod, CloudRequest } from './cloud'
import { days } from './days'
import { pictureUrl, storedName } from './files'
import { endOtherKeys, memberState, type Member } from './members'
import { text } from './wire'
import { now, stateOf, type World } from './world'

/** The uid of the account, by the token of each login. */
const logins = stateOf(() => new Map<string, string>())

export const memberByUid = (world: World, uid: string): Member | undefined =>
  memberState(world).members.find((member) => member.uni_uid === uid)

/**
 * An unknown or ended token finds no member, and the methods below then answer with `noLogin`.
 */
export const loggedIn = ({ world, token }: Pick<CloudRequest, 'world' | 'token'>) =>
  memberByUid(world, logins(world).get(token) ?? '')

/**
 * The map is keyed by token, so its values have to be searched. After the last logout of a member
 * this is false again.
 */
export const hasLoggedIn = (world: World, member: Member) =>
  [...logins(world).values()].includes(member.uni_uid)

export const noLogin = { errCode: 'account-token-invalid', errMsg: 'The login token is not valid' }

/** What others may know of an account. */
export function accountProfile(request: Pick<CloudRequest, 'origin'>, member: Member) {
  return {
    _id: member.uni_uid,
    nickname: member.nickname,
    username: member.member_name,
    avatar_file: member.avatar ? { url: pictureUrl(request, member.avatar) } : undefined,
  }
}

/**
 * Adds what only the members themselves get to see: their number and, once proven, their real
 * name.
 */
const ownAccount = (request: CloudRequest, member: Member) => ({
  ...accountProfile(request, member),
  mobile: member.mobile,
  ...(member.proven && { realname_auth: { real_name: member.truename } }),
})

/**
 * Adds a token and leaves earlier ones alone, so a login on a second phone doesn't end the first.
 * The expiry lies 30 days ahead, turned from seconds into milliseconds.
 */
function startLogin(request: CloudRequest, member: Member) {
  const token = `account-${crypto.randomUUID()}`
  logins(request.world).set(token, member.uni_uid)
  return {
    uid: member.uni_uid,
    token,
    tokenExpired: (now() + 30 * days) * 1000,
    userInfo: ownAccount(request, member),
  }
}

/**
 * Compares with the member name and the mobile number, ignoring case. Registration uses it too, so
 * nobody can take a name that is already another member's number.
 */
const sameName = (name: string) => (member: Member) =>
  [member.member_name, member.mobile].some((each) => each.toLowerCase() === name.toLowerCase())

const login: CloudMethod = (request) => {
  const member = memberState(request.world).members.find(sameName(text(request, 'username')))
  // An unknown name and a wrong password get the same answer, which doesn't say which of them was
  // wrong.
  if (!member || member.password !== request.fields.password) {
    return { errCode: 'account-wrong-password', errMsg: '账号或密码不正确' }
  }
  return startLogin(request, member)
}

const registerUser: CloudMethod = (request) => {
  const { members } = memberState(request.world)
  const username = text(request, 'username')
  const { password } = request.fields
  if (!username || typeof password !== 'string' || !password) {
    return { errCode: 'account-incomplete', errMsg: '请填写账号和密码' }
  }
  if (members.some(sameName(username))) {
    return { errCode: 'account-name-taken', errMsg: '该账号已被注册' }
  }
  // Both ids come from the length of the list: with 5 members the next gets 106 and 206. They stay
  // unique only as long as no member is taken out of the list.
  const member: Member = {
    member_id: 101 + members.length,
    // Members of the sample world have a uid like "u-wang". With the same beginning, whoever
    // registers as "wang" would be one of them.
    uni_uid: `own-${username}`,
    member_name: username,
    nickname: text(request, 'nickname'),
    truename: '',
    mobile: /^1\d{10}$/.test(username) ? username : '',
    avatar: '',
    password,
    store_id: 201 + members.length,
    store_name: '',
    region: '延吉',
    lastSeen: now(),
  }
  members.push(member)
  return startLogin(request, member)
}

const updateUser: CloudMethod = (request) => {
  const member = loggedIn(request)
  if (!member) return noLogin
  // An empty field keeps the old value, so a call may send the nickname or the avatar alone.
  member.nickname = text(request, 'nickname') || member.nickname
  member.avatar = storedName(text(request, 'avatar')) || member.avatar
  return { userInfo: ownAccount(request, member) }
}

/** A lost phone reads no further once its member has changed the password on another. */
function endOtherLogins({ world, token }: CloudRequest, member: Member) {
  // A Map allows entries to be deleted while it is being walked through.
  for (const [login, uid] of logins(world)) {
    if (uid === member.uni_uid && login !== token) logins(world).delete(login)
  }
  // Keys are kept apart from logins, so ending the logins alone would leave the other phones able
  // to read.
  endOtherKeys(world, member, token)
}

const changePassword: CloudMethod = (request) => {
  const member = loggedIn(request)
  if (!member) return noLogin
  const { oldPassword, newPassword } = request.fields
  if (oldPassword !== member.password) {
    return { errCode: 'account-wrong-password', errMsg: '原密码不正确' }
  }
  if (typeof newPassword !== 'string' || !newPassword) {
    return { errCode: 'account-incomplete', errMsg: '请填写新密码' }
  }
  member.password = newPassword
  // Runs only after both checks, and spares the caller's own token, so this phone stays logged in.
  endOtherLogins(request, member)
  return {}
}

const logout: CloudMethod = ({ world, token }) => {
  logins(world).delete(token)
  return {}
}

/** The phone to which pushes go, by the uid of the account. */
const pushClients = stateOf(() => new Map<string, string>())

const setPushCid: CloudMethod = (request) => {
  const member = loggedIn(request)
  if (!member) return noLogin
  // One client for each member: the phone that reports last takes the place of the one before.
  pushClients(request.world).set(member.uni_uid, text(request, 'pushClientId'))
  return {}
}

export const accountMethods = {
  'account/login': login,
  'account/registerUser': registerUser,
  'account/updateUser': updateUser,
  'account/changePassword': changePassword,
  'account/setPushCid': setPushCid,
  'account/logout': logout,
}
