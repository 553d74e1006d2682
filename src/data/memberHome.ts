/*
 * Loads a member's public page and the paged lists behind its tabs, and saves a new cover or a
 * review. Each reply passes through mappers that accept several spellings of a field and give rows
 * of one fixed shape, so callers need no checks for missing fields. The home and its lists share
 * one way of naming the member and send the viewer's key as a parameter, while the upload and the
 * review ask for a login.
 */
import { v1Upload } from '~/common/upload'
import { getApiKey } from '~/common/memberSession'
import { v1PostJson, v1Request } from '~/common/v1Api'
import { displayNameFromFields, maskMobileName } from './names'
import { toListPage, type ListPage } from './request'
import {
  asArray,
  asRecord,
  fields,
  firstSet,
  isRecord,
  numberIn,
  priceIn,
  textIn,
  toNumber,
  type LooseRecord,
} from './values'

/** Times are in seconds, addresses of pictures as sent. */
export interface MemberHomeProfile {
  memberId: number
  /** The account name: often a mobile number, so `name` is the one to show. */
  memberName: string
  /**
   * The display name if there is one, else the account name with a mobile number masked:
   * "13800001234" shows as "138*****234".
   */
  name: string
  avatar: string
  region: string
  coverImage: string
  /**
   * The profile's own figure. `MemberHome` has one too, which prefers the number sent with the
   * reviews.
   */
  ratingAverage: number
  ratingCount: number
  /** The viewer is this member. */
  isOwner: boolean
  lastActive: number
}

export interface MemberHomeItem {
  id: number
  commonId: number
  /** A sale scene, "pension", "agriculture", "lesson" or "community". */
  type: string
  saleScene: string
  sourceType: string
  postType: string
  identity: string
  title: string
  desc: string
  cover: string
  price: number
  views: number
  regionText: string
  status: string
  sortTime: number
  /**
   * The row as it came, for fields that have no place above.
   */
  raw: LooseRecord
}

export interface MemberHomeTab {
  /**
   * What `fetchMemberItems` takes as `tab`.
   */
  key: string
  type: string
  sourceType: string
  titleZh: string
  titleKo: string
  /**
   * The backend's number, not the length of `list`, which holds just the entries sent along with
   * the home.
   */
  count: number
  list: MemberHomeItem[]
}

export interface MemberReview {
  reviewId: number
  reviewerMemberId: number
  /**
   * Masked where the reviewer's name is a mobile number.
   */
  reviewerName: string
  reviewerAvatar: string
  rating: number
  content: string
  createdAt: number
  updatedAt: number
}

export interface MemberHome {
  profile: MemberHomeProfile
  tabs: MemberHomeTab[]
  reviews: MemberReview[]
  ratingAverage: number
  ratingCount: number
  raw: LooseRecord
}

/**
 * The owner flag must read as 1, so a reply without it makes the viewer a guest.
 */
const mapProfile = (row: unknown): MemberHomeProfile => ({
  memberId: numberIn(row, 'member_id', 'memberId'),
  memberName: textIn(row, 'member_name', 'memberName'),
  name: displayNameFromFields(row, ['display_name', 'displayName'], ['member_name'], ''),
  avatar: textIn(row, 'avatar'),
  region: textIn(row, 'region'),
  coverImage: textIn(row, 'cover_image', 'coverImage'),
  ratingAverage: numberIn(row, 'rating_average', 'ratingAverage'),
  ratingCount: numberIn(row, 'rating_count', 'ratingCount'),
  isOwner: numberIn(row, 'is_owner', 'isOwner') === 1,
  lastActive: numberIn(row, 'last_active', 'lastActive'),
})

/**
 * For each field the names are tried from left to right. A row without a type counts as "used" and
 * one without a post type as "normal", so code that branches on these never meets an empty text.
 * Serves both the tabs of the home and the paged lists.
 */
export const mapMemberHomeItem = (row: unknown): MemberHomeItem => ({
  id: numberIn(row, 'id', 'items_id', 'source_id'),
  commonId: numberIn(row, 'common_id', 'items_commonid', 'commonId'),
  type: textIn(row, 'type') || 'used',
  saleScene: textIn(row, 'sale_scene', 'saleScene'),
  sourceType: textIn(row, 'source_type', 'sourceType'),
  postType: textIn(row, 'post_type', 'postType') || 'normal',
  identity: textIn(row, 'identity'),
  title: textIn(row, 'title'),
  desc: textIn(row, 'desc', 'summary'),
  cover: textIn(row, 'cover', 'cover_url'),
  price: priceIn(row, 'price', 'default_price'),
  views: numberIn(row, 'views', 'page_view', 'view_count'),
  regionText: textIn(row, 'region_text', 'regionText'),
  status: textIn(row, 'status'),
  sortTime: numberIn(row, 'sort_time', 'sortTime'),
  raw: asRecord(row),
})

/**
 * Fills gaps from one field to the next. `{ type: 'lesson' }` gets "lesson" as key, type and both
 * titles; a row with only a `title` shows it in both languages, with an empty key and the type
 * "used".
 */
