/*
 * Answers the calls that change or list who belongs to a meeting or cafe, and tells the people
 * concerned. The handlers for joining, leaving and reviewing are made once and given a finder, so
 * the same code serves both kinds of group. Each finds the group, lets the membership functions
 * check rights and make the change, and answers with the state after it. Notices go out after the
 * change, so a refused call sends none.
 */
import { notify, titled } from '../notices'
import {
  flag,
  members,
  number,
  ok,
  refuse,
  text,
  type Actions,
  type Call,
  type Names,
} from '../wire'
import { findEntry, kindNames, pageOf } from './entries'
import {
  join,
  leave,
  managedBy,
  managersOf,
  membershipOf,
  ownedBy,
  remove,
  review,
  setManager,
  showJoined,
  showRequests,
  showStaff,
  type Group,
} from './membership'

/**
 * These two are the finders handed to the handler makers below. They refuse when the number
 * matches no group of that kind.
 */
export const askedMeeting = (call: Call) =>
  findEntry(call.world, 'meeting', number(call, 'group_id'))
export const askedCafe = (call: Call) => findEntry(call.world, 'cafe', number(call, 'cafe_id'))

/**
 * The number may come under either of two names.
 */
const askedMember = (call: Call) => number(call, 'member_id', 'target_member_id')

/** What members hear of a group, with its name in the first line. */
const news = {
  pending: {
    title: ['有人想加入{}', '{}에 가입 신청이 왔어요'],
    preview: ['去看看，给个回复吧', '확인하고 답해 주세요'],
  },
  joined: {
    title: ['{}来了新成员', '{}에 새 멤버가 왔어요'],
    preview: ['去打个招呼吧', '반갑게 인사해 보세요'],
  },
  approve: {
    title: ['加入{}的申请', '{} 가입 신청'],
    preview: ['已通过，快去和大家打个招呼吧', '승인됐어요. 반갑게 인사해 보세요'],
  },
  reject: {
    title: ['加入{}的申请', '{} 가입 신청'],
    preview: ['这次没有通过', '이번에는 승인되지 않았어요'],
  },
  removed: {
    title: ['你已不在{}', '{}에서 나오게 됐어요'],
    preview: ['管理员把你移出了群', '관리자가 모임에서 내보냈어요'],
  },
  appointed: {
    title: ['你成了{}的管理员', '{}의 관리자가 됐어요'],
    preview: ['可以审核申请、管理成员了', '가입 신청과 멤버를 관리할 수 있어요'],
  },
  dismissed: {
    title: ['你不再是{}的管理员', '{}의 관리자에서 내려왔어요'],
    preview: ['你还是群里的成员', '멤버로는 그대로 남아 있어요'],
  },
} satisfies Record<string, { title: Names; preview: Names }>

/**
 * Title, page and picture are those of the group passed in, even when its members are a meeting's.
 * Joining a linked cafe thus sends a notice that opens the cafe.
 */
const tell = (call: Call, group: Group, memberId: number, what: keyof typeof news) =>
  notify(call.world, memberId, {
    category: 'system',
    by: call.member?.member_id ?? 0,
    title: titled(group.title, ...news[what].title),
    preview: news[what].preview,
    url: pageOf(group),
    image: group.pictures[0],
    content: {
      identity: kindNames[group.kind].identity,
      id: group.id,
      authorId: group.memberId,
    },
  })

/**
 * Members in the group or already waiting get no change back from join, so asking twice doesn't
 * notify the managers again. Otherwise the word that join returns is also the key of the news to
 * tell.
 */
const joinGroup = (find: (call: Call) => Group) =>
  members((call, { member_id }) => {
    const group = find(call)
    const membership = membershipOf(call.world, group)
    const change = join(membership, member_id)
    // The list is read after the change, but the newcomer has the role "member" at most and so
    // isn't told of their own joining.
    if (change) for (const id of managersOf(membership)) tell(call, group, id, change)
    return { data: showJoined(call.world, group, member_id) }
  })

/**
 * Also takes back a request that still waits. Nobody is notified.
 */
const leaveGroup = (find: (call: Call) => Group) =>
  members((call, { member_id }) => {
    const group = find(call)
    leave(membershipOf(call.world, group), member_id)
    return { data: showJoined(call.world, group, member_id) }
  })

