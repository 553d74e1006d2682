/*
 * Reads one entry of the neighbourhood and brings it into a single shape, whichever backend call
 * it comes from. An address is first turned into a kind, and the kind selects a reader from a
 * table. Each reader asks for its record, lays what it finds over a set of empty defaults and
 * keeps the source under `raw`. Meetings and cafes go through the group calls and are converted
 * afterwards. A record that isn't there makes the read reject.
 */
import { getApiKey } from '~/common/memberSession'
import { unlessGone, v1Request } from '~/common/v1Api'
import { findKind } from '~/config/kinds'
import { t } from '~/texts/translate'
import { writtenText } from '../html'
import { collectMediaUrls, isImageUrl } from '../media'
import { buildAuthorDisplay, maskAccountLikeName, withoutPhoneName } from '../names'
import {
  asArray,
  fields,
  firstText,
  numberIn,
  recordIn,
  textIn,
  toNumber,
  whenPresent,
  type LooseRecord,
} from '../values'
import { fetchCafeDetail, fetchMeetingDetail } from './groups/calls'
import type { GroupDetail } from './groups/group'

/** One entry of the neighbourhood, whatever it is. */
export interface PostDetail {
  /**
   * The readers here fall back on the id that was asked for when the reply has none.
   */
  id: number
  /** Of the cafe that an article stands in; 0 for none. */
  cafeId: number
  title: string
  text: string
  /**
   * Differs by kind: a section or origin, an address, a shop's name, or the author where nothing
   * better is told.
   */
  place: string
  images: string[]
  videoSources: string[]

  // Whose it is: a member's, else a shop's, else nobody's
  memberId: number
  /**
   * Filled for businesses and demands; 0 for the other kinds.
   */
  storeId: number
  authorName: string
  /**
   * Read for life posts and articles alone; false for the rest, whatever their reply says.
   */
  canEdit: boolean

  views: number
  comments: number
  liked: boolean
  likeCount: number
  /** The average of everybody; 0 until somebody has rated. */
  rating: number
  ratingCount: number
  /** The viewer's own; 0 without one. */
  viewerScore: number

  /** Of a business; empty when not told. */
  hours: string
  phone: string
  /**
   * For meetings and cafes this is the whole answer, with `group_info` or `cafe_info` inside it;
   * for the others it is the inner record itself.
   */
  raw: LooseRecord
}

/**
 * Has to be spread first, as later fields overwrite it. Its arrays are shared by all posts that
 * don't replace them, so give a post a new array instead of pushing into one.
 */
const nobodys = {
  ...{ id: 0, cafeId: 0, title: '', text: '', place: '', images: [], videoSources: [] },
  ...{ memberId: 0, storeId: 0, authorName: '', canEdit: false },
  ...{ views: 0, comments: 0, liked: false, likeCount: 0 },
  ...{ rating: 0, ratingCount: 0, viewerScore: 0, hours: '', phone: '' },
}

/**
 * Articles hand in their cleaned author text as `otherwise`; the other readers leave it empty.
 */
const authorOf = (info: LooseRecord, otherwise = '') => ({
  memberId: numberIn(info, 'member_id', 'author_id', 'uid'),
  authorName: buildAuthorDisplay(info, otherwise).memberName,
})

/**
 * The fields for videos can hold pictures too, and those are dropped here so that no player gets
 * one.
 */
const videosIn = (info: LooseRecord, ...names: string[]): string[] =>
  collectMediaUrls(...fields(info, ...names)).filter((address) => !isImageUrl(address))

/**
 * Used for the name and, in articles without an origin, for the place: both need the same masking,
 * or a phone number would show in one of them.
 */
const articleAuthor = (info: LooseRecord): string =>
  withoutPhoneName(maskAccountLikeName(textIn(info, 'article_author')))

/** What posts and the articles of cafes have in common. */
const mapArticle = (info: LooseRecord) => ({
  ...nobodys,
  ...authorOf(info, articleAuthor(info)),
  title: textIn(info, 'article_title'),
  text: writtenText(textIn(info, 'article_content', 'article_abstract')),
  images: collectMediaUrls(
    ...fields(info, 'article_images', 'article_image', 'images', 'image_list'),
    ...fields(info, 'cover', 'cover_url'),
  ),
  videoSources: videosIn(
    info,
    ...['video_sources', 'article_videos', 'videos', 'video_url', 'video_path'],
  ),
  canEdit: numberIn(info, 'can_edit', 'canEdit') > 0,
  views: numberIn(info, 'article_click'),
  comments: numberIn(info, 'article_comment_count', 'comment_count'),
  liked: toNumber(whenPresent(...fields(info, 'viewer_liked', 'liked', 'is_liked'))) > 0,
  likeCount: numberIn(info, 'article_like_count', 'like_count', 'article_attitude_1'),
  rating: numberIn(info, 'rating_average', 'rating_avg', 'rating'),
  ratingCount: numberIn(info, 'rating_count', 'review_count'),
  viewerScore: numberIn(info, 'viewer_score', 'score'),
  raw: info,
})

/**
 * `name` is the key of the record within the answer's data. The record's values are handed on for
 * the check that it exists: `article_info: null` leaves none, and the promise rejects before a
 * reader can map anything.
 */
async function ask(controller: string, action: string, name: string, params: LooseRecord) {
  const { data } = await v1Request(controller, action, params)
  const info = recordIn(data, name)
  return unlessGone(info, ...Object.values(info))
}

async function fetchLifePost(id: number): Promise<PostDetail> {
  const params = { article_id: id, key: getApiKey() }
  const info = await ask('neighborhood_hub', 'life_detail', 'article_info', params)
  // The origin comes before the class; with neither, the translated name of the section fills the
  // place.
  const place = firstText(...fields(info, 'article_origin', 'class_name'))
  return {
    ...mapArticle(info),
    id: numberIn(info, 'article_id') || id,
    place: place || t('communityUI.sections.life'),
  }
}

