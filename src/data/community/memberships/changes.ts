import { v1PostJson, type ApiReply } from '~/common/v1Api'
import type { CommunityTarget } from '~/config/signals'
import {
  fields,
  firstSet,
  numberIn,
  textIn,
  toBool,
  toNumber,
  type LooseRecord,
} from '~/data/values'

/** How a member stands to a group after a change. */
export interface MembershipChangeResult {
  groupId: number
  cafeId: number
  memberId: number
  /** The group's new number of members. */
  memberCount: number
  /** 0: not joined, 1: joined, 2: waiting for approval. */
  joinState: number
  joinStatus: string
  pendingReview: boolean
  raw: LooseRecord
}

/** `asked` stands in for the ids that the reply leaves out. */
export function toChangeResult(
  { data, raw }: ApiReply,
  asked: LooseRecord,
): MembershipChangeResult {
  const id = (name: string, ...aliases: string[]) =>
    toNumber(firstSet(...fields(data, name, ...aliases)) || undefined, asked[name])
  return {
    groupId: id('group_id', 'local_group_id'),
    cafeId: id('cafe_id'),
    memberId: id('member_id'),
    memberCount: numberIn(data, 'member_count'),
    joinState: numberIn(data, 'join_state'),
    joinStatus: textIn(data, 'join_status'),
    pendingReview: fields(data, 'pending_review').some(toBool),
    raw,
  }
}

/** Where a group keeps its members: a cafe with a local group keeps them there. */
export interface GroupTarget extends CommunityTarget {
  targetType: 'meeting' | 'cafe'
}

const SIDES = {
  meeting: { controller: 'member_neighborhood_hub', idName: 'group_id' },
  cafe: { controller: 'member_community_hub', idName: 'cafe_id' },
}

async function change(
  side: GroupTarget['targetType'],
  action: string,
  params: LooseRecord,
): Promise<MembershipChangeResult> {
  const { controller } = SIDES[side]
  return toChangeResult(await v1PostJson(controller, action, params, { withAuth: true }), params)
}

export const joinGroup = ({ targetType, targetId }: GroupTarget) =>
  change(targetType, `join_${targetType}`, { [SIDES[targetType].idName]: targetId })

export const leaveGroup = ({ targetType, targetId }: GroupTarget) =>
  change(targetType, `leave_${targetType}`, { [SIDES[targetType].idName]: targetId })

export type Decision = 'approve' | 'reject'

const reviewMeetingJoin = (review: { group_id: number; member_id: number; decision: Decision }) =>
  change('meeting', 'review_meeting_join', review)

export const reviewCafeJoin = (review: {
  cafe_id: number
  member_id: number
  decision: Decision
}) => change('cafe', 'review_cafe_join', review)

export const reviewJoin = (
  { targetType, targetId }: GroupTarget,
  member_id: number,
  decision: Decision,
) =>
  targetType === 'meeting'
    ? reviewMeetingJoin({ group_id: targetId, member_id, decision })
    : reviewCafeJoin({ cafe_id: targetId, member_id, decision })

export const setCafeManager = (cafe_id: number, member_id: number, isManager: boolean) =>
  change('cafe', 'set_cafe_manager', { cafe_id, member_id, is_manager: isManager ? 1 : 0 })

/** What everybody reads who wants to join; `groupId` is the cafe's local group, 0 without one. */
export const saveCafeNotice = (notice: {
  cafe_id: number
  group_id: number
  title: string
  body: string
}) => change('cafe', 'save_cafe_notice', notice)
