/*
 * Requests one page of videos and maps its rows to items whose type and tag are texts in the
 * interface language. fetchVideoList makes sure that the rows are a list before mapVideo reads
 * them, and hands the focus rows on unmapped. A video's identity picks an entry of KINDS, which
 * settles the post type and the texts together.
 */
import { ApiError, v1Request } from '~/common/v1Api'
import { localizeErrorMessage } from '~/texts/errors'
import { t } from '~/texts/translate'
import { displayNameOrDefault } from '~/data/names'
import { toListPage, type ListPage } from '~/data/request'
import { asArray, asRecord, numberIn, textIn, type LooseRecord } from '~/data/values'
import { lowerTextIn } from '../entry'

/** A video of a business or of the news. */
export interface CommunityVideoItem {
  id: number
  title: string
  desc: string
  cover: string
  storeName: string
  /**
   * The same as `storeName`.
   */
  place: string
  pageView: number
  /**
   * The page views again, not a number of people.
   */
  members: number
  memberName: string
  memberId: number
  /** "business", "normal" or "group". */
  postType: string
  groupType: string
  tags: string[]
  identity: string
  videoUrl: string
  /**
   * The cover alone, or empty without one.
   */
  images: string[]
  raw: LooseRecord
}

/** By the video's identity, what it counts as and the key of that kind's texts. */
const KINDS = new Map([
  ['demand', { postType: 'business', text: 'business' }],
  ['news', { postType: 'normal', text: 'post' }],
])

function mapVideo(row: unknown): CommunityVideoItem {
  // Read from `video_identity` first, while the item's own `identity` prefers the other name. A
  // row that holds both with different values is thus classed by one and labelled with the other.
  const identity = lowerTextIn(row, 'video_identity', 'identity')
  // Whatever KINDS doesn't list counts as a group, an empty identity included.
  const { postType, text } = KINDS.get(identity) ?? { postType: 'group', text: 'group' }
  const cover = textIn(row, 'movie_cover_img', 'news_pic', 'promote_image')
  const storeName = textIn(row, 'store_name')
  const pageView = numberIn(row, 'page_view')
  return {
    id: numberIn(row, 'video_id'),
    title: textIn(row, 'movie_title', 'news_name'),
    desc: textIn(row, 'promote_text'),
    cover,
    storeName,
    place: storeName,
    pageView,
    members: pageView,
    memberName: displayNameOrDefault(row, ''),
    memberId: numberIn(row, 'member_id'),
    postType,
    groupType: t(`communityUI.type.${text}`),
    tags: [t(`communityUI.tags.${text}`)],
    identity: textIn(row, 'identity', 'video_identity'),
    videoUrl: textIn(row, 'movie_play_url', 'demand_video', 'promote_video'),
    images: [cover].filter(Boolean),
    raw: asRecord(row),
  }
}

export interface VideoPage extends ListPage<CommunityVideoItem> {
  /** Rows as the backend sends them. */
  focusList: unknown[]
}

export async function fetchVideoList(
  options: { page?: number; cateId?: number | string } = {},
): Promise<VideoPage> {
  const reply = await v1Request('video_list', 'list', {
    curpage: options.page || 1,
    cate_id: options.cateId || '',
  })
  const data = asRecord(reply.data)
  // Missing or null rows make an empty page. Anything else that isn't an array, such as an object,
  // is a broken reply and throws, so that it doesn't pass for a page without videos.
  const rows = data.lists || []
  if (!Array.isArray(rows)) {
    throw new ApiError(localizeErrorMessage('Invalid API response'), { isParseError: true })
  }
  return {
    ...toListPage(reply, rows.map(mapVideo)),
    focusList: asArray(data.focus_list),
  }
}
