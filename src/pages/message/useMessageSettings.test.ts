/*
 * Runs the message settings against a test platform whose service records each call and can be
 * told to fail the next ones. A test opens the settings on a page of its own, changes switches,
 * then compares the values held, the requests sent and the toasts shown. The member is logged in
 * before each test, and two pages opened in one test stand for two phones of that member.
 */
import { beforeEach, expect, test } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../tests/support/platform'
import { useMemberAction } from '~/common/memberAction'
import { useMessageSettings } from './useMessageSettings'

let phone: TestPlatform
beforeEach(async () => {
  phone = createTestPlatform()
  await phone.login()
})

const center = 'member_message_center'
const open = () => openTestPage(() => useMessageSettings(useMemberAction('/'))).state
/**
 * Answers the recorded requests of one action, so that a test can count them or look at the fields
 * of the last.
 */
const asked = (action: string) =>
  phone.service.calls.filter((call) => call.action === `${center}/${action}`)

test('who wants no messages gets no pushes, and chooses them anew', async () => {
  const pushes: string[] = []
  phone.platform.device.deviceInfo = () => ({ osName: 'Android' })
  phone.platform.push.turnPushOn = () => void pushes.push('on')
  phone.platform.push.turnPushOff = () => void pushes.push('off')
  const settings = open()
  await settings.open()

  // Turning off receive_message takes the six pushes with it, hence seven times false.
  await settings.change('receive_message', false)
  expect(Object.values(settings.settings.value!)).toEqual(Array(7).fill(false))
  // Turning it on again touches that one switch alone. So push_chat needs a change of its own, and
  // push_mall is still sent as '0'.
  await settings.change('receive_message', true)
  await settings.change('push_chat', true)
  expect(asked('save_settings').at(-1)?.fields).toMatchObject({
    receive_message: '1',
    push_chat: '1',
    push_mall: '0',
  })
  // Just a change of receive_message turns the phone's push on or off; push_chat adds no second
  // 'on'.
  expect(pushes).toEqual(['off', 'on'])
})

test('what another phone has turned off stays off', async () => {
  const settings = open()
  await settings.open()
  const elsewhere = open()
  await elsewhere.open()
  await elsewhere.change('push_mall', false)
  // A save sends all seven values. Without this second look, the first page would send push_mall
  // as it remembers it, and turn it on again.
  await settings.open()
  await settings.change('push_chat', false)
  expect(settings.settings.value).toMatchObject({ push_mall: false, push_chat: false })

  // A failed fetch keeps the values already held and doesn't fall back to the stored ones.
  phone.service.next({ action: `${center}/settings`, error: '系统繁忙' })
  await settings.open()
  expect(settings.settings.value).toMatchObject({ push_mall: false, push_system: true })
})

test('settings that come late open nothing on a page that was left', async () => {
  const { state: settings, cover } = openTestPage(() => useMessageSettings(useMemberAction('/')))
  const opening = settings.open()
  // The page is covered while the fetch is still under way. The values arrive all the same, but
  // isOpen takes page.onTop, which is false by then.
  cover()
  await opening
  expect([settings.isOpen.value, settings.settings.value?.push_chat]).toEqual([false, true])
})

test('a failed save brings all seven back, and one at a time is saved', async () => {
  const settings = open()
  await settings.open()
  phone.service.next({ action: `${center}/save_settings`, error: '系统繁忙' })
  // Not awaited, so that the next change meets a save still running and is dropped. The failure
  // then restores the values from before the first change.
  const saving = settings.change('receive_message', false)
  await settings.change('push_mall', false)
  await saving
  expect(Object.values(settings.settings.value!)).toEqual(Array(7).fill(true))
  expect([asked('save_settings').length, phone.seen.at(-1)]).toEqual([1, 'toast 系统繁忙'])
})

test('nobody switches what nobody knows', async () => {
  // Two failures: one for open, one for the first retry.
  phone.service.next({ action: `${center}/settings`, error: '系统繁忙', times: 2 })
  const settings = open()
  await settings.open()
  expect([settings.isOpen.value, settings.settings.value]).toEqual([true, undefined])
  await settings.change('push_chat', false)
  expect(asked('save_settings')).toEqual([])

  // Just one value is stored; push_mall, which is missing there, counts as on. The second retry
  // reaches the service, and its answer replaces the stored '0'.
  phone.platform.store.set('QUILMAR_MESSAGE_SETTINGS', { push_chat: '0' })
  await settings.retry()
  expect(settings.settings.value).toMatchObject({ push_chat: false, push_mall: true })
  await settings.retry()
  expect(settings.settings.value).toMatchObject({ push_chat: true })
})
