/*
 * Maps one row of a list of join requests to the person who asks, with the member's id, the
 * request's own id and the side, local group or cafe, that has to answer.
 */
import { numberIn } from '~/data/values'
import { mapCommunityPerson, type CommunityPerson } from '../people'

/** Somebody who waits for the managers' word. */
export interface JoinRequest extends CommunityPerson {
  /** The member. */
  id: number
  requestId: number
  sourceType: 'meeting' | 'cafe'
  requestedAt: number
}

export const mapJoinRequest = (
  row: unknown,
  sourceType: JoinRequest['sourceType'],
): JoinRequest => ({
  ...mapCommunityPerson(row),
  id: numberIn(row, 'id', 'member_id'),
  requestId: numberIn(row, 'request_id', 'group_member_id'),
  sourceType,
  requestedAt: numberIn(row, 'requested_at', 'joined_at', 'cm_applytime'),
})
