/*
 * Checks from when a hold on taps counts: one begun while a page leaves outlasts `onPageGone` by
 * 300 ms but not 400, and one begun earlier is over by then.
 */
import { expect, test, vi } from 'vitest'
import { holdTaps, notices, onPageGone, onPageLeaves } from './notices'

test.each([
  { what: 'comes below a page that slides away', steps: [onPageLeaves, holdTaps], holds: true },
  { what: 'came before the page began to slide', steps: [holdTaps, onPageLeaves], holds: false },
])('taps on what $what are held from then on: $holds', ({ steps, holds }) => {
  vi.useFakeTimers()
  for (const step of steps) step()
  vi.advanceTimersByTime(200)
  onPageGone()
  vi.advanceTimersByTime(300)
  expect(notices.holdsTaps).toBe(holds)
  vi.advanceTimersByTime(100)
  expect(notices.holdsTaps).toBe(false)
})
