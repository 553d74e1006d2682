/*
 * Follows the backend key through logins, refusals, lost requests and late answers. The tests log
 * in on a test phone, queue odd replies to the sync call with `service.next`, and then compare the
 * key, the account login and the fields that were sent. Key and login are checked side by side
 * because some failures must end the one and spare the other.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../tests/support/platform'
import { writeStored } from '~/platform/store'
import { watchCloud } from './cloudWatch'
import { saveInviteAttribution } from './invite'
import { readMemberInfo } from './member'
import {
  clearAllSessions,
  ensureApiKey,
  getApiKey,
  hasKitLogin,
  normalizeExpiryMillis,
  syncMemberSession,
} from './memberSession'
import { v1Request } from './v1Api'

const SYNC = 'qm-auth-co/syncSession'
let phone: TestPlatform

beforeEach(() => {
  phone = createTestPlatform()
})

const syncs = () =>
  phone.service.calls.filter(({ action }) => action === SYNC).map(({ fields }) => fields)

// Times below 1e11 count as seconds and are multiplied by 1000; 100_000_000_000 is exactly that
// limit and stays as it is. What isn't a number becomes 0, which stands for no expiry.
test.each([
  [1_800_000_000, 1_800_000_000_000],
  ['1800000000000', 1_800_000_000_000],
  [100_000_000_000, 100_000_000_000],
  ['soon', 0],
  [undefined, 0],
])('the expiry %s is %s in milliseconds', (expiry, millis) => {
  expect(normalizeExpiryMillis(expiry)).toBe(millis)
})

test('the key outlives its login, but another login brings another key', async () => {
  await phone.login()
  const key = await ensureApiKey()
  // An expiry of 1 is read as one second after the epoch, long past. Without a valid token there
  // is nothing to compare the key with, so it still counts as bound and no sync is sent.
  writeStored(phone.platform.account.keys.expiry, 1)
  expect(hasKitLogin()).toBe(false)
  expect(await ensureApiKey()).toBe(key)

  await phone.login('haneul')
  expect(await ensureApiKey()).not.toBe(key)
  expect(syncs()).toHaveLength(2)
})

test('a refused invite code is dropped and the sync goes through', async () => {
  await phone.login()
  saveInviteAttribution({ code: 'refused' })
  expect(await syncMemberSession()).toMatchObject({ member_id: 101 })
  expect(syncs()).toMatchObject([{ invite_code: 'refused', inviteCode: 'refused' }, {}])
  // The `{}` in the match above accepts any fields; only this line proves that the repeat carried
  // no code.
  expect(syncs()[1]).toEqual({})
  expect(phone.stored.get('QM_INVITE_CODE')).toBeUndefined()
})

test('the password of a login travels once and is never stored', async () => {
  watchCloud()
  await phone.login()
  // Without `force` the second call would answer from the stored record and send nothing. The
  // first sync takes the password out of memory, so the second has none to send.
  await syncMemberSession({ force: true })
  await syncMemberSession({ force: true })
  expect(syncs()).toEqual([{ password: 'kelmo123' }, {}])
  const stored = phone.stored.keys().map((key) => phone.stored.get(key))
  expect(JSON.stringify(stored)).not.toContain('kelmo123')
})

test('a password that the account service refused goes nowhere', async () => {
  watchCloud()
  await phone.login()
  await syncMemberSession({ force: true })
  await expect(phone.login('xiaomei', 'mistyped')).rejects.toThrow()
  await syncMemberSession({ force: true })
  expect(syncs()).toEqual([{ password: 'kelmo123' }, {}])
})

// 'server busy' is neither a lost call nor about the login, so only the key and the record go.
// 'token expired' clears the account login, too, and `ensureApiKey` answers '' where
// `syncMemberSession` would reject.
test('a refusal that speaks of the login logs out, any other failure only ends the session', async () => {
  await phone.login()
  await ensureApiKey()
  phone.service.next({ action: SYNC, error: 'server busy' })
  await expect(syncMemberSession({ force: true })).rejects.toThrow('server busy')
  expect([getApiKey(), hasKitLogin()]).toEqual(['', true])

  phone.service.next({ action: SYNC, error: 'token expired' })
  expect(await ensureApiKey()).toBe('')
  expect(hasKitLogin()).toBe(false)
})

test('an answer for a member who has logged out meanwhile gives nobody a session', async () => {
  await phone.login()
  // Not awaited, so that the answer arrives under the next login. The uid has changed by then: the
  // answer is thrown away before its key is stored, and the new login is left alone.
  const sync = syncMemberSession()
  clearAllSessions()
  await phone.login('haneul')
  await expect(sync).rejects.toThrow()
  expect([getApiKey(), hasKitLogin()]).toEqual(['', true])
})

test('an old login that is refused late ends no newer one of the same member', async () => {
  await phone.login()
  phone.service.next({ action: SYNC, error: 'token expired', delay: 30 })
  // Here the uid stays the same, and only the token in `loginNow` tells the two logins apart. It
  // also keys the requests under way, so the newer login asks for itself instead of joining the
  // old request.
  const sync = syncMemberSession()
  clearAllSessions()
  await phone.login()
  const key = await ensureApiKey()
  await expect(sync).rejects.toThrow()
  expect([getApiKey(), hasKitLogin()]).toEqual([key, true])
})

test('a lost request leaves the session as it was, unless the key is the last member’s', async () => {
  await phone.login()
  const key = await ensureApiKey()
  phone.service.next({ action: SYNC, drop: true })
  await expect(syncMemberSession({ force: true })).rejects.toThrow()
  expect([getApiKey(), readMemberInfo().member_id]).toEqual([key, 101])

  // The backend refuses the key, and the line breaks before there is a new one.
  phone.service.expire()
  phone.service.next({ action: SYNC, drop: true })
  await expect(v1Request('member_index', 'index', {}, { withAuth: true })).rejects.toThrow()
  expect([getApiKey(), readMemberInfo().member_id]).toEqual([key, 101])

  // The stored key is still bound to the login before. A lost sync now clears key and record,
  // which would otherwise serve the wrong member.
  await phone.login('haneul')
  phone.service.next({ action: SYNC, drop: true })
  expect(await ensureApiKey()).toBe('')
  expect([getApiKey(), readMemberInfo(), hasKitLogin()]).toEqual(['', {}, true])
})

test('a request that hangs holds up nobody for longer than any other call', async () => {
  await phone.login()
  // Faked before the sync starts, so that both its patience of 15 seconds and the reply's delay of
  // 60 run on this clock.
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  onTestFinished(() => void vi.useRealTimers())
  phone.service.next({ action: SYNC, delay: 60_000 })
  const waiting = [ensureApiKey(), ensureApiKey()]
  await vi.advanceTimersByTimeAsync(15_000)
  expect(await Promise.all(waiting)).toEqual(['', ''])

  const key = await ensureApiKey()
  // Lets the first reply arrive at last. Its race was lost long ago, so it can't replace the newer
  // key.
  await vi.advanceTimersByTimeAsync(60_000)
  expect([Boolean(key), getApiKey(), hasKitLogin()]).toEqual([true, key, true])
})
