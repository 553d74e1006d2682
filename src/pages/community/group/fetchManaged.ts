import { enrichCommunityAuthors } from '~/data/community/authors'
import type { JoinRequest } from '~/data/community/memberships/joinRequest'
import {
  fetchCafeJoinRequests,
  fetchMeetingJoinRequests,
  type JoinRequests,
} from '~/data/community/memberships/lists'
import { fetchCafeManageMeta, type CafeManageMeta } from '~/data/community/memberships/manage'

export interface Managed extends CafeManageMeta {
  /** Of the local group; 0 without one. */
  groupId: number
  requests: JoinRequest[]
}

/** Of the local group, then of the cafe. A side that doesn't answer is left out. */
async function fetchRequests(groupId: number, cafeId: number) {
  const asked: Promise<JoinRequests>[] = []
  if (groupId) asked.push(fetchMeetingJoinRequests(groupId))
  if (cafeId) asked.push(fetchCafeJoinRequests(cafeId))
  const answers = (await Promise.allSettled(asked)).flatMap((side) =>
    side.status === 'fulfilled' ? [side.value] : [],
  )
  const rows = answers.flatMap(({ list }) => list).filter(({ id }) => id > 0)
  const byKey = new Map(rows.map((row) => [`${row.sourceType}:${row.id}`, row]))
  const count = answers.reduce((sum, answer) => sum + answer.count, 0)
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
  return { ...meta, ...waiting, members, groupId }
}
