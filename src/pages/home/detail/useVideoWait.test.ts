/*
 * Plays through the wait for a converted video with fake timers, counting the requests for the
 * item as the page is hidden, shown and finally satisfied. The expected counts follow from the
 * delays in useVideoWait.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../../tests/support/platform'
import { itemSlides } from './itemSlides'
import { useItemDetail } from './useItemDetail'
import { useVideoWait } from './useVideoWait'

let phone: TestPlatform
beforeEach(() => {
  vi.useFakeTimers()
  phone = createTestPlatform()
})
afterEach(() => vi.useRealTimers())

const asked = () =>
  phone.service.calls.filter(({ action }) => action === 'used_home/items_detail').length

test('a video that is still being converted is asked for until it can be played', async () => {
  const onReady = vi.fn()
  const { page, state } = openTestPage(
    () => {
      const detail = useItemDetail()
      useVideoWait(detail, onReady)
      return detail
    },
    { id: '1009' },
  )
  const kinds = () => itemSlides(state.detailItem.value!).map(({ type }) => type)
  await vi.advanceTimersByTimeAsync(1400)
  expect([asked(), ...kinds()]).toEqual([1, 'image', 'image'])

  // Nobody looks.
  page.run('hide')
  // Hiding has cleared the timer, so a whole minute adds no request.
  await vi.advanceTimersByTimeAsync(60_000)
  expect(asked()).toBe(1)

  state.patchItem(1009, { isLiked: true })
  phone.service.next({ action: 'used_home/items_detail', drop: true })
  page.run('show')
  // The request at 1200 ms is dropped, and the next follows 4000 ms later, at 5200. This stops at
  // 5100, just before it.
  await vi.advanceTimersByTimeAsync(1200 + 3900)
  expect(asked()).toBe(2)
  // The third request at 5200 still finds no video; the fourth, 2500 ms later, does.
  await vi.advanceTimersByTimeAsync(100 + 2500)
  expect([asked(), ...kinds()]).toEqual([4, 'video', 'image', 'image'])
  // The like was set on the page only, and the fresh answers must not undo it.
  expect(state.detailItem.value?.isLiked).toBe(true)
  expect(onReady).toHaveBeenCalledOnce()

  await vi.advanceTimersByTimeAsync(60_000)
  expect(asked()).toBe(4)
})
