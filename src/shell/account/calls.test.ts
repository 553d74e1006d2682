import { beforeEach, expect, test } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../../tests/support/platform'
import { watchCloud } from '~/common/cloudWatch'
import { ensureApiKey, syncMemberSession } from '~/common/memberSession'
import { resolveProfiles } from '~/data/profiles'
import { currentNickname } from '~/data/viewer'
import { logIn, updateUser } from './calls'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

const logInAs = (username: string) => logIn('login', { username, password: 'kelmo123' })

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
  await updateUser({ nickname: '梅梅' })
  expect([await nameOf(), currentNickname()]).toEqual(['梅梅', '梅梅'])
})
