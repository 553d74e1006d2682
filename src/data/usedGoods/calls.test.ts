/*
 * Tests the marketplace calls together with their mappers. Most cases go through a test platform
 * whose service answers with stored data, or with a reply queued just before the call, and the
 * rest feed rows straight to a mapper. Defaults get as much attention as full data, since pages
 * rely on every field being there. A queued reply has to be set before the fetch that should
 * receive it.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../../tests/support/platform'
import { fetchUsedHome, fetchUsedItemDetail, fetchUsedItems } from './calls'
import { mapUsedHomeBanner } from './home'
import { mapUsedItemRecord } from './item'
import { mapPickupService } from './pickupService'

let phone: TestPlatform
// A new platform for each test keeps queued replies and recorded calls apart; the list test below
// reads `calls[0]` and counts on that.
beforeEach(() => {
  phone = createTestPlatform()
})

const picture = (name: string) => `http://kelmo.test/data/upload/common/${name}.jpg`

describe('a listing', () => {
  it('comes out of the list whole', async () => {
    // Goes beyond the default of 10, because the sofa, the car and the flat are all looked up in
    // this one page.
    const { list } = await fetchUsedItems({ limit: 50 })
    const found = (id: number) => list.find((item) => item.id === id)
    expect(found(1002)).toMatchObject({
      price: 1280,
      isFree: false,
      cover: picture('sofa-1_360'),
      highImages: [picture('sofa-1_1280'), picture('sofa-2_1280')],
      storeName: '138*****234',
      categoryName: '沙发桌椅',
      vehicle: null,
      estate: null,
    })
    expect(found(1008)?.pickupService).toMatchObject({ status: 'picking', chatAllowed: false })
    // The sale scene decides which extra part is filled: a car has `vehicle`, a flat has `estate`,
    // and the sofa has null for both.
    expect(found(1101)).toMatchObject({ saleScene: 'used_car', vehicle: { bodyType: 'suv' } })
    expect(found(1204)).toMatchObject({
      saleScene: 'real_estate',
      vehicle: null,
      estate: { tradeKind: 'sale' },
    })
  })

  it('has honest defaults', () => {
    expect(mapUsedItemRecord(null)).toMatchObject({
      id: 0,
      price: 0,
      isFree: true,
      images: [],
      saleScene: 'personal_used',
      tradeStatus: 'available',
      storeName: '',
    })
    const cover = { items_image_url: picture('sofa-1_1280') }
    // An empty `image_list` is taken at its word and gives no pictures. Only when the list is
    // absent does the cover step in, in its 360 size.
    expect(mapUsedItemRecord({ ...cover, image_list: [] }).images).toEqual([])
    expect(mapUsedItemRecord(cover).images).toEqual([picture('sofa-1_360')])
    const flat = { personal_sale_scene: 'real_estate', estate_supply_area_sqm: '约80' }
    // Text that is no number, '约80', gives NaN, while an absent area gives 0, so the two can be
    // told apart.
    expect(mapUsedItemRecord(flat).estate).toMatchObject({
      supplyAreaSqm: NaN,
      privateAreaSqm: 0,
      petAllowed: 'consult',
    })
  })

  // An enabled pickup lets buyers write unless a chat flag is present and off; null counts as off.
  // Without a pickup the answer is no, though a chat flag of '1' is enough by itself.
  it.each([
    [{ pickup_enabled: 1 }, true],
    [{ pickup_enabled: '1', chat_allowed: null }, false],
    [{ enabled: 1, chatAllowed: 0 }, false],
    [{}, false],
    [{ chat_allowed: '1' }, true],
  ])('with the pickup %o lets buyers write: %s', (pickup, allowed) => {
    expect(mapPickupService(pickup).chatAllowed).toBe(allowed)
  })
})

it('asks for the lists as its pages mean it', async () => {
  // Page 0 becomes 1 and category 0 becomes empty text, which means no category is sent; the flag
  // for completed items goes out as '1'.
  await fetchUsedItems({ page: 0, categoryId: 0, includeCompleted: true, regionText: '延吉' })
  expect(phone.service.calls[0]?.fields).toMatchObject({
    curpage: '1',
    limit: '10',
    gc_id: '',
    include_completed: '1',
    region_text: '延吉',
  })
})

describe("an item's detail", () => {
  it('knows its seller and its pictures', async () => {
    expect(await fetchUsedItemDetail({ commonId: 41002 })).toMatchObject({
      id: 1002,
      price: 1280,
      marketPrice: 3600,
      images: [picture('sofa-1_1280'), picture('sofa-2_1280')],
      seller: { name: '138*****234', uniUid: 'u-13800001234', memberId: 103, storeId: 203 },
    })
  })

  it('keeps the asked ids when the backend says nothing', async () => {
    phone.service.next({ action: 'used_home/items_detail', text: '{"code":0}' })
    // The id stays the text '77' as it was asked, not a number, and the other fields fall back to
    // defaults, such as 36.5 for `mannerTemp`.
    expect(await fetchUsedItemDetail('77')).toMatchObject({
      id: '77',
      title: '',
      images: [],
      mannerTemp: 36.5,
      seller: { badge: '', memberId: 0 },
    })
  })
})

describe('the home page', () => {
  it('has categories and banners', async () => {
    const { categories, banners, rootCategory } = await fetchUsedHome()
    expect(rootCategory).toMatchObject({ name: '闲置', hasChild: true })
    expect(categories[0]).toMatchObject({ id: 11, name: '家具' })
    expect(banners[0]).toMatchObject({ actionType: 'items', actionData: '1001' })
  })

  it('draws banners from its advertising blocks when it has none', async () => {
    // The backslash in the path has to become a slash and 'Keyword' lower case. The second entry
    // has no image and must vanish.
    const item = [{ image: 'adv\\1.jpg', type: 'Keyword', data: '沙发' }, { title: 'x' }]
    // A `banner_list` holding one empty entry counts as having none. The block without `adv_list`
    // and the null must be passed over without an error.
    const special_list = [{ adv_list: { title: '搬家', item } }, { goods: {} }, null]
    phone.service.next({ action: 'used_home/index', data: { banner_list: [{}], special_list } })
    expect((await fetchUsedHome()).banners).toMatchObject([
      {
        id: 1,
        image: 'http://kelmo.test/adv/1.jpg',
        title: '搬家',
        actionType: 'keyword',
        actionData: '沙发',
      },
    ])
  })

  it('leaves whole addresses of banners as they are', () => {
    const image = 'https://pictures.example/a.jpg?w=1&amp;h=2'
    // The position counts from 0, so 4 gives id 5 where the banner brings none; `&amp;` in the
    // address is decoded.
    expect(mapUsedHomeBanner({ data: { image } }, 4)).toMatchObject({
      id: 5,
      image: 'https://pictures.example/a.jpg?w=1&h=2',
    })
  })
})
