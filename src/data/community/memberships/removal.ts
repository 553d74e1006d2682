import { failureText } from '~/common/records'
import { ApiError, isInvalidResponseError } from '~/common/v1Api'
import { postWithAuth } from '~/data/request'
import { asRecord, textIn } from '~/data/values'
import { wordsOf } from '~/texts/words'
import { toChangeResult, type MembershipChangeResult } from './changes'

/** The backend takes the fallback call for the choice of a manager and finds none chosen. */
const asksForManager = /설정할 회원|选择会员|设置会员|select.*member/i

const word = wordsOf({
  unknown: [
    '移除接口未同步，请更新后端后重试',
    '서버가 아직 내보내기를 지원하지 않아요. 업데이트 후 다시 시도해 주세요',
  ],
  unclear: ['接口返回异常，请稍后重试', '서버 응답이 이상해요. 잠시 후 다시 시도해 주세요'],
})

function isUnknownRemoval(failure: unknown): boolean {
  if (!(failure instanceof ApiError)) return false
  const serverText = textIn(asRecord(failure.payload).data, 'error')
  return (
    failure.message.trim() === '失败' ||
    asksForManager.test(failure.message) ||
    asksForManager.test(serverText)
  )
}

export function removalFailureText(failure: unknown): string {
  const message = failureText(failure, 'message').trim()
  if (isUnknownRemoval(failure)) return word('unknown')
  return message && !isInvalidResponseError(failure) ? message : word('unclear')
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
    throw new ApiError(removalFailureText(failure), { originalError: failure })
  }
}

/**
 * Removes a member on whichever side knows the group: the local group first, then the cafe. Ids are 0
 * for a side that isn't there.
 */
export async function removeGroupMember(
  { groupId, cafeId }: { groupId: number; cafeId: number },
  memberId: number,
): Promise<void> {
  const removal = { member_id: memberId }
  try {
    if (groupId) {
      await postWithAuth('member_neighborhood_hub', 'remove_meeting_member', {
        group_id: groupId,
        ...removal,
      })
      return
    }
  } catch (failure) {
    if (!cafeId || (failure instanceof Error && failure.message.includes('不能移出自己'))) {
      throw failure
    }
  }
  await removeCafeMember({ cafe_id: cafeId, ...removal })
}
