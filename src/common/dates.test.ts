/*
 * Checks the reading of times from outside and the writing of days, all on the local clock, so the
 * results hold in any time zone.
 */
import { expect, test } from 'vitest'
import { dayText, minuteText, readDay, toTimestampMs } from './dates'

/**
 * Months count from 0, so 4 is May. A whole minute keeps the value in seconds free of decimals,
 * which the digits-only text needs.
 */
const noon = new Date(2026, 4, 31, 12, 5).getTime()

test.each([
  [noon, noon],
  [noon / 1000, noon],
  [String(noon / 1000), noon],
  ['2026-05-31 12:05', noon],
  ['2026-05-31', new Date(2026, 4, 31).getTime()],
  [new Date(noon).toISOString(), noon],
  ['soon', 0],
  ['', 0],
  [null, 0],
  [-5, 0],
])('%j is the time %d', (value, time) => {
  expect(toTimestampMs(value)).toBe(time)
})

test('days and times are written on the clock of the phone', () => {
  expect([dayText(noon), minuteText(noon)]).toEqual(['2026-05-31', '2026-05-31 12:05'])
  expect([dayText(0), minuteText(0), dayText(NaN), dayText(1e99)]).toEqual(['', '', '', ''])
})

test.each(['2026-05-31', '2024-02-29'])('%s is a day', (day) => {
  expect(dayText(readDay(day)?.getTime() ?? 0)).toBe(day)
})

// February 30 rolls over to March 2 and no longer matches its own text.
test.each(['2026-02-30', '2026-5-1', '', '今天'])('"%s" is none', (day) => {
  expect(readDay(day)).toBeUndefined()
})
