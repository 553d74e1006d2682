/*
 * Turns the backend's loosely typed reply about one local group into the MeetingDetail that the
 * app works with. The group's own record stands under group_info, while its posts, members and
 * schedules are lists beside it in the reply's data. The mappers from ./group fill in counts, the
 * join notice and images, and the remaining fields are read here by trying several names in turn.
 * Nothing is fetched or stored on the way.
 */
import { minuteText, toTimestampMs } from '~/common/dates'
import {
  asArray,
  asRecord,
  fields,
  firstSet,
  firstText,
  numberIn,
  textIn,
  toBool,
  toNumber,
  whenPresent,
} from '~/data/values'
import { mapJoinRequest, type JoinRequest } from '../memberships/joinRequest'
import {
  mapGroupCounts,
  mapGroupImages,
  mapGroupMember,
  mapGroupPost,
  mapJoinNotice,
  type GroupDetail,
  type GroupSchedule,
} from './group'

/** A local group: people who meet for hiking, football, reading … */
export interface MeetingDetail extends GroupDetail {
  /** 0 without a cafe. */
  cafeId: number
  postType: 'group'
  identity: 'local_group'
  kindLabel: string
  pendingJoinRequests: JoinRequest[]
  /** As sent. */
  categoryList: unknown[]
}

function mapSchedule(row: unknown): GroupSchedule {
  // Digits alone are taken for a timestamp and written out to the minute. Another text, such as
  // "2099-05-01 18:00", is shown as it came, and so is an empty one, since the pattern wants at
  // least one digit.
  const date = textIn(row, 'date')
  // On the phone's clock, since the host wrote the time on theirs.
  const time = /^\d+$/.test(date) ? minuteText(toTimestampMs(date)) : date
  return {
    id: numberIn(row, 'id'),
    title: textIn(row, 'title'),
    date: time,
    place: textIn(row, 'place'),
    attendeeCount: numberIn(row, 'attendee_count'),
    attendeeLimit: numberIn(row, 'attendee_limit'),
  }
}

export function mapMeetingDetail(value: unknown, groupId: number): MeetingDetail {
  const data = asRecord(value)
  const info = asRecord(data.group_info)
  /** What concerns the viewer stands in the reply's data or in the group's record. */
  const either = (...names: string[]) => [...fields(data, ...names), ...fields(info, ...names)]

  // Read ahead of the result because each post is mapped with the group's cover and cafe id.
  const cafeId = numberIn(info, 'cafe_id')
  const cover = textIn(info, 'cover')
  const posts = asArray(data.posts).map((post) =>
    mapGroupPost(post, { cover, cafeId, category: 'all' }),
  )
  // The order of the names is the order of preference, the group's record before the reply's data.
  // The one text found serves as both subtitle and detailText.
  const text = firstText(
    ...fields(info, 'detail_text', 'detailText', 'content', 'group_content', 'group_desc'),
    ...fields(info, 'group_summary', 'activity_content', 'activity_desc', 'meeting_content'),
    ...fields(info, 'meeting_desc', 'description', 'desc'),
    ...fields(data, 'detail_text', 'description', 'content'),
  )
  // The spreads come first so that the fields named below win over theirs. For the flags one true
  // value in either place is enough: is_joined 0 in the data and 1 in the group's record gives
  // joined true.
  return {
    ...mapGroupCounts(info),
    ...mapJoinNotice(info, data),
    ...mapGroupImages(cover, data),
    id: numberIn(info, 'id') || groupId,
    cafeId,
    postType: 'group',
    identity: 'local_group',
    title: textIn(info, 'title'),
    subtitle: text,
    detailText: text,
    location: textIn(info, 'location_text', 'place'),
    kindLabel: textIn(info, 'group_category_name'),
    postCount: posts.length,
    members: asArray(data.members).map((row) => mapGroupMember(row, 'id', 'member_id')),
    posts,
    schedules: asArray(data.schedules).map(mapSchedule),
    joined: either('viewer_is_joined', 'is_joined', 'joined').some(toBool),
    joinType: textIn(info, 'join_type') || textIn(data, 'join_type') || 'free',
    viewerJoinState: toNumber(whenPresent(...either('viewer_join_state'))),
    viewerJoinStatus: firstText(firstSet(...either('viewer_join_status'))),
    pendingReview: either('viewer_pending_review').some(toBool),
    viewerRole:
      textIn(data, 'local_group_viewer_role', 'viewer_role') ||
      textIn(info, 'viewer_role') ||
      'guest',
    canManage: either('viewer_can_manage').some(toBool),
    pendingJoinCount: toNumber(whenPresent(...either('pending_join_count'))),
    pendingJoinRequests: asArray(firstSet(...either('pending_join_requests'))).map((row) =>
      mapJoinRequest(row, 'meeting'),
    ),
    categoryList: asArray(data.category_list),
    raw: data,
  }
}
