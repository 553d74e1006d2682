import { t } from '~/texts/translate'
import { textsIn } from '../media'
import { asRecord, numberIn, textIn, type LooseRecord } from '../values'
import { mapChatUser, type ChatUser } from './people'

/** A post, a business, a meeting or a cafe, in a feed as in its author's own list. */
export interface CommunityEntry extends ChatUser {
  title: string
  desc: string
  body: string
  /** The same text; they differ only in entries that carry both. */
  content: string
  cover: string
  images: string[]
  videoSources: string[]
  place: string
  pageView: number
  memberId: number
  /** "theme", "life", "meeting", "cafe" or nothing. */
  sourceType: string
  classId: number
  className: string
  raw: LooseRecord
}

export const lowerTextIn = (row: unknown, ...names: string[]): string =>
  textIn(row, ...names).toLowerCase()

export const mapCommunityEntry = (row: unknown): CommunityEntry => ({
  ...mapChatUser(row),
  title: textIn(row, 'title'),
  desc: textIn(row, 'desc'),
  body: textIn(row, 'body', 'content', 'article_content'),
  content: textIn(row, 'content', 'body', 'article_content'),
  cover: textIn(row, 'cover'),
  images: textsIn(row, 'images', 'image_list', 'article_images'),
  videoSources: textsIn(row, 'video_sources', 'videos'),
  place: textIn(row, 'place'),
  pageView: numberIn(row, 'page_view', 'pageView'),
  memberId: numberIn(row, 'member_id', 'memberId', 'author_id', 'authorId'),
  sourceType: lowerTextIn(row, 'source_type', 'sourceType'),
  classId: numberIn(row, 'class_id'),
  className: textIn(row, 'class_name'),
  raw: asRecord(row),
})

export const cafeTag = (cafeType: string): string =>
  t(`communityUI.tags.${cafeType === 'store' ? 'storeCafe' : 'localCafe'}`)
