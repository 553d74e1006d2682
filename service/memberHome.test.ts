/*
 * Checks how a member's home is found and how reviews of a member are kept, through the public
 * profile and the action that saves a review.
 */
import { expect, test } from 'vitest'
import { createCaller } from '../tests/support/service'

test('a home is found by each of its names, and a store id never leads to another member', async () => {
  const { guest } = createCaller()
  // Store id 106 belongs to member 105, while 106 is also a member's own id, so mixing up the two
  // would fail here.
  for (const [asked, id] of [
    [{ member_id: 106, store_id: 206 }, 106],
    [{ member_id: '', store_id: 106 }, 105],
    [{ member_name: '13800001234' }, 103],
  ] as const) {
    expect(await guest('member_home/profile', asked)).toMatchObject({
      data: { profile: { member_id: id, is_owner: 0 } },
    })
  }
  const empty = await guest('member_home/profile', { member_id: 106 })
  expect(empty.data).toMatchObject({ tabs: [], reviews: { list: [], rating_average: 0 } })
})

test('a member has one opinion of another, and none of themselves', async () => {
  const { as, guest } = createCaller()
  const sora = await as('sora')
  const save = (rating: number, target = 104) =>
    sora('member_home/review_save', { target_member_id: target, rating, content: '좋아요' })
  // The second save must change the first review: same id, a count of 1, and an average of 4 where
  // two reviews would give 3.
  const first = await save(2)
  const second = await save(4)
  expect(second.data).toMatchObject({
    review: { review_id: (first.data.review as { review_id: number }).review_id },
    summary: { rating_average: 4, rating_count: 1 },
  })
  expect(await guest('member_home/profile', { member_id: 104 })).toMatchObject({
    data: { reviews: { list: [{ rating: 4 }], rating_count: 1 } },
  })
  // 106 is the reviewer's own id.
  expect(await save(5, 106)).toMatchObject({ code: 1 })
})
