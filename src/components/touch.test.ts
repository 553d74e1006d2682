/*
 * Tries swipes at and beyond the limits; 100 across is too steep for 80 down, which needs 108.
 */
import { expect, test } from 'vitest'
import { swipeStep } from './touch'

test.each([
  ['to the left, on to the next', -120, 20, 500, 1],
  ['just long enough', 80, 0, 900, -1],
  ['too short', -79, 0, 500, 0],
  ['too slow', -120, 0, 901, 0],
  ['too steep', 100, 80, 300, 0],
])('a swipe %s', (_name, dx, dy, ms, step) => {
  expect(swipeStep({ dx, dy, ms })).toBe(step)
})
