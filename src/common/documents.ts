/*
 * Fetches one of the service's documents and turns whatever the server answers into a title and
 * HTML. `fetchDocument` asks for the address without its format field, then hands the body and the
 * full address to `parseDocumentResponse`. A whole page is cut down to its main part. Anything
 * else is taken out of its envelopes, freed of escapes and set in paragraphs if it holds no tags.
 * Nothing is kept between calls.
 */
import { canonicalServiceHost, defaultApiBase } from '~/config/hosts'
import { platform } from '~/platform/current'
import { wordsOf } from '~/texts/words'
import { contentOf, hasTags } from './markup'
import { asRecord, firstFilledField, isRecord } from './records'

/** A document of the service's own, such as its privacy policy. */
export interface DocumentContent {
  title: string
  html: string
}

/** A document stands on the service's host, or on the one that this build talks to. */
export function isSiteDocumentUrl(address: string): boolean {
  const lower = address.toLowerCase()
  return [`https://${canonicalServiceHost}/v1`, defaultApiBase()].some((base) => {
    const root = `${base.toLowerCase()}/document`
    // The name must end here: "/document/privacy" and "/document?id=1" pass, while "/documents"
    // doesn't.
    return lower.startsWith(root) && /^(?:[/?]|$)/.test(lower.slice(root.length))
  })
}

const standardTitle = wordsOf({
  privacy: ['隐私政策条款', '개인정보 처리방침'],
  service: ['用户服务协议', '서비스 이용약관'],
})

/**
 * An address without "privacy", even an empty one, gets the title of the service agreement.
 */
export const defaultDocumentTitle = (address: string): string =>
  standardTitle(/privacy/i.test(address) ? 'privacy' : 'service')

/** The loader decides the form itself: without this field the server may answer with a record. */
export const stripDocumentFormatParam = (address: string): string =>
  address.replace(/([?&])format=(?:html|page)(?:&|$)/i, '$1').replace(/[?&]$/, '')

