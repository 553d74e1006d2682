import { dayText, readDay } from '~/common/dates'
import { t } from '~/texts/translate'

/** Days are texts such as "2027-01-31": their order is that of the texts. */
export type DaysMode = 'single' | 'range' | 'multi'

export interface ChosenDays {
  mode: DaysMode
  /** Every day, the first one first. */
  dates: readonly string[]
}

const MONTHS = 4

/** Every day from the first to the last; none when one of them is missing. */
export function buildDateValueRange(start: string, end: string): string[] {
  const days: string[] = []
  const [day, last] = [readDay(start), readDay(end)]
  for (; day && last && day <= last; day.setDate(day.getDate() + 1)) {
    days.push(dayText(day.getTime()))
  }
  return days
}

const normalizeDateList = (dates: readonly string[]): string[] =>
  [...new Set(dates)].filter(Boolean).sort()

export interface CalendarSection {
  /** Such as "2027.01". */
  monthLabel: string
  /** Empty texts fill the first week up; weeks begin on Monday. */
  dates: string[]
}

/** The month of today and the three after it. */
export function dateCalendarSections(today: Date): CalendarSection[] {
  return Array.from({ length: MONTHS }, (_none, index) => {
    const first = new Date(today.getFullYear(), today.getMonth() + index, 1)
    const last = new Date(first.getFullYear(), first.getMonth() + 1, 0)
    const start = dayText(first.getTime())
    return {
      monthLabel: start.slice(0, 7).replace('-', '.'),
      dates: [
        ...Array.from({ length: (first.getDay() + 6) % 7 }, () => ''),
        ...buildDateValueRange(start, dayText(last.getTime())),
      ],
    }
  })
}

/** The page of the calendar that shows this day, or the nearest one. */
export function resolveDateCalendarIndex(date: string, today: Date): number {
  const day = readDay(date) ?? today
  const years = day.getFullYear() - today.getFullYear()
  return Math.min(MONTHS - 1, Math.max(0, 12 * years + day.getMonth() - today.getMonth()))
}

/** What the taps have chosen so far. */
export interface DaysDraft {
  mode: DaysMode
  start: string
  end: string
  /** Days chosen one by one, or those that were there before. */
  list: readonly string[]
}

export function openDaysDraft({ mode, dates }: ChosenDays): DaysDraft {
  const list = normalizeDateList(dates)
  return { mode, start: list[0] ?? '', end: list.at(-1) ?? '', list }
}

const fromList = (dates: readonly string[]) => openDaysDraft({ mode: 'multi', dates })

export function chooseDay(draft: DaysDraft, date: string): DaysDraft {
  const { mode, start, end, list } = draft
  if (mode === 'multi') {
    const others = list.filter((each) => each !== date)
    return fromList(others.length < list.length ? others : [...list, date])
  }
  if (mode === 'single') return { ...draft, start: date, end: date }
  if (!start || end) return { ...draft, start: date, end: '' }
  return date < start ? { ...draft, start: date, end: start } : { ...draft, end: date }
}

/** Taps on one day or a range never fill the list: only what was there before becomes several days. */
export function switchDaysMode(draft: DaysDraft, mode: DaysMode): DaysDraft {
  if (mode === 'multi') return fromList(draft.list)
  return { mode, start: draft.start, end: mode === 'single' ? draft.start : draft.end, list: [] }
}

export function daysOf({ mode, start, end, list }: DaysDraft): ChosenDays {
  const range = mode === 'range' && end ? buildDateValueRange(start, end) : [start].filter(Boolean)
  return { mode, dates: mode === 'multi' ? list : range }
}

/** The days as a row shows them; empty for none. */
export function daysText({ mode, dates }: ChosenDays): string {
  const [first = '', last = ''] = [dates[0], dates.at(-1)]
  if (first === last) return first
  return mode === 'multi'
    ? t('publish.form.dayPricing.multiSummary', { first, count: dates.length })
    : `${first} ~ ${last}`
}
