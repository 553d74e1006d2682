/*
 * Checks when the login page opens, which one it is and how it is told the way back. The phone
 * notes each page change in `seen`. The mark for a login page that is just opening belongs to the
 * module and outlives a test, so each test waits with `settled` until it is cleared.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../tests/support/platform'
import { ensureLoggedIn, redirectToLogin } from './loginGuard'

let phone: TestPlatform

beforeEach(() => {
  phone = createTestPlatform()
})

/**
 * A timer runs after the promise steps that are already waiting, so the whole chain of attempts is
 * through by then.
 */
const settled = () => new Promise((resolve) => setTimeout(resolve))

test('a burst of refused calls opens one login page, which knows the way back', async () => {
  // The first call sets the mark before it awaits anything, so the second finds it and opens
  // nothing.
  expect([ensureLoggedIn('pages/message/list?type=a%2Fb'), ensureLoggedIn()]).toEqual([
    false,
    false,
  ])
  await settled()
  // The address is encoded once more as a whole: "%2F" becomes "%252F" and comes out of one
  // decoding as it was.
  const back = encodeURIComponent('/pages/message/list?type=a%2Fb')
  expect(phone.seen).toEqual([`open /pages/account/login?returnUrl=${back}`])
})

test('no login page opens on top of another', async () => {
  const { device, router } = phone.platform
  router.pageStack = () => [{ id: 1, route: 'pages/account/login', query: {} }]
  redirectToLogin('/pages/home/index')
  await settled()
  expect(phone.seen).toEqual([])

  // A native Android phone gets the one-tap page. Its address already has a query, so the way back
  // is joined with "&".
  device.deviceInfo = () => ({ osName: 'Android' })
  device.runtime = () => ({ isNative: true, appId: '', version: '', versionCode: 1 })
  router.pageStack = () => [{ id: 1, route: 'pages/home/index', query: {} }]
  redirectToLogin('/pages/home/index')
  await settled()
  expect(phone.seen).toEqual([
    'open /pages/account/login?type=onetap&returnUrl=%2Fpages%2Fhome%2Findex',
  ])
})

test('a login page that can’t be opened replaces the page, or else the whole stack', async () => {
  const { router } = phone.platform
  // With both of these refused only the relaunch is left. Without a return path the address
  // carries no parameter.
  router.openPage = vi.fn().mockRejectedValue({ errMsg: 'full' })
  router.replacePage = vi.fn().mockRejectedValue({ errMsg: 'full' })
  redirectToLogin()
  await settled()
  expect(phone.seen).toEqual(['relaunch /pages/account/login'])
})
