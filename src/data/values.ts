import { parseAmountText } from '~/common/amount'
import { asRecord, isRecord, type LooseRecord } from '~/common/records'

export { asRecord, isRecord, type LooseRecord }

export const hasOwnKey = (record: unknown, name: string): boolean =>
  isRecord(record) && Object.hasOwn(record, name)

/** The value as text. Lists and records have none. */
export const textOf = (value: unknown): string =>
  value == null || typeof value === 'object' ? '' : String(value)

/**
 * The values of a record's fields, in the order of their names: what the "first …" questions
 * below choose from. `firstSet(...fields(row, 'area_name', 'name'), ...fields(row.raw, 'name'))`
 */
export function fields(record: unknown, ...names: readonly string[]): unknown[] {
  const known = asRecord(record)
  return names.map((name) => known[name])
}

/** The first value that is neither absent, null nor empty text: 0 and false count. */
export const firstPresent = (...values: readonly unknown[]): unknown =>
  values.find((value) => value != null && value !== '') ?? ''

/** The first value that counts as true: 0 and false are passed over. */
export const firstSet = (...values: readonly unknown[]): unknown => values.find(Boolean) ?? ''

/** The first value that was sent at all: even null counts. Undefined when none was. */
export const whenPresent = (...values: readonly unknown[]): unknown =>
  values.find((value) => value !== undefined)

/** The first text that isn't blank, trimmed: 0 counts, as "0". */
export const firstText = (...values: readonly unknown[]): string => {
  for (const value of values) {
    const text = textOf(value).trim()
    if (text) return text
  }
  return ''
}

/** The text of the first set field. */
export const textIn = (record: unknown, ...names: readonly string[]): string =>
  textOf(firstSet(...fields(record, ...names)))

/** The first id or time among the fields, as text. Backends write 0 for none, some of them as "0". */
export const filledIn = (record: unknown, ...names: readonly string[]): string =>
  firstText(...fields(record, ...names).filter((value) => value && textOf(value).trim() !== '0'))

/** The number of the first set field, else 0. */
export const numberIn = (record: unknown, ...names: readonly string[]): number =>
  toFiniteNumber(firstSet(...fields(record, ...names)))

/** The same for the price of a used thing, which can read "1,280.00". What is no number is 0: free. */
export const priceIn = (record: unknown, ...names: readonly string[]): number =>
  parseAmountText(textIn(record, ...names))

/** The first set field as a record, else an empty one. */
export const recordIn = (record: unknown, ...names: readonly string[]): LooseRecord =>
  asRecord(firstSet(...fields(record, ...names)))

const DECIMAL = /^[+-]?(?:\d+(?:\.\d*)?|\.\d+)(?:e[+-]?\d+)?$/i

function readNumber(value: unknown): number {
  if (typeof value === 'number') return value
  if (typeof value === 'boolean' || value === null) return Number(value)
  if (typeof value !== 'string') return NaN
  const text = value.trim()
  return text === '' || DECIMAL.test(text) ? Number(text) : NaN
}

/** Empty text reads as 0. The fallback serves what is no number, and only when it is one itself. */
export function toNumber(value: unknown, fallback?: unknown): number {
  const number = readNumber(value)
  if (!Number.isNaN(number)) return number
  return typeof fallback === 'number' ? fallback : 0
}

/** Like `toNumber`, but an infinite value counts as no number too. */
export function toFiniteNumber(value: unknown, fallback?: unknown): number {
  const number = readNumber(value)
  return Number.isFinite(number) ? number : toNumber(undefined, fallback)
}

/** Unlike `toNumber`, empty text gives the fallback: callers tell "no count" from 0 with NaN. */
export function numberOrDefault(value: unknown, fallback = 0): number {
  return textOf(value).trim() === '' ? fallback : toNumber(value, fallback)
}

/** A price as it is written, with currency signs and thousands commas. */
export const parseAmount = (value: unknown, fallback = 0): number =>
  numberOrDefault(textOf(value).replace(/[^\d.-]/g, ''), fallback)

export function toBool(value: unknown): boolean {
  if (typeof value === 'number') return value > 0
  return ['1', 'true', 'yes', 'y', 'on'].includes(textOf(value).trim().toLowerCase())
}

/** An id as the key of a map; empty without one. */
export const idKey = (value: unknown): string => String(numberOrDefault(value) || '')

export function asArray(value: unknown): unknown[] {
  if (Array.isArray(value)) return value
  return value ? [value] : []
}

/** For lists that some replies send as records keyed by id. */
export const toValueList = (value: unknown): unknown[] =>
  isRecord(value) ? Object.values(value) : asArray(value)

/** What a JSON text holds, undefined when it can't be read. Anything but a text stays as it is. */
export function parseJson(value: unknown): unknown {
  if (typeof value !== 'string') return value
  try {
    return JSON.parse(value)
  } catch {
    return undefined
  }
}

export function parseJsonArray(value: unknown): unknown[] {
  const list = parseJson(value)
  return Array.isArray(list) ? list : []
}

const pieces = (text: string): string[] =>
  text
    .split(',')
    .map((piece) => piece.trim())
    .filter(Boolean)

/** A list or a text with commas, without its empty members. */
export const listFromText = (value: unknown): unknown[] =>
  Array.isArray(value) ? value.filter(Boolean) : value ? pieces(textOf(value)) : []

/** A list, its JSON text or a text with commas, without its empty members. */
export function parseListField(value: unknown): unknown[] {
  if (Array.isArray(value)) return value.filter(Boolean)
  if (typeof value !== 'string') return []
  const list = parseJson(value)
  return Array.isArray(list) ? list.filter(Boolean) : pieces(value)
}

function dateEntries(value: unknown): unknown[] {
  if (Array.isArray(value)) return value
  if (isRecord(value)) {
    return asArray(firstSet(...fields(value, 'date_list', 'dateList', 'dates', 'value')))
  }
  const text = textOf(value).trim()
  const list = text.startsWith('[') ? parseJson(text) : undefined
  return Array.isArray(list) ? list : text.split(',')
}

/** The distinct dates (YYYY-MM-DD) in a list, a record of one, a JSON text or a text with commas. */
export function parseDateList(value: unknown): string[] {
  const dates = dateEntries(value).map((entry) => textOf(entry).trim().slice(0, 10))
  return [...new Set(dates.filter((date) => /^\d{4}-\d{2}-\d{2}$/.test(date)))]
}

export const escapeRegExp = (text: string): string => text.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&')

/** A field that some replies send beside `data`. */
export function rawField(reply: { raw?: unknown }, name: string, fallback?: unknown): unknown {
  return hasOwnKey(reply.raw, name) ? asRecord(reply.raw)[name] : fallback
}
