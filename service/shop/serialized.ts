/**
 * Whether a text is a flat serialised PHP array, as the real backend would read it: its lengths
 * count bytes, and a single one that is off spoils the rest.
 */
export function isSerialized(text: string): boolean {
  // One character a byte.
  const bytes = Buffer.from(text).toString('latin1')
  const count = Number(/^a:(\d+):\{/.exec(bytes)?.[1])
  const value = /s:(\d+):"|i:-?\d+;|b:[01];/y
  let at = bytes.indexOf('{') + 1
  let found = 0
  while (bytes[at] !== '}') {
    value.lastIndex = at
    const match = value.exec(bytes)
    if (!match) return false
    at = value.lastIndex
    if (match[1] !== undefined) {
      at += Number(match[1]) + 2
      if (bytes.slice(at - 2, at) !== '";') return false
    }
    found += 1
  }
  return found === count * 2 && at === bytes.length - 1
}
