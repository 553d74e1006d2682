import { drawingTime } from '~/common/drawingTime'
import { getCurrentLocale } from '~/texts/locale'
import { t } from '~/texts/translate'

const PAUSE = 5 * 60_000
const WEEKDAYS = ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat']

const midnight = (time: number): number => new Date(time).setHours(0, 0, 0, 0)

/** Rounded: where the clocks change, a day has 23 or 25 hours. */
const daysBetween = (time: number, now: number): number =>
  Math.round((midnight(now) - midnight(time)) / 86_400_000)

function dayName(
  time: number,
  now: number,
  withYear = new Date(time).getFullYear() !== new Date(now).getFullYear(),
): string {
  const days = daysBetween(time, now)
  if (days <= 0) return ''
  if (days === 1) return t('im.time.yesterday')
  if (days === 2) return t('im.time.beforeYesterday')
  return new Date(time).toLocaleDateString(getCurrentLocale(), {
    year: withYear ? 'numeric' : undefined,
    month: 'long',
    day: 'numeric',
  })
}

/** Further back than people count the days. */
const weekday = (time: number, now: number): string =>
  daysBetween(time, now) > 2 ? t(`im.time.weekday${WEEKDAYS[new Date(time).getDay()]}`) : ''

function clock(time: number): string {
  const date = new Date(time)
  const hours = date.getHours()
  const minutes = String(date.getMinutes()).padStart(2, '0')
  return `${t(hours < 12 ? 'im.time.am' : 'im.time.pm')} ${hours % 12 || 12}:${minutes}`
}

/** Stands above the first message and above each one that follows a pause or begins a day. */
export function timeMark(time: number, before = 0, now = drawingTime()): string {
  // Some lines come without a time.
  if (!(time > 0) || Number.isNaN(midnight(time))) return ''
  if (time - before < PAUSE && midnight(time) === midnight(before)) return ''
  return [dayName(time, now), weekday(time, now), clock(time)].filter(Boolean).join(' ')
}

/** For lists: the clock today, the day before. The year is missed only after a long time. */
export function friendlyTime(time: number, now = drawingTime()): string {
  const isRecent = daysBetween(time, now) < 300
  return dayName(time, now, !isRecent) || clock(time)
}
