import { expect, test } from 'vitest'
import { createTestPlatform } from '../tests/support/platform'

test('a new account is a member at once and logs in again with its new password', async () => {
  const phone = createTestPlatform()
  const call = (object: string, method: string, fields = {}) =>
    phone.platform.cloud.cloudObject?.(object)[method]?.(fields)
  // A sample member's uid ends like this.
  const account = { username: 'wang', password: 'first-1', nickname: '민지' }

  expect(await call('account', 'registerUser', account)).toHaveProperty('token')
  expect(await call('account', 'registerUser', { ...account, username: 'Wang' })).toMatchObject({
    errCode: 'account-name-taken',
  })

  await phone.login('wang', 'first-1')
  expect(await call('qm-auth-co', 'syncSession')).toMatchObject({
    nickname: '민지',
    member_id: expect.any(Number) as number,
  })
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
