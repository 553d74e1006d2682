/*
 * Checks who may apply to a lesson, and what the sheet does when an application is refused, sent
 * twice or overtaken by a new price. The first test judges mapped posts alone. The others open a
 * page that joins useLesson with useApplication, so that reloads reach the sheet as they do in
 * use.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../../tests/support/platform'
import { ensureApiKey } from '~/common/memberSession'
import { v1Request } from '~/common/v1Api'
import { mapLessonDetail } from '~/data/lessons/post'
import { useLesson } from '../useLesson'
import { applyText, canApply, useApplication } from './useApplication'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

// A post that is closed and also applied to says '已报名', because applyText looks at the application
// before the status.
test.each([
  [{}, true, '立即报名'],
  [{ has_applied: 1 }, false, '已报名'],
  [{ application_closed: 1, application_closed_label: '报名完毕' }, false, '报名完毕'],
  [{ post_status: 'paused', post_status_label: '停一停' }, false, '停一停'],
  [{ post_status: 'closed', has_applied: 1 }, false, '已报名'],
  [{ member_id: 101 }, false, '我发布的'],
])('%j: %s "%s"', async (fields, can, text) => {
  // Whether a post is one's own depends on the ids of the current viewer, so the login has to come
  // before the post is judged.
  await phone.login()
  await ensureApiKey()
  const post = mapLessonDetail(fields, {})
  expect([canApply(post), applyText(post)]).toEqual([can, text])
})

async function openLesson(id: number) {
  const { state } = openTestPage(
    () => {
      const lesson = useLesson()
      return { lesson, application: useApplication(lesson) }
    },
    { post_id: String(id) },
  )
  // open() returns at once while there is no detail, so a test that went on earlier would see
  // nothing happen.
  await vi.waitFor(() => expect(state.lesson.detail.value).toBeDefined())
  return state
}

test('a guest is led to the login before there is anything to fill in', async () => {
  const { application, lesson } = await openLesson(4003)
  await application.open()
  await lesson.heart.toggle()
  const back = encodeURIComponent('/pages/lesson/detail?post_id=4003')
  expect(application.isOpen.value).toBe(false)
  expect(phone.seen.filter((line) => line.includes('login'))[0]).toContain(back)
})

test('a member applies once, and what was refused stays to be mended', async () => {
  await phone.login('sora')
  const { application, lesson } = await openLesson(4003)
  await application.open()
  expect(application.form).toMatchObject({ contactName: '최소라', contactMobile: '13700000106' })

  // A missing name ends in a toast before anything is sent, so the refusal queued below meets the
  // second submit.
  application.form.contactName = ''
  await application.submit()
  application.form.contactName = '소라'
  phone.service.next({ action: 'member_lesson/apply', error: '名额已经满了' })
  await application.submit()
  expect(application.isOpen.value).toBe(true)
  // Both start together, yet only one success toast may follow.
  await Promise.all([application.submit(), application.submit()])
  expect(phone.seen.filter((line) => line.startsWith('toast'))).toEqual([
    'toast 请填写姓名和联系电话',
    'toast 名额已经满了',
    'toast 报名成功',
  ])
  expect([application.isOpen.value, lesson.detail.value?.hasApplied]).toEqual([false, true])
})

test('a price that has changed meanwhile is looked at before anybody applies', async () => {
  await phone.login('sora')
  const { application, lesson } = await openLesson(4003)
  await application.open()
  // The answer of the service is fetched first and only its amount replaced, so that nothing but
  // the price differs at the next look.
  const { data } = await v1Request('member_lesson', 'detail', { post_id: 4003 }, { withAuth: true })
  const lesson_info = { ...(data as Record<string, object>).lesson_info, salary_amount: 999 }
  // The new price has to last for the look before each of the two submits. Were the old one back
  // at the second, it would count as another change and nothing would be sent.
  phone.service.next({ action: 'member_lesson/detail', data: { lesson_info }, times: 2 })
  await application.submit()
  expect([application.isOpen.value, lesson.detail.value]).toMatchObject([
    false,
    { salaryAmount: 999, hasApplied: false },
  ])
  await application.open()
  await application.submit()
  expect(phone.seen.at(-1)).toBe('toast 报名成功')
})
