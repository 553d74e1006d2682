type PhpValue = string | number | boolean | null | undefined

/** Lengths count bytes: a Chinese character has three. */
const entry = (text: string): string => `s:${new TextEncoder().encode(text).length}:"${text}";`

function valueEntry(value: PhpValue): string {
  if (typeof value === 'boolean') return `b:${Number(value)};`
  return Number.isInteger(value) ? `i:${value};` : entry(String(value ?? ''))
}

/** A flat record as the backend keeps it in one field of its own. */
export function serializePhpArray(record: Readonly<Record<string, PhpValue>>): string {
  const entries = Object.entries(record)
  const body = entries.map(([name, value]) => entry(name) + valueEntry(value))
  return `a:${entries.length}:{${body.join('')}}`
}
