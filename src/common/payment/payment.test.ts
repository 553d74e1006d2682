/*
 * Runs the payment helpers against a fresh test phone: which methods are offered, how amounts and
 * order numbers are written, how long a waiting payment can be taken, and which biometric mode is
 * used. Only the clock is faked, so a test can jump ten minutes ahead while promises settle as
 * usual.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../../tests/support/platform'
import {
  authenticatePaymentBiometric,
  readyPaymentResume,
  savePaymentResume,
  takePaymentResume,
} from './biometric'
import { pickBiometricMode, saveBiometricSettings } from '../biometrics'
import { loadPayMethods } from './methods'
import { toMallOutTradeNo, yuanToFen } from './orders'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
  vi.useFakeTimers({ toFake: ['Date'] })
})
afterEach(() => void vi.useRealTimers())

it.each([
  [[], ['wxpay', 'alipay']],
  [
    ['alipay', 'WXPAY ', 'unionpay'],
    ['alipay', 'wxpay'],
  ],
])('offers for the codes %o the methods %o', async (provider, methods) => {
  // Three codes give two methods: "WXPAY " is trimmed and lowercased, while "unionpay" falls back
  // to alipay, which is there already.
  phone.service.next({ action: 'payment/providers', data: { provider } })
  expect(await loadPayMethods()).toEqual(methods)
})

it('offers both methods when the payment service is silent', async () => {
  phone.service.next({ action: 'payment/providers', drop: true })
  expect(await loadPayMethods()).toEqual(['wxpay', 'alipay'])
})

it('writes amounts and numbers as the payment service wants them', () => {
  expect([0, -5, 'x', 0.01, 12, 19.99, '1,280.10'].map(yuanToFen)).toEqual([
    0, 0, 0, 1, 1200, 1999, 128010,
  ])
  expect(toMallOutTradeNo('2024-0001')).toBe('mall20240001')
})

it.each([
  ['of another page stays for that page', 'checkout', 0, undefined],
  ['is taken after ten minutes', 'detail', 600_000, {}],
  ['is gone a moment later', 'detail', 600_001, undefined],
] as const)('a waiting payment %s', (_name, page, age, taken) => {
  savePaymentResume({ action: 'detail', payload: {} })
  // A payment that isn't ready is refused but stays stored.
  expect(takePaymentResume('detail')).toBeUndefined()
  readyPaymentResume()
  // The limit itself still counts: 600000 ms is taken, 600001 is too old.
  vi.setSystemTime(Date.now() + age)
  expect(takePaymentResume(page)).toEqual(taken)
  // Asking for the wrong page removed nothing, so its owner still gets it; taking or expiry did.
  expect(takePaymentResume('detail')).toEqual(page === 'checkout' ? {} : undefined)
})

it('takes another way to know the member when the chosen one has gone', async () => {
  phone.biometrics.modes = ['facial', 'fingerPrint']
  phone.biometrics.enrolled = ['fingerPrint']
  expect(await pickBiometricMode('facial')).toBe('fingerPrint')
  phone.biometrics.enrolled = []
  // With payment turned on, the missing enrolment gives "unavailable", not "disabled".
  saveBiometricSettings({ mode: 'facial', payment: true, login: false, sensitive: false })
  expect(await authenticatePaymentBiometric()).toBe('unavailable')
})
