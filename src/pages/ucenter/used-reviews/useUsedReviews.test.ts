/*
 * Runs the review form against a test platform with queued service answers. The first test follows
 * one review through an empty text, a refusal by the service and a success; the second lets a
 * login end before the list loads and logs in again.
 */
import { expect, test, vi } from 'vitest'
import { createTestPlatform, openTestPage } from '../../../../tests/support/platform'
import { useUsedReviews } from './useUsedReviews'

test('a review takes every card of its thing along, and a refused one stays in the form', async () => {
  const phone = createTestPlatform()
  await phone.login('xiaomei')
  const action = 'member_personal_store/used_review_list'
  // Item 1006 was bought twice, at 20 and at 10, so its cards share an item id but differ in their
  // keys.
  const list = [
    { items_id: 1006, completed_at: 20 },
    { items_id: 1015, completed_at: 15 },
    { items_id: 1006, completed_at: 10 },
  ]
  phone.service.next({ action, text: JSON.stringify({ code: 0, data: { list } }), times: 2 })
  const { state } = openTestPage(useUsedReviews)
  const { purchases, review, write, isReviewed, submit, messages } = state
  await vi.waitFor(() => expect(purchases.value).toHaveLength(3))

  write(purchases.value[1]!)
  Object.assign(review, { score: 2, content: '别的' })
  write(purchases.value[2]!)
  // Only the third card is open, though the first has the same item id: the key holds the time as
  // well.
  expect(purchases.value.map(isReviewed)).toEqual([false, false, true])
  // Opening another card throws away the score of 2 and the text typed for the one before.
  expect(review).toEqual({ score: 5, content: '' })
  await submit()
  expect(messages.value.content).toBe('请输入评价内容')

  Object.assign(review, { score: 4, content: '灯很亮' })
  phone.service.next({ action: 'member_personal_store/save_used_review', error: '系统繁忙' })
  await submit()
  expect(phone.seen).toEqual(['toast 系统繁忙'])
  // The form is emptied only after a successful save, so the member can send the same text again.
  expect(review).toEqual({ score: 4, content: '灯很亮' })
  await submit()
  // One saved review removes both cards of 1006.
  expect(purchases.value.map(({ itemsId }) => itemsId)).toEqual([1015])
  expect(phone.seen.at(-1)).toBe('toast 评价已提交')
})

test('purchases that a login’s end has kept away are there after the next login', async () => {
  const phone = createTestPlatform()
  await phone.login('xiaomei')
  phone.service.expire()
  phone.service.next({ action: 'qm-auth-co/syncSession', error: 'token expired' })
  const { state, page } = openTestPage(useUsedReviews)
  await vi.waitFor(() => expect(state.guestText.value).toBe('请先登录商城后再使用'))
  await phone.login('xiaomei')
  // The page is shown again after the login, and that is when the list has to come.
  page.run('show')
  await vi.waitFor(() => expect(state.purchases.value).not.toEqual([]))
})
