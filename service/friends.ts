/*
 * Keeps, for each member, whom they know, under what alias and whether they blocked them, and
 * answers the calls that list, search and change this. Handlers find the other person through
 * otherMember and then work on the map that friendsOf returns. People shown elsewhere get their
 * alias and status from showAcquaintance.
 */
import { memberById, memberState, type Member } from './members'
import { person, storedPersonName } from './people'
import { flag, members, number, ok, refuse, text, type Actions, type Call } from './wire'
import { stateOf, type World } from './world'

/**
 * One side's view only: member 101 knows 105 from the start, but 105 has no entry for 101. Adding
 * or blocking does not touch the other's map.
 */
interface Friendship {
  status: 'accepted' | 'blocked'
  /** What the member calls this friend. */
  alias: string
}

/** By member: the others that they know. */
const friendships = stateOf(
  () =>
    new Map<number, Map<number, Friendship>>([
      [
        101,
        new Map([
          [102, { status: 'accepted', alias: '天空姐' }],
          [105, { status: 'accepted', alias: '' }],
        ]),
      ],
      [102, new Map([[101, { status: 'accepted', alias: '' }]])],
    ]),
)

function friendsOf(world: World, member: Member): Map<number, Friendship> {
  const known = friendships(world).get(member.member_id) ?? new Map<number, Friendship>()
  // Stores the map even if it was just made, so that what a caller sets in it is kept.
  friendships(world).set(member.member_id, known)
  return known
}

export const friendCount = (world: World, member: Member): number =>
  [...friendsOf(world, member).values()].filter(({ status }) => status === 'accepted').length

/** Another member as this one knows them, for lists that anybody can see. */
export function showAcquaintance(call: Call, other: Member) {
  // Undefined for a caller who is not a member or does not know the other, which then shows as
  // "none".
  const friendship = call.member && friendsOf(call.world, call.member).get(other.member_id)
  return {
    ...person(call, other),
    friend_alias: friendship?.alias ?? '',
    friend_status: friendship?.status ?? 'none',
  }
}

const showFriend = (call: Call, other: Member) => ({
  ...showAcquaintance(call, other),
  raw_name: storedPersonName(other),
  member_mobile: other.mobile,
})

/** Whom the call is about: anybody but oneself. */
function otherMember(call: Call, member: Member): Member {
  const other = memberById(call.world, number(call, 'member_id'))
  if (!other) return refuse('找不到该会员', '회원을 찾을 수 없어요')
  // Compares objects, not numbers, so it depends on memberById returning the same object that the
  // call carries as its member.
  if (other === member) return refuse('不能添加自己', '자신은 추가할 수 없어요')
  return other
}

function friendship(call: Call, member: Member): Friendship {
  // Returns the stored object, so setting its alias is enough to save it. Blocked people have one
  // too and can be renamed.
  const known = friendsOf(call.world, member).get(otherMember(call, member).member_id)
  return known ?? refuse('对方还不是你的好友', '아직 친구가 아니에요')
}

/**
 * A limit of 0 means 50. The cut comes before the conversion, so only those sent are converted.
 */
const limited = (call: Call, others: Member[]) =>
  others.slice(0, number(call, 'limit') || 50).map((other) => showFriend(call, other))

export const friendActions: Actions = {
  'member_friend/list': members((call, member) => {
    const friends = friendsOf(call.world, member)
    // Goes through the members rather than the map, so friends appear in the order of the member
    // list, not in the order they were added.
    const shown = memberState(call.world).members.filter((other) => {
      const status = friends.get(other.member_id)?.status
      return status === 'accepted' || (status === 'blocked' && flag(call, 'include_blocked'))
    })
    return { data: { friend_list: limited(call, shown) } }
  }),

  'member_friend/search': members((call, member) => {
    const keyword = text(call, 'keyword').toLowerCase()
    // An empty keyword has to find nobody. Without the first condition it would match everybody,
    // as every name includes the empty string.
    const found = memberState(call.world).members.filter(
      (other) =>
        keyword &&
        other !== member &&
        [other.nickname, other.member_name, other.mobile].some((name) =>
          name.toLowerCase().includes(keyword),
        ),
    )
    return { data: { member_list: limited(call, found) } }
  }),

  'member_friend/add': members((call, member) => {
    const other = otherMember(call, member)
    const friends = friendsOf(call.world, member)
    const alias = friends.get(other.member_id)?.alias ?? ''
    // Also lifts a block, since the status is overwritten. The alias is carried over, so adding
    // somebody again does not lose it.
    friends.set(other.member_id, { status: 'accepted', alias })
    return { data: showFriend(call, other) }
  }),

  'member_friend/alias': members((call, member) => {
    friendship(call, member).alias = text(call, 'alias')
    return ok
  }),

  'member_friend/delete': members((call, member) => {
    // Removes the alias as well, so adding the person later starts with an empty one. Deleting
    // somebody unknown is not refused.
    friendsOf(call.world, member).delete(otherMember(call, member).member_id)
    return ok
  }),

  'member_friend/block': members((call, member) => {
    const other = otherMember(call, member)
    const friends = friendsOf(call.world, member)
    const alias = friends.get(other.member_id)?.alias ?? ''
    // Works for strangers too: they get an entry with an empty alias, which friendCount leaves
    // out.
    friends.set(other.member_id, { status: 'blocked', alias })
    return ok
  }),
}
