/*
 * Runs the launch against a fresh test platform and then drives it with login and logout events,
 * as the app would meet them. The tests look at what remains in the store, at the backend key and
 * at the recorded version. Some effects happen within the event itself and are checked at once,
 * others follow a sync and are waited for.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../tests/support/platform'
import { notes } from '~/config/signals'
import { emitEvent } from '~/platform/bus'
import { readStored, writeStored } from '~/platform/store'
import { appInit } from './appInit'
import { isUnpaidOrderQuery } from './cloudWatch'
import {
  FEED_INTERESTS,
  GUEST_VISITS,
  MESSAGE_SETTINGS,
  PUSH_BINDING,
  RECENT_PLACES,
  RECENT_WORDS,
} from './lastMember'
import { clearAllSessions, getApiKey } from './memberSession'

let phone: TestPlatform

beforeEach(() => {
  phone = createTestPlatform()
})

test('a start without a login clears what an earlier one left', async () => {
  // All five must be gone after a start without a user; the expiry entry is the one key that may
  // remain.
  for (const key of ['V1_API_KEY', 'token', 'V1_MEMBER_INFO', 'account_userinfo', 'member_info']) {
    writeStored(key, 'old')
  }
  await appInit()
  expect(phone.stored.keys()).toEqual([phone.platform.account.keys.expiry])
})

test('a login after the start brings the member’s session, a logout ends it', async () => {
  await appInit()
  await phone.login()
  emitEvent('account-login')
  await vi.waitFor(() => expect(getApiKey()).not.toBe(''))
  await phone.login('haneul')
  emitEvent('account-login')
  // This check must follow the event without an await: the old key is dropped before the new sync
  // begins, so no request goes out under the former member.
  expect(getApiKey()).toBe('')
  await vi.waitFor(() => expect(getApiKey()).not.toBe(''))
  emitEvent('account-logout')
  expect(getApiKey()).toBe('')
})

// What decides is who comes next and how the last login ended. Only a logout clears the notes for
// the same member too; the third row leaves without any event.
test.each<[what: string, leave: () => void, next: string, isKept: boolean]>([
  ['kept for the same member after a login that ended', clearAllSessions, 'xiaomei', true],
  ['gone for another one after a login that ended', clearAllSessions, 'haneul', false],
  ['gone for another one after a login that ran out', () => {}, 'haneul', false],
  ['gone for the same member after a logout', () => emitEvent('account-logout'), 'xiaomei', false],
])('what waits for a member is %s', async (_what, leave, next, isKept) => {
  const left = [notes.addressChosen, notes.checkoutDraft, notes.paymentWaiting]
  const waiting = [
    ...left.map((note) => note.name),
    ...[PUSH_BINDING, MESSAGE_SETTINGS, FEED_INTERESTS, GUEST_VISITS],
    ...[...RECENT_PLACES, ...RECENT_WORDS],
  ]
  await phone.login()
  await appInit()
  // Written after the launch, so that its greeting has already met the first member, to whom these
  // notes then belong.
  for (const name of waiting) writeStored(name, { name: '小梅' })
  leave()
  await phone.login(next)
  emitEvent('account-login')
  expect(waiting.map((name) => Boolean(readStored(name)))).toEqual(waiting.map(() => isKept))
})

test('the newer of runtime and package is the version that runs', async () => {
  const { app, device } = phone.platform
  device.packageInfo = async () => ({ version: '2.6.0', versionCode: 2 })
  device.checkUpgrade = async () => ({ result: { code: 1 } })
  await appInit()
  // The launch doesn't wait for the version, and the flag for a newer one is set later on the same
  // object, hence the polling.
  await vi.waitFor(() =>
    expect(app.appVersion).toEqual({
      version: '2.6.0',
      versionCode: 2,
      appid: 'kelmo',
      hasNew: true,
    }),
  )
})

// An open payment shows either in a has_paid of false inside the detail or in the message. The
// last row fails on its method, whatever the error says.
test.each([
  [{ detail: { has_paid: false } }, 'getOrder', true],
  [{ errCode: -1, errMsg: '订单未支付' }, 'getOrder', true],
  [{ errCode: -1, errMsg: '订单不存在' }, 'getOrder', false],
  [{ has_paid: false }, 'refund', false],
])('%o from %s is an open payment: %s', (error, method, open) => {
  expect(isUnpaidOrderQuery({ object: 'payment', method, error })).toBe(open)
})
