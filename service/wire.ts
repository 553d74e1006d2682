import type { Member } from './members'
import type { World } from './world'

export type Lang = 'zh' | 'ko'

export interface SentFile {
  name: string
  type: string
  content: Uint8Array
}

/** A request as the actions read it: query, form, multipart and JSON fields alike, merged. */
export interface Call {
  world: World
  action: string
  /** Nested values of a JSON body stay as they are; everything else is text. */
  fields: Readonly<Record<string, unknown>>
  lang: Lang
  /** The address that the client asked: files are named on it. */
  origin: string
  member: Member | undefined
  /** The key as sent, for the seller centre's own sessions. */
  key: string
  file: SentFile | undefined
}

export interface Answer {
  data?: unknown
  hasmore?: boolean
  page_total?: number
  [beside: string]: unknown
}

/** A whole response, such as a page or a file, goes out as it is. */
export type Result = Answer | Response

type Handler = (call: Call) => Result | Promise<Result>

export interface Action {
  needsMember: boolean
  run: Handler
}

/** Keyed by "controller/action". */
export type Actions = Readonly<Record<string, Action>>

/** For everybody. `call.member` is there all the same when the caller sent a good key. */
export const open = (run: Handler): Action => ({ needsMember: false, run })

/** Only with a good member key. */
export const members = (run: (call: Call, member: Member) => Result | Promise<Result>): Action => ({
  needsMember: true,
  run: (call) => {
    if (!call.member) throw new Error('An action for members ran without one')
    return run(call, call.member)
  },
})

/** Answered as `{code: 1, data: {error}}` in the caller's language. */
export class Refusal extends Error {
  constructor(
    readonly zh: string,
    readonly ko: string,
  ) {
    super(zh)
  }
}

export const refuse = (zh: string, ko: string): never => {
  throw new Refusal(zh, ko)
}

export const ok: Answer = { data: {} }

/** Actions and cloud methods read their fields alike. */
type Fields = Pick<Call, 'fields'>

export function text(call: Fields, ...names: string[]): string {
  for (const name of names) {
    const value = call.fields[name]
    if (value != null && typeof value !== 'object' && String(value).trim() !== '') {
      return String(value).trim()
    }
  }
  return ''
}

export function number(call: Fields, ...names: string[]): number {
  const value = Number(text(call, ...names))
  return Number.isFinite(value) ? value : 0
}

export function flag(call: Fields, ...names: string[]): boolean {
  return ['1', 'true', 'yes'].includes(text(call, ...names).toLowerCase())
}

/** A nested value, from a JSON body as it is or from a form as JSON text. */
export function nested(call: Fields, name: string): unknown {
  const value = call.fields[name]
  if (typeof value !== 'string') return value
  try {
    return JSON.parse(value)
  } catch {
    return undefined
  }
}

/** The list as sent: a JSON list, or a text with commas. */
export function texts(call: Fields, name: string): string[] {
  const value = nested(call, name)
  const list = Array.isArray(value) ? value : text(call, name).split(',')
  return list.map((entry) => String(entry).trim()).filter(Boolean)
}

/** One page of a list under its field name, with the paging that the client relies on. */
export function paged<Row, Shown>(
  call: Call,
  field: string,
  rows: readonly Row[],
  show: (row: Row) => Shown,
  options: { page?: number; size?: number; beside?: Record<string, unknown> } = {},
): Answer {
  const size = options.size ?? (number(call, 'limit', 'page_size') || 10)
  const page = options.page ?? (number(call, 'curpage', 'page') || 1)
  return {
    data: {
      ...options.beside,
      [field]: rows.slice((page - 1) * size, page * size).map(show),
    },
    hasmore: page * size < rows.length,
    // 0 only when nothing matches at all: the client then asks again without its language filter.
    page_total: Math.ceil(rows.length / size),
  }
}

/** A text in both languages, where the wire wants only one of them. */
export type Names = readonly [zh: string, ko: string]

/** A name in both languages, as the backend stores regions, categories and shop goods. */
export const both = (zh: string, ko: string) => `${zh}|${ko}`

export const inLang = (call: Pick<Call, 'lang'>, zh: string, ko: string) =>
  call.lang === 'ko' ? ko : zh

export const hasHangul = (text: string): boolean => /[\u3131-\u318e\uac00-\ud7a3]/.test(text)

/** `content_lang` goes by the script of the title. */
export function matchesContentLang(call: Call, title: string): boolean {
  const wanted = text(call, 'content_lang')
  if (wanted !== 'ko' && wanted !== 'zh') return true
  return hasHangul(title) === (wanted === 'ko')
}
