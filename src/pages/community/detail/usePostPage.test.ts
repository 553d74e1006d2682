/*
 * Runs the whole post page against the test service: opening, visits, covers, blocking, rating and
 * editing. Most tests queue an answer or a reply to a confirmation, open a post through `openPost`
 * and compare the page's state with what the phone has noted. The order matters, since a queued
 * answer must be there before the request it is meant for. Each test begins with a fresh platform
 * and a logged-in member.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../../tests/support/platform'
import { updateNeighborhoodLifePost } from '~/data/community/ownPosts'
import { fetchNeighborhoodSection } from '~/data/community/feed/sections'
import { isBlockedAuthor } from '~/data/safety/matching'
import { readVisitHistory, recordVisit } from '~/data/visits'
import { mapCommunityCard } from '../feed/card'
import { usePostPage } from './usePostPage'

let phone: TestPlatform
beforeEach(async () => {
  phone = createTestPlatform()
  await phone.login('sora')
})

/**
 * Query values are text, as in a real address; the page turns the id into a number.
 */
const snow = { id: '13', identity: 'local_life', postType: 'normal' }
const meeting = { id: '21', identity: 'local_group', postType: 'group' }

async function openPost(query: Record<string, string>) {
  const { state: page } = openTestPage(usePostPage, query)
  // A failed load ends the wait too, so tests of errors can use this helper.
  await vi.waitFor(() => expect(page.state.value).not.toBe('loading'))
  return page
}

it('shows a post, titles the page after it and remembers the visit', async () => {
  const page = await openPost(snow)
  const { title = '' } = page.post.value ?? {}
  expect(phone.seen).toContain(`title ${title}`)
  expect(readVisitHistory().community[0]).toMatchObject({ id: 13, title })
  await vi.waitFor(() => expect(page.comments.list.state.value).toBe('done'))
})

it('stands once in the list of visits, whether it was opened from a card or not', async () => {
  const { list } = await fetchNeighborhoodSection('life')
  recordVisit(
    'community',
    mapCommunityCard(
      list.find(({ id }) => id === 13)!,
      String,
    ),
  )
  // The card has already recorded this post. The page must describe it with the same ids, or the
  // history would hold two entries.
  await openPost(snow)
  expect(readVisitHistory().community).toHaveLength(1)
})

it('makes nothing up for a post that can’t be read, and tries again', async () => {
  // Fails a single request, so the later `page.open()` gets a normal answer.
  phone.service.next({ action: 'neighborhood_hub/life_detail', error: '系统繁忙' })
  const page = await openPost(snow)
  expect([page.post.value, page.state.value]).toEqual([undefined, 'error'])
  expect(page.images.value).toEqual([])
  // A visit is recorded only after a post has loaded, so a failure leaves no trace in the history.
  expect(readVisitHistory().community).toEqual([])
  await page.open()
  expect(page.post.value?.id).toBe(13)
})

it('shows one cover of ours where an entry has none', async () => {
  // The one image is a placeholder. It counts as no picture, which is why a default cover takes
  // its place and `hasPicture` is false.
  const article_info = {
    article_id: 13,
    article_title: '雪',
    images: ['https://a.example/no_image.png'],
  }
  phone.service.next({ action: 'neighborhood_hub/life_detail', data: { article_info } })
  const page = await openPost(snow)
  expect(page.images.value).toEqual([expect.stringContaining('/static/community/default-cover')])
  expect(page.hasPicture.value).toBe(false)
})

it('blocks nobody else at the place of a meeting, and leaves', async () => {
  const group_info = { id: 21, title: '爬山', place: '延吉 小营乡' }
  phone.service.next({ action: 'neighborhood_hub/meeting_detail', data: { group_info } })
  const page = await openPost(meeting)
  // No confirmation has been queued for this first try, and the page is expected to stay open.
  await page.block()
  expect(phone.seen).not.toContain('back')
  phone.answers.confirm.push(true)
  await page.block()
  expect(phone.seen.at(-1)).toBe('back')
  const { place } = page.post.value!
  // The place is passed as the author's name here: blocking meeting 21 must not reach meeting 22
  // merely because both are held in the same spot.
  expect(isBlockedAuthor({ id: 22, identity: 'local_group', place, authorName: place })).toBe(false)
})

