/*
 * A learner and a teacher, each on a page of their own, pass an application back and forth: one
 * applies, the other gives a place with a message, and the first confirms the time. The test
 * doesn't count on either page hearing of the other's step by itself; a reload or a new address
 * fetches it.
 */
import { expect, test } from 'vitest'
import { logIn, serveApp } from '../support/browser'

const app = await serveApp()

test('a guest logs in on the way to a lesson, gets a place and says that she can come', async () => {
  const [learner, teacher] = await Promise.all([
    app.openPhone('#/pages/lesson/detail?post_id=4001'),
    app.openAs('wangshifu', '/pages/lesson/manage?post_id=4001'),
  ])
  const button = (name: string) => learner.getByRole('button', { name, exact: true })

  await button('立即报名').click()
  await logIn(learner, 'sora')
  // The login leads back to the lesson, where 立即报名 has to be pressed once more to open the form.
  await button('立即报名').click()
  await learner.getByRole('textbox', { name: '自我介绍' }).fill('자전거가 자주 고장 나요')
  await button('提交报名').click()
  await button('已报名').waitFor()

  await teacher.reload()
  const applicant = teacher.getByRole('listitem').filter({ hasText: '최소라' })
  await applicant.getByRole('button', { name: '安排上课' }).click()
  await teacher.getByRole('textbox', { name: '给报名人的留言' }).fill('穿旧衣服来')
  await teacher.getByRole('button', { name: '确认安排' }).click()
  await applicant.getByText('已选中').waitFor()

  await learner.goto(`${app.address}#/pages/lesson/manage?tab=guest`)
  await learner.getByText('穿旧衣服来').waitFor()
  await button('可以上课').click()
  await learner.getByText('时间可以').waitFor()
  expect(await learner.getByRole('heading', { name: /修自行车/ }).count()).toBe(1)
})
