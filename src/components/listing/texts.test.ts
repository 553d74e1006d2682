/*
 * Checks the price, age and place texts that cards show, each table row being one case. Prices and
 * places are formatted twice, before and after `setLocale('ko')`, so the locale has to be read at
 * each call.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../../tests/support/platform'
import { formatPensionPrice, formatRelativeTime, shortPlace } from './texts'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

// Rounding to cents may drop the decimals: 88.999 becomes 89, not 89.00.
test.each([
  [0, '价格面议', '가격 협의'],
  [88, '88元起', '88원부터'],
  [88.456, '88.46元起', '88.46원부터'],
  [88.999, '89元起', '89원부터'],
  [120_000, '120000元起', '120000원부터'],
])('a table from %d', (price, zh, ko) => {
  expect(formatPensionPrice(price)).toBe(zh)
  phone.setLocale('ko')
  expect(formatPensionPrice(price)).toBe(ko)
})

// Units are rounded down, so 23.9 hours read as 23; a time to come gives no text.
test.each([
  [59, '刚刚'],
  [60, '1分钟前'],
  [3600 * 23.9, '23小时前'],
  [3600 * 24, '1天前'],
  [-60, ''],
])('%d seconds ago', (age, text) => {
  vi.useFakeTimers({ now: 1_800_000_000_000 })
  const seconds = 1_800_000_000 - age
  // Seconds and milliseconds of one moment must read alike.
  expect([formatRelativeTime(seconds), formatRelativeTime(seconds * 1000)]).toEqual([text, text])
  vi.useRealTimers()
})

// The last part of the region wins; without any part, the second argument is taken whole.
test.each<[[string, string?], string, string]>([
  [['延吉 河南区'], '河南区', '하남구'],
  [['延吉/公园区', '店'], '公园区', '공원구'],
  [['图们，'], '图们', '도문'],
  [[' ', '延吉 河南街 18 号'], '延吉 河南街 18 号', '연길 河南街 18 号'],
  [[' / '], '-', '-'],
  [['', ''], '-', '-'],
])('the place %j in one word', (places, zh, ko) => {
  expect(shortPlace(...places)).toBe(zh)
  phone.setLocale('ko')
  expect(shortPlace(...places)).toBe(ko)
})
