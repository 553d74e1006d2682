import { NAME_END } from '~/common/markup'
import { decodeHtmlEntities, mallHtmlToText, removeHiddenBlocks } from '~/data/html'
import { escapeRegExp } from '~/data/values'

/*
 * Sellers repeat the options, the first picture and a heading in the description. The page shows all
 * three itself.
 */

const LABELS = [
  ...['颜色', '顏色', '色号', '色號', '色상', '색상', '컬러', 'color', 'colour'],
  ...['尺码', '尺碼', '尺寸', '码数', '碼數', 'size', '사이즈'],
  ...['规格', '規格', '규격'],
]

const HEADING = String.raw`(?:精选详情|精選詳情|商品详情|商品詳情|상품\s*상세)`
const LINE_START = String.raw`(^|<br\b[^<>]*>|[\r\n])[ \t]*`
const BLOCK = String.raw`(?:p|li|div|section|article)\b`

// Without "<" inside a tag or a row inside a row, a hostile body can't stall the screen.
const HEADING_ELEMENT = new RegExp(String.raw`<(\w+)\b[^<>]*>\s*${HEADING}\s*</\1\s*>`, 'gi')
const HEADING_LINE = new RegExp(String.raw`${LINE_START}${HEADING}[ \t]*(?=<br\b|[\r\n]|$)`, 'gi')
const TABLE_ROW = /<tr\b[^<>]*>(?:(?!<tr\b)[\s\S])*?<\/tr\s*>/gi
/** One without another in it: what stands around an option line is the description. */
const INNER_BLOCK = new RegExp(
  String.raw`<(${BLOCK})[^<>]*>((?:(?!<${BLOCK})[\s\S])*?)</\1\s*>`,
  'gi',
)
const LONGEST_OPTION_TEXT = 220

function stripSpecLinesFromBody(body: unknown, optionNames: readonly string[]): string {
  const names = optionNames.flatMap((name) => name.split('|')).map((name) => name.trim())
  const label = `(?:${[...LABELS, ...names].filter(Boolean).map(escapeRegExp).join('|')})`
  const anyLabel = new RegExp(label, 'i')
  const labelled = new RegExp(`${label}[:：]`, 'i')
  const startsLabelled = new RegExp(`^${label}[:：]`, 'i')
  const restOfLine = String.raw`(?:(?!<br\b|<img\b|</?(?:${BLOCK}|t\w+))[^\r\n])*`
  // A tag can run over several lines, and its style begin one with "color:".
  const optionLine = new RegExp(
    String.raw`${LINE_START}${label}[:：](?![^<>\r\n]*>)${restOfLine}`,
    'gi',
  )

  // Only what members read tells an option: nearly every style names a colour or a size.
  const isOptionRow = (row: string) => anyLabel.test(mallHtmlToText(row))
  const isOptionBlock = (content: string) => {
    const text = mallHtmlToText(content)
    if (!labelled.test(text) || /<img\b/i.test(content)) return false
    return startsLabelled.test(text) || text.length <= LONGEST_OPTION_TEXT
  }
  return decodeHtmlEntities(body)
    .replace(HEADING_ELEMENT, '')
    .replace(HEADING_LINE, '$1')
    .replace(/<img\b[^<>]*>/i, '')
    .replace(TABLE_ROW, (row) => (isOptionRow(row) ? '' : row))
    .replace(INNER_BLOCK, (block, _tag, content: string) => (isOptionBlock(content) ? '' : block))
    .replace(optionLine, '$1')
}

export const goodsBodyText = (body: unknown, optionNames: readonly string[]): string =>
  mallHtmlToText(stripSpecLinesFromBody(body, optionNames))

/** Colours of the seller's own would not be readable in both themes. */
function withoutColors(_attribute: string, quote: string, style: string): string {
  const kept = style
    .split(';')
    .filter((declaration) => !/^\s*(?:color|background|background-color)\s*:/i.test(declaration))
  return kept.join('').trim() && ` style=${quote}${kept.join(';')}${quote}`
}

const LINK = new RegExp(`<(/?)a${NAME_END}`, 'gi')

/** Tidied for display. What may be drawn of it is decided where it is drawn. */
export const sanitizeGoodsBodyHtml = (body: unknown, optionNames: readonly string[]): string =>
  removeHiddenBlocks(stripSpecLinesFromBody(body, optionNames))
    .replace(/\son\w+\s*=\s*(?:"[^"]*"|'[^']*')/gi, '')
    .replace(/\bhref\s*=\s*(["'])\s*javascript:.*?\1/gi, 'href="#"')
    .replace(/\sstyle\s*=\s*(["'])([^<>]*?)\1/gi, withoutColors)
    .replace(LINK, '<$1span')
    .trim()
