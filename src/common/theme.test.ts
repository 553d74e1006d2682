/*
 * Checks how a theme is chosen from the stored preference and the device, and when pages and bars
 * take it on. The tests drive page events by hand and read the colours that the test phone has
 * noted. Each test gets a phone of its own.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { createTestPlatform, openTestPage, type TestPlatform } from '../../tests/support/platform'
import { nextTick } from 'vue'
import { events } from '~/config/signals'
import { emitEvent } from '~/platform/bus'
import type { DeviceInfo } from '~/platform/device'
import { writeStored } from '~/platform/store'
import {
  applyNavigationBarTheme,
  resolveTheme,
  saveThemePreference,
  useDarkMode,
  usePageColors,
} from './theme'

let phone: TestPlatform

beforeEach(() => {
  phone = createTestPlatform()
})

const device = (info: DeviceInfo) => {
  phone.platform.device.deviceInfo = () => info
}

// A stored preference must match exactly, so "Dark" counts as "system", and a device that tells
// nothing gives light. Device values may be in capitals, and one that is no mode, such as "auto",
// is passed over for the next.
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
  // Saving only writes the store; the page reads it again on show or on the theme event.
  expect(dark.value).toBe(false)
  page.run('show')
  expect(dark.value).toBe(true)
})

test("a page's own colours follow the theme that it switches to", async () => {
  const ground = { light: '#f4f7f5', dark: '#07110f' }
  const bar = { light: '#ffffff', dark: '#0f1115' }
  openTestPage(() => usePageColors(ground, bar))
  expect(phone.seen).toEqual(['bar #000000 #ffffff', 'background #f4f7f5'])
  // The argument is evaluated first, so the store already holds "dark" when the page hears the
  // event. The watcher paints only after `nextTick`.
  emitEvent(events.theme, saveThemePreference('dark') as 'dark')
  await nextTick()
  expect(phone.seen.slice(2)).toEqual(['bar #ffffff #0f1115', 'background #07110f'])
})

test('the bar is coloured twice, and never on a page that opened meanwhile', () => {
  vi.useFakeTimers()
  const painted: string[] = []
  let top = 'first'
  phone.platform.bars.topPage = () => {
    // Fixes the name when the page is fetched, so a later painting shows which page it reached.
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
