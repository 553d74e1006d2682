/*
 * Collects what is needed to manage a cafe. The cafe's own data comes first, because it names the
 * local group and says whether the viewer may review requests. Members and waiting requests then
 * load side by side.
 */
import { enrichCommunityAuthors } from '~/data/community/authors'
import type { JoinRequest } from '~/data/community/memberships/joinRequest'
import {
  fetchCafeJoinRequests,
  fetchMeetingJoinRequests,
  type JoinRequests,
} from '~/data/community/memberships/lists'
import { fetchCafeManageMeta, type CafeManageMeta } from '~/data/community/memberships/manage'

export interface Managed extends CafeManageMeta {
  /** The id of the local group that belongs to the cafe, or 0. */
  groupId: number
  requests: JoinRequest[]
}

/** Who waits to be let into the local group or the cafe. Either may fail to answer. */
async function fetchRequests(groupId: number, cafeId: number) {
  const asked: Promise<JoinRequests>[] = []
  if (groupId) asked.push(fetchMeetingJoinRequests(groupId))
  if (cafeId) asked.push(fetchCafeJoinRequests(cafeId))
  // If one side fails, the other still counts. If both fail, the list is empty and the count is 0.
  const answers = (await Promise.allSettled(asked)).flatMap((side) =>
    side.status === 'fulfilled' ? [side.value] : [],
  )
  const rows = answers.flatMap(({ list }) => list).filter(({ id }) => id > 0)
  // The source is part of the key, since request 5 of a meeting and request 5 of a cafe are
  // different ones. A repeated key keeps only its last row.
  const byKey = new Map(rows.map((row) => [`${row.sourceType}:${row.id}`, row]))
  const count = answers.reduce((sum, answer) => sum + answer.count, 0)
  // The answers may count more than they list: counts of 3 and 2 with 4 different rows give 5.
  return {
    requests: await enrichCommunityAuthors([...byKey.values()]),
    pendingJoinCount: Math.max(count, byKey.size),
  }
}

export async function fetchManaged(cafeId: number, knownGroupId: number): Promise<Managed> {
  const meta = await fetchCafeManageMeta(cafeId)
  const groupId = knownGroupId || meta.localGroupId
  const [members, waiting] = await Promise.all([
    enrichCommunityAuthors(meta.members),
    meta.canReviewJoinRequests
      ? fetchRequests(groupId, cafeId)
      : { requests: [], pendingJoinCount: 0 },
  ])
  // `waiting` comes after `meta` so that its count wins. Without the right to review, that count
  // is 0.
  return { ...meta, ...waiting, members, groupId }
}
