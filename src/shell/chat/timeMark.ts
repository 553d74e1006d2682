import { getCurrentLocale } from '~/texts/locale'
import { t } from '~/texts/translate'

const PAUSE = 5 * 60_000
const WEEKDAYS = ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat']

const midnight = (time: number): number => new Date(time).setHours(0, 0, 0, 0)

/** Rounded: where the clocks change, a day has 23 or 25 hours. */
const daysBetween = (time: number, now: number): number =>
  Math.round((midnight(now) - midnight(time)) / 86_400_000)

function dayName(time: number, now: number): string {
  const days = daysBetween(time, now)
  if (days <= 0) return ''
  if (days === 1) return t('im.time.yesterday')
  if (days === 2) return t('im.time.beforeYesterday')
  const date = new Date(time)
  const day = date.toLocaleDateString(getCurrentLocale(), {
    year: date.getFullYear() === new Date(now).getFullYear() ? undefined : 'numeric',
    month: 'long',
    day: 'numeric',
  })
  return `${day} ${t(`im.time.weekday${WEEKDAYS[date.getDay()]}`)}`
}

function clock(time: number): string {
  const date = new Date(time)
  const hours = date.getHours()
  const minutes = String(date.getMinutes()).padStart(2, '0')
  return `${t(hours < 12 ? 'im.time.am' : 'im.time.pm')} ${hours % 12 || 12}:${minutes}`
}

/** Stands above the first message and above each one that follows a pause or begins a day. */
export function timeMark(time: number, before = 0, now = Date.now()): string {
  // Some lines come without a time.
  if (!(time > 0) || Number.isNaN(midnight(time))) return ''
  if (time - before < PAUSE && midnight(time) === midnight(before)) return ''
  return `${dayName(time, now)} ${clock(time)}`.trim()
}
