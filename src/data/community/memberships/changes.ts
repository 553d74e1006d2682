import { ApiError, v1PostJson, type ApiReply } from '~/common/v1Api'
import { postWithAuth } from '~/data/request'
import {
  asRecord,
  fields,
  firstSet,
  numberIn,
  textIn,
  toNumber,
  type LooseRecord,
} from '~/data/values'

/** How a group stands after a manager's decision. */
export interface MembershipChangeResult {
  groupId: number
  cafeId: number
  memberId: number
  /** The group's new number of members. */
  memberCount: number
  /** 0: not joined, 1: joined, 2: waiting for approval. */
  joinState: number
  joinStatus: string
  raw: LooseRecord
}

/** `asked` stands in for the ids that the reply leaves out. */
function toChangeResult({ data, raw }: ApiReply, asked: LooseRecord): MembershipChangeResult {
  const id = (name: string, ...aliases: string[]) =>
    toNumber(firstSet(...fields(data, name, ...aliases)) || undefined, asked[name])
  return {
    groupId: id('group_id', 'local_group_id'),
    cafeId: id('cafe_id'),
    memberId: id('member_id'),
    memberCount: numberIn(data, 'member_count'),
    joinState: numberIn(data, 'join_state'),
    joinStatus: textIn(data, 'join_status'),
    raw,
  }
}

type Decision = 'approve' | 'reject'

export const reviewMeetingJoin = async (review: {
  group_id: number
  member_id: number
  decision: Decision
}): Promise<MembershipChangeResult> =>
  toChangeResult(
    await v1PostJson('member_neighborhood_hub', 'review_meeting_join', review, { withAuth: true }),
    review,
  )

export const reviewCafeJoin = async (review: {
  cafe_id: number
  member_id: number
  decision: Decision
}): Promise<MembershipChangeResult> =>
  toChangeResult(
    await v1PostJson('member_community_hub', 'review_cafe_join', review, { withAuth: true }),
    review,
  )

/** The backend takes the fallback call for the choice of a manager and finds none chosen. */
const asksForManager = /설정할 회원|选择会员|设置会员|select.*member/i

function isUnknownRemoval(failure: unknown): boolean {
  if (!(failure instanceof ApiError)) return false
  const serverText = textIn(asRecord(failure.payload).data, 'error')
  return (
    failure.message.trim() === '失败' ||
    asksForManager.test(failure.message) ||
    asksForManager.test(serverText)
  )
}

/** Backends that don't know the removal yet answer it with a page: they remove by another call. */
export async function removeCafeMember(removal: {
  cafe_id: number
  member_id?: number
  target_member_id?: number
}): Promise<MembershipChangeResult> {
  const { member_id, target_member_id, ...cafe } = removal
  const memberId = member_id || target_member_id || 0
  const target = { ...cafe, target_member_id: memberId }
  const asked = { ...cafe, member_id: memberId }
  try {
    const reply = await postWithAuth('member_community_hub', 'remove_cafe_member', {
      ...target,
      member_id: memberId,
    })
    return toChangeResult(reply, asked)
  } catch (failure) {
    if (!(failure instanceof ApiError && failure.isParseError)) throw failure
  }
  try {
    const params = { ...target, remove_member: 1 }
    const reply = await postWithAuth('member_community_hub', 'set_cafe_manager', params)
    return toChangeResult(reply, asked)
  } catch (failure) {
    if (!isUnknownRemoval(failure)) throw failure
    throw new ApiError('移除接口未同步，请更新后端后重试', { originalError: failure })
  }
}
