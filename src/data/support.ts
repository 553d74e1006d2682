/*
 * Turns loose support rows from the backend into typed records for questions, help articles and
 * blocks. Each mapper takes an unknown value and reads every field by one or more alternative
 * names, so a prefixed and a plain spelling give the same record. Displayed text passes through
 * shared helpers that strip markup or pick the viewer's language. The mappers do not reject poor
 * rows; a missing id comes out as 0, and callers have to filter on that.
 */
import { supportLocalizedName } from './bilingual'
import { supportHtml, supportPlainText } from './html'
import { maskMobileName } from './names'
import { asRecord, numberIn, textIn, type LooseRecord } from './values'

/**
 * The names are alternative spellings of one field; markup is removed after the text is found, so
 * the result suits plain text views only.
 */
const plainIn = (row: unknown, ...names: string[]): string =>
  supportPlainText(textIn(row, ...names))

/**
 * For names that hold two languages around a bar, such as '账号, 登录|계정, 로그인', of which a Korean
 * viewer gets the second half.
 */
const nameIn = (row: unknown, ...names: string[]): string =>
  supportLocalizedName(textIn(row, ...names))

/** A member's question to customer service. */
export interface SupportConsult {
  id: number
  typeId: number
  typeName: string
  content: string
  reply: string
  /**
   * True when the backend's flag is 1 or when the reply holds any text besides spaces. The flag
   * alone is not enough: a row with `is_reply` 0 and a written reply counts as answered.
   */
  replied: boolean
  date: string
  replyDate: string
  raw: LooseRecord
}

export const mapSupportConsult = (row: unknown): SupportConsult => ({
  id: numberIn(row, 'mc_id', 'id'),
  typeId: numberIn(row, 'mct_id', 'type_id'),
  typeName: nameIn(row, 'mct_name', 'type_name'),
  content: plainIn(row, 'mc_content', 'content'),
  reply: plainIn(row, 'mc_reply', 'reply'),
  replied: numberIn(row, 'is_reply') === 1 || textIn(row, 'mc_reply', 'reply').trim() !== '',
  date: textIn(row, 'mc_addtime_text', 'addtime_text'),
  replyDate: textIn(row, 'mc_reply_time_text', 'reply_time_text'),
  raw: asRecord(row),
})

export interface SupportConsultType {
  id: number
  name: string
  intro: string
}

export const mapSupportConsultType = (row: unknown): SupportConsultType => ({
  id: numberIn(row, 'mct_id', 'id'),
  name: nameIn(row, 'mct_name', 'name'),
  intro: plainIn(row, 'mct_introduce', 'intro'),
})

export interface HelpArticleClass {
  id: number
  name: string
}

export const mapHelpArticleClass = (row: unknown): HelpArticleClass => ({
  id: numberIn(row, 'ac_id', 'class_id', 'id'),
  name: nameIn(row, 'ac_name', 'class_name', 'name'),
})

export interface HelpArticle {
  id: number
  categoryId: number
  title: string
  summary: string
  date: string
  viewCount: number
  content: string
  /** For the rich-text view. */
  contentHtml: string
  raw: LooseRecord
}

/**
 * The article's body is read twice from the same field, once stripped for plain text and once as
 * HTML for the rich-text view, so both names lists must stay alike.
 */
export const mapHelpArticle = (row: unknown): HelpArticle => ({
  id: numberIn(row, 'article_id', 'id'),
  categoryId: numberIn(row, 'ac_id', 'category_id'),
  title: nameIn(row, 'article_title', 'title'),
  summary: plainIn(row, 'article_summary', 'article_abstract', 'summary'),
  date: textIn(row, 'article_time', 'article_time_text'),
  viewCount: numberIn(row, 'article_view', 'article_click'),
  content: plainIn(row, 'article_content', 'content'),
  contentHtml: supportHtml(textIn(row, 'article_content', 'content')),
  raw: asRecord(row),
})

/** A block that the backend knows of, whichever phone it was made on. */
export interface ServerBlockRecord {
  blockId: number
  authorId: number
  authorName: string
  contentType: string
  contentId: number
  contentTitle: string
  reason: string
  route: string
  /** 1 while the block is in force. */
  blockState: number
  /** In milliseconds. */
  createdAt: number
  createdAtText: string
  releasedAtText: string
  raw: LooseRecord
}

/**
 * The backend counts `created_at` in seconds, hence the factor: '1700000000' becomes
 * 1700000000000, and a missing time stays 0. The author's name is stripped of markup before it is
 * masked, so the mask works on the text that is shown.
 */
export const mapServerBlockRecord = (row: unknown): ServerBlockRecord => ({
  blockId: numberIn(row, 'block_id', 'id'),
  authorId: numberIn(row, 'target_author_id', 'author_id'),
  authorName: maskMobileName(plainIn(row, 'target_author_name', 'author_name')),
  contentType: textIn(row, 'target_content_type', 'content_type'),
  contentId: numberIn(row, 'target_content_id', 'content_id'),
  contentTitle: plainIn(row, 'target_content_title', 'content_title'),
  reason: plainIn(row, 'reason'),
  route: textIn(row, 'route'),
  blockState: numberIn(row, 'block_state', 'state'),
  createdAt: numberIn(row, 'created_at') * 1000,
  createdAtText: textIn(row, 'created_at_text'),
  releasedAtText: textIn(row, 'released_at_text'),
  raw: asRecord(row),
})
