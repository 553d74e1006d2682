/*
 * Runs `useGoods` and `useGoodsActions` together on a test page, as the detail page would, against
 * a simulated platform. Every test starts with a fresh platform and a logged-in member. `open`
 * returns only once the goods are there, so the tests can act at once. What the member would
 * notice, such as toasts and opened pages, is read from `phone.seen`, where the newest entry is
 * last.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../../tests/support/platform'
import { ensureApiKey } from '~/common/memberSession'
import { readVisitHistory } from '~/data/visits'
import { countText, shownTags } from './texts'
import { useGoods } from './useGoods'
import { useGoodsActions } from './useGoodsActions'

let phone: TestPlatform
beforeEach(async () => {
  phone = createTestPlatform()
  await phone.login()
  await ensureApiKey()
})

async function open(query: Record<string, string> = { id: '5015' }) {
  const { state, page } = openTestPage(() => {
    const goods = useGoods()
    return { ...goods, ...useGoodsActions(goods) }
  }, query)
  // The goods arrive asynchronously after the page has loaded, and the actions need them.
  await vi.waitFor(() => expect(state.goods.value).toBeDefined())
  return { ...state, page }
}

it('opens under both names of its id, and remembers the visit', async () => {
  // Opened by `items_id`, yet the visit and the shared card carry `id`: both build their route
  // anew from the loaded goods.
  const { goods, page } = await open({ items_id: '5015' })
  expect(goods.value?.title).toBe('延边大米 5 公斤')
  expect(readVisitHistory().mall).toMatchObject([{ id: 5015, route: '/pages/mall/detail?id=5015' }])
  expect(page.run('shareCard')).toMatchObject([{ path: '/pages/mall/detail?id=5015' }])
})

// Columns: the action, the refusal's text (empty for success), whether the heart is on, by how
// much the count grows, and the toast. In the first row the refusal says that it was a favourite
// already, so the heart lights but the count stays.
it.each([
  ['favorites_add', '已收藏', true, 0, '已收藏商品'],
  ['favorites_add', '', true, 1, '已收藏商品'],
  ['favorites_add', '系统繁忙', false, 0, '系统繁忙'],
])('the heart after %s answers "%s"', async (action, error, likes, more, said) => {
  const { liked, likes: count, toggleFavorite } = await open()
  const before = count.value
  if (error) {
    phone.service.next({ action: `member_favorites/${action}`, error })
    // The check for the current state gets no answer either, twice, so it can't settle the
    // outcome.
    phone.service.next({ action: 'member_favorites/favorites_check', drop: true, times: 2 })
  }
  await toggleFavorite()
  // The difference is compared because the starting count comes from the test data.
  expect([liked.value, count.value - before]).toEqual([likes, more])
  expect(phone.seen.at(-1)).toBe(`toast ${said}`)
})

it('talks with the store about the goods', async () => {
  const { openChat } = await open()
  await openChat()
  const [path, query] = phone.seen.at(-1)!.split('?')
  expect(path).toBe('open /pages/chat/chat')
  // Numbers have become text on their way through the address.
  expect(Object.fromEntries(new URLSearchParams(query))).toMatchObject({
    trade_item_id: '5015',
    trade_item_price: '45',
    trade_item_status: 'available',
    trade_item_status_label: '商品详情',
    trade_item_sale_scene: 'mall',
    trade_item_currency: '¥',
  })
})

it('writes large numbers short, and leaves out what nobody vouches for', () => {
  // The values sit on both sides of each limit: 9999 stays whole, 99,000 still has a decimal,
  // 100,000 has none.
  expect([9999, 10_000, 99_000, 100_000].map(countText)).toEqual(['9999', '1.0万', '9.9万', '10万'])
  expect(shownTags({ serviceTags: ['实物商品', '正品保证', '정품 보장'] })).toEqual(['实物商品'])
})
