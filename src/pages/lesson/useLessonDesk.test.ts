/*
 * Checks the lesson desk as a member would use it: log in, open the page, tap, then look at what
 * the desk holds. openDesk hands the desk to each test together with lookups for a lesson and for
 * the names of the applicants shown. The tests centre on what happens when answers and taps cross,
 * so several of them queue a slow or special answer in the service before they act.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../tests/support/platform'
import { createCaller } from '../../../tests/support/service'
import { useLessonDesk } from './useLessonDesk'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

/**
 * Logging in comes before the page opens. Applications are undefined until the first load has
 * answered, so waiting for them means the lessons are there, too; the applicants may still be on
 * their way. The lookups read the current list at each call, because a reload puts a new one in
 * its place.
 */
async function openDesk(username: string, query = {}) {
  await phone.login(username)
  const { state } = openTestPage(useLessonDesk, query)
  await vi.waitFor(() => expect(state.applications.value).toBeDefined())
  const post = (id: number) => state.own.posts.value.find(({ postId }) => postId === id)!
  const names = () => state.applicants.applicants.value.map(({ contactName }) => contactName)
  return { ...state, post, names }
}

test('a state chosen on one lesson changes that one, whatever is tapped meanwhile', async () => {
  const { changeStatus, applicants, post, names } = await openDesk('wangshifu')
  await vi.waitFor(() => expect(names()).toHaveLength(4))
  // The list of applicants is held back longer than the status (60 against 30), and lesson 4005 is
  // chosen while the change of 4001 is still under way.
  phone.service.next({ action: 'member_lesson/host_applications', delay: 60 })
  phone.service.next({ action: 'member_lesson/update_post_status', delay: 30 })
  const changing = changeStatus(post(4001), 'paused')
  await applicants.choose(post(4005))
  await changing
  expect([post(4001).postStatus, post(4005).postStatus]).toEqual(['paused', 'open'])
  expect(names()).toEqual(['林小梅'])
})

test('a decision stays with the lesson whose applicant it is about', async () => {
  const { applicants, post, names } = await openDesk('wangshifu', { post_id: '4005' })
  await vi.waitFor(() => expect(names()).toEqual(['林小梅']))
  // The decision is opened for an applicant of 4005 and confirmed while 4001 is shown; it must
  // still go to 4005.
  applicants.openAssignment(applicants.applicants.value[0]!)
  await applicants.choose(post(4001))
  applicants.assignment.note = '带上帽子'
  await applicants.confirmAssignment()
  expect(applicants.assignment.isOpen).toBe(false)
  await applicants.choose(post(4005))
  expect(applicants.applicants.value[0]).toMatchObject({
    applicationStatus: 'selected',
    recruiterNote: '带上帽子',
  })
  expect(post(4005).selectedCount).toBe(1)
  // An answer with an empty post_info must not wipe the count: it stays 1.
  phone.service.next({ action: 'member_lesson/host_applications', data: { post_info: {} } })
  await applicants.retry()
  expect(post(4005).selectedCount).toBe(1)
})

test('what the page was opened for counts once', async () => {
  const { tab, reload, applicants, post } = await openDesk('xiaomei', {
    ...{ tab: 'guest', post_id: '4011' },
  })
  expect([tab.value, applicants.chosenId.value]).toEqual(['guest', 4011])
  // The query has done its part by now, so a reload must bring back neither its tab nor lesson
  // 4011.
  tab.value = 'host'
  await applicants.choose(post(4002))
  await reload()
  expect([tab.value, applicants.chosenId.value]).toEqual(['host', 4002])
})

test('who teaches nothing lands on their applications, and answers for the day', async () => {
  const host = await createCaller(phone.service).as('wangshifu')
  const choice = { post_id: 4001, application_id: 4902, application_status: 'selected' }
  await host('member_lesson/update_application_status', choice)
  const { tab, answerDay, applications } = await openDesk('haneul')
  expect(tab.value).toBe('guest')
  await answerDay(applications.value![0]!, 'available')
  expect(applications.value![0]).toMatchObject({ postId: 4001, availabilityStatus: 'available' })
})

test('with the chosen lesson its applicants go', async () => {
  const { remove, own, applicants, post } = await openDesk('wangshifu')
  // The yes has to be queued before remove asks for it.
  phone.answers.confirm.push(true)
  await remove(post(4001))
  expect(own.posts.value.map(({ postId }) => postId)).not.toContain(4001)
  // Lesson 4001 can't stay chosen, so the choice falls to the first one left.
  expect(applicants.chosenId.value).toBe(own.posts.value[0]!.postId)
})
