/*
 * Presses keys on the pay password sheet against a test platform and checks both what the sheet
 * shows and how the promise of `ask` ends.
 */
import { beforeEach, expect, it } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../tests/support/platform'
import { fetchPayPasswordState } from '~/data/shop/checkout/payPassword'
import { usePayPassword } from './usePayPassword'

let phone: TestPlatform
beforeEach(async () => {
  phone = createTestPlatform()
  await phone.login('sora')
})

function open() {
  const { state: password } = openTestPage(usePayPassword)
  return {
    password,
    async type(...keys: string[]) {
      // A run of digits is split into single keys, so '123456' is six presses, while 'delete'
      // stays one key.
      for (const key of keys.flatMap((each) => (/^\d+$/.test(each) ? [...each] : each))) {
        await password.press(key)
      }
    },
  }
}

it('sets a password up once it was typed twice', async () => {
  const { password, type } = open()
  const answer = password.ask(false, 80)
  await type('123456', '123457')
  expect([password.step, phone.seen.at(-1)]).toEqual(['first', 'toast 两次密码不一致，请重新设置'])
  // The first 'delete' only removes the 1; the next one finds the entry empty and goes back to the
  // first typing.
  await type('123456', '1', 'delete')
  expect(password.step).toBe('again')
  await type('delete')
  expect(password.step).toBe('first')
  await type('246810', '246810')
  expect(await answer).toBe('246810')
  expect(await fetchPayPasswordState()).toEqual({ hasPassword: true })
})

it('keeps asking after a wrong password, and takes no seventh digit', async () => {
  await phone.login()
  const { password, type } = open()
  const answer = password.ask(true, 80)
  await type('000000')
  expect([password.step, password.entry]).toEqual(['verify', ''])
  expect(phone.seen.at(-1)).toBe('toast 支付密码不正确')

  await type('12345')
  // Not awaited: the sixth digit sets `busy` at once and holds it through the pause, so the 7 is
  // dropped and `leave` closes nothing.
  const sixth = password.press('6')
  await password.press('7')
  password.leave()
  expect(password.entry).toBe('123456')
  await sixth
  expect(await answer).toBe('123456')
})

it('answers nothing when it is closed', async () => {
  const { password, type } = open()
  const answer = password.ask(true, 80)
  await type('12')
  password.leave()
  expect([await answer, password.entry]).toEqual([undefined, ''])
})
