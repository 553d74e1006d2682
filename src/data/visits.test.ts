/*
 * Checks how loose records become visit entries, how those are stored per viewer and read back,
 * and how the address of an item page is built. A new test platform stands in before each test;
 * the tests then read the store and the opened pages from it.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../tests/support/platform'
import { fetchUsedItems } from './usedGoods/calls'
import {
  buildVisitEntry,
  openUsedItemDetail,
  readVisitHistory,
  recordVisit,
  usedItemDetailUrl,
} from './visits'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

const thing = (id: number) => ({ id, title: `第${id}件` })

describe('the history', () => {
  it('keeps the last ten, the newest first, each thing once', () => {
    // The eleventh visit pushes out thing 1, leaving 11 down to 2. Visiting 5 again has the same
    // key, so the old entry is taken out before the new one goes in front: still ten, and nothing
    // else drops off.
    for (let id = 1; id <= 11; id++) recordVisit('used', thing(id))
    recordVisit('used', { ...thing(5), title: '新标题' })
    const { used, mall } = readVisitHistory()
    expect(used.map(({ id }) => id)).toEqual([5, 11, 10, 9, 8, 7, 6, 4, 3, 2])
    expect(used[0]?.title).toBe('新标题')
    expect(mall).toEqual([])
  })

  it('belongs to one member', async () => {
    recordVisit('mall', thing(1))
    await phone.login('xiaomei')
    // The store key is built from the current viewer at each call, so after the login the guest's
    // visit is no longer looked up.
    expect(readVisitHistory().mall).toEqual([])
    recordVisit('mall', thing(2))
    expect(phone.stored.keys()).toContain('quilmar_visit_history_u-xiaomei')
  })

  it('reads what is left of a broken store, and mends it', () => {
    phone.platform.store.set('quilmar_visit_history_guest', {
      used: [null, 3, { id: 7, title: '沙发', viewedAt: 5 }],
      mall: 'x',
    })
    // null and 3 yield no entry, and a list that is no array reads as empty. viewedAt stays 5 as
    // stored, though building an entry sets the current time.
    expect(readVisitHistory()).toMatchObject({ used: [{ id: 7, viewedAt: 5 }], mall: [] })
    // An id alone is not enough: without a title or a picture nothing is recorded.
    expect(recordVisit('community', { id: 1 })).toBeUndefined()
    recordVisit('mall', { goods_id: '9', goodsImage: ['a.jpg', 'b.jpg'], goodsPrice: '12.00' })
    expect(readVisitHistory().mall).toMatchObject([
      { id: 9, title: '-', cover: 'a.jpg', price: '12.00', route: '/pages/mall/detail?id=9' },
    ])
  })
})

// The key is the channel, then id or else cafeId, then commonId or else cafeId or else nothing. So
// cafeId 7 alone gives community:7:7, and id 3 alone gives community:3: with an empty end.
it.each([
  [{ id: 5, commonId: 9 }, 'used', 'used:5:9', '/pages/home/detail/detail?id=5&common_id=9'],
  [
    { cafeId: 7, identity: 'community_cafe' },
    'community',
    'community:7:7',
    '/pages/community/group/main?id=7&cafeId=7&postType=cafe&identity=community_cafe',
  ],
  [
    { id: 3, type: 'group' },
    'community',
    'community:3:',
    '/pages/community/group/main?id=3&identity=local_group&postType=group',
  ],
  [
    { id: 3, identity: 'a&b' },
    'community',
    'community:3:',
    '/pages/community/detail/detail?id=3&videoId=3&cafeId=0&postType=normal&identity=a%26b',
  ],
] as const)('finds the way back to %o', (record, channel, key, route) => {
  expect(buildVisitEntry(channel, { ...record, title: 'x' })).toMatchObject({ key, route })
})

// A scene of the record's own comes first, then the one in raw, and feedType last. In the last row
// saleScene is filled, so feedType is not asked, and 'pension' adds no sale_scene.
it.each([
  [42, 'id=42'],
  ['x', 'id=0'],
  [{ id: 42, commonId: 3, feedType: 'realEstate' }, 'id=42&common_id=3&sale_scene=real_estate'],
  [{ items_id: '8', raw: { personal_sale_scene: 'used-car' } }, 'id=8&sale_scene=used_car'],
  [{ id: 8, saleScene: 'pension', feedType: 'used' }, 'id=8'],
])('opens the item page for %o', (item, query) => {
  expect(usedItemDetailUrl(item)).toBe(`/pages/home/detail/detail?${query}`)
})

it('remembers an opened card, but no bare id', async () => {
  const [item] = (await fetchUsedItems({ saleScene: 'used_car', limit: 1 })).list
  await openUsedItemDetail(item)
  // A bare id has no title or picture to show in the history, so the page opens but only the card
  // is remembered.
  await openUsedItemDetail(1001)
  expect(phone.seen).toEqual([
    `open /pages/home/detail/detail?id=${item?.id}&common_id=${item?.commonId}&sale_scene=used_car`,
    'open /pages/home/detail/detail?id=1001',
  ])
  expect(readVisitHistory().used).toMatchObject([
    { title: item?.title, cover: item?.images[0], price: item?.price, meta: item?.regionText },
  ])
})
