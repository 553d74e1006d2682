/*
 * Turns the reply about a cafe into the group detail that meetings share, with the cafe's boards
 * and its local group added. mapCafeDetail first settles whether a local group is linked, because
 * the join state, the join type and the number of pending requests are then looked up differently.
 * The helpers of ./group map counts, notice, images, members and posts, while the store's hours
 * and phone number are fitted into schedule rows. Nothing is requested or stored here.
 */
import { t } from '~/texts/translate'
import {
  asArray,
  asRecord,
  fields,
  numberIn,
  textIn,
  toBool,
  toNumber,
  whenPresent,
  type LooseRecord,
} from '~/data/values'
import {
  mapGroupCounts,
  mapGroupImages,
  mapGroupMember,
  mapGroupPost,
  mapJoinNotice,
  type GroupDetail,
  type GroupSchedule,
} from './group'

/** One of the boards on which a cafe's posts stand. */
export interface CafeBoard {
  code: string
  name: string
  thclassId: number
  sort: number
  isModerator: boolean
  isDefault: boolean
}

/**
 * Both flags must be exactly 1; any other number means no.
 */
const mapCafeBoard = (row: unknown): CafeBoard => ({
  code: textIn(row, 'code'),
  name: textIn(row, 'name'),
  thclassId: numberIn(row, 'thclass_id'),
  sort: numberIn(row, 'sort'),
  isModerator: numberIn(row, 'is_moderator') === 1,
  isDefault: numberIn(row, 'is_default') === 1,
})

/** A group of a region or of a store. It may share its members with a local group. */
export interface CafeDetail extends GroupDetail {
  /** 0 without a local group. */
  localGroupId: number
  postType: 'cafe'
  identity: 'community_cafe'
  /** "community", "regional" or "store". */
  cafeType: string
  /**
   * The same as `viewerRole` when the reply names no role for the local group.
   */
  localGroupViewerRole: string
  categoryList: CafeBoard[]
}

/**
 * `date` holds the opening hours or the phone number here, so it is text to show and must not be
 * parsed as a time.
 */
function mapStoreRows(store: LooseRecord): GroupSchedule[] {
  const rows = [
    {
      id: 'workingtime',
      title: t('groupMain.storeHours'),
      date: textIn(store, 'store_workingtime'),
      place: textIn(store, 'area_info', 'store_address'),
    },
    {
      id: 'phone',
      title: t('groupMain.contact'),
      date: textIn(store, 'store_phone'),
      place: textIn(store, 'store_name'),
    },
  ]
  // A row stands or falls with its `date`: a store with an address but no hours gets no row for
  // them, and an empty store gives an empty list.
  return rows
    .filter(({ date }) => date)
    .map((row) => ({ ...row, attendeeCount: 0, attendeeLimit: 0 }))
}

/**
 * With a local group the cafe's own type comes first, then the group's. Without one the reply's
 * type comes first, and the cafe's own "free" is dropped: `{ join_type: 'free' }` in the info
 * alone gives "approval", and "free" needs the reply to say it as well.
 */
function joinTypeOf(info: LooseRecord, data: LooseRecord, hasLocalGroup: boolean): string {
  const own = textIn(info, 'join_type')
  if (hasLocalGroup) return own || textIn(data, 'local_group_join_type') || 'approval'
  // Cafes of their own are recorded as free, yet their managers decide unless the reply says so too.
  return textIn(data, 'join_type') || (own === 'free' ? '' : own) || 'approval'
}

export function mapCafeDetail(value: unknown): CafeDetail {
  const data = asRecord(value)
  const info = asRecord(data.cafe_info)
  const store = asRecord(data.store_info)

  // An id of 0 counts as none, so the search goes on from the info to the reply's data.
  const localGroupId =
    numberIn(info, 'local_group_id', 'localGroupId') ||
    numberIn(data, 'local_group_id', 'localGroupId')
  const hasLocalGroup = localGroupId > 0
  const ownState = info.viewer_join_state
  // 0 is a real answer, "not joined", so `||` would not do here. With a local group the info comes
  // first: its 0 stands even if the data says 1. Without one the data comes first, and the same
  // values give 1. When nobody tells, the state is 0.
  const joinState = toNumber(
    hasLocalGroup
      ? whenPresent(ownState, ...fields(data, 'local_group_viewer_join_state', 'viewer_join_state'))
      : whenPresent(data.viewer_join_state, ownState),
  )
  const role = textIn(data, 'viewer_role') || textIn(info, 'viewer_role') || 'guest'

  const cafeId = numberIn(info, 'cafe_id')
  const cover = textIn(info, 'cafe_cover', 'cafe_icon')
  // The category passed here is a fallback: mapGroupPost prefers the post's own `category_code`.
  // The cover likewise stands in for posts without images.
  const posts = asArray(data.post_list).map((post) =>
    mapGroupPost(post, {
      cover,
      cafeId,
      category: numberIn(post, 'is_notice') === 1 ? 'notice' : 'postMain',
    }),
  )
  // The first notice that says something; one with neither title nor content is passed over. Title
  // and body fall back to it separately, so a cafe with just a `join_notice` shows its own body
  // under this post's title.
  const notice = posts.find(
    ({ category, content, title }) => category === 'notice' && (content || title),
  )
  // State 1 means joined, and state 2 means waiting even if `viewer_is_joined` is set; the flag
  // decides only at state 0. `pendingReview` is looser: state 2 or any one of the three review
  // flags is enough.
  return {
    ...mapGroupCounts(info),
    ...mapJoinNotice(info, data, notice),
    ...mapGroupImages(cover, data),
    id: cafeId,
    localGroupId,
    postType: 'cafe',
    identity: 'community_cafe',
    cafeType: textIn(info, 'cafe_type') || 'regional',
    title: textIn(info, 'cafe_name'),
    subtitle: textIn(info, 'cafe_subtitle', 'cafe_description'),
    detailText: textIn(info, 'cafe_description', 'cafe_subtitle'),
    location: textIn(info, 'region_text') || textIn(store, 'area_info', 'store_address'),
    postCount: numberIn(info, 'post_count'),
    members: asArray(data.member_list).map((row) => mapGroupMember(row, 'member_id', 'id')),
    posts,
    schedules: mapStoreRows(store),
    joined: joinState === 1 || (joinState === 0 && toBool(data.viewer_is_joined)),
    joinType: joinTypeOf(info, data, hasLocalGroup),
    viewerJoinState: joinState,
    viewerJoinStatus:
      textIn(info, 'viewer_join_status') ||
      textIn(data, 'local_group_viewer_join_status', 'viewer_join_status'),
    pendingReview:
      joinState === 2 ||
      [
        info.viewer_pending_review,
        ...fields(data, 'viewer_pending_review', 'local_group_viewer_pending_review'),
      ].some(toBool),
    viewerRole: role,
    localGroupViewerRole: textIn(data, 'local_group_viewer_role') || role,
    canManage: toBool(data.viewer_can_manage),
    pendingJoinCount: toNumber(
      whenPresent(
        info.pending_join_count,
        hasLocalGroup ? data.local_group_pending_join_count : undefined,
        data.pending_join_count,
      ),
    ),
    categoryList: asArray(data.category_list).map(mapCafeBoard),
    raw: data,
  }
}
