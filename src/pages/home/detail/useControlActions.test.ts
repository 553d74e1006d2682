/*
 * Plays rows of timed taps against useControlActions and counts how many run an action. The rows
 * lie on both sides of the limits: a click 7999 ms after a touch is dropped and one at 8000 runs,
 * while a second touch passes after 400 ms for like but only after 900 for buy.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { createTestPlatform } from '../../../../tests/support/platform'
import { useControlActions, type ControlAction } from './useControlActions'

afterEach(() => void vi.useRealTimers())

type Tap = [ms: number, action: ControlAction, source: 'touch' | 'click']

test.each<[taps: Tap[], runs: number]>([
  [
    [
      [0, 'like', 'touch'],
      [90, 'like', 'click'],
    ],
    1,
  ],
  [
    [
      [0, 'like', 'touch'],
      [7999, 'like', 'click'],
    ],
    1,
  ],
  [
    [
      [0, 'like', 'touch'],
      [8000, 'like', 'click'],
    ],
    2,
  ],
  [
    [
      [0, 'like', 'touch'],
      [300, 'like', 'touch'],
    ],
    1,
  ],
  [
    [
      [0, 'like', 'touch'],
      [400, 'like', 'touch'],
    ],
    2,
  ],
  [
    [
      [0, 'buy', 'touch'],
      [800, 'buy', 'touch'],
    ],
    1,
  ],
  [
    [
      [0, 'buy', 'touch'],
      [900, 'buy', 'touch'],
    ],
    2,
  ],
  [
    [
      [0, 'like', 'click'],
      [100, 'member', 'click'],
    ],
    2,
  ],
])('taps %j run %i times', (taps, runs) => {
  createTestPlatform()
  const run = vi.fn()
  // There is no item id here, so only action, source and time tell the taps apart.
  const { runControlAction } = useControlActions(() => undefined, {
    member: run,
    like: run,
    buy: run,
  })
  for (const [ms, action, source] of taps) {
    // Sets the clock anew for each tap, so the times count from one common start and do not add
    // up.
    vi.useFakeTimers({ now: 100_000 + ms })
    runControlAction(action, source)
  }
  expect(run).toHaveBeenCalledTimes(runs)
})
