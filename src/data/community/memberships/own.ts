import { translateText } from '../../../texts/translate'
import { textsIn } from '../../media'
import { buildAuthorDisplay, type AuthorDisplay } from '../../names'
import { asRecord, numberIn, textIn, type LooseRecord } from '../../values'
import { cafeTag, lowerTextIn } from '../feed/item'
import { mapChatUser, type ChatUser } from '../people'

/** Something that the member has put into the community: a post, a group or a cafe. */
export interface MyCommunityPost extends AuthorDisplay, ChatUser {
  id: number
  title: string
  desc: string
  body: string
  content: string
  cover: string
  images: string[]
  videoSources: string[]
  storeName: string
  place: string
  pageView: number
  members: number
  memberId: number
  /** "normal", "business", "group" or "cafe". */
  postType: string
  groupType: string
  /** One. */
  tags: string[]
  identity: string
  sourceType: string
  /** Empty for all but cafes. */
  cafeType: string
  cafeId: number
  classId: number
  className: string
  /** Only posts have a form to edit them. */
  canEdit: boolean
  time: number
  /** The same as `time`. */
  sortTime: number
  raw: LooseRecord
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
    groupType: translateText('communityUI.type.cafe'),
    tags: [cafeTag(cafeType)],
    identity: textIn(row, 'identity') || 'community_cafe',
    cafeType,
  }
}

function mapPostKind(row: unknown, isArticle: boolean) {
  const postType = lowerTextIn(row, 'post_type') || (isArticle ? 'normal' : 'group')
  const text = TEXT_OF_TYPE.get(postType) ?? (isArticle ? 'post' : 'group')
  return {
    id: numberIn(row, 'id'),
    cafeId: numberIn(row, 'cafe_id'),
    members: isArticle ? numberIn(row, 'page_view') : numberIn(row, 'member_count', 'page_view'),
    postType,
    groupType: translateText(`communityUI.type.${text}`),
    tags: [translateText(`communityUI.tags.${text}`)],
    identity: textIn(row, 'identity') || (isArticle ? 'community_article' : ''),
    cafeType: '',
  }
}

export function mapMyCommunityPost(row: unknown): MyCommunityPost {
  const itemType = lowerTextIn(row, 'item_type')
  const isArticle = itemType === 'article'
  const time = numberIn(row, 'sort_time', 'time', 'updated_at', 'created_at')
  return {
    ...buildAuthorDisplay(row, ''),
    ...mapChatUser(row),
    ...(itemType === 'cafe' ? mapCafeKind(row) : mapPostKind(row, isArticle)),
    title: textIn(row, 'title'),
    desc: textIn(row, 'desc'),
    body: textIn(row, 'body', 'content', 'article_content'),
    content: textIn(row, 'content', 'body', 'article_content'),
    cover: textIn(row, 'cover'),
    images: textsIn(row, 'images', 'image_list', 'article_images'),
    videoSources: textsIn(row, 'video_sources', 'videos'),
    storeName: isArticle ? '' : textIn(row, 'store_name'),
    place: textIn(row, 'place'),
    pageView: numberIn(row, 'page_view'),
    memberId: numberIn(row, 'member_id'),
    sourceType: lowerTextIn(row, 'source_type', 'sourceType'),
    classId: numberIn(row, 'class_id'),
    className: textIn(row, 'class_name'),
    canEdit: isArticle && numberIn(row, 'can_edit', 'canEdit') > 0,
    time,
    sortTime: time,
    raw: asRecord(row),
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
