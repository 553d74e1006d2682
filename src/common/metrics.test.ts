/*
 * Checks the bar height against status bar, safe area and menu button, and the fallback when the
 * window can't be read.
 */
import { expect, test } from 'vitest'
import { createTestPlatform } from '../../tests/support/platform'
import { getNavBarHeight } from './metrics'

// With top 44 and a button from 48 to 80 the gap is 4, so 80 + 4 = 84. The gap is at least 4,
// fractions round up, and a button without height is ignored.
test.each([
  [44, undefined, 44],
  [44, { top: 48, bottom: 80 }, 84],
  [20, { top: 50, bottom: 82 }, 112],
  [44, { top: 10, bottom: 40 }, 44],
  [44, { top: 10, bottom: 42 }, 46],
  [44, { top: 48, bottom: 79.2 }, 84],
  [44, { top: 48, bottom: 48 }, 44],
])('under an inset of %i a menu button at %o makes the bar %i high', (top, button, height) => {
  const { device } = createTestPlatform().platform
  const window = device.windowInfo()
  device.windowInfo = () => ({ ...window, statusBarHeight: 20, safeAreaInsets: { top, bottom: 0 } })
  device.menuButtonRect = () => button ?? { top: -1, bottom: 0 }
  expect(getNavBarHeight()).toBe(height)
})

test('without window information the minimum holds', () => {
  const { device } = createTestPlatform().platform
  device.windowInfo = () => {
    throw new Error('not ready')
  }
  expect(getNavBarHeight(32)).toBe(32)
})
