import { translateText } from '../../../texts/translate'
import { textsIn } from '../../media'
import { buildAuthorDisplay, type AuthorDisplay } from '../../names'
import {
  asRecord,
  fields,
  firstText,
  numberIn,
  textIn,
  toNumber,
  whenPresent,
  type LooseRecord,
} from '../../values'
import { mapChatUser, type ChatUser } from '../people'

/** An entry of a section's feed: a post, a business, a meeting or a cafe. */
export interface NeighborhoodFeedItem extends AuthorDisplay, ChatUser {
  id: number
  title: string
  desc: string
  body: string
  /** The same text; they differ only in entries that carry both. */
  content: string
  cover: string
  images: string[]
  videoSources: string[]
  place: string
  members: number
  pageView: number
  memberId: number
  /** The same as `memberId`. */
  authorId: number
  storeId: number
  storeName: string
  /** At most one. */
  tags: string[]
  /** "normal", "business", "group", "meeting" or "cafe". */
  postType: string
  /** "theme", "life", "meeting", "cafe" or nothing. */
  sourceType: string
  /** "local_life", "local_business", "local_group", "community_article" or "community_cafe". */
  identity: string
  /** "community", "regional" or "store". */
  cafeType: string
  cafeId: number
  classId: number
  className: string
  businessCategory: string
  businessCategoryName: string
  groupCategory: string
  groupCategoryName: string
  likeCount: number
  commentCount: number
  liked: boolean
  rating: number
  ratingCount: number
  hotScore: number
  /** By which the section is sorted, in seconds. */
  time: number
  /** The section that was asked for. */
  section: string
  canEdit: boolean
  raw: LooseRecord
}

export const lowerTextIn = (row: unknown, ...names: string[]): string =>
  textIn(row, ...names).toLowerCase()

export const cafeTag = (cafeType: string): string =>
  translateText(`communityUI.tags.${cafeType === 'store' ? 'storeCafe' : 'localCafe'}`)

function tagOf(row: unknown): string {
  switch (lowerTextIn(row, 'identity')) {
    case 'local_life':
      return textIn(row, 'class_name')
    case 'local_business':
      return textIn(row, 'business_category_name', 'business_category')
    case 'local_group':
      return textIn(row, 'group_category_name', 'group_category')
    case 'community_article':
      return textIn(row, 'cafe_name')
    case 'community_cafe':
      return cafeTag(lowerTextIn(row, 'cafe_type'))
    default:
      return ''
  }
}

export function mapFeedItem(row: unknown, section = ''): NeighborhoodFeedItem {
  const memberId = numberIn(row, 'member_id', 'memberId', 'author_id', 'authorId')
  return {
    ...buildAuthorDisplay(row, textIn(row, 'store_name', 'cafe_name') || undefined),
    ...mapChatUser(row),
    id: numberIn(row, 'id'),
    title: textIn(row, 'title'),
    desc: textIn(row, 'desc'),
    body: textIn(row, 'body', 'content', 'article_content'),
    content: textIn(row, 'content', 'body', 'article_content'),
    cover: textIn(row, 'cover'),
    images: textsIn(row, 'images', 'image_list', 'article_images'),
    videoSources: textsIn(row, 'video_sources', 'videos'),
    place: textIn(row, 'place'),
    members: numberIn(row, 'member_count', 'memberCount'),
    pageView: numberIn(row, 'page_view', 'pageView'),
    memberId,
    authorId: memberId,
    storeId: numberIn(row, 'store_id', 'storeId'),
    storeName: textIn(row, 'store_name', 'storeName'),
    tags: [tagOf(row)].filter(Boolean),
    postType: lowerTextIn(row, 'post_type', 'postType') || 'normal',
    sourceType: lowerTextIn(row, 'source_type', 'sourceType'),
    identity: lowerTextIn(row, 'identity'),
    cafeType: lowerTextIn(row, 'cafe_type'),
    cafeId: numberIn(row, 'cafe_id', 'cafeId'),
    classId: numberIn(row, 'class_id'),
    className: textIn(row, 'class_name'),
    businessCategory: textIn(row, 'business_category'),
    businessCategoryName: textIn(row, 'business_category_name'),
    groupCategory: textIn(row, 'group_category'),
    groupCategoryName: textIn(row, 'group_category_name'),
    likeCount: toNumber(whenPresent(...fields(row, 'like_count', 'likeCount'))),
    // A count of 0 is one: the names behind it may hold older numbers.
    commentCount: toNumber(
      firstText(
        ...fields(row, 'comment_count', 'commentCount', 'article_comment_count'),
        ...fields(row, 'theme_commentcount', 'theme_comment_count', 'reply_count', 'replyCount'),
        ...fields(row, 'review_count', 'reviewCount', 'comments'),
      ),
    ),
    liked: toNumber(whenPresent(...fields(row, 'liked', 'viewer_liked', 'viewerLiked'))) > 0,
    rating: numberIn(row, 'rating_average', 'rating', 'score'),
    ratingCount: numberIn(row, 'rating_count', 'ratingCount'),
    hotScore: numberIn(row, 'hot_score', 'hotScore'),
    time: numberIn(row, 'sort_time'),
    section,
    canEdit: numberIn(row, 'can_edit', 'canEdit') > 0,
    raw: asRecord(row),
  }
}
