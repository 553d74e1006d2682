/*
 * Checks how goods are narrowed down, paged and found again, partly on plain functions and partly
 * on whole pages. The page tests create a test platform first, because the pages and the banner
 * speak to it. What the phone then shows or opens is read from its `seen` list, while
 * `service.next` decides how coming requests fail.
 */
import { expect, test, vi } from 'vitest'
import type { GoodsCategory } from '~/data/shop/catalogue/calls'
import type { MallGoodsCard } from '~/data/shop/catalogue/card'
import { goodsKey, pageOfGoods } from '~/components/goods/goodsList'
import { createTestPlatform, openTestPage } from '../../../tests/support/platform'
import { placeInTree } from './channel/useChannel'
import { openBanner } from './openBanner'
import { useShopSearch } from './search/useShopSearch'
import { filterCategoryProducts, useShop } from './useShop'

const goods = (levels: Partial<MallGoodsCard>, id = 1) =>
  ({ id, gcId: 0, gcId1: 0, gcId2: 0, gcId3: 0, ...levels }) as MallGoodsCard

test.each([
  ['their own category', [goods({ gcId2: 5 }), goods({ gcId2: 6 })], 1],
  ['other categories alone', [goods({ gcId2: 6 })], 0],
  ['none that they tell', [goods({}), goods({})], 2],
])('goods of %s are narrowed down to category 5', (_name, list, count) => {
  expect(filterCategoryProducts(list, 5)).toHaveLength(count)
})

test('variants of one article share a card, and ten rows promise a next page all the same', () => {
  // Ids run from 0 to 9, and `Math.max(1, id)` gives rows 0 and 1 the same `commonId`: ten rows,
  // nine keys.
  const rows = Array.from({ length: 10 }, (_none, id) => goods({ commonId: Math.max(1, id) }, id))
  expect(new Set(rows.map(goodsKey)).size).toBe(9)
  expect(pageOfGoods({ products: rows, pageTotal: 0, hasmore: true }, 1).hasmore).toBe(true)
  // A known total outweighs `hasmore`: page 2 of 2 is the last. With a total of 0, as above,
  // `hasmore` decides.
  expect(pageOfGoods({ products: rows, pageTotal: 2, hasmore: true }, 2).hasmore).toBe(false)
})

test('the shop keeps what it has found when a refresh fails', async () => {
  const phone = createTestPlatform()
  const { state: shop } = openTestPage(useShop)
  const shown = () => shop.feed.current.value.items.length
  await vi.waitFor(() => expect(shown()).toBeGreaterThan(5))
  const before = shown()
  // Five drops for each action, so that asking again within the same refresh fails too.
  for (const action of ['/', 'index/index', 'items/items_list']) {
    phone.service.next({ action, drop: true, times: 5 })
  }
  await shop.refresh()
  expect(phone.seen.at(-1)).toMatch(/^toast/)
  expect(shown()).toBe(before)
})

const category = (id: number, ...children: GoodsCategory[]) => ({ id, children }) as GoodsCategory
const tree = [category(1, category(11, category(111)), category(12)), category(2)]
// 111 has no place among the children of a root, so its parent 11 is the `second`. A root stands
// for itself, and an unknown id gives zeros.
test.each([
  [111, { root: 1, second: 11, category: 111 }],
  [2, { root: 2, second: 2, category: 2 }],
  [99, { root: 0, second: 0, category: 0 }],
])('category %i stands in the tree at %o', (id, place) => {
  expect(placeInTree(tree, id)).toEqual(place)
})

test.each([
  ['items', '12', 'open /pages/mall/detail?id=12'],
  ['items', 'abc', undefined],
  ['keyword', '外套', `open /pages/mall/search/search?keyword=${encodeURIComponent('外套')}`],
  ['url', 'javascript:alert(1)', 'link http://kelmo.test/javascript:alert(1)'],
] as const)('a banner for %s "%s" leads to %s', async (actionType, actionData, where) => {
  const { seen } = createTestPlatform()
  await openBanner({ actionType, actionData } as never)
  expect(seen[0]).toEqual(where)
})

test('a word that was searched for stands first, and what a banner brought stays out', async () => {
  createTestPlatform()
  const query = { keyword: encodeURIComponent('毛巾') }
  const { state: search } = openTestPage(useShopSearch, query)
  await vi.waitFor(() => expect(search.goods?.length).toBeGreaterThan(0))
  expect(search.recent).toEqual([])
  // The third word is the first one again with spaces around it: it is trimmed and moves to the
  // front without a second entry.
  for (const word of ['帽子', '毛巾', ' 帽子 ']) await search.submitKeyword(word)
  expect(search.recent).toEqual(['帽子', '毛巾'])
})
