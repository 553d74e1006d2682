/** A record from outside: nothing is known about its fields before somebody has read them. */
export type LooseRecord = Readonly<Record<string, unknown>>

export const isRecord = (value: unknown): value is LooseRecord =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

export const asRecord = (value: unknown): LooseRecord => (isRecord(value) ? value : {})

/** The first of these fields that holds more than null or an empty text; 0 and false count. */
export function firstFilledField(record: unknown, names: readonly string[]): unknown {
  const known = asRecord(record)
  const name = names.find((each) => known[each] != null && known[each] !== '')
  return name === undefined ? '' : known[name]
}

/** What a failure says of itself. It may be an error, a record of the phone's or a bare text. */
export function failureText(failure: unknown, ...names: readonly string[]): string {
  if (typeof failure === 'string') return failure
  const known = asRecord(failure)
  return String(names.map((name) => known[name]).find(Boolean) ?? '')
}
