import { beforeEach, expect, it } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../../../tests/support/platform'
import { fetchGoodsList, fetchMallHome, mapMallHome } from './calls'
import { mapMallGoodsCard } from './card'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

it("shows the shop's home, with the member's favourites", async () => {
  await phone.login('13800001234')
  const home = await fetchMallHome({ limit: 50 })
  expect(home.banners[1]).toMatchObject({ actionType: 'items', actionData: '5007' })
  expect(home.categories[0]).toMatchObject({ id: 1, name: '居家' })
  expect(home.products.filter(({ liked }) => liked).map(({ id }) => id)).toEqual([5003])
})

it('makes a home of categories and goods where the backend has none', async () => {
  phone.service.next({ action: 'index/index', times: 2, error: '系统繁忙' })
  const home = await fetchMallHome({ limit: 2 })
  expect(home).toMatchObject({ banners: [], total: 2, hasmore: true })
  expect(home.categories[0]).toMatchObject({ id: 1, name: '居家', image: '' })

  phone.service.next({ action: 'index/index', times: 2, error: '系统繁忙' })
  phone.service.next({ action: 'items/items_list', error: '没有商品' })
  await expect(fetchMallHome()).rejects.toMatchObject({ message: '没有商品' })
})

it('fills what a home leaves out', async () => {
  const data = { category_list: [], items_list: [] }
  phone.service.next({ action: 'index/index', text: JSON.stringify({ code: 0, data }) })
  phone.service.next({ action: 'items_class/tree', error: '系统繁忙' })
  const home = await fetchMallHome({ limit: 3 })
  expect([home.banners, home.categories, home.products.length]).toEqual([[], [], 3])
  // The goods go on where their list does.
  expect(home.hasmore).toBe(true)
})

it('borrows banners from the special blocks, and takes lists beside the data first', () => {
  const blocks = {
    a: { title: '新品', item: [{ image: '/1.jpg', type: 'goods', data: 7 }, { image: '' }] },
    b: {
      square_image: '/2.jpg',
      square_type: 'Search',
      square_data: '毛巾',
      rectangle1_image: '/3',
    },
    c: 'text',
  }
  const raw = { special_list: [blocks], list: [{ items_id: 9 }], total: 40 }
  const reply = { data: { items_list: [{ items_id: 1 }], banner_list: [] }, raw }
  const home = mapMallHome({ ...reply, hasmore: 1, pageTotal: '4' })
  expect(home.products.map(({ id }) => id)).toEqual([9])
  expect(home).toMatchObject({ total: 40, hasmore: true, pageTotal: 4 })
  expect(home.banners).toMatchObject([
    { title: '新品', actionType: 'items', actionData: '7' },
    { image: 'http://kelmo.test/2.jpg', actionType: 'keyword', actionData: '毛巾' },
    { actionType: '', actionData: '' },
  ])
})

it('sorts and filters the list', async () => {
  const { products } = await fetchGoodsList({ storeId: 202, keyword: '饼干' })
  expect(products).toMatchObject([{ id: 5009, gcId1: 3, price: 42 }])
})

it('gives sparse cards honest defaults', () => {
  const card = mapMallGoodsCard({ items_price: '¥1,280.00', store_name: '小店', group_flag: '1' })
  expect(card).toMatchObject({
    id: 0,
    brand: '小店',
    price: 1280,
    marketPrice: 1280,
    badge: '拼团',
    coupon: '',
    liked: false,
  })
})
