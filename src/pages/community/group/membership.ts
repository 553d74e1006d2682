import { getApiKey } from '~/common/memberSession'
import type { CafeDetail } from '~/data/community/groups/cafe'
import type { MeetingDetail } from '~/data/community/groups/meeting'
import type { GroupTarget, MembershipChangeResult } from '~/data/community/memberships/changes'
import { isKeptAsJoined, keepAsJoined } from '~/data/community/memberships/joinedGroups'
import { isOwnSafetyTarget } from '~/data/safety/matching'

/** What the viewer is to a group. */
export type Membership = 'none' | 'waiting' | 'joined'

/**
 * Whether the viewer belongs to the group, for a reply that doesn't say it. The backend doesn't know
 * who asks for a meeting without a key: then what the phone has kept and the list of members decide.
 */
function looksJoined(group: GroupTarget, detail: MeetingDetail | CafeDetail): boolean {
  if (detail.postType === 'cafe') return group.targetType === 'cafe' && detail.joined
  if (getApiKey()) return false
  return (
    detail.joined ||
    isKeptAsJoined(group) ||
    detail.members.some(({ id, uniUid }) => isOwnSafetyTarget({ memberId: id, uniUid }))
  )
}

export function membershipIn(group: GroupTarget, detail: MeetingDetail | CafeDetail): Membership {
  const waits = detail.viewerJoinState === 2 || detail.pendingReview
  const isJoined = detail.viewerJoinState === 1 || (!waits && looksJoined(group, detail))
  if (isJoined || waits || getApiKey()) keepAsJoined(group, isJoined)
  if (isJoined) return 'joined'
  return waits ? 'waiting' : 'none'
}

type JoinAnswer = Pick<MembershipChangeResult, 'pendingReview' | 'joinState' | 'joinStatus'>

/** The answer says that the request waits for the managers. */
export const isPending = ({ pendingReview, joinState, joinStatus }: JoinAnswer): boolean =>
  pendingReview || joinState === 2 || joinStatus === 'pending'

/** Some groups take everybody at once. In a state that nobody here knows, the member waits, too. */
export const membershipAfterJoin = (answer: JoinAnswer): Membership =>
  isPending(answer) || answer.joinState > 1 ? 'waiting' : 'joined'
