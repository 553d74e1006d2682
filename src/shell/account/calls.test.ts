/*
 * Runs logins, registrations and profile changes against the account service of a test platform,
 * made anew before each test. Some tests delay one answer and let another login finish first, to
 * show that the late answer leaves the newer member's stored data alone. Others follow how a typed
 * number becomes an account name.
 */
import { beforeEach, expect, test } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../../tests/support/platform'
import { watchCloud } from '~/common/cloudWatch'
import { ensureApiKey, syncMemberSession } from '~/common/memberSession'
import { resolveProfiles } from '~/data/profiles'
import { currentNickname } from '~/data/viewer'
import { logIn, register, updateUser } from './calls'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

const logInAs = (username: string) => logIn('login', { username, password: 'kelmo123' })

test('whoever registers with a number logs in with it, however it is written', async () => {
  const password = 'kelmo-2027'
  const nameAfter = async (entering: Promise<unknown>) => {
    await entering
    return phone.platform.account.accountUser()?.username
  }
  // Each row holds the name as typed at registration, the name it is stored under, and other
  // spellings that must reach the same account. 010-1234-5678 is stored as 01012345678; at login
  // `logIn` sends the typed form first, and the joined digits only after a refusal.
  for (const [typed, name, ...others] of [
    ['010-1234-5678', '01012345678', '+82 10-1234-5678', '\u202D010 1234 5678\u202C'],
    ['+8613800004321', '13800004321', '138 0000 4321'],
    ['+821087654321', '01087654321'],
    ['min-ji 2', 'min-ji 2'],
  ] as const) {
    expect(await nameAfter(register({ username: typed, nickname: '민지', password }))).toBe(name)
    for (const username of [typed, name, ...others]) {
      await logInAs('xiaomei')
      expect(await nameAfter(logIn('login', { username, password }))).toBe(name)
    }
  }
})

test('an older account keeps the hyphens of its name, and a wrong password is one', async () => {
  const username = '138-0000-1234'
  // The account of the same digits has another password.
  await logIn('registerUser', { username, nickname: '민지', password: 'kelmo-2027' })
  // The name goes out as typed first and is accepted, so the joined digits are never tried.
  await logIn('login', { username, password: 'kelmo-2027' })
  expect(phone.platform.account.accountUser()?.username).toBe(username)
  await expect(logIn('login', { username, password: 'wrong' })).rejects.toMatchObject({
    errCode: 'account-wrong-password',
  })
})

// In the first case the newer `logIn` ends the turn of the late one. For a login from another
// window `logIn` has to notice the changed token instead; it then empties the pending password, so
// the sync sends none.
test.each([
  ['asked for', () => logInAs('haneul'), 'kelmo123'],
  ['through in another window', () => phone.login('haneul'), undefined],
])('a late login takes no place of one that is %s meanwhile', async (_how, logInNext, password) => {
  watchCloud()
  phone.service.next({ action: 'account/login', delay: 30 })
  const first = logInAs('xiaomei')
  await logInNext()
  await first
  expect(phone.platform.account.accountUser()?.nickname).toBe('하늘')
  await syncMemberSession({ force: true })
  expect(phone.service.calls.at(-1)?.fields.password).toBe(password)
})

test('a profile that is saved late doesn’t take the place of the next member', async () => {
  await logInAs('xiaomei')
  phone.service.next({ action: 'account/updateUser', delay: 30 })
  const saved = updateUser({ nickname: '梅梅' })
  await logInAs('haneul')
  await saved
  expect(phone.platform.account.accountUser()?.nickname).toBe('하늘')
  await updateUser({ nickname: '하늘이' })
  expect(phone.platform.account.accountUser()?.nickname).toBe('하늘이')
})

test('whoever takes a new nickname writes under it at once', async () => {
  await logInAs('xiaomei')
  const uid = phone.platform.account.currentUser()?.uid ?? ''
  const nameOf = async () => (await resolveProfiles([uid])).get(uid)?.name
  await ensureApiKey()
  expect([await nameOf(), currentNickname()]).toEqual(['小梅', '小梅'])
  // The names were read once before this, so `updateUser` has to forget the resolved profile as
  // well as store the new user.
  await updateUser({ nickname: '梅梅' })
  expect([await nameOf(), currentNickname()]).toEqual(['梅梅', '梅梅'])
})
