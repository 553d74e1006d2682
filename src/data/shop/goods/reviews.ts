/*
 * Asks the shop's backend for an item's reviews and turns its loosely shaped rows into one fixed
 * form, with counts by mood. fetchGoodsReviews sends the request, maps the rows with
 * mapGoodsReview, then hands the result to buildReviewStats, which has to come last because it
 * counts those reviews itself wherever the reply brings no count. Nothing is kept between calls.
 */
import { t } from '~/texts/translate'
import { mallHtmlToText } from '~/data/html'
import { isVideoUrl, resolveAvatarUrl } from '~/data/media'
import { maskMobileName } from '~/data/names'
import {
  asArray,
  asRecord,
  fields,
  firstPresent,
  firstText,
  isRecord,
  numberOrDefault,
  rawField,
  textIn,
  textOf,
  type LooseRecord,
} from '~/data/values'
import { requestMallApi } from '../request'
import { rowsIn } from '../rows'

export interface ReviewMediaFile {
  url: string
  file_name: string
  /** "image" or "video". */
  file_type: string
  thumb_url: string
  origin_url: string
}

export interface GoodsReview {
  id: string
  user: string
  date: string
  /** 0 to 5. */
  score: number
  content: string
  media: ReviewMediaFile[]
  /** The addresses of the media. */
  images: string[]
  avatar: string
  raw: LooseRecord
}

export interface ReviewStats {
  all: number
  good: number
  normal: number
  bad: number
}

function mapMediaFile(entry: unknown): ReviewMediaFile {
  // An entry may be a bare address instead of a record. Wrapping it lets both take the same path:
  // "a.jpg" ends up as url, file_name, thumb_url and origin_url alike.
  const file = isRecord(entry) ? entry : { url: entry }
  const url = textIn(file, 'url', 'file_url', 'thumb_url', 'origin_url')
  const fileName = textIn(file, 'file_name') || url
  return {
    url,
    file_name: fileName,
    file_type: textIn(file, 'file_type') || ([fileName, url].some(isVideoUrl) ? 'video' : 'image'),
    thumb_url: textIn(file, 'thumb_url') || url,
    origin_url: textIn(file, 'origin_url') || url,
  }
}

const mediaIn = (list: unknown) =>
  asArray(list)
    .map(mapMediaFile)
    .filter(({ url }) => url)

/** Who wrote it, by their nickname or, for want of one, their account's name. */
export const writerName = (name: unknown): string =>
  maskMobileName(firstText(name)) || t('mall.api.anonymousUser')

export function mapGoodsReview(row: unknown): GoodsReview {
  const review = asRecord(row)
  const sent = mediaIn(review.geval_media)
  // The mapped list is checked, not the field: a geval_media whose entries hold no address counts
  // as empty, and geval_image_360 is read instead.
  const media = sent.length ? sent : mediaIn(review.geval_image_360)
  // Matters only for a row without geval_id: writer 12 and time 1700 give the id "12-1700", with
  // "0" in place of a part that is missing.
  const writtenBy = textIn(review, 'geval_frommemberid') || '0'
  return {
    id: textIn(review, 'geval_id') || `${writtenBy}-${textIn(review, 'geval_addtime') || '0'}`,
    user: writerName(review.geval_frommembername),
    date: textOf(review.geval_addtime_date),
    score: numberOrDefault(review.geval_scores),
    content: mallHtmlToText(review.geval_content),
    media,
    images: media.map(({ url }) => url),
    avatar: resolveAvatarUrl(review.member_avatar),
    raw: review,
  }
}

export type ReviewMood = 'good' | 'normal' | 'bad'

export function reviewKind(score: number): ReviewMood {
  if (score >= 4) return 'good'
  // The lower bound keeps a score of 0 out of "bad": 1 is bad, while 0, 2 and 3 are normal.
  return score > 0 && score < 2 ? 'bad' : 'normal'
}

/** The backend's counts, and our own of the reviews at hand where it sends none. */
export function buildReviewStats(
  stats: unknown,
  data: unknown,
  reviews: readonly GoodsReview[],
): ReviewStats {
  // The order of the spreads decides: a count in `stats` replaces one of the same name in `data`.
  const sent = { ...asRecord(data), ...asRecord(stats) }
  const count = (names: string[], known: number) =>
    numberOrDefault(firstPresent(...fields(sent, ...names)), known)
  // Sees only the reviews passed in, so with one page at hand it counts that page.
  const own = (mood: ReviewMood) => reviews.filter(({ score }) => reviewKind(score) === mood).length
  const moods = {
    good: count(['good', 'good_count', 'good_percent_count'], own('good')),
    normal: count(['normal', 'middle', 'normal_count', 'middle_count'], own('normal')),
    bad: count(['bad', 'bad_count'], own('bad')),
  }
  const all = count(['all', 'all_count', 'count', 'total'], reviews.length)
  // With `||` a total of 0 gives way too: a sent total of 0 beside moods of 3, 1 and 0 makes `all`
  // 4.
  return { all: all || moods.good + moods.normal + moods.bad || reviews.length, ...moods }
}

/**
 * Whatever has no entry here, the empty default included, is asked for as type 0.
 */
const RATING_TYPES: Readonly<Record<string, number>> = {
  good: 1,
  1: 1,
  normal: 2,
  middle: 2,
  2: 2,
  bad: 3,
  3: 3,
}

const REVIEW_LISTS = [
  'list',
  'evaluate_list',
  'items_eval_list',
  'items_evaluate_list',
  'items_eval',
]

/** An item's reviews; with "good", "normal" or "bad" only those. */
export async function fetchGoodsReviews(
  itemsId: number | string,
  type: number | string = '',
): Promise<{ reviews: GoodsReview[]; count: number; stats: ReviewStats }> {
  const reply = await requestMallApi('items', 'items_evaluate', {
    items_id: itemsId,
    type: RATING_TYPES[firstText(type).toLowerCase()] ?? 0,
  })
  const reviews = rowsIn(reply.data, ...REVIEW_LISTS).map(mapGoodsReview)
  const stats = buildReviewStats(undefined, reply.data, reviews)
  const count = firstPresent(
    ...fields(reply.data, 'count', 'total'),
    rawField(reply, 'count', stats.all),
  )
  return { reviews, count: numberOrDefault(count, reviews.length), stats }
}
