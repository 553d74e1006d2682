/*
 * Exercises reviews and consults through the exports of './goods', with buildReviewStats imported
 * from its own module. Some tests send requests that the test platform answers, others hand raw
 * rows straight to the mappers. A new platform is built before each test, and the consult round
 * trip logs a member in on it before writing.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../../tests/support/platform'
import {
  addGoodsConsult,
  deleteGoodsConsult,
  editGoodsConsult,
  fetchGoodsConsults,
  fetchGoodsReviews,
  mapGoodsConsult,
  mapGoodsReview,
} from './goods'
import { buildReviewStats } from './goods/reviews'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

describe('reviews', () => {
  it('come with their pictures and counts', async () => {
    const { reviews, count, stats } = await fetchGoodsReviews(1002)
    expect(reviews[0]).toMatchObject({ user: '王师傅', score: 5, media: [{ file_type: 'image' }] })
    expect(reviews[0]?.images).toEqual([expect.stringMatching(/^http.*living-room-2_1280\.jpg$/)])
    expect([count, stats]).toEqual([3, { all: 3, good: 2, normal: 1, bad: 0 }])
    // The filter has spaces and a capital on purpose. It must still give 0, in line with bad: 0
    // above, and not the 3 of the unfiltered call.
    expect(await fetchGoodsReviews(1002, ' Bad ')).toMatchObject({ reviews: [], count: 0 })
  })

  // Good 2 and normal 3 come from the six scores, while the 7 that was sent for bad wins over
  // counting. The parts therefore need not add up to `all`: 2 + 3 + 7 is 12, against 6 rows.
  it('are counted by score where the backend sends no counts', () => {
    const reviews = [5, 4, 3, 2, 1, 0].map((score) => mapGoodsReview({ geval_scores: score }))
    expect(buildReviewStats(null, { bad: 7 }, reviews)).toEqual({
      all: 6,
      good: 2,
      normal: 3,
      bad: 7,
    })
  })

  it('have honest defaults, and no open phone numbers', () => {
    expect(mapGoodsReview(null)).toMatchObject({
      id: '0-0',
      user: '匿名用户',
      score: 0,
      images: [],
    })
    // Of the eleven digits the first and last three stay. The empty path yields no media, and "?1"
    // after .mp4 must not hide that it is a video.
    const row = { geval_frommembername: '13800001234', geval_image_360: ['/a.jpg', '', '/b.mp4?1'] }
    const { user, media } = mapGoodsReview(row)
    expect(user).toBe('138*****234')
    expect(media.map(({ file_type }) => file_type)).toEqual(['image', 'video'])
  })
})

describe('consults', () => {
  it('are written, changed and removed by their own writer', async () => {
    const itemsId = 1002
    const before = await fetchGoodsConsults(itemsId)
    await phone.login('sora')
    await addGoodsConsult({ itemsId, content: '还在吗？' })
    const { list, count } = await fetchGoodsConsults(itemsId)
    expect(count).toBe(before.count + 1)
    expect(list[0]).toMatchObject({ user: '소라', content: '还在吗？', canEdit: true })
    expect(list[1]).toMatchObject({ canEdit: false, viewerIsOwner: false })

    const ids = { itemsId, consultId: list[0]?.id ?? 0 }
    const { consult } = await editGoodsConsult({ ...ids, content: '可以今天取吗？' })
    expect(consult).toMatchObject({ id: ids.consultId, content: '可以今天取吗？' })
    const { consultId } = ids
    expect(await deleteGoodsConsult(ids)).toMatchObject({ consultId, count: before.count })
  })

  it('take the first flag that was set, and the day on this phone', () => {
    // Half past midnight in local time: east of Greenwich the UTC day is still 8 March, so a date
    // taken from UTC would fail there.
    const asked = new Date(2026, 2, 9, 0, 30)
    expect(
      mapGoodsConsult({ can_edit: '0', is_owner: 1, consult_addtime: asked.getTime() / 1000 }),
    ).toMatchObject({ canEdit: false, canDelete: true, viewerIsOwner: true, date: '2026-03-09' })
    expect(mapGoodsConsult(null)).toMatchObject({ id: 0, user: '匿名用户', date: '' })
  })
})
