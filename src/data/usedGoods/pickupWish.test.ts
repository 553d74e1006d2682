/*
 * Follows one phone through two logins to show what `rememberPickup` stores and what `fillPickup`
 * gives back.
 */
import { expect, test, vi } from 'vitest'
import { createTestPlatform } from '../../../tests/support/platform'
import { dayText } from '~/common/dates'
import { ensureApiKey } from '~/common/memberSession'
import { fillPickup, noPickup, rememberPickup } from './pickupWish'

test('the last pickup fills the next one of the same member, but never with a day that is over', async () => {
  const phone = createTestPlatform()
  await phone.login('xiaomei')
  await ensureApiKey()
  // Nothing is stored yet, so the phone comes from the member's own contact.
  expect(fillPickup(noPickup)).toMatchObject({ phone: '13700000101', date: '' })

  const date = dayText(Date.now())
  const wish = { isOn: true, phone: '139 0000 0000', date, timeStart: '09:00', timeEnd: '11:00' }
  rememberPickup({ ...wish, memo: '' })
  // Without an end time this wish isn't stored, which is why the memo stays empty below.
  rememberPickup({ ...wish, memo: '三楼', timeEnd: '' })
  const filled = fillPickup({ ...noPickup, phone: '110' })
  expect(filled).toEqual({ ...wish, isOn: false, phone: '110', memo: '' })
  expect(fillPickup(noPickup).phone).toBe('13900000000')

  // One day is 86,400,000 ms, enough to put the stored date in the past; the times survive.
  vi.useFakeTimers({ now: Date.now() + 86_400_000, toFake: ['Date'] })
  expect(fillPickup(noPickup)).toMatchObject({ date: '', timeStart: '09:00' })
  vi.useRealTimers()

  // Another member gets none of the first one's times.
  await phone.login('haneul')
  await ensureApiKey({ force: true })
  expect(fillPickup(noPickup)).toMatchObject({ phone: '13700000102', timeStart: '' })
})
