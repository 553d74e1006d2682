/*
 * Checks how favourites known to the backend and those marked on the phone are joined into lists
 * and counts. Each test begins signed in, on a new platform and with the clock standing still.
 * Marks are set through setGoodsFavoriteState, and failures are queued on the test service ahead
 * of the request they should hit. The tests at the end give rows straight to the mappers and need
 * no reply from the backend.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../../../tests/support/platform'
import { ensureApiKey } from '~/common/memberSession'
import { setGoodsFavoriteState } from '../favorites/states'
import {
  fetchCommunityLikedList,
  fetchFavoriteCounts,
  fetchFavoriteList,
  fetchFavoriteStores,
} from './calls'
import { favoriteScopeCounts } from './counts'
import { mapCommunityLikedRow, mapFavoriteGoodsRow } from './items'

let phone: TestPlatform
beforeEach(async () => {
  // Else a second sometimes ends between two favourites, and the newer one comes first.
  vi.useFakeTimers({ toFake: ['Date'] })
  phone = createTestPlatform()
  // Has saved five things: a car, a flat, two restaurants, produce and a bottle of shampoo.
  await phone.login('13800001234')
  await ensureApiKey()
})

/**
 * Keeps the order of the list, so comparing ids also checks the sorting.
 */
const idsOf = ({ list }: { list: { id: number }[] }) => list.map(({ id }) => id)
const LIST = 'member_favorites/favorites_list'

describe('the list', () => {
  it('starts with what only this phone knows, and never repeats it', async () => {
    setGoodsFavoriteState(5001, true, { title: '水壶', contentType: 'mall' })
    setGoodsFavoriteState(5002, true, { title: '毛巾', contentType: 'mall' })
    // 5003 was not marked here; it comes from the backend and has to follow the two that were.
    expect(idsOf(await fetchFavoriteList())).toEqual([5001, 5002, 5003])
    // The phone's own favourites belong to the first page alone, else scrolling on would show them
    // twice.
    expect(idsOf(await fetchFavoriteList({ page: 2 }))).toEqual([])
  })

  it('leaves older ones to the pages on which they stand', async () => {
    const query = (page: number) => ({ page, limit: 2 })
    const first = await fetchFavoriteList(query(1), 'all')
    const second = await fetchFavoriteList(query(2), 'all')
    const [later] = second.list
    // Now both the phone and the backend know this favourite. Were it treated as the phone's own,
    // it would jump from the second page to the first and push another one off.
    setGoodsFavoriteState(later?.id, true, later)
    expect(idsOf(await fetchFavoriteList(query(1), 'all'))).toEqual(idsOf(first))
  })

  it('consists of the phone’s own when the backend fails', async () => {
    const failure = { action: LIST, error: '系统繁忙' }
    phone.service.next(failure)
    // Nothing has been marked on the phone yet, so there is nothing to fall back on and the
    // backend's text reaches the caller.
    await expect(fetchFavoriteList()).rejects.toThrow('系统繁忙')

    setGoodsFavoriteState(1101, true, { title: '小车', saleScene: 'used_car' })
    phone.service.next(failure)
    // The failed request is hidden by the one car on the phone. Count and scope counts are then
    // made from that row, and no further page is promised.
    expect(await fetchFavoriteList({}, 'used')).toMatchObject({
      list: [{ id: 1101 }],
      count: 1,
      hasmore: false,
      scopeCounts: { used: 1, mall: 0 },
    })
    // Enough failures for both requests below. The first asks for a list to which the used car
    // does not belong; the second asks for the car's own scope, but for page 2, where the phone
    // adds nothing.
    phone.service.next({ ...failure, times: 2 })
    await expect(fetchFavoriteList()).rejects.toThrow()
    await expect(fetchFavoriteList({ page: 2 }, 'used')).rejects.toThrow()
  })

  it('keeps to the kind that was asked for', async () => {
    const { list } = await fetchFavoriteList({ subtype: 'restaurant' }, 'used')
    // The screen's 'restaurant' has to be sent as 'pension', the name under which the rows also
    // come back.
    expect(phone.service.calls.at(-1)?.fields).toMatchObject({ subtype: 'pension' })
    expect(list.map(({ favoriteSubtype }) => favoriteSubtype)).toEqual(['pension', 'pension'])
  })
})

