/*
 * Checks the time and price texts of a lesson. The posts are made from raw service fields by
 * mapLessonDetail, so the mapping is tested along with the texts.
 */
import { beforeEach, expect, test } from 'vitest'
import { createTestPlatform } from '../../../tests/support/platform'
import { mapLessonDetail } from '~/data/lessons/post'
import { payText, ruleLines, timeLines } from './lessonTexts'

beforeEach(() => void createTestPlatform())

/**
 * The common pay is 80 unless a case brings its own, as its fields are spread last.
 */
const lessonOf = (fields: object) => mapLessonDetail({ salary_amount: 80, ...fields }, {})

// A start without an end gives no line at all.
test.each([
  [{ peak_start_time: '17:00' }, []],
  [{ peak_start_time: '17:00', peak_end_time: '18:30' }, ['高峰时段: 17:00 - 18:30']],
  [{ break_start_time: '12:00', break_end_time: '13:00' }, ['休息时间: 12:00 - 13:00']],
])('%j says %j', (times, lines) => expect(timeLines(lessonOf(times))).toEqual(lines))

test('a lesson paid by the day tells its days, and the common pay where one has none', () => {
  // The first rule has its own pay of 130 and joins its two days into a range. The second has 0,
  // so its day shows the common 80.
  const day_rules = [
    { rule_id: 1, date_list: ['2027-02-01', '2027-02-02'], custom_amount: 130 },
    { rule_id: 2, date: '2027-02-09', custom_amount: 0 },
  ]
  const lines = (salary_mode: string) =>
    ruleLines(lessonOf({ salary_mode, day_rules })).map(({ days, pay }) => `${days} ${pay}`)
  expect(lines('calendar')).toEqual(['2027-02-01 ~ 2027-02-02 ¥ 130.00', '2027-02-09 ¥ 80.00'])
  // The same rules give no lines once the lesson is paid by the hour.
  expect(lines('hourly')).toEqual([])
  expect(payText(lessonOf({ salary_amount: 0 }))).toBe('价格面议')
})
