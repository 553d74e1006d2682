/*
 * Checks the lesson mappers on bare rows, then the calls against the service of the test platform.
 * The last test walks through a whole exchange: a teacher chooses a day, and the learner finds it
 * in both the list and the details.
 */
import { expect, it } from 'vitest'
import { createTestPlatform } from '../../../tests/support/platform'
import { mapLessonApplication } from './application'
import {
  fetchLessonDetail,
  fetchLessonListings,
  fetchMyLessonApplications,
  updateLessonApplicationStatus,
} from './calls'
import { mapLessonDayRule, mapLessonDetail, mapLessonPost } from './post'

it.each([
  [{}, true],
  [{ post_status: 'Open' }, true],
  [{ post_status: 'paused' }, false],
  [{ post_status: 'open', can_apply: 0 }, false],
  [{ post_status: 'paused', canApply: '1' }, true],
])('members can apply to %o: %s', (row, canApply) => {
  // The flag is read under either spelling and as text or number: "1" opens a paused lesson, 0
  // closes an open one.
  expect(mapLessonPost(row).canApply).toBe(canApply)
})

it('takes pay without a mode as daily in lists and hourly in details', () => {
  expect(mapLessonPost({}).salaryMode).toBe('daily')
  // An empty list in place of the application means that there is none, so it becomes null.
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
  // The joined text is made from the cleaned list, so the time in "2026-05-03 10:00" is missing
  // from both.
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
  // Without any day the date is an empty text and the list is empty, not undefined.
  expect(mapLessonDayRule(row)).toMatchObject({ date, dateList })
})

it('looks for lessons in the region that is shown', async () => {
  const { service } = createTestPlatform()
  const { list } = await fetchLessonListings({ regionText: '公园区', limit: 50 })
  // The query's "regionText" has to reach the service under the name "region".
  expect(service.calls[0]?.fields.region).toBe('公园区')
  // Needed before the next check, because "every" also holds for an empty list.
  expect(list.length).toBeGreaterThan(0)
  expect(list.every(({ locationText }) => locationText.includes('公园区'))).toBe(true)
})

it('tells a learner the day that the teacher has chosen', async () => {
  const phone = createTestPlatform()
  await phone.login('wangshifu')
  // The day is sent as a single text and comes back below as a list of one.
  await updateLessonApplicationStatus({
    post_id: 4001,
    application_id: 4902,
    application_status: 'selected',
    assigned_work_date: '2030-05-04',
    recruiter_note: '穿旧衣服',
  })
  // The second platform is given the first one's service, so the teacher's choice is still there
  // when another member logs in.
  await createTestPlatform(phone.service).login('haneul')
  const { list } = await fetchMyLessonApplications()
  const application = { applicationStatus: 'selected', assignedWorkDates: ['2030-05-04'] }
  expect(list.find(({ postId }) => postId === 4001)).toMatchObject(application)
  // The details carry the application themselves and must agree with the list about its status and
  // day.
  expect(await fetchLessonDetail(4001)).toMatchObject({
    hasApplied: true,
    myApplication: application,
  })
})
