/*
 * Checks that a heart shows at once, reaches the other open pages and is taken back after a
 * failure, and how a remembered heart holds against replies passed through `likesAsked`. Each test
 * begins logged in, and its pages show the same target, so they follow each other through events.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../tests/support/platform'
import { clearAllSessions } from '~/common/memberSession'
import { likesAsked } from '~/data/community/likes'
import { useTargetLike } from './useLikes'

let phone: TestPlatform
beforeEach(async () => {
  phone = createTestPlatform()
  await phone.login('xiaomei')
})

const snow = { targetType: 'life', targetId: 13 }
const open = () => openTestPage(() => useTargetLike(() => snow)).state
const TOGGLE = 'member_neighborhood_hub/toggle_like'

it('shows a heart at once, on every open page, and takes it back after a failure', async () => {
  const [one, other] = [open(), open()]
  one.told({ liked: false, likeCount: 4 })
  expect(other.state.value.likeCount).toBe(4)
  // This reply names no count, so the reckoned 4 + 1 has to stand.
  phone.service.next({ action: TOGGLE, text: JSON.stringify({ code: 0, data: {} }) })
  // Not awaited yet: the heart must already show while the request is on its way.
  const tap = one.toggle()
  expect(one.state.value).toEqual({ liked: true, likeCount: 5 })
  expect(one.isBusy()).toBe(true)
  await tap
  expect(other.state.value).toEqual({ liked: true, likeCount: 5 })

  phone.service.next({ action: TOGGLE, drop: true, times: 9 })
  // Taking the heart back would make it 4; the failure restores the state from before the tap.
  await one.toggle()
  expect(one.state.value).toEqual({ liked: true, likeCount: 5 })
  expect(phone.seen).toHaveLength(1)
})

it('lets later replies win, but keeps the heart until one knows the member', async () => {
  const told = { liked: false, likeCount: 0 }
  // Marks a request made before the tap. Its reply comes later but is older than the heart, so it
  // may change neither heart nor count.
  const early = likesAsked()
  // A request of the same millisecond would count as the later one.
  vi.setSystemTime(Date.now() + 1)
  const page = open()
  await page.toggle()
  const { likeCount } = page.state.value
  expect(early(snow, told)).toEqual({ liked: true, likeCount })
  expect(likesAsked(false)(snow, told)).toEqual({ liked: true, likeCount: 0 })
  // The order matters: once a reply that knows the member has settled the heart, the same
  // anonymous reply that kept it one line above is believed in full.
  expect(likesAsked(true)(snow, told)).toEqual(told)
  expect(likesAsked(false)(snow, told)).toEqual(told)
  vi.useRealTimers()
})

it('believes the next reply after a heart that was given while the clock ran fast', async () => {
  // The heart is given with a clock one day ahead. Compared by time alone, replies under the right
  // clock would count as older for a whole day.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 86_400_000 })
  await open().toggle()
  vi.useRealTimers()
  expect(likesAsked(false)(snow, { liked: false, likeCount: 9 })).toEqual({
    liked: true,
    likeCount: 9,
  })
})

it('shows nobody the hearts of another member', async () => {
  await open().toggle()
  const none = { liked: false, likeCount: 3 }
  // Neither the guest nor the next member may inherit the remembered heart.
  clearAllSessions()
  expect(open().state.value.liked).toBe(false)
  expect(likesAsked()(snow, none)).toEqual(none)
  await phone.login('haneul')
  expect(likesAsked()(snow, none)).toEqual(none)
})

it('tells a guest why nothing happens, and stays', async () => {
  clearAllSessions()
  await open().toggle()
  expect(phone.seen).toEqual(['toast 请先登录后点赞'])
})