describe('the counts', () => {
  it('agree with the lists, with or without an action of their own', async () => {
    const counts = await fetchFavoriteCounts()
    expect(counts).toMatchObject({ mall: 1, used: 5, usedSubtypes: { pension: 2, used_car: 1 } })
    // The 6 is the 1 of the mall and the 5 used ones.
    expect(counts.all).toBe(6 + counts.community)

    // Both counting actions fail for the next call, which has to reach the same numbers by another
    // way.
    phone.service.next({ action: 'member_favorites/favorites_counts', error: '未知操作' })
    phone.service.next({ action: 'member_neighborhood_hub/liked_count', error: '未知操作' })
    expect(await fetchFavoriteCounts()).toMatchObject({
      all: counts.all,
      mall: 1,
      used: 5,
      community: counts.community,
    })
  })

  // The larger number wins scope by scope: mall is 3 as sent against 2 rows, used is 1 against
  // none, so all is 4. With nothing sent, the 2 rows decide. The same goes for subtypes, where 2
  // used cars as sent beat the single row.
  it('take whichever is more, of the backend and of the rows', () => {
    const goods = { channel: 'mall' }
    const car = { channel: 'used', favoriteSubtype: 'used_car' }
    const sent = { scope_counts: { mall: 3, used: 1 }, subtype_counts: { used_car: 2 } }
    expect(favoriteScopeCounts(sent, [goods, goods])).toMatchObject({ all: 4, mall: 3, used: 1 })
    expect(favoriteScopeCounts({}, [goods, goods])).toMatchObject({ all: 2, mall: 2, used: 0 })
    expect(favoriteScopeCounts(sent, [car]).usedSubtypes.used_car).toBe(2)
  })
})

it('lists stores and posts', async () => {
  expect((await fetchFavoriteStores()).list).toMatchObject([
    { storeId: 202, storeName: '하늘상점' },
  ])
  // The limit is meant to fit all liked posts on one page; with more of them than that, the length
  // would fall short of the count.
  const { list, count } = await fetchCommunityLikedList({ limit: 50 })
  expect(list).toHaveLength(count)
})

it('reads sparse rows', () => {
  // Without an id of its own the favourite takes that of the goods, and without a sale scene it
  // counts as mall goods.
  expect(mapFavoriteGoodsRow({ items_id: 3, store_name: '13800001234' })).toMatchObject({
    favoriteId: 3,
    channel: 'mall',
    favoriteSubtype: '',
  })
  // Only the first of the pictures parted by commas is used, with the site's address put before
  // its path. The place stands in for a store name.
  const theme = { source_type: 'theme', post_id: 4, images: '/a.jpg,/b.jpg', place: '延吉' }
  expect(mapCommunityLikedRow(theme)).toMatchObject({
    id: 4,
    targetType: 'post',
    identity: 'community_article',
    postType: 'normal',
    image: 'http://kelmo.test/a.jpg',
    storeName: '延吉',
  })
  expect(mapCommunityLikedRow({ item_type: 'meeting' }).postType).toBe('group')
})

it('shows what members wrote whole, and places in the language of the screen', () => {
  // The bar is part of what the member typed, not a border between two languages. Cutting there
  // would lose '128G' or the flat number.
  const row = { items_name: 'iPhone 13|128G', personal_region_text: '延吉 3栋|201' }
  const shop = { items_name: '果茶|과일차' }
  const meeting = { source_type: 'meeting', id: 4, place: '延吉 公园区' }
  // Has to come before the mapping, since the mappers pick the language while they run.
  phone.setLocale('ko')
  expect(mapFavoriteGoodsRow({ ...row, personal_sale_scene: 'personal_used' })).toMatchObject({
    title: row.items_name,
    regionText: row.personal_region_text,
  })
  expect(mapFavoriteGoodsRow(shop).title).toBe('과일차')
  // The row's place has no Korean half after a bar, so this text has to come from translating the
  // Chinese one.
  const place = '연길 공원구'
  expect(mapCommunityLikedRow(meeting)).toMatchObject({ typeLabel: place, storeName: place })
})
