/*
 * Plays the heart of a lesson page against slow answers, with detail and heart set up in one page.
 * The detail comes 50 ms late and says `favorite: false`, so a heart that turns true has it from
 * the favourites check. A second check, late as well, then claims that 4002 is still a favourite
 * while a tap takes it away.
 */
import { expect, test, vi } from 'vitest'
import { createTestPlatform, openTestPage } from '../../../tests/support/platform'
import { ensureApiKey } from '~/common/memberSession'
import { fetchLessonDetail } from '~/data/lessons/calls'
import { lessonFavorites } from '../favorite/favorites'
import { useListingDetail } from './useListingDetail'
import { useListingHeart } from './useListingHeart'

test('a favourite keeps its heart when the page comes late, and a tap counts more than a late answer', async () => {
  const { service, login } = createTestPlatform()
  await login('wangshifu')
  await ensureApiKey()
  const checks = () =>
    service.calls.filter(({ action }) => action === 'member_lesson/favorite_check').length

  service.next({ action: 'member_lesson/detail', delay: 50 })
  const { state, page } = openTestPage(
    () => {
      const { id, detail } = useListingDetail('post_id', async (postId) => ({
        ...(await fetchLessonDetail(postId)),
        // Not every backend tells it here.
        favorite: false,
      }))
      const options = { id: () => id.value, pageUrl: () => '', favorites: lessonFavorites }
      return { detail, heart: useListingHeart(detail, options) }
    },
    { post_id: '4002' },
  )
  await vi.waitFor(() => expect(state.detail.value).toBeDefined())
  await vi.waitFor(() => expect(state.heart.isLiked.value).toBe(true))
  expect(checks()).toBe(1)

  service.next({
    action: 'member_lesson/favorite_check',
    delay: 50,
    data: { favorite_ids: [4002] },
  })
  page.run('show')
  await state.heart.toggle()
  // Waits longer than the 50 ms of the late check, so that its answer has had time to undo the
  // tap; the heart must still be off.
  await new Promise((done) => setTimeout(done, 80))
  expect([checks(), state.heart.isLiked.value]).toEqual([2, false])
})
