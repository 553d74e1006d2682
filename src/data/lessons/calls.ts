/*
 * Sends the requests about lessons and turns the replies into typed posts, details and
 * applications. Public lists and details go through helpers shared with other kinds of listing,
 * while what teachers and learners do goes to `member_lesson`. Reads are mapped here before they
 * return; writes hand back the plain `ApiReply`. Nothing is kept between calls, so a list fetched
 * before a change doesn't follow it.
 */
import { v1PostJson, v1Request, type ApiReply } from '~/common/v1Api'
import { fetchListingPage, fetchViewerDetail, type ListingsQuery } from '../listing'
import { fetchMemberList, type MemberList } from '../lists'
import { postWithAuth, type ListPage } from '../request'
import { asArray, asRecord, fields, firstSet, toNumber } from '../values'
import { mapLessonApplication, type LessonApplication } from './application'
import { mapLessonDetail, mapLessonPost, type LessonDetail, type LessonPost } from './post'

const postJson = (action: string, params: object): Promise<ApiReply> =>
  v1PostJson('member_lesson', action, { ...params }, { withAuth: true })

export interface LessonListingsQuery extends ListingsQuery {
  salaryMode?: string
  /** Stands in for `region`. */
  regionText?: string
}

/**
 * An empty `region` also falls back: `{ region: '', regionText: '延吉' }` asks for 延吉.
 * `fetchListingPage` doesn't read `salaryMode` from the query, so it travels as an extra filter,
 * empty when not chosen.
 */
export const fetchLessonListings = (
  query: LessonListingsQuery = {},
): Promise<ListPage<LessonPost>> =>
  fetchListingPage(
    'lesson',
    { ...query, region: query.region || query.regionText },
    mapLessonPost,
    { salary_mode: query.salaryMode || '' },
  )

/**
 * The member's own detail is tried first and the public one after any failure, so a failed member
 * request alone doesn't reject here. A reply without `lesson_info` is no failure: it is mapped all
 * the same, and `readLesson` looks at `postId` to notice.
 */
export async function fetchLessonDetail(postId: number | string): Promise<LessonDetail> {
  const { data, raw } = await fetchViewerDetail('lesson', { post_id: postId })
  return mapLessonDetail(asRecord(data).lesson_info, raw)
}

// For teachers

export const fetchLessonHostPosts = (): Promise<MemberList<LessonPost>> =>
  fetchMemberList('member_lesson', 'host_posts', 'items_list', mapLessonPost)

/** The reply's data may carry the new bump times. */
export const bumpLessonPost = (ids: { post_id: number }): Promise<ApiReply> =>
  postWithAuth('member_lesson', 'bump_post', ids)

/** To "open", "paused", "closed" or "deleted". */
export const updateLessonPostStatus = (change: {
  post_id: number
  post_status: string
}): Promise<ApiReply> => postWithAuth('member_lesson', 'update_post_status', change)

export interface LessonApplicants {
  /** How many there are by now, as far as the backend sends it along. */
  counts: Partial<Pick<LessonPost, 'applicationCount' | 'selectedCount'>>
  list: LessonApplication[]
}

export async function fetchLessonApplicants(postId: number): Promise<LessonApplicants> {
  const params = { post_id: postId }
  const reply = await v1Request('member_lesson', 'host_applications', params, { withAuth: true })
  const { post_info, application_list } = asRecord(reply.data)
  const { application_count, selected_count } = asRecord(post_info)
  // A count that the reply lacks is left out, so that spreading `counts` over a known post keeps
  // the old number. A real 0 is not null and goes in.
  return {
    counts: {
      ...(application_count != null && { applicationCount: toNumber(application_count) }),
      ...(selected_count != null && { selectedCount: toNumber(selected_count) }),
    },
    list: asArray(application_list).map(mapLessonApplication),
  }
}

/** To "selected", with the day and a note, or to "pending", "rejected" or "completed". */
export const updateLessonApplicationStatus = (change: {
  post_id: number
  application_id: number
  application_status: string
  assigned_work_date?: string
  recruiter_note?: string
}): Promise<ApiReply> => postJson('update_application_status', change)

// For those who learn

export const fetchMyLessonApplications = (): Promise<MemberList<LessonApplication>> =>
  fetchMemberList('member_lesson', 'my_applications', 'application_list', mapLessonApplication)

export const applyToLesson = (application: {
  post_id: number
  /** The form has no day: it stays empty. */
  target_work_date: string
  contact_name: string
  contact_mobile: string
  introduction: string
}): Promise<ApiReply> => postJson('apply', application)

/** Whether the member can come on the day that the teacher has chosen. */
export const answerLessonDay = (answer: {
  application_id: number
  availability_status: 'available' | 'unavailable'
}): Promise<ApiReply> => postJson('update_availability', answer)

/** Those of the posts that are favourites. */
export async function checkLessonFavorites(postIds: readonly number[]): Promise<number[]> {
  const { data } = await postJson('favorite_check', { post_ids: postIds.join(',') })
  const listed = asArray(firstSet(...fields(data, 'favorite_ids', 'favorites_ids', 'ids')))
  // A reply may list the ids or map them to marks, and both are read. With `favorite_ids` ['7', 7]
  // and `favorite_map` { 9: 1, 8: 0 } the result is [7, 9]: the mark 0 drops 8.
  const marked = Object.entries(asRecord(asRecord(data).favorite_map))
    .filter(([, mark]) => toNumber(mark) > 0)
    .map(([id]) => id)
  // Turned into numbers before the Set, or '7' and 7 would count as two; `filter` then drops 0 and
  // NaN.
  return [...new Set([...listed, ...marked].map((id) => toNumber(id)))].filter(Boolean)
}

export const addLessonFavorite = (postId: number): Promise<ApiReply> =>
  postJson('favorite_add', { post_id: postId })

export const removeLessonFavorite = (postId: number): Promise<ApiReply> =>
  postJson('favorite_del', { post_id: postId })