it('turns away from the post of a blocked author', async () => {
  phone.answers.confirm.push(true)
  await (await openPost(snow)).block()
  // Forgets what the first visit left behind, so the comparison below covers the second opening
  // alone. No title may appear in it: a blocked author is noticed before the title is set.
  phone.seen.length = 0
  await openPost(snow)
  expect(phone.seen).toEqual(['toast 已屏蔽该作者内容', 'back'])
})

const RATE = 'member_neighborhood_hub/rate_post'

it('shows the rating that a lost answer has left, once another is refused', async () => {
  const { rating } = await openPost(snow)
  rating.chosen.value = 4.5
  // The page gets no answer to this rating, so its own score stays 0 for now.
  phone.service.next({ action: RATE, lose: true })
  await rating.submit()
  expect(rating.own.value).toBe(0)
  await rating.submit()
  // The second try brings the score to light that the first one had left with the service.
  expect(rating.own.value).toBe(4.5)
})

it('takes one rating, and none that failed', async () => {
  const { rating } = await openPost(snow)
  rating.chosen.value = 4.5
  phone.service.next({ action: RATE, error: '系统繁忙' })
  await rating.submit()
  expect(phone.seen).toContain('toast 系统繁忙')
  // A refused rating must not be shown as given.
  expect(rating.own.value).toBe(0)

  // Two submits at once and a third after them must add up to a single request.
  await Promise.all([rating.submit(), rating.submit()])
  await rating.submit()
  expect(rating.own.value).toBe(4.5)
  // One request is the refused one, the other the accepted one.
  expect(phone.service.calls.filter(({ action }) => action === RATE)).toHaveLength(2)
  // Opened anew, the page has to find the rating again without submitting anything.
  const again = await openPost(snow)
  expect(again.rating.own.value).toBe(4.5)
})

// With no ratings before, 2.5 is itself the average of one. With 12 ratings at 4.2 the sum would
// give (4.2 × 12 + 2.5) / 13, about 4.07, but both figures are expected to stay as they were.
it.each([
  [
    { rating: 0, ratingCount: 0 },
    { rating: 2.5, ratingCount: 1 },
  ],
  [
    { rating: 4.2, ratingCount: 12 },
    { rating: 4.2, ratingCount: 12 },
  ],
])('where the reply to a rating names no average, %o becomes %o', async (before, after) => {
  const article_info = {
    article_id: 13,
    rating_average: before.rating,
    rating_count: before.ratingCount,
  }
  phone.service.next({ action: 'neighborhood_hub/life_detail', data: { article_info } })
  const { rating } = await openPost(snow)
  // The reply carries the member's own score but neither an average nor a count.
  const text = JSON.stringify({ code: 0, data: { viewer_score: 2.5 } })
  phone.service.next({ action: RATE, text })
  await rating.submit()
  expect({ rating: rating.average.value, ratingCount: rating.count.value }).toEqual(after)
})

it('reads a post again after its author may have edited it', async () => {
  await phone.login('xiaomei')
  const { state: page, cover } = openTestPage(usePostPage, snow)
  // Editing is offered once the post has loaded and this login counts as its author.
  await vi.waitFor(() => expect(page.canEdit.value).toBe(true))
  page.edit()
  expect(phone.seen.at(-1)).toContain('target_id=13&target_type=life&edit=1')
  cover()
  // The post changes on the service while the page is covered, so the page still holds the old
  // title.
  await updateNeighborhoodLifePost({
    ...{ article_id: 13, title: '猫回家了', body: '谢谢大家', location: '延吉', class_id: 15 },
  })
  cover(false)
  // Uncovering the page has to trigger the new read; nothing else here asks for it.
  await vi.waitFor(() => expect(page.post.value?.title).toBe('猫回家了'))
})
