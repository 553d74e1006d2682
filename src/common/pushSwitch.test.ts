/*
 * Turns the push switch on and then off on a phone whose push methods only note that they were
 * called. Each row tells which of those calls iOS or Android gets.
 */
import { expect, test } from 'vitest'
import { createTestPlatform } from '../../tests/support/platform'
import { pushSwitch } from './pushSwitch'

test.each<[osName: string, allowed: boolean, seen: string[]]>([
  ['iOS', true, []],
  ['iOS', false, ['settings']],
  ['Android', true, ['on', 'off']],
  ['Android', false, ['on', 'off']],
])('%s with pushes allowed: %s', (osName, allowed, seen) => {
  const { platform } = createTestPlatform()
  const done: string[] = []
  platform.device.deviceInfo = () => ({ osName })
  Object.assign(platform.push, {
    // The switch asks iOS for a number: only 0 counts as not allowed.
    notificationTypes: () => (allowed ? 7 : 0),
    openAppSettings: () => done.push('settings'),
    isPushOn: () => allowed,
    turnPushOn: () => done.push('on'),
    turnPushOff: () => done.push('off'),
  })
  expect(pushSwitch.isOn()).toBe(allowed)
  pushSwitch.on()
  pushSwitch.off()
  expect(done).toEqual(seen)
})

test('a phone without pushes gives no answer and changes nothing', () => {
  createTestPlatform()
  pushSwitch.on()
  pushSwitch.off()
  // What a missing method throws is caught in `ask`, which answers undefined.
  expect(pushSwitch.isOn()).toBeUndefined()
})
