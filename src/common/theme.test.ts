import { beforeEach, expect, test, vi } from 'vitest'
import { createTestPlatform, openTestPage, type TestPlatform } from '../../tests/support/platform'
import type { DeviceInfo } from '~/platform/device'
import { writeStored } from '~/platform/store'
import { applyNavigationBarTheme, resolveTheme, saveThemePreference, useDarkMode } from './theme'

let phone: TestPlatform

beforeEach(() => {
  phone = createTestPlatform()
})

const device = (info: DeviceInfo) => {
  phone.platform.device.deviceInfo = () => info
}

test.each<[unknown, DeviceInfo, string]>([
  [undefined, { osTheme: 'dark' }, 'dark'],
  ['Dark', {}, 'light'],
  ['light', { osTheme: 'dark' }, 'light'],
  ['system', { hostTheme: 'DARK', appTheme: 'light' }, 'dark'],
  ['system', { appTheme: 'auto', uiStyle: 'dark' }, 'dark'],
])('the stored preference %s on a device with %o gives %s', (stored, info, theme) => {
  device(info)
  if (stored) writeStored('APP_DARK_MODE', stored)
  expect(resolveTheme()).toBe(theme)
})

test('a page follows a change of theme when it shows again', () => {
  const { page, state: dark } = openTestPage(useDarkMode)
  saveThemePreference('dark')
  expect(dark.value).toBe(false)
  page.run('show')
  expect(dark.value).toBe(true)
})

test('the bar is coloured twice, and never on a page that opened meanwhile', () => {
  vi.useFakeTimers()
  const painted: string[] = []
  let top = 'first'
  phone.platform.bars.topPage = () => {
    const page = top
    return {
      setTitle: () => {},
      setColors: (front) => painted.push(`${page} ${front}`),
      setBackground: () => {},
      setButton: () => {},
    }
  }
  applyNavigationBarTheme('dark')
  top = 'second'
  vi.advanceTimersByTime(80)
  vi.useRealTimers()
  expect(painted).toEqual(['first #ffffff', 'first #ffffff'])
})
