/**
 * Invisible marks that turn the direction of a text. In a member's name or title they would turn
 * around whatever the app writes beside it, too.
 */
const TURNS = /[\u202a-\u202e\u2066-\u2069]/g
const MAY_TURN = /[\u202a-\u202e\u2066-\u2069]|\\u20(?:2[a-e]|6[6-9])/i

const withoutTurns = (_name: string, value: unknown): unknown =>
  typeof value === 'string' ? value.replace(TURNS, '') : value

/** What a JSON reply holds; any other reply is its text. */
export function readReply(text: string): unknown {
  try {
    return JSON.parse(text, MAY_TURN.test(text) ? withoutTurns : undefined)
  } catch {
    return text
  }
}
