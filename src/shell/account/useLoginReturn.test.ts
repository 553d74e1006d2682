/*
 * Checks where a login page leads after a login and on a back press. Each case opens the page over
 * a made-up stack, calls `leave` or presses back, and reads the navigations from `phone.seen` in
 * the order they happened.
 */
import { beforeEach, expect, test } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../tests/support/platform'
import { useLoginReturn } from './useLoginReturn'

let phone: TestPlatform

beforeEach(() => {
  phone = createTestPlatform()
})

/** The routes of the open pages, with a login page among them. */
function openLogin(...routes: string[]) {
  // `leave` compares the id on top with that of its own page. Only 'login' gets the matching 1, so
  // any other route on top counts as having gone elsewhere.
  phone.platform.router.pageStack = () =>
    routes.map((route) => ({ id: route === 'login' ? 1 : 2, route: `pages/${route}`, query: {} }))
  return openTestPage(useLoginReturn, { returnUrl: '%2Fpages%2Fmessage%2Fmessage' })
}

test('a login that is answered late takes nobody away from where they went', async () => {
  await openLogin('home/index', 'login').state.leave()
  expect(phone.seen).toEqual(['tab /pages/message/message'])
  // First the login page is gone from the stack, then it is covered by another: both return before
  // any navigation.
  await openLogin('home/index').state.leave()
  await openLogin('login', 'common/webview/webview').state.leave()
  expect(phone.seen).toHaveLength(1)
})

test('who leaves without a login doesn’t meet a page that asks for it again', async () => {
  expect(openLogin('home/index', 'login').page.pressBack('bar')).toBe(false)
  expect(openLogin('message/message', 'login').page.pressBack('bar')).toBe(true)
  // The tab switch is queued as a microtask and hasn't run when `pressBack` returns.
  await Promise.resolve()
  expect(phone.seen).toEqual(['tab /pages/home/index'])
})