const joinRequests = (find: (call: Call) => Group) =>
  members((call, member) => {
    const group = find(call)
    // The right is checked before the linked cafe is told apart, so outsiders are refused there
    // too and don't get an empty list.
    const membership = managedBy(call.world, member, group)
    // Whoever wants to join a cafe that belongs to a meeting waits there.
    const items = typeof group.membership === 'number' ? [] : showRequests(call, membership)
    return { data: { items, count: items.length } }
  })

/**
 * The number is that of the person who asked to join, not of the caller.
 */
const reviewJoin = (find: (call: Call) => Group) =>
  members((call, member) => {
    const group = find(call)
    const id = number(call, 'member_id')
    const decision = text(call, 'decision')
    // Refuses any decision but the two known words, so on the next line whatever isn't "approve"
    // must be "reject".
    review(managedBy(call.world, member, group), id, decision)
    tell(call, group, id, decision === 'approve' ? 'approve' : 'reject')
    return { data: showJoined(call.world, group, id) }
  })

const removeMember = (find: (call: Call) => Group) =>
  members((call, member) => {
    const group = find(call)
    const id = askedMember(call)
    // The caller goes along as well, because being a manager isn't enough to remove another
    // manager.
    remove(managedBy(call.world, member, group), member, id)
    tell(call, group, id, 'removed')
    return { data: showJoined(call.world, group, id) }
  })

/**
 * Meetings are found by group_id and cafes by cafe_id. The finder alone makes the difference.
 */
export const joiningActions: Actions = {
  'member_neighborhood_hub/join_meeting': joinGroup(askedMeeting),
  'member_neighborhood_hub/leave_meeting': leaveGroup(askedMeeting),
  'member_neighborhood_hub/meeting_join_requests': joinRequests(askedMeeting),
  'member_neighborhood_hub/review_meeting_join': reviewJoin(askedMeeting),
  'member_neighborhood_hub/remove_meeting_member': removeMember(askedMeeting),
  'member_community_hub/join_cafe': joinGroup(askedCafe),
  'member_community_hub/leave_cafe': leaveGroup(askedCafe),
  'member_community_hub/cafe_join_requests': joinRequests(askedCafe),
  'member_community_hub/review_cafe_join': reviewJoin(askedCafe),
  'member_community_hub/remove_cafe_member': removeMember(askedCafe),

  'member_community_hub/cafe_manage_meta': members((call, member) => {
    const cafe = askedCafe(call)
    const membership = managedBy(call.world, member, cafe)
    // managedBy has let through owners and managers only, so the role is one of the two. That's
    // why two of the rights below are a fixed 1, while assigning managers and the notice depend on
    // being owner: a manager gets 0 for these.
    const role = membership.roles.get(member.member_id)
    return {
      data: {
        cafe_info: {
          cafe_name: cafe.title,
          local_group_id: typeof cafe.membership === 'number' ? cafe.membership : 0,
        },
        member_list: showStaff(call, membership),
        viewer_role: role,
        viewer_member_id: member.member_id,
        can_assign_manager: Number(role === 'owner'),
        can_manage_notice: Number(role === 'owner'),
        can_review_join_requests: 1,
        can_remove_members: 1,
        pending_join_count: membership.requests.size,
      },
    }
  }),

  'member_community_hub/set_cafe_manager': members((call, member) => {
    // Older clients remove members this way.
    if (flag(call, 'remove_member')) return removeMember(askedCafe).run(call)
    const cafe = askedCafe(call)
    const id = askedMember(call)
    const on = flag(call, 'is_manager')
    // Two checks in a row: managedBy turns away outsiders, then setManager turns away managers who
    // aren't the owner.
    setManager(managedBy(call.world, member, cafe), member, id, on)
    tell(call, cafe, id, on ? 'appointed' : 'dismissed')
    return { data: showJoined(call.world, cafe, id) }
  }),

  'member_community_hub/save_cafe_notice': members((call, member) => {
    // Stricter than the other actions: a manager is refused here.
    const membership = ownedBy(call.world, member, askedCafe(call))
    const notice = { title: text(call, 'title'), body: text(call, 'body') }
    if (!notice.title || !notice.body) refuse('请写标题和内容', '제목과 내용을 써 주세요')
    // Replaces the whole notice. For a cafe that belongs to a meeting it lands in the shared
    // membership, so the meeting's page shows it too.
    membership.notice = notice
    return ok
  }),
}
