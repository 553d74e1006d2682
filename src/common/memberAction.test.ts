/*
 * Checks what a member reads, and where they land, when a tap through `useMemberAction` is turned
 * away, fails or gets no answer. Each test opens a page on a new test phone, whose `seen` lists
 * toasts, confirms and page openings in order, so comparing the whole list also proves that
 * nothing else appeared. Without a login first, `run` turns the tap away before it calls the task.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { createTestPlatform, openTestPage, type TestPlatform } from '../../tests/support/platform'
import { useMemberAction, type MemberActionOptions } from './memberAction'
import { v1Request } from './v1Api'

let phone: TestPlatform

beforeEach(() => {
  phone = createTestPlatform()
})

const openAction = () => openTestPage(() => useMemberAction(() => '/pages/home/detail?id=5'))
const loginPage = `open /pages/account/login?returnUrl=${encodeURIComponent('/pages/home/detail?id=5')}`

test('a guest is asked to log in, or reads a text and stays', async () => {
  const { run } = openAction().state
  const task = async () => phone.seen.push('done')
  await run('like', task)
  await run('like', task, { guestText: '请先登录' })
  expect(phone.seen).toEqual([loginPage, 'toast 请先登录'])
})

// A `failed` string gives way to the failure's own words, so '已售出' wins over '收藏失败'; a function
// replaces them, and its empty answer stays silent. An ended session never gets as far as
// `failed`: there `endedText` goes before `guestText` even when empty, since `??` lets '' through,
// and '' opens the login page.
test.each<[string, unknown, MemberActionOptions, string[]]>([
  ['its own words', new Error('已售出'), { failed: '收藏失败' }, ['toast 已售出']],
  ['without words', {}, { failed: '收藏失败' }, ['toast 收藏失败']],
  ['without any text', {}, {}, ['toast 失败']],
  ['words of the page', new Error('x'), { failed: () => '收藏失败' }, ['toast 收藏失败']],
  ['nothing to say', new Error('x'), { failed: () => '' }, []],
  ['a closed picker', { errMsg: 'pickImages:fail cancel' }, {}, []],
  ['an ended session', { isAuthRequired: true }, { failed: () => 'x' }, [loginPage]],
  [
    'an ended session, read',
    { isAuthRequired: true },
    { guestText: '请先登录' },
    ['toast 请先登录'],
  ],
  [
    'an ended session, where only guests read',
    { isAuthRequired: true },
    { guestText: '请先登录', endedText: '' },
    [loginPage],
  ],
])('a failure with %s', async (_name, failure, options, seen) => {
  await phone.login()
  const { run, isBusy } = openAction().state
  await run('like', () => Promise.reject(failure), options)
  expect(phone.seen).toEqual(seen)
  expect(isBusy('like')).toBe(false)
})

test('who has left the page is not taken to the login page', async () => {
  await phone.login()
  const { page, state } = openAction()
  const action = state.run('like', async () => {
    throw { isAuthRequired: true }
  })
  // Must come before the await: the failure is handled in a later microtask, when the page is no
  // longer on top.
  page.run('unload')
  await action
  expect(phone.seen).toEqual(['toast 登录状态已失效，请重新登录'])
})

// The refusal speaks of cancelling (取消), yet mustn't pass for a closed picker, which would skip
// `renew`. The ended session is an API error as well, but `run` looks for an auth error first.
test.each([
  ['a refusal', { isApiError: true, message: '已经取消了' }, 1],
  ['a lost reply', { message: '网络连接失败' }, 0],
  ['an ended session', { isApiError: true, isAuthRequired: true }, 0],
])('whether the page loads anew after %s', async (_name, failure, times) => {
  await phone.login()
  const renew = vi.fn()
  await openAction().state.run('like', () => Promise.reject(failure), { renew })
  expect(renew).toHaveBeenCalledTimes(times)
})

test.each([
  [{ lose: true }, [expect.stringMatching(/^confirm .*“我的预约”/), 'open /pages/mine']],
  [{ drop: true }, [expect.stringMatching(/^confirm .*“我的预约”/), 'open /pages/mine']],
  [{ error: '已售完' }, ['toast 已售完']],
])('what must not be done twice is looked for after no answer alone: %j', async (answer, seen) => {
  await phone.login()
  const { run } = openAction().state
  const action = 'member_flea/get_hope_address'
  phone.service.next({ action, ...answer })
  phone.answers.confirm.push(true)
  const foundAt = { name: '我的预约', page: '/pages/mine' }
  await run('book', () => v1Request('member_flea', 'get_hope_address', {}, { withAuth: true }), {
    foundAt,
  })
  // `run` doesn't wait for the question it puts to the member, so the opened page may come after
  // it has resolved.
  await vi.waitFor(() => expect(phone.seen).toEqual(seen))
})
