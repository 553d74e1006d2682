/*
 * Checks the time marks above messages and the shorter ones in lists, in both languages. The
 * moment of "now" is fixed just after a new year, so that yesterday already lies in another year.
 */
import { afterEach, expect, it } from 'vitest'
import { shownLocale } from '~/texts/locale'
import { friendlyTime, timeMark } from './timeMark'

/**
 * Months count from 0: `at(2027, 0, 2, 9, 30)` is 2 January, in local time.
 */
const at = (...parts: [number, number, number, number, number]) => new Date(...parts).getTime()
const now = at(2027, 0, 2, 9, 30)

afterEach(() => {
  shownLocale.value = 'zh-Hans'
})

it.each([
  [at(2027, 0, 2, 9, 5), '上午 9:05', '오전 9:05'],
  [at(2027, 0, 1, 23, 59), '昨天 下午 11:59', '어제 오후 11:59'],
  [at(2026, 11, 31, 0, 0), '前天 上午 12:00', '그저께 오전 12:00'],
  [at(2026, 11, 30, 15, 20), '2026年12月30日 周三 下午 3:20', '2026년 12월 30일 수요일 오후 3:20'],
])('names day and time as people say them: %#', (time, zh, ko) => {
  expect(timeMark(time, 0, now)).toBe(zh)
  shownLocale.value = 'ko'
  expect(timeMark(time, 0, now)).toBe(ko)
})

it('names the day alone in a list, and the clock today', () => {
  const times = [
    at(2027, 0, 2, 9, 5),
    at(2027, 0, 1, 23, 59),
    at(2026, 11, 30, 15, 20),
    at(2025, 11, 30, 15, 20),
  ]
  // 30 December 2026 is three days back, under the limit of 300, and goes without its year; the
  // same day of 2025 is 368 days back and keeps it.
  expect(times.map((time) => friendlyTime(time, now))).toEqual([
    '上午 9:05',
    '昨天',
    '12月30日',
    '2025年12月30日',
  ])
})

it('is empty for a line without a time', () => {
  // 1e20 is positive but beyond what a Date can hold, so its midnight is NaN.
  expect([0, NaN, 1e20].map((time) => timeMark(time, 0, now))).toEqual(['', '', ''])
})

it('stands only after a pause and where a day begins', () => {
  // Four minutes are too short a pause, exactly five are enough, and two suffice across midnight.
  expect(timeMark(at(2027, 0, 2, 9, 4), at(2027, 0, 2, 9, 0), now)).toBe('')
  expect(timeMark(at(2027, 0, 2, 9, 5), at(2027, 0, 2, 9, 0), now)).toBe('上午 9:05')
  expect(timeMark(at(2027, 0, 2, 0, 1), at(2027, 0, 1, 23, 59), now)).toBe('上午 12:01')
})
