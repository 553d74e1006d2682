/*
 * Drives the video controls with short scripts of named steps, against a player that merely writes
 * down its calls. Player events and taps go in through the same handlers a page would use, and
 * time moves only with `wait` and `long`. One table checks what is shown after a script, the other
 * which calls reached the player.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../../../tests/support/platform'
import { useVideoControls } from './videoControls'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
  vi.useFakeTimers()
  // Vitest runs the returned function after each test.
  return () => vi.useRealTimers()
})

function openVideo() {
  const calls: string[] = []
  const player = {
    play: () => void calls.push('play'),
    pause: () => void calls.push('pause'),
    seek: (seconds: number) => void calls.push(`to ${seconds}`),
  }
  const { state: video } = openTestPage(() => useVideoControls(() => player))
  const { metadata, playing, time, error } = video.handlers
  // `Date.now` is faked too, so steps without a wait between them happen at the same instant.
  const steps: Record<string, () => void> = {
    // The position has to be above 0, since the cover stays on at 0.
    first: () => (metadata(100), playing(), time(0.2, 100)),
    later: () => time(50, 100),
    next: () => error('a', 'b'),
    last: () => error('b', undefined),
    stopped: () => video.handlers.pause(),
    // 0.28 and 0.72 are the limits of the middle zone and themselves still belong to the edges.
    left: () => video.tap(0.28),
    middle: () => video.tap(0.5),
    right: () => video.tap(0.72),
    // Longer than the 260 ms in which a second tap on the same zone is ignored, yet within the
    // 1000 ms in which a pause counts as refused sound.
    wait: () => void vi.advanceTimersByTime(300),
    // Outlasts both the line, 2600 ms, and the patience before the failure message, 4200 ms.
    long: () => void vi.advanceTimersByTime(5000),
  }
  return {
    video,
    calls,
    run: (names: string) => names.split(' ').forEach((name) => steps[name]?.()),
  }
}

it.each([
  ['wait', { covered: true, muted: true, line: false, said: 0 }],
  ['first', { covered: false, muted: false, line: false, said: 0 }],
  ['first middle long', { covered: false, muted: false, line: true, said: 0 }],
  ['first middle wait middle long', { covered: false, muted: false, line: false, said: 0 }],
  ['first right', { covered: false, muted: false, line: true, said: 0 }],
  ['first next', { covered: true, muted: false, line: false, said: 0 }],
  ['last long', { covered: true, muted: true, line: false, said: 1 }],
  ['last wait first long', { covered: false, muted: false, line: false, said: 0 }],
  // The browser wants a tap before it plays a sound.
  ['first stopped', { covered: false, muted: true, line: false, said: 0 }],
])('after %j it shows %o', (names, expected) => {
  const { video, run } = openVideo()
  // In `last long` the message appears at 4200 ms; in `last wait first long` playback resumes
  // after 300 ms and cancels it.
  run(names)
  expect({
    covered: video.isCovered.value,
    muted: video.isMuted.value,
    line: video.lineShows.value,
    said: phone.seen.length,
  }).toEqual(expected)
})

it.each([
  ['first later left', 'to 40'],
  ['first later right right', 'to 60'],
  ['first later right left', 'to 60,to 50'],
  ['first later right wait right', 'to 60,to 70'],
  ['first left', 'to 0'],
  ['right', 'to 10'],
  ['first middle', 'pause'],
  ['first middle wait middle', 'pause,play'],
  ['last middle', 'play'],
])('taps %j do %s', (names, expected) => {
  const { calls, run } = openVideo()
  // In `right right` the second tap comes at once and is dropped, so 50 goes to 60 and no further.
  // `first left` would reach -9.8 and is held at 0. A lone `right` has no known length yet, hence
  // no upper limit.
  run(names)
  expect(calls.join()).toBe(expected)
})
