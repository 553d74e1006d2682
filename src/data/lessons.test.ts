/*
 * Checks what the lesson mappers make of sparse or uneven rows: defaults, flags that contradict
 * the status, and dates in several forms.
 */
import { expect, it } from 'vitest'
import { mapLessonApplication, mapLessonDayRule, mapLessonPost } from './lessons'
import { mapLessonDetail } from './lessons/post'

it.each([
  [{}, true],
  [{ post_status: 'Open' }, true],
  [{ post_status: 'paused' }, false],
  [{ post_status: 'open', can_apply: 0 }, false],
  [{ post_status: 'paused', canApply: '1' }, true],
])('members can apply to %o: %s', (row, canApply) => {
  // An explicit flag outweighs the status in both directions; without one, a missing status counts
  // as open.
  expect(mapLessonPost(row).canApply).toBe(canApply)
})

it('takes pay without a mode as daily in lists and hourly in details', () => {
  expect(mapLessonPost({}).salaryMode).toBe('daily')
  expect(mapLessonDetail({ my_application: [] }, {})).toMatchObject({
    salaryMode: 'hourly',
    hiringCount: 1,
    myApplication: null,
  })
})

it.each([
  [{ target_work_dates: '2026-05-02,2026-05-03 10:00' }, ['2026-05-02', '2026-05-03']],
  [{ target_work_dates: [], target_work_date: '周末都可以' }, ['周末都可以']],
  [{}, []],
])('reads the wished days in %o', (row, dates) => {
  // A time after the date is cut off. Words that are no date survive as the single entry of the
  // list.
  expect(mapLessonApplication(row)).toMatchObject({
    targetWorkDates: dates,
    targetWorkDate: dates.join(','),
  })
})

it.each([
  [{ date_list: ['2026-05-02', '2026-05-03'] }, '2026-05-02', ['2026-05-02', '2026-05-03']],
  [{ date_list: [], date: '2026-05-04' }, '2026-05-04', ['2026-05-04']],
  [{}, '', []],
])('reads the days of the rule %o', (row, date, dateList) => {
  // The first day of the list serves as the date, and a lone date makes a list of one.
  expect(mapLessonDayRule(row)).toMatchObject({ date, dateList })
})
