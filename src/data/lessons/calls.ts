import { v1PostJson, type ApiReply } from '~/common/v1Api'
import { fetchListingPage, fetchViewerDetail, type ListingsQuery } from '../listing'
import { fetchMemberList, type MemberList } from '../lists'
import { postWithAuth, type ListPage } from '../request'
import { asRecord } from '../values'
import { mapLessonApplication, type LessonApplication } from './application'
import { mapLessonDetail, mapLessonPost, type LessonDetail, type LessonPost } from './post'

export interface LessonListingsQuery extends ListingsQuery {
  salaryMode?: string
  /** Stands in for `region`. */
  regionText?: string
}

export const fetchLessonListings = (
  query: LessonListingsQuery = {},
): Promise<ListPage<LessonPost>> =>
  fetchListingPage(
    'lesson',
    { ...query, region: query.region || query.regionText },
    mapLessonPost,
    { salary_mode: query.salaryMode || '' },
  )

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

/** To "selected", with the day and a note, or to "pending", "rejected" or "completed". */
export const updateLessonApplicationStatus = (change: {
  post_id: number
  application_id: number
  application_status: string
  assigned_work_date?: string
  recruiter_note?: string
}): Promise<ApiReply> =>
  v1PostJson('member_lesson', 'update_application_status', change, { withAuth: true })

// For those who learn

export const fetchMyLessonApplications = (): Promise<MemberList<LessonApplication>> =>
  fetchMemberList('member_lesson', 'my_applications', 'application_list', mapLessonApplication)
