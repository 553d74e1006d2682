/*
 * Checks accounts from the side of a phone, through the platform's cloud objects. The first test
 * takes one account from registration through a password change to its next login. The second puts
 * three phones on one service and looks at which of them a password change shuts out.
 */
import { expect, test } from 'vitest'
import { createTestPlatform } from '../tests/support/platform'

test('a new account is a member at once and logs in again with its new password', async () => {
  const phone = createTestPlatform()
  const call = (object: string, method: string, fields = {}) =>
    phone.platform.cloud.cloudObject?.(object)[method]?.(fields)
  // A sample member's uid ends like this.
  const account = { username: 'wang', password: 'first-1', nickname: '민지' }

  expect(await call('account', 'registerUser', account)).toHaveProperty('token')
  // Only the case differs from the name just registered, and that already counts as taken.
  expect(await call('account', 'registerUser', { ...account, username: 'Wang' })).toMatchObject({
    errCode: 'account-name-taken',
  })

  await phone.login('wang', 'first-1')
  expect(await call('qm-auth-co', 'syncSession')).toMatchObject({
    nickname: '민지',
    member_id: expect.any(Number) as number,
  })
  // The wrong old password goes first: it has to be refused and leave the password alone, or the
  // next call with `first-1` would fail.
  const change = { oldPassword: 'wrong', newPassword: 'second-2' }
  expect(await call('account', 'changePassword', change)).toHaveProperty('errCode')
  await call('account', 'changePassword', { ...change, oldPassword: 'first-1' })

  await call('account', 'logout')
  expect(await call('qm-auth-co', 'syncSession')).toMatchObject({
    errMsg: expect.stringContaining('token'),
  })
  await expect(phone.login('wang', 'first-1')).rejects.toThrow()
  await phone.login('wang', 'second-2')
})

test('a new password ends the member’s logins on other phones with their keys, and no one else’s', async () => {
  // The first platform brings the service along and the other two are built on it, so that all
  // three share their members and logins.
  const { service, ...kept } = createTestPlatform()
  const phones = [kept, createTestPlatform(service), createTestPlatform(service)]
  const names = ['xiaomei', 'xiaomei', 'haneul']
  await Promise.all(phones.map((phone, index) => phone.login(names[index])))
  const sync = () =>
    Promise.all(
      phones.map(async ({ platform }) => {
        const bridge = platform.cloud.cloudObject?.('qm-auth-co')
        // A refused sync has no key, which turns into the text `undefined` that the last line
        // looks for.
        return String(((await bridge?.syncSession?.()) as { key?: string }).key)
      }),
    )
  const keys = await sync()

  const change = { oldPassword: 'kelmo123', newPassword: 'second-2' }
  await kept.platform.cloud.cloudObject?.('account').changePassword?.(change)
  // Sends a key from before the change straight to the service, to see whether the key itself
  // still counts.
  const read = async (token: string) => {
    const asked = new Request('http://kelmo.test/v1/member_index/index', { headers: { token } })
    return ((await (await service.fetch(asked)).json()) as { code: number }).code
  }
  // Only the second phone is shut out: the first made the change, and the third belongs to another
  // member.
  expect(await Promise.all(keys.map(read))).toEqual([0, 1, 0])
  expect((await sync()).map((key) => key !== 'undefined')).toEqual([true, false, true])
})