function tryParseJson(value: unknown): unknown {
  const text = typeof value === 'string' ? value.trim() : ''
  // Only objects and arrays are parsed. A text such as "12" or "true" would otherwise turn into a
  // number or a boolean.
  if (!/^[[{]/.test(text)) return value
  try {
    return JSON.parse(text)
  } catch {
    // Text that merely begins with a bracket comes back untouched, with its outer blanks.
    return value
  }
}

// Texts that were escaped on their way

const WRITTEN_ESCAPE = /\\(?:u[\da-fA-F]{4}|[rnt/])/

/**
 * A written "\r" becomes a line break here too, as the JSON way in `readEscapes` has it.
 */
const BY_HAND: Readonly<Record<string, string>> = { r: '\n', n: '\n', t: '\t', '/': '/' }

function readEscapes(text: string): string {
  // The text is made into the inside of a JSON string. Pairs such as `\"` are matched whole and
  // kept, so only bare quotes get a backslash, and real line breaks are written out because JSON
  // allows none within a string.
  const body = text
    .replace(/\\.|"/gs, (piece) => (piece === '"' ? '\\"' : piece))
    .replaceAll('\n', '\\n')
    .replaceAll('\r', '\\r')
  try {
    return String(JSON.parse(`"${body}"`)).replace(/\r\n?/g, '\n')
  } catch {
    // One escape that JSON doesn't know, such as "\d", fails the whole parse. Then only the known
    // ones are replaced. A written "\r\n" is tried first and sets neither group, so it falls to
    // the default and gives one line break, not two.
    return text.replace(/\\r\\n|\\u([\da-fA-F]{4})|\\([rnt/])/g, (_all, code, letter) =>
      code ? String.fromCharCode(parseInt(code, 16)) : (BY_HAND[letter] ?? '\n'),
    )
  }
}

const NAMED = new Map([
  ['amp', '&'],
  ['lt', '<'],
  ['gt', '>'],
  ['quot', '"'],
  ['apos', "'"],
  ['nbsp', ' '],
  ['mdash', '—'],
  ['ndash', '–'],
  ['hellip', '…'],
  ['middot', '·'],
  ['bull', '•'],
  ['lsquo', '‘'],
  ['rsquo', '’'],
  ['ldquo', '“'],
  ['rdquo', '”'],
  ['laquo', '«'],
  ['raquo', '»'],
])

/** "&amp;", "&#39;" and their like as the characters that they stand for. */
export const readReferences = (text: string): string =>
  text.replace(/&(?:#x([\da-f]+)|#(\d+)|([a-z]+));/gi, (all, hex, decimal, name) => {
    // A name that isn't in the table stays as it was written.
    if (name) return NAMED.get(name.toLowerCase()) ?? all
    const code = hex ? parseInt(hex, 16) : Number(decimal)
    // `String.fromCodePoint` throws above this limit, so such a reference stays as text.
    return code <= 0x10ffff ? String.fromCodePoint(code) : all
  })

/** Undoes written escapes and character references, each up to two times over. */
export function unescapeText(value: unknown): string {
  let text = String(value ?? '')
  for (let pass = 0; pass < 2 && WRITTEN_ESCAPE.test(text); pass += 1) text = readEscapes(text)
  // The second reading is for text that was escaped twice: "&amp;lt;" becomes "&lt;", then "<".
  return readReferences(readReferences(text))
}

// Documents come as a page, as a record in one or two envelopes, or as plain text

function openEnvelopes(body: unknown): unknown {
  // Each level may itself be JSON written as a string, hence a parse at every step. A record
  // without `data` is already the document.
  const outer = tryParseJson(body)
  if (!isRecord(outer) || !('data' in outer)) return outer
  const inner = tryParseJson(outer.data)
  // A record with `doc_content` is the document, even when it also has a `data` field, so the
  // opening stops there.
  if (!isRecord(inner) || !('data' in inner) || inner.doc_content) return inner
  return tryParseJson(inner.data)
}

const ESCAPED: Readonly<Record<string, string>> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
}

/**
 * One pass over the text, so the "&" of a fresh "&lt;" isn't escaped again.
 */
export const escapeHtml = (text: string): string =>
  text.replace(/[&<>"']/g, (character) => ESCAPED[character] ?? '')

/**
 * Escaping comes before the tags are put in, or they would be escaped too. "a\n\nb\nc" gives
 * "<p>a</p><p>b<br/>c</p>".
 */
const toParagraphs = (text: string): string =>
  `<p>${escapeHtml(text.replace(/\r\n?/g, '\n'))
    .replace(/\n{2,}/g, '</p><p>')
    .replaceAll('\n', '<br/>')}</p>`

export function parseDocumentResponse(body: unknown, address: string): DocumentContent {
  const fallback = defaultDocumentTitle(address)
  if (typeof body === 'string' && /<\/?html[\s>]/i.test(body)) {
    // An empty title falls back to the default, but an empty main element stays empty: only a
    // missing one leads on to the body and then to the whole page.
    return {
      title: unescapeText(contentOf(body, 'title') || fallback),
      html: unescapeText(contentOf(body, 'main') ?? contentOf(body, 'body') ?? body),
    }
  }
  const content = openEnvelopes(body)
  const title = firstFilledField(asRecord(content), ['doc_title', 'title', 'name'])
  const text = isRecord(content)
    ? firstFilledField(content, ['doc_content', 'content', 'article_content', 'body'])
    : content
  // Scripts are taken out after the unescaping, so one that arrived as "&lt;script&gt;" is found
  // as well. One without an end takes the rest of the text with it.
  const html = unescapeText(text).replace(/<script\b[\s\S]*?(?:<\/script\s*>|$)/gi, '')
  return {
    title: unescapeText(title || fallback),
    html: hasTags(html) ? html : toParagraphs(html),
  }
}

export const wrapDocumentHtml = (html: string, dark: boolean): string => {
  const color = dark ? '#E8EAED' : '#1F2933'
  return `<div style="font-size:0.9375rem;line-height:1.85;color:${color};">${html}</div>`
}

export async function fetchDocument(address: string): Promise<DocumentContent> {
  const { statusCode, data } = await platform().http.request({
    url: stripDocumentFormatParam(address),
    method: 'GET',
    headers: { Accept: 'application/json,text/html' },
  })
  // Without this the text of an error page would be shown as the document.
  if (statusCode >= 400) throw new Error(`HTTP ${statusCode}`)
  return parseDocumentResponse(data, address)
}
