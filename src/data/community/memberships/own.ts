/*
 * Maps rows of the member's own items, and of cafes founded or joined, to what the lists show. An
 * own item goes through mapMyCommunityPost, which picks mapCafeKind or mapPostKind by its
 * item_type and lays the result over the fields common to all entries. Cafes listed by themselves
 * go through mapCafeSummary instead.
 */
import { t } from '~/texts/translate'
import { buildAuthorDisplay, type AuthorDisplay } from '~/data/names'
import { asRecord, numberIn, textIn, type LooseRecord } from '~/data/values'
import { cafeTag, lowerTextIn, mapCommunityEntry, type CommunityEntry } from '../entry'

/** Something that the member has put into the community: a post, a group or a cafe. */
export interface MyCommunityPost extends AuthorDisplay, CommunityEntry {
  id: number
  storeName: string
  /**
   * For an article this holds its page views, as an article has no members.
   */
  members: number
  /** "normal", "business", "group" or "cafe". */
  postType: string
  groupType: string
  /** One. */
  tags: string[]
  identity: string
  /** Empty for all but cafes. */
  cafeType: string
  cafeId: number
  /** Only posts have a form to edit them. */
  canEdit: boolean
  time: number
  /** The same as `time`. */
  sortTime: number
}

/** The texts by which a post type is named. */
const TEXT_OF_TYPE = new Map([
  ['business', 'business'],
  ['normal', 'post'],
  ['group', 'group'],
])

function mapCafeKind(row: unknown) {
  const cafeType = lowerTextIn(row, 'cafe_type') || 'regional'
  return {
    id: numberIn(row, 'cafe_id', 'id'),
    cafeId: numberIn(row, 'cafe_id', 'id'),
    members: numberIn(row, 'member_count'),
    postType: 'cafe',
    groupType: t('communityUI.type.cafe'),
    tags: [cafeTag(cafeType)],
    identity: textIn(row, 'identity') || 'community_cafe',
    cafeType,
  }
}

/**
 * An unknown post_type is kept as it is but labelled by the kind of item: an article of type
 * "notice" has postType "notice" and the texts of a post. Without a post_type, an article counts
 * as "normal" and anything else as "group".
 */
function mapPostKind(row: unknown, isArticle: boolean) {
  const postType = lowerTextIn(row, 'post_type') || (isArticle ? 'normal' : 'group')
  const text = TEXT_OF_TYPE.get(postType) ?? (isArticle ? 'post' : 'group')
  return {
    id: numberIn(row, 'id'),
    cafeId: numberIn(row, 'cafe_id'),
    members: isArticle ? numberIn(row, 'page_view') : numberIn(row, 'member_count', 'page_view'),
    postType,
    groupType: t(`communityUI.type.${text}`),
    tags: [t(`communityUI.tags.${text}`)],
    identity: textIn(row, 'identity') || (isArticle ? 'community_article' : ''),
    cafeType: '',
  }
}

export function mapMyCommunityPost(row: unknown): MyCommunityPost {
  const itemType = lowerTextIn(row, 'item_type')
  const isArticle = itemType === 'article'
  // One value for both time and sortTime, so that the order of a merged list agrees with the times
  // shown in it.
  const time = numberIn(row, 'sort_time', 'time', 'updated_at', 'created_at')
  // The order of the spreads matters: the fields of the kind, such as id and tags, replace those
  // of the same name from the two before. Editing needs both an article and the backend's
  // can_edit.
  return {
    ...buildAuthorDisplay(row, ''),
    ...mapCommunityEntry(row),
    ...(itemType === 'cafe' ? mapCafeKind(row) : mapPostKind(row, isArticle)),
    storeName: isArticle ? '' : textIn(row, 'store_name'),
    canEdit: isArticle && numberIn(row, 'can_edit', 'canEdit') > 0,
    time,
    sortTime: time,
  }
}

/** A cafe that the member has founded or joined. */
export interface CafeSummary {
  id: number
  /** The same as `id`. */
  cafeId: number
  title: string
  desc: string
  cover: string
  place: string
  members: number
  pageView: number
  postType: 'cafe'
  identity: 'community_cafe'
  cafeType: string
  createdAt: number
  updatedAt: number
  raw: LooseRecord
}

/**
 * Here a cafe without a type is "community", whereas mapCafeKind calls it "regional". The type
 * also keeps its capitals here.
 */
export function mapCafeSummary(row: unknown): CafeSummary {
  const id = numberIn(row, 'cafe_id', 'id')
  return {
    id,
    cafeId: id,
    title: textIn(row, 'cafe_name', 'title'),
    desc: textIn(row, 'cafe_description', 'desc', 'cafe_subtitle'),
    cover: textIn(row, 'cafe_cover', 'cafe_icon', 'cover'),
    place: textIn(row, 'region_text', 'place'),
    members: numberIn(row, 'member_count', 'members'),
    pageView: numberIn(row, 'post_count', 'page_view'),
    postType: 'cafe',
    identity: 'community_cafe',
    cafeType: textIn(row, 'cafe_type') || 'community',
    createdAt: numberIn(row, 'created_at'),
    updatedAt: numberIn(row, 'updated_at'),
    raw: asRecord(row),
  }
}
