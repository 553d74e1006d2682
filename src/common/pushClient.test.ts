/*
 * Checks when the push client is bound to the logged-in member, by counting the syncPushCid calls
 * that reach the test service. Each test starts with a new phone, a logged-in member and a faked
 * clock that moves only through `later`, so waits of minutes or hours take no real time.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../tests/support/platform'
import { forgetLastMember } from './lastMember'
import { ensureAndroidPushChannel, registerPushClient } from './pushClient'

let phone: TestPlatform
let asked = 0
beforeEach(async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  phone = createTestPlatform()
  asked = 0
  // Counts how often the client id is asked for, so that a test can tell an attempt that stopped
  // before that.
  phone.platform.push.pushClientId = async () => {
    asked += 1
    return { cid: 'cid-1' }
  }
  await phone.login()
})
afterEach(() => vi.useRealTimers())

const MINUTE = 60_000
const HOUR = 60 * MINUTE
const later = (ms: number) => vi.setSystemTime(Date.now() + ms)
const bound = () => phone.service.calls.filter(({ action }) => action.endsWith('syncPushCid'))

test.each<[what: string, wait: number, force: boolean, answer: boolean, sent: number]>([
  ['a second time right away', 30_000, false, false, 0],
  ['by force', 30_000, true, true, 1],
  ['the same day', 23 * HOUR, false, true, 0],
  ['the next day', 25 * HOUR, false, true, 1],
  ['after the clock was set back', -HOUR, false, true, 1],
])('binds %s', async (_what, wait, force, answer, sent) => {
  expect(await registerPushClient()).toBe(true)
  later(wait)
  // After 30 seconds the answer is false and nothing is sent; after 23 hours it is true, also
  // without sending, as the earlier binding still holds.
  expect(await registerPushClient({ force })).toBe(answer)
  expect(bound()).toHaveLength(1 + sent)
})

test('one binding at a time, by force too', async () => {
  // Both calls start before either is awaited, so the forced one meets a binding under way and
  // gets false.
  const answers = await Promise.all([registerPushClient(), registerPushClient({ force: true })])
  expect([answers, bound().length]).toEqual([[true, false], 1])
})

test('another language and another member are told to the backend', async () => {
  await registerPushClient()
  // Two minutes are well within the day in which an unchanged binding isn't sent again, so the new
  // call comes from the change of language.
  later(2 * MINUTE)
  phone.setLocale('ko')
  await registerPushClient()
  expect(bound().map(({ fields }) => fields.locale)).toEqual(['zh-Hans', 'ko'])

  await phone.login('sora')
  forgetLastMember()
  later(2 * MINUTE)
  await registerPushClient()
  expect(bound()).toHaveLength(3)
})

test('who logs in while another is being bound gets the pushes', async () => {
  const first = registerPushClient()
  await phone.login('sora')
  // The forced call is turned down, yet by the time the first one answers a second binding has
  // gone out.
  expect(await registerPushClient({ force: true })).toBe(false)
  expect(await first).toBe(true)
  expect(bound()).toHaveLength(2)
  const { token } = phone.platform.account.keys
  // The last binding must carry the token stored now, that of the second login.
  const login = `Bearer ${String(phone.stored.get(token))}`
  expect(bound().at(-1)?.headers.authorization).toBe(login)
})

test('nobody is bound without a login, and the attempt counts', async () => {
  await phone.platform.account.logout()
  phone.platform.store.remove(phone.platform.account.keys.user)
  expect(await registerPushClient()).toBe(false)
  await phone.login()
  // No time has passed since the failed attempt, so even a logged-in member is held off, and the
  // client id was never asked for.
  expect([await registerPushClient(), asked]).toEqual([false, 0])
})

test('a refusal by the backend is no binding, and is tried again', async () => {
  // Both backend calls are made to fail here, the first by its answer and the second by an error;
  // `bound` counts only the first kind.
  phone.service.next({ action: 'qm-auth-co/syncPushCid', data: { synced: '0' } })
  phone.service.next({ action: 'account/setPushCid', error: 'busy' })
  expect(await registerPushClient()).toBe(false)
  later(2 * MINUTE)
  expect(await registerPushClient()).toBe(true)
  expect(bound()).toHaveLength(2)
})

test('only Android has a channel', async () => {
  const channels: object[] = []
  phone.platform.push.setPushChannel = (channel) => void channels.push(channel)
  expect(await ensureAndroidPushChannel()).toBe(false)
  phone.platform.device.deviceInfo = () => ({ platform: 'Android' })
  expect(await ensureAndroidPushChannel()).toBe(true)
  // The single entry also shows that the call before the switch to Android set no channel.
  expect(channels).toMatchObject([{ channelDesc: 'Kelmo消息通知', importance: 4 }])
})
