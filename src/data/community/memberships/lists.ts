/*
 * Fetches the signed-in member's own posts and cafes, and the requests of those who want to join a
 * group. The calls go through fetchMemberList with a row mapper from ./own or ./joinRequest, so
 * callers get mapped rows together with the raw reply.
 */
import { fetchMemberList, type MemberList } from '~/data/lists'
import { numberIn, type LooseRecord } from '~/data/values'
import { mapJoinRequest, type JoinRequest } from './joinRequest'
import { mapCafeSummary, mapMyCommunityPost, type CafeSummary, type MyCommunityPost } from './own'

/** What the member has written or founded, the newest first. */
export async function fetchMyPosts({ limit = 50 } = {}): Promise<MemberList<MyCommunityPost>> {
  // The limit goes to each of the two calls, so the default of 50 allows for 100 rows once they
  // are merged.
  const fetchRows = (controller: string, action: string) =>
    fetchMemberList(controller, action, 'items_list', mapMyCommunityPost, { limit })
  const [posts, lifePosts] = await Promise.all([
    fetchRows('member_community_hub', 'my_posts'),
    // Without them the others are still worth showing.
    fetchRows('member_neighborhood_hub', 'my_life_posts').catch(() => undefined),
  ])
  // Two sorted lists joined end to end are not sorted, hence the sort by sortTime below. It works
  // in place, on this new array.
  const list = [...posts.list, ...(lifePosts?.list ?? [])]
  return { list: list.sort((one, other) => other.sortTime - one.sortTime), raw: posts.raw }
}

const fetchCafes = (action: string, limit: number): Promise<MemberList<CafeSummary>> =>
  fetchMemberList('member_community_hub', action, 'items_list', mapCafeSummary, { limit })

export const fetchJoinedCafes = ({ limit = 50 } = {}) => fetchCafes('my_joined_cafes', limit)

export const fetchCreatedGroups = ({ limit = 50 } = {}) => fetchCafes('my_created_groups', limit)

export interface JoinRequests extends MemberList<JoinRequest> {
  count: number
}

async function fetchJoinRequests(
  source: JoinRequest['sourceType'],
  controller: string,
  params: LooseRecord,
): Promise<JoinRequests> {
  // The source names the action, as in "cafe_join_requests", and also marks each row.
  const { list, raw } = await fetchMemberList(
    controller,
    `${source}_join_requests`,
    'items',
    (row) => mapJoinRequest(row, source),
    params,
  )
  return { list, count: numberIn(raw.data, 'count'), raw }
}

export const fetchMeetingJoinRequests = (groupId: number) =>
  fetchJoinRequests('meeting', 'member_neighborhood_hub', { group_id: groupId })

export const fetchCafeJoinRequests = (cafeId: number) =>
  fetchJoinRequests('cafe', 'member_community_hub', { cafe_id: cafeId })