async function fetchArticle(id: number): Promise<PostDetail> {
  const info = await ask('community_hub', 'article_detail', 'article_info', { article_id: id })
  return {
    ...mapArticle(info),
    id: numberIn(info, 'article_id') || id,
    cafeId: numberIn(info, 'cafe_id'),
    place: textIn(info, 'article_origin') || articleAuthor(info),
  }
}

async function fetchBusiness(id: number): Promise<PostDetail> {
  // The shop is the entry here, so one number serves as `id` and `storeId`: asked for 53 and told
  // no `store_id`, both become 53.
  const info = await ask('neighborhood_hub', 'business_detail', 'business_info', { store_id: id })
  return {
    ...nobodys,
    ...authorOf(info),
    id: numberIn(info, 'store_id') || id,
    storeId: numberIn(info, 'store_id') || id,
    title: textIn(info, 'title'),
    text: writtenText(textIn(info, 'desc')),
    place: [textIn(info, 'place'), textIn(info, 'address')].filter(Boolean).join(' '),
    images: collectMediaUrls(info.cover),
    hours: textIn(info, 'working_time'),
    phone: textIn(info, 'phone'),
    raw: info,
  }
}

async function fetchDemand(id: number): Promise<PostDetail> {
  const info = await ask('demand', 'demand_info', 'demand_info', { video_id: id })
  // The entry and its shop have separate ids. Place, hours and phone come from the shop, whose
  // label and avatar also follow the entry's own picture.
  const store = recordIn(info, 'store_info')
  return {
    ...nobodys,
    ...authorOf(info),
    id: numberIn(info, 'video_id') || id,
    storeId: numberIn(store, 'store_id'),
    title: textIn(info, 'movie_title', 'news_name'),
    text: writtenText(textIn(info, 'promote_text')),
    place: textIn(store, 'store_name'),
    images: collectMediaUrls(info.promote_image_url, store.store_label, store.store_avatar),
    views: numberIn(info, 'page_view'),
    hours: textIn(store, 'store_workingtime'),
    phone: textIn(store, 'store_phone'),
    raw: info,
  }
}

async function fetchNews(id: number): Promise<PostDetail> {
  const info = await ask('news', 'news_info', 'news_info', { video_id: id })
  // The body is a list of typed parts, of which only images count. `news_pic` steps in when none
  // of them has an address: one image part with an empty value still leads to it.
  const pictures = asArray(info.mobile_body)
    .filter((part) => textIn(part, 'type') === 'image')
    .map((part) => textIn(part, 'value'))
  // Read ahead of the result because the name also serves as the place, with the time of
  // publishing in its stead when there is none.
  const author = authorOf(info)
  return {
    ...nobodys,
    ...author,
    id: numberIn(info, 'video_id') || id,
    title: textIn(info, 'news_name', 'movie_title'),
    text: writtenText(textIn(info, 'promote_text')),
    place: author.authorName || textIn(info, 'add_time'),
    images: collectMediaUrls(pictures.some(Boolean) ? pictures : info.news_pic),
    views: numberIn(info, 'page_view'),
    raw: info,
  }
}

/**
 * `info` is the inner record and serves for the author alone; everything else comes from the group
 * already mapped. `cafeId` stays 0 here, so both callers set it after the spread.
 */
const fromGroup = (group: GroupDetail, info: LooseRecord): PostDetail => ({
  ...nobodys,
  ...authorOf(info),
  id: group.id,
  title: group.title,
  text: writtenText(group.detailText),
  place: group.location,
  images: collectMediaUrls(group.images),
  views: group.clickCount,
  comments: group.commentCount,
  liked: group.liked,
  likeCount: group.likeCount,
  rating: group.rating,
  ratingCount: group.ratingCount,
  viewerScore: group.viewerScore,
  raw: group.raw,
})

/**
 * The keys are the kinds: a reader added here widens `PostKind` and is accepted by `postKindOf`
 * without further change.
 */
const reads = {
  lifePost: fetchLifePost,
  article: fetchArticle,
  business: fetchBusiness,
  async meeting(id: number) {
    const meeting = await fetchMeetingDetail(id)
    return { ...fromGroup(meeting, recordIn(meeting.raw, 'group_info')), cafeId: meeting.cafeId }
  },
  async cafe(id: number) {
    const cafe = await fetchCafeDetail(id)
    // A cafe belongs to itself: cafe 7 has `cafeId` 7, while a meeting names the cafe it stands
    // in.
    return { ...fromGroup(cafe, recordIn(cafe.raw, 'cafe_info')), cafeId: cafe.id }
  },
  demand: fetchDemand,
  news: fetchNews,
}

/** The kinds of the community, and two of videos that nobody publishes any more. */
export type PostKind = keyof typeof reads

/** The identity decides. Older addresses have none: their post type has to do. */
export function postKindOf({ identity = '', postType = '' }): PostKind {
  // The post type is looked at only when the identity is empty. An identity that isn't known
  // doesn't fall back on it.
  const known = findKind(identity || postType)
  // Without an identity a business is one of the old videos.
  if (known && known in reads && (identity || known !== 'business')) return known as PostKind
  // Whatever is left still gets a kind: no identity with "business" gives "demand", no identity
  // with "normal" gives "news".
  return known === 'business' || identity.toLowerCase() === 'demand' ? 'demand' : 'news'
}

export const fetchPostDetail = (kind: PostKind, id: number): Promise<PostDetail> => reads[kind](id)
