/*
 * Holds the rules of who belongs to a group, who waits and who may decide, for meetings and cafes
 * alike. A group is first resolved to its membership, the object that holds the roles and
 * requests, and a cafe may point to a meeting's. The functions that change something alter that
 * stored object in place, so a change through the cafe shows in the meeting at once. managedBy and
 * ownedBy check the caller and hand out the membership, while review trusts that its caller has
 * been through such a check.
 */
import { memberById, type Member } from '../members'
import { person } from '../people'
import { refuse, type Call } from '../wire'
import { now, type World } from '../world'
import { findEntry, type Cafe, type Entry, type Meeting, type Membership } from './entries'

export type Group = Meeting | Cafe

/** A cafe that belongs to a meeting has that meeting's members. */
export const membershipOf = (world: World, { membership }: Group): Membership =>
  typeof membership === 'number'
    ? membershipOf(world, findEntry(world, 'meeting', membership))
    : membership

/**
 * Waiting requests don't count: 3 roles, 20 others and 2 requests make 23.
 */
const count = ({ roles, others }: Membership) => roles.size + others

/**
 * Kinds without members give 0, so lists of mixed entries can ask for each of them.
 */
export const memberCount = (world: World, entry: Entry): number =>
  entry.kind === 'meeting' || entry.kind === 'cafe' ? count(membershipOf(world, entry)) : 0

/**
 * Somebody without a role is looked up as an empty string, which is neither of the two.
 */
const manages = ({ roles }: Membership, memberId: number) =>
  ['owner', 'manager'].includes(roles.get(memberId) ?? '')

const joinStates = { none: 0, joined: 1, pending: 2 }

/**
 * Roles are asked first, so membership wins over a request.
 */
function joinStatus({ roles, requests }: Membership, memberId: number): keyof typeof joinStates {
  if (roles.has(memberId)) return 'joined'
  return requests.has(memberId) ? 'pending' : 'none'
}

/** What the caller is to the group. Only managers see how many wait. */
export function showViewer(call: Call, membership: Membership) {
  // Without a signed-in member the number is 0. As long as no membership lists that number, this
  // gives a guest with join state 0 and no rights.
  const id = call.member?.member_id ?? 0
  const status = joinStatus(membership, id)
  const canManage = manages(membership, id)
  return {
    viewer_join_state: joinStates[status],
    viewer_pending_review: Number(status === 'pending'),
    viewer_role: membership.roles.get(id) ?? 'guest',
    viewer_can_manage: Number(canManage),
    pending_join_count: canManage ? membership.requests.size : 0,
  }
}

/**
 * In the order of asking, as the map keeps it. Requests of members who can't be found are left
 * out, so the list can be shorter than the pending count.
 */
export const showRequests = (call: Call, { requests }: Membership) =>
  [...requests].flatMap(([id, time]) => {
    const member = memberById(call.world, id)
    return member ? [{ ...person(call, member), requested_at: time }] : []
  })

/** How a member stands to the group after a change. */
export function showJoined(world: World, group: Group, memberId: number) {
  // Resolved afresh, so it has to be called after the change. The id in the answer stays that of
  // the group asked for, under cafe_id or group_id by its kind.
  const membership = membershipOf(world, group)
  const status = joinStatus(membership, memberId)
  return {
    [group.kind === 'cafe' ? 'cafe_id' : 'group_id']: group.id,
    member_id: memberId,
    member_count: count(membership),
    join_state: joinStates[status],
    join_status: status,
    pending_review: Number(status === 'pending'),
  }
}

/**
 * Owners are among them.
 */
export const managersOf = (membership: Membership): number[] =>
  [...membership.roles.keys()].filter((id) => manages(membership, id))

/** The members as managers see them. */
export const showStaff = (call: Call, { roles }: Membership) =>
  [...roles].flatMap(([id, role]) => {
    const member = memberById(call.world, id)
    return member ? [{ ...person(call, member), member_role: role }] : []
  })

/** A free group takes a member at once, others ask their managers. Nothing changes for who is in or waits. */
export function join(membership: Membership, memberId: number): 'joined' | 'pending' | undefined {
  // This also keeps an owner or manager who joins again from being set back to "member", and a
  // waiting request from getting a new time.
  if (joinStatus(membership, memberId) !== 'none') return undefined
  if (membership.join === 'free') {
    membership.roles.set(memberId, 'member')
    return 'joined'
  }
  membership.requests.set(memberId, now())
  return 'pending'
}

export function leave({ roles, requests }: Membership, memberId: number) {
  // Checked before anything is deleted, so the group keeps its owner. For the rest both deletions
  // run, and the one that finds nothing does no harm.
  if (roles.get(memberId) === 'owner') {
    refuse('群主不能退出自己的群', '모임장은 자기 모임에서 나갈 수 없어요')
  }
  roles.delete(memberId)
  requests.delete(memberId)
}

/** The group's members, for somebody who may decide about them. */
export function managedBy(world: World, member: Member, group: Group): Membership {
  const membership = membershipOf(world, group)
  if (manages(membership, member.member_id)) return membership
  return refuse('只有群主和管理员可以操作', '모임장과 관리자만 할 수 있어요')
}

/** The same for its founder alone. */
export function ownedBy(world: World, member: Member, group: Group): Membership {
  const membership = membershipOf(world, group)
  if (membership.roles.get(member.member_id) === 'owner') return membership
  return refuse('只有群主可以操作', '모임장만 할 수 있어요')
}

export function review(membership: Membership, memberId: number, decision: string) {
  // The word is checked before the request is touched, so a wrong decision leaves it waiting.
  if (!['approve', 'reject'].includes(decision))
    refuse('请选择通过或拒绝', '승인 또는 거절을 선택해 주세요')
  // Map.delete says whether there was a request, so a second review of the same one is refused.
  // After a rejection nothing is left of it, and the person may ask again.
  if (!membership.requests.delete(memberId)) refuse('没有这个申请', '없는 신청이에요')
  if (decision === 'approve') membership.roles.set(memberId, 'member')
}

/** Managers remove members, only the owner removes managers, and nobody themselves. */
export function remove(membership: Membership, member: Member, memberId: number) {
  // Clients know these words.
  if (memberId === member.member_id) refuse('不能移出自己', '자신은 내보낼 수 없어요')
  // Somebody who only waits has no role and is refused here. Their request is settled by review.
  const role = membership.roles.get(memberId)
  if (!role) refuse('对方不是成员', '모임 멤버가 아니에요')
  // A manager may remove a plain member, but not another manager or the owner. The owner passes
  // for both.
  if (role !== 'member' && membership.roles.get(member.member_id) !== 'owner') {
    refuse('无权移出该成员', '이 멤버를 내보낼 권한이 없어요')
  }
  membership.roles.delete(memberId)
}

export function setManager(membership: Membership, member: Member, memberId: number, on: boolean) {
  if (membership.roles.get(member.member_id) !== 'owner') {
    refuse('只有群主可以设置管理员', '모임장만 관리자를 정할 수 있어요')
  }
  // Naming oneself is refused as well, or the owner would lose that role through the last line and
  // leave the group without one.
  if (!membership.roles.has(memberId) || memberId === member.member_id) {
    refuse('对方不是成员', '모임 멤버가 아니에요')
  }
  // Setting a key that exists keeps its place in the map, so the order of joining stays as it was.
  membership.roles.set(memberId, on ? 'manager' : 'member')
}
