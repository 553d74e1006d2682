import { parseDocumentResponse, readReferences, unescapeText } from '~/common/documents'
import { startOf, TAG } from '~/common/markup'
import { textOf } from './values'

const ENTITIES: Readonly<Record<string, string>> = {
  '&nbsp;': ' ',
  '&quot;': '"',
  '&#39;': "'",
  '&apos;': "'",
  '&lt;': '<',
  '&gt;': '>',
}

/** Two rounds, since the shop's bodies are often escaped twice. */
export function decodeHtmlEntities(value: unknown): string {
  const decode = (text: string) =>
    text
      .replace(/&(?:nbsp|quot|#39|apos|lt|gt);/gi, (entity) => ENTITIES[entity.toLowerCase()] ?? '')
      .replace(/&amp;/gi, '&')
  return decode(decode(textOf(value)))
}

/** Written escapes and all kinds of line ends become line feeds. */
const toLineFeeds = (text: string): string =>
  text.replace(/\\r\\n|\\r|\\n/g, '\n').replace(/\r\n?/g, '\n')

/** A sheet that lost its end on the way still has rules or a comment; "<Style> 韩版" has none. */
const CUT_SHEET = String.raw`(?:\s*(?:/\*|<!--)|[^<]*?\{[\s\w-]*(?::|$))[\s\S]*?(?:</style\s*>|$)`
const WHOLE_SHEET = String.raw`(?:(?!<style)[\s\S])*?</style\s*>`

// Without "<" inside a tag and with an end for open blocks, hostile bodies can't stall the screen.
const HIDDEN_BLOCKS = new RegExp(
  String.raw`${startOf('style')}(?:${CUT_SHEET}|${WHOLE_SHEET})?|${startOf('script')}[\s\S]*?(?:</script\s*>|$)`,
  'gi',
)
const LINE_BREAK = new RegExp(startOf('br'), 'gi')
const LIST_ITEM = new RegExp(startOf('li'), 'gi')

export const removeHiddenBlocks = (html: string, filler = ''): string =>
  html.replace(HIDDEN_BLOCKS, filler)

const tagsToText = (html: string): string =>
  removeHiddenBlocks(html, ' ')
    .replace(LINE_BREAK, '\n')
    .replace(/<\/(?:p|div|li|h[1-6])\s*>/gi, '\n')
    .replace(TAG, ' ')

const listsToText = (html: string, filler: string): string =>
  removeHiddenBlocks(html, filler)
    .replace(LINE_BREAK, '\n')
    .replace(/<\/(?:p|div|li|h[1-6]|tr|section|article)\s*>/gi, '\n')
    .replace(LIST_ITEM, '- ')
    .replace(TAG, filler)
    .replace(/\r\n?/g, '\n')

const EMPTY_LINES = /\n{3,}/g

/** What members have written of a thing, with its lines, for reading. */
export const writtenText = (html: string): string =>
  readReferences(listsToText(html, ''))
    .split('\n')
    .map((line) => line.trimEnd())
    .join('\n')
    .replace(EMPTY_LINES, '\n\n')
    .trim()

/** The same for the field of a form, where no trace of markup may be left to be sent again. */
export const htmlToPlainText = (html: unknown): string =>
  listsToText(readReferences(readReferences(textOf(html).replace(/&[mn]dash;/gi, '-'))), ' ')
    .replace(/[ \t\f\v\u00a0]+/g, ' ')
    .replace(/ ?\n ?/g, '\n')
    .replace(EMPTY_LINES, '\n\n')
    .trim()

/** No empty lines, no indentation, no runs of blanks. */
const tidyLines = (text: string): string =>
  text
    .replace(/[ \t]+/g, ' ')
    .replace(/ ?\n\s*/g, '\n')
    .trim()

/** The text that a body of the shop shows, a line for each paragraph. */
export const mallHtmlToText = (html: unknown): string =>
  tidyLines(tagsToText(toLineFeeds(decodeHtmlEntities(html))))

/** The text of a goods option, on one line. */
export const plainSpecText = (html: unknown): string =>
  textOf(html)
    .replace(TAG, ' ')
    .replace(/&nbsp;/gi, ' ')
    .replace(/&middot;/gi, '·')
    .replace(/&mdash;/gi, '—')
    .replace(/\s+/g, ' ')
    .trim()

/** The text of a question, an answer or an article of customer service. */
export const supportPlainText = (value: unknown): string =>
  tidyLines(decodeHtmlEntities(tagsToText(toLineFeeds(unescapeText(value)))))

/** The same text for the rich-text view: markup stays, plain text gets its paragraphs. */
export function supportHtml(value: unknown): string {
  const content = removeHiddenBlocks(toLineFeeds(unescapeText(value))).trim()
  return content && parseDocumentResponse({ content }, '').html
}