export function mapMemberHomeTab(row: unknown): MemberHomeTab {
  const key = textIn(row, 'key', 'type')
  return {
    key,
    type: textIn(row, 'type') || key || 'used',
    sourceType: textIn(row, 'source_type', 'sourceType'),
    titleZh: textIn(row, 'title_zh', 'titleZh', 'title') || key,
    titleKo: textIn(row, 'title_ko', 'titleKo', 'title') || key,
    count: numberIn(row, 'count'),
    list: asArray(firstSet(...fields(row, 'list', 'items', 'items_list'))).map(mapMemberHomeItem),
  }
}

/**
 * Also maps the reply to a saved review, where the record can be absent; the numbers are then 0
 * and the texts empty.
 */
const mapMemberReview = (row: unknown): MemberReview => ({
  reviewId: numberIn(row, 'review_id', 'reviewId'),
  reviewerMemberId: numberIn(row, 'reviewer_member_id', 'reviewerMemberId'),
  reviewerName: maskMobileName(textIn(row, 'reviewer_name', 'reviewerName')),
  reviewerAvatar: textIn(row, 'reviewer_avatar', 'reviewerAvatar'),
  rating: numberIn(row, 'rating'),
  content: textIn(row, 'content'),
  createdAt: numberIn(row, 'created_at', 'createdAt'),
  updatedAt: numberIn(row, 'updated_at', 'updatedAt'),
})

/** Any of the three names a member. */
export interface MemberHomeQuery {
  /**
   * Each name comes in two spellings. The camelCase one wins unless it is 0 or empty; then the
   * other is used.
   */
  memberId?: number | string
  member_id?: number | string
  storeId?: number | string
  store_id?: number | string
  memberName?: string
  member_name?: string
  /** Entries of each tab. */
  limit?: number
}

/**
 * Sends all three names each time, the unknown ones as empty texts. Because of `||`, an id of 0 is
 * sent as empty too, not as a member 0.
 */
const memberParams = (query: MemberHomeQuery): LooseRecord => ({
  member_id: query.memberId || query.member_id || '',
  store_id: query.storeId || query.store_id || '',
  member_name: query.memberName || query.member_name || '',
  key: getApiKey(),
})

/** A member's public page. The viewer's key tells the owner apart, but nobody has to log in. */
export async function fetchMemberHome(query: MemberHomeQuery): Promise<MemberHome> {
  // A limit of 0 also becomes 6 here.
  const params = { ...memberParams(query), limit: query.limit || 6 }
  const reply = await v1Request('member_home', 'profile', params)
  const data = asRecord(reply.data)
  const profile = asRecord(data.profile)
  const reviews = asRecord(data.reviews)
  // Average and count are looked for beside the reviews first, then in the profile. `firstSet`
  // works on the raw values, before the conversion to numbers, so that a missing value can't pass
  // for a rating of 0.
  return {
    profile: mapProfile(profile),
    tabs: asArray(data.tabs).map(mapMemberHomeTab),
    reviews: asArray(reviews.list).map(mapMemberReview),
    ratingAverage: toNumber(firstSet(reviews.rating_average, profile.rating_average)),
    ratingCount: toNumber(firstSet(reviews.rating_count, profile.rating_count)),
    raw: reply.raw,
  }
}

/** One kind of what a member shows, page by page. `tab` is the key of one of the home's tabs. */
export async function fetchMemberItems(
  query: MemberHomeQuery & { tab: string; page: number },
): Promise<ListPage<MemberHomeItem>> {
  // The default holds only for a limit left out: 0 is sent as 0, unlike in `fetchMemberHome`.
  const { tab, page, limit = 12 } = query
  const params = { ...memberParams(query), tab, curpage: page, limit }
  const reply = await v1Request('member_home', 'list_items', params)
  // The mapper needs rows only, but the page is built from the whole reply as well, so both are
  // handed on.
  return toListPage(reply, asArray(asRecord(reply.data).items_list).map(mapMemberHomeItem))
}

/** Answers the address of the new cover; an empty text when there is none. */
export async function uploadMemberCover(path: string): Promise<string> {
  const { data, raw } = await v1Upload('member_home', 'cover_upload', path, {}, { withAuth: true })
  // When `data` isn't a record, the address is looked for at the top level of the reply.
  return textIn(isRecord(data) ? data : raw, 'cover_image', 'cover_url', 'url')
}

export interface SavedMemberReview {
  /** Without an id when the backend doesn't show it. */
  review: MemberReview
  /** Both 0 when the backend doesn't tell. */
  ratingAverage: number
  ratingCount: number
}

/**
 * Saves the viewer's rating and text about another member, and answers that member's new figures
 * with the stored review, so a page can update without loading the home again.
 */
export async function saveMemberReview(
  memberId: number,
  rating: number,
  content: string,
): Promise<SavedMemberReview> {
  // Names only the member who is reviewed; the author isn't among the parameters, and the request
  // goes out with the login.
  const params = { target_member_id: memberId, rating, content }
  const reply = await v1PostJson('member_home', 'review_save', params, { withAuth: true })
  // Either part can be missing from the reply; the mappers below then give zeros and empty texts.
  const { summary, review } = asRecord(reply.data)
  return {
    review: mapMemberReview(review),
    ratingAverage: numberIn(summary, 'rating_average', 'ratingAverage'),
    ratingCount: numberIn(summary, 'rating_count', 'ratingCount'),
  }
}
