import { buildAuthorDisplay, type AuthorDisplay } from '~/data/names'
import { fields, firstText, numberIn, textIn, toNumber, whenPresent } from '~/data/values'
import { cafeTag, lowerTextIn, mapCommunityEntry, type CommunityEntry } from '../entry'

/** An entry of a section's feed: a post, a business, a meeting or a cafe. */
export interface NeighborhoodFeedItem extends AuthorDisplay, CommunityEntry {
  id: number
  members: number
  /** The same as `memberId`. */
  authorId: number
  storeId: number
  storeName: string
  /** At most one. */
  tags: string[]
  /** "normal", "business", "group" or "cafe". */
  postType: string
  /** "local_life", "local_business", "local_group", "community_article" or "community_cafe". */
  identity: string
  /** "community", "regional" or "store". */
  cafeType: string
  cafeId: number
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
}

/** The same for the same entry: every kind counts its ids on its own. */
export const entryKey = ({
  id,
  identity,
  sourceType,
  postType,
}: Pick<NeighborhoodFeedItem, 'id' | 'identity' | 'sourceType' | 'postType'>): string =>
  `${identity || sourceType || postType}:${id}`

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
  const entry = mapCommunityEntry(row)
  return {
    ...buildAuthorDisplay(row, textIn(row, 'store_name', 'cafe_name') || undefined),
    ...entry,
    id: numberIn(row, 'id'),
    members: numberIn(row, 'member_count', 'memberCount'),
    authorId: entry.memberId,
    storeId: numberIn(row, 'store_id', 'storeId'),
    storeName: textIn(row, 'store_name', 'storeName'),
    tags: [tagOf(row)].filter(Boolean),
    postType: lowerTextIn(row, 'post_type', 'postType') || 'normal',
    identity: lowerTextIn(row, 'identity'),
    cafeType: lowerTextIn(row, 'cafe_type'),
    cafeId: numberIn(row, 'cafe_id', 'cafeId'),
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
  }
}
