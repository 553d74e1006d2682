/*
 * Runs the biometrics page, the phone settings and their texts on a test phone. Timers are fake,
 * so the pause before the page goes back passes only when a test moves the clock. Each test starts
 * with a new phone that supports face and fingerprint but has just a fingerprint enrolled. Results
 * of the biometric check are queued before the call that uses them.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../../tests/support/platform'
import { readBiometricSettings } from '~/common/biometrics'
import { savePaymentResume, takePaymentResume } from '~/common/payment/biometric'
import { passwordAccountLabel, securitySummary, themeModeSummary } from './settingsTexts'
import { useBiometrics } from './useBiometrics'
import { usePhoneSettings } from './usePhoneSettings'

let phone: TestPlatform
beforeEach(() => {
  vi.useFakeTimers()
  phone = createTestPlatform()
  phone.biometrics.modes = ['facial', 'fingerPrint']
  phone.biometrics.enrolled = ['fingerPrint']
})
afterEach(() => {
  vi.useRealTimers()
})

/**
 * Reading empties the whole log, so each call tells what came since the last one; entries other
 * than toasts and steps back are lost with it.
 */
const said = () => phone.seen.splice(0).filter((each) => /^(toast|back)/.test(each))
/**
 * Good for one check. With nothing queued, the check doesn't pass.
 */
const passes = () => phone.answers.biometricCheck.push({ errCode: 0 })

/**
 * The page needs the query to know that a payment waits, and the saved resume is what that payment
 * goes on with. Moving the clock by 0 lets the answer about supported modes arrive.
 */
async function openForPayment() {
  savePaymentResume({ action: 'orders', payload: { paySn: '7' } })
  const query = { resumePayment: '1', resumeAction: 'orders' }
  const opened = openTestPage(useBiometrics, query)
  await vi.advanceTimersByTimeAsync(0)
  return opened
}

test('a waiting payment goes on once the member confirms payments by fingerprint', async () => {
  const { state } = await openForPayment()
  // The phone names the face first; the page keeps its own order.
  expect(state.modes.value).toEqual(['fingerPrint', 'facial'])
  passes()
  await state.switchBiometricUse('login', true)
  await vi.advanceTimersByTimeAsync(1000)
  // Allowing the login leaves payments off, so the page stays although the pause is long over.
  expect(said()).toEqual(['toast 生物识别设置已保存'])

  passes()
  passes()
  // Two taps at once and a third after them may lead back only a single time.
  await Promise.all([
    state.activateBiometric('fingerPrint'),
    state.activateBiometric('fingerPrint'),
  ])
  await state.activateBiometric('fingerPrint')
  await vi.advanceTimersByTimeAsync(1000)
  expect(said().filter((each) => each === 'back')).toHaveLength(1)
  expect(takePaymentResume('orders')).toEqual({ paySn: '7' })
  // The login allowed earlier is still on: activating changes the mode and the payment alone.
  expect(readBiometricSettings()).toMatchObject({ mode: 'fingerPrint', login: true, payment: true })
})

test('who has left already isn’t led back a second time', async () => {
  const { page, state } = await openForPayment()
  passes()
  await state.activateBiometric('fingerPrint')
  // The page is left by hand before the pause has ended, so the timer finds it gone.
  await page.leave()
  page.run('unload')
  await vi.advanceTimersByTimeAsync(1000)
  expect(said().filter((each) => each === 'back')).toHaveLength(1)
})

test('nothing is switched on without finger or face', async () => {
  const { state } = openTestPage(useBiometrics)
  await vi.advanceTimersByTimeAsync(0)
  // The fingerprint is enrolled, but no passing check is queued.
  await state.switchBiometricUse('payment', true)
  // No face is enrolled, so this one ends before any check.
  await state.activateBiometric('facial')
  expect(said()).toEqual(['toast 验证未通过，请重试', 'toast 请先在手机设置中开启面容识别'])
  // With no stored mode and none supported, there is nothing to switch on with.
  phone.biometrics.modes = []
  const { state: other } = openTestPage(useBiometrics)
  await vi.advanceTimersByTimeAsync(0)
  await other.toggleBiometricMaster(true)
  expect(said()).toEqual(['toast 当前设备不支持指纹或面容识别'])
  expect(readBiometricSettings()).toEqual({
    mode: '',
    login: false,
    payment: false,
    sensitive: false,
  })
})

test('settings that the phone refuses to keep are not called saved', async () => {
  const { state } = await openForPayment()
  // The check passes and only the storing fails: one toast, no way back, and the mode shown stays
  // empty.
  phone.platform.store.set = () => {
    throw new Error('full')
  }
  passes()
  await state.activateBiometric('fingerPrint')
  await vi.advanceTimersByTimeAsync(1000)
  expect([said(), state.biometric.value.mode]).toEqual([['toast 失败'], ''])
})

test('a phone that knows no pushes is not asked to switch them', async () => {
  const { state } = openTestPage(usePhoneSettings)
  expect(state.pushIsOn.value).toBe('wait')
  // Without `notificationTypes` on the phone, the answer after the wait is 'unknown' rather than
  // off.
  await vi.advanceTimersByTimeAsync(300)
  expect(state.pushIsOn.value).toBe('unknown')
  phone.platform.push.notificationTypes = () => 3
  const { state: other } = openTestPage(usePhoneSettings)
  await vi.advanceTimersByTimeAsync(300)
  expect(other.pushIsOn.value).toBe(true)
})

test('one tap clears all saved files, and says so only when none is left', async () => {
  // The file that can't be removed mustn't keep the other two from being cleared.
  const files = new Set(['a', 'b', 'locked'])
  Object.assign(phone.platform.media, {
    savedFiles: async () => [...files].map((filePath) => ({ filePath })),
    async removeSavedFile(path: string) {
      if (path === 'locked') throw new Error('busy')
      files.delete(path)
    },
  })
  const { state } = openTestPage(usePhoneSettings)
  await state.clearTmp()
  expect([...files, ...said()]).toEqual(['locked', 'toast 失败'])
  files.clear()
  await state.clearTmp()
  expect(said()).toEqual(['toast 缓存已清理'])
})

test('the page says what is set', () => {
  const none = { mode: '' as const, login: false, payment: false, sensitive: false }
  expect(securitySummary({ ...none, login: true, payment: true })).toContain(' 2 ')
  expect([themeModeSummary('system', true), themeModeSummary('dark', true)]).toEqual([
    '跟随系统 · 深色',
    '深色',
  ])
  const account = { username: 'mei', uid: 'u-1' }
  // Eleven digits are masked, seven are shown as they are, and without a number or nickname the
  // username steps in.
  expect(
    ['13700000101', '1370000', ''].map((mobile) => passwordAccountLabel({ ...account, mobile })),
  ).toEqual(['137****0101', '1370000', 'mei'])
})
