// Times are milliseconds, days are texts like "2026-05-31", both on this phone's clock.

const LAST_SECONDS = 9_999_999_999

/** A time from outside: in seconds or milliseconds, as a number or a text, or written out. 0 for none. */
export function toTimestampMs(value: unknown): number {
  const text = typeof value === 'string' ? value.trim() : ''
  if (text && !/^\d+$/.test(text)) {
    // With slashes a day begins at midnight here, with dashes in Greenwich.
    return Date.parse(text.includes('T') ? text : text.replaceAll('-', '/')) || 0
  }
  const time = Number(value)
  if (!Number.isFinite(time) || time <= 0) return 0
  return time > LAST_SECONDS ? time : time * 1000
}

const two = (part: number): string => String(part).padStart(2, '0')

/** "2026-05-31"; empty for 0 and for what is no time. */
export function dayText(time: number): string {
  const date = new Date(time)
  if (!time || Number.isNaN(date.getTime())) return ''
  return [date.getFullYear(), two(date.getMonth() + 1), two(date.getDate())].join('-')
}

/** Whether a day isn't over yet; never for an empty one. */
export const isAhead = (day: string): boolean => day >= dayText(Date.now())

/**
 * Whether a stored time lies no further back than that. One still to come doesn't: a clock that was
 * set back must not hold anything up until it has caught up.
 */
export function isWithin(span: number, time: number): boolean {
  const age = Date.now() - time
  return age >= 0 && age < span
}

/** "05-31" for a time in seconds; empty for 0. */
export const monthDayText = (seconds: number): string => dayText(seconds * 1000).slice(5)

/** "2026-05-31 14:05"; empty as for `dayText`. */
export function minuteText(time: number): string {
  const day = dayText(time)
  const date = new Date(time)
  return day && `${day} ${two(date.getHours())}:${two(date.getMinutes())}`
}

/** Midnight of a day; undefined for a text that is none, such as "2026-02-30". */
export function readDay(day: string): Date | undefined {
  const [, year, month, date] = /^(\d{4})-(\d\d)-(\d\d)$/.exec(day) ?? []
  const found = new Date(Number(year), Number(month) - 1, Number(date))
  return dayText(found.getTime()) === day && day ? found : undefined
}
