/*
 * Tests how the item page's controls treat repeated taps, and how its heart follows the backend.
 * The tap cases call `runControlAction` on a fake clock and count the runs. The favourite tests
 * open a page on a simulated platform, toggle the heart and check both its state and what the
 * phone has shown.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../../../tests/support/platform'
import { ensureApiKey } from '~/common/v1Api'
import { useItemDetail } from '../item/useItemDetail'
import { useControlActions, type ControlAction } from './useControlActions'
import { useItemFavorite } from './useItemFavorite'

// The tap cases replace the clock; the later tests wait with `vi.waitFor` and are meant to run in
// real time.
afterEach(() => void vi.useRealTimers())

/**
 * The time is counted from the start of the case, not from the tap before.
 */
type Tap = [ms: number, action: ControlAction, source: 'touch' | 'click']

// A click after a touch of the same action is dropped up to 7999 ms and runs at 8000. A second
// touch has shorter limits that depend on the action: `like` is dropped at 300 ms and runs at 400,
// `buy` is dropped at 800 and runs at 900. The last case shows that one action doesn't hold up
// another.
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
  // All three actions share one mock, so the count covers every run in the case.
  const run = vi.fn()
  const { runControlAction } = useControlActions(() => undefined, {
    member: run,
    like: run,
    buy: run,
  })
  for (const [ms, action, source] of taps) {
    // Sets the clock anew for each tap: a tap at 90 ms happens at 100,090.
    vi.useFakeTimers({ now: 100_000 + ms })
    runControlAction(action, source)
  }
  expect(run).toHaveBeenCalledTimes(runs)
})

let phone: TestPlatform
// Although it stands below the tap cases, this hook runs before them too, as hooks at the top
// level hold for the whole file.
beforeEach(() => {
  phone = createTestPlatform()
})

async function openItem(id: number) {
  // Both composables are called inside one page, since they rely on its hooks.
  const { page, state } = openTestPage(
    () => {
      const detail = useItemDetail()
      return { detail, ...useItemFavorite(detail) }
    },
    { id: String(id) },
  )
  const { detail, toggleGoodsFavorite } = state
  // This waits for the recommendations, not for the stored favourite, so a test that needs the
  // latter has to wait for it as well.
  await vi.waitFor(() => expect(detail.recommendList.value.length).toBeGreaterThan(0))
  return { page, toggle: toggleGoodsFavorite, isLiked: () => detail.detailItem.value?.isLiked }
}

test('a heart lights up after the backend has taken it, and is there the next time', async () => {
  await phone.login('sora')
  await ensureApiKey()
  const { page, toggle, isLiked } = await openItem(1002)
  const toggled = toggle()
  // The request is still under way here, and the heart must not light up early.
  expect(isLiked()).toBe(false)
  await toggled
  expect(isLiked()).toBe(true)
  expect(phone.seen.at(-1)).toBe('toast 已收藏商品')

  const again = await openItem(1002)
  await vi.waitFor(() => expect(again.isLiked()).toBe(true))
  await again.toggle()
  expect(phone.seen.at(-1)).toBe('toast 已取消商品收藏')

  // The first page doesn't notice what the second one did until it is shown again; its show hook
  // then looks the state up anew.
  expect(isLiked()).toBe(true)
  page.run('show')
  await vi.waitFor(() => expect(isLiked()).toBe(false))
})

test.each([
  { id: 1003, locale: 'zh-Hans', error: '已收藏', likes: true, says: '' },
  { id: 1004, locale: 'ko', error: '이미 찜한 상품입니다', likes: true, says: '' },
  { id: 1005, locale: 'zh-Hans', error: '系统繁忙', likes: false, says: 'toast 系统繁忙' },
] as const)('a refusal "$error" in $locale: $likes', async ({ id, locale, error, likes, says }) => {
  phone.setLocale(locale)
  await phone.login('sora')
  await ensureApiKey()
  const { toggle, isLiked } = await openItem(id)
  // Queued after the page has opened, so that the refusal meets the toggle.
  phone.service.next({ action: 'member_favorites/favorites_add', error })
  phone.service.next({ action: 'member_favorites/favorites_check', drop: true })
  await toggle()
  expect(isLiked()).toBe(likes)
  // Everything that the phone has shown is joined, so an empty text means that there was no toast
  // at all: "already a favourite" counts as success.
  expect(phone.seen.join()).toBe(says)
})

test('a guest logs in first', async () => {
  const { toggle, isLiked } = await openItem(1007)
  await toggle()
  expect(isLiked()).toBe(false)
  // The login page gets the address to come back to, encoded as a single parameter.
  expect(phone.seen.at(-1)).toMatch(/^open \/pages\/account\/login\?returnUrl=%2Fpages%2Fhome/)
})
