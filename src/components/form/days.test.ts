/*
 * Checks how taps on a calendar become chosen days in each mode, and which months the calendar
 * shows. The helpers write days of January 2027 as two digits: `taps` feeds them one by one
 * through `chooseDay`, and `daysIn` turns the draft back into such a list.
 */
import { expect, test } from 'vitest'
import {
  chooseDay,
  dateCalendarSections,
  daysOf,
  openDaysDraft,
  resolveDateCalendarIndex,
  switchDaysMode,
  type DaysMode,
} from './days'

const taps = (mode: DaysMode, days: string) =>
  days
    .split(' ')
    .reduce((draft, day) => chooseDay(draft, `2027-01-${day}`), openDaysDraft({ mode, dates: [] }))

/**
 * Cuts "2027-01-10" down to "10".
 */
const daysIn = (draft: Parameters<typeof daysOf>[0]) =>
  daysOf(draft)
    .dates.map((date) => date.slice(8))
    .join(' ')

// In a range the second tap ends it, on either side of the first or on the same day; a third
// starts a new one.
test.each<[DaysMode, string, string]>([
  ['single', '10 05', '05'],
  ['range', '10', '10'],
  ['range', '10 12', '10 11 12'],
  ['range', '10 08', '08 09 10'],
  ['range', '10 10', '10'],
  ['range', '10 10 12', '12'],
  ['range', '10 12 20', '20'],
  ['multi', '10 05 07 10', '05 07'],
])('%s: taps on %s choose %s', (mode, tapped, chosen) => {
  expect(daysIn(taps(mode, tapped))).toBe(chosen)
})

test('another mode keeps the start of what was tapped, and several days only if they were there', () => {
  const tapped = taps('range', '10 12')
  expect(daysIn(switchDaysMode(tapped, 'single'))).toBe('10')
  // Days that were only tapped as a range are not carried over; those the draft was opened with
  // are, as below.
  expect(daysIn(switchDaysMode(tapped, 'multi'))).toBe('')
  const opened = openDaysDraft({ mode: 'range', dates: ['2027-01-10', '2027-01-11'] })
  expect(daysIn(switchDaysMode(opened, 'multi'))).toBe('10 11')
})

/**
 * Months count from 0, so 9 is October. Its 31st day is the hard case, as November has no such
 * day.
 */
const lastOfOctober = new Date(2026, 9, 31)

test('the calendar begins each month in its first week, also on the last day of a month', () => {
  const months = dateCalendarSections(lastOfOctober)
  expect(months.map(({ monthLabel }) => monthLabel)).toEqual([
    '2026.10',
    '2026.11',
    '2026.12',
    '2027.01',
  ])
  // November begins on a Sunday.
  expect(months[1]?.dates.filter((date) => !date)).toHaveLength(6)
  expect(months[1]?.dates.at(-1)).toBe('2026-11-30')
})

// Days before the first month or after the last land on the nearest page, and no date on the
// first.
test.each([
  ['2027-01-05', 3],
  ['2026-09-01', 0],
  ['2027-08-01', 3],
  ['', 0],
])('the calendar shows %s on page %i', (date, page) => {
  expect(resolveDateCalendarIndex(date, lastOfOctober)).toBe(page)
})
