/*
 * Opens an item page with its search and update parts on a test platform and follows the item from
 * the address to the screen. The cases tell apart an item that is gone from a request that got no
 * answer, and check that searches and events from other pages change the item on view without
 * changing the page's address.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../../tests/support/platform'
import { readFeedInterests } from '~/data/feedInterests'
import { readVisitHistory } from '~/data/visits'
import { emitEvent } from '~/platform/bus'
import type { RouteQuery } from '~/platform/router'
import { useDetailSearch } from './useDetailSearch'
import { readItemQuery, useItemDetail } from './useItemDetail'
import { useItemUpdates } from './useItemUpdates'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

/**
 * The three parts must share one detail: search and updates change the very feed that the tests
 * read.
 */
function openItem(query: RouteQuery) {
  const { page, state } = openTestPage(() => {
    const detail = useItemDetail()
    useDetailSearch(detail)
    useItemUpdates(detail)
    return detail
  }, query)
  return { page, detail: state }
}

const loaded = async (query: RouteQuery) => {
  const opened = openItem(query)
  // Recommendations are the last step of loading, so once they are there the item is shown and the
  // visit recorded as well.
  await vi.waitFor(() => expect(opened.detail.recommendList.value.length).toBeGreaterThan(0))
  return opened
}

// An empty id is passed over for the next name, so itemsId '7' counts. Text that is no number
// gives 0, spellings of a scene are brought to one form, and an unknown scene becomes ''.
test.each([
  [
    { items_id: '12', type: 'usedcar' },
    { id: 12, commonId: 0, saleScene: 'used_car' },
  ],
  [
    { id: '', itemsId: '7', common_id: '9' },
    { id: 7, commonId: 9, saleScene: '' },
  ],
  [
    { id: '1', saleScene: 'Real-Estate' },
    { id: 1, commonId: 0, saleScene: 'real_estate' },
  ],
  [
    { id: 'x', sale_scene: 'pension' },
    { id: 0, commonId: 0, saleScene: '' },
  ],
])('the address %j names the item', (query: RouteQuery, expected) => {
  expect(readItemQuery(query)).toEqual(expected)
})

test('an item opens with others of its kind, and the visit is remembered', async () => {
  const { detail } = await loaded({ id: '1101' })
  expect(detail.detailItem.value?.title).toContain('SUV')
  const others = detail.recommendList.value
  // Six are asked for, but at most four are shown.
  expect(others).toHaveLength(4)
  expect(others.map(({ saleScene }) => saleScene)).toEqual(Array(4).fill('used_car'))
  expect(others.map(({ id }) => id)).not.toContain(1101)
  // The address named no scene; this one was taken from the item after it had loaded, and it also
  // narrowed the recommendations to cars.
  expect(detail.currentPageUrl()).toBe('/pages/home/detail/detail?id=1101&sale_scene=used_car')
  expect(readVisitHistory().used[0]).toMatchObject({ id: 1101, meta: '延吉 铁南区' })
  expect(readFeedInterests()).toMatchObject([{ feedType: 'usedCar' }])
})

test('an item that is gone leaves an empty page, without a message', async () => {
  const { detail } = openItem({ id: '99' })
  // The state is 'done' and not 'error': the backend did answer, there is just no such item.
  await vi.waitFor(() => expect(detail.detailState.value).toBe('done'))
  expect(detail.detailItem.value).toBeUndefined()
  expect(phone.seen).toEqual([])
})

test('an item that nobody answers for can be asked for again', async () => {
  // Only this one request goes unanswered, so loading again below succeeds.
  phone.service.next({ action: 'used_home/items_detail', drop: true })
  const { detail } = openItem({ id: '1002' })
  await vi.waitFor(() => expect(detail.detailState.value).toBe('error'))
  await detail.loadInitialDetail()
  expect(detail.detailItem.value?.id).toBe(1002)
  expect(detail.detailState.value).toBe('done')
})

test('a keyword of the search page replaces the item, but never the next one', async () => {
  const pending = 'HOME_DETAIL_PENDING_SEARCH_KEYWORD'
  // Left behind before the page opens: loading the page takes the keyword away unused, so item
  // 1002 stays.
  phone.platform.store.set(pending, '自行车')
  const { page, detail } = await loaded({ id: '1002' })
  expect(detail.detailItem.value?.id).toBe(1002)

  const search = (keyword: string) => {
    phone.platform.store.set(pending, keyword)
    // Showing the page again is what makes it look for a keyword, as on the way back from the
    // search page.
    page.run('show')
  }
  search('没有这种东西')
  await vi.waitFor(() => expect(phone.seen).toEqual(['toast 暂无数据']))
  // A search without results leaves the item in place and only brings the message.
  expect(detail.detailItem.value?.id).toBe(1002)

  search(' 自行车 ')
  await vi.waitFor(() => expect(detail.detailItem.value?.id).toBe(1001))
  // Item 1001 shows now, but a login would still come back to the item the page was opened with.
  expect(detail.currentPageUrl()).toContain('id=1002')
  // The keyword is gone once read, so the next showing does not search again.
  expect(phone.stored.get(pending)).toBeUndefined()
})

test('other pages tell of trades and comments', async () => {
  const { page, detail } = await loaded({ id: '1003' })
  // The two events name the item differently, first by its common id as text, then by its own id.
  // The status is brought to lower case, and a count of -3 becomes 0.
  emitEvent('trade-status-updated', { items_commonid: '1012', status: 'Reserved' })
  emitEvent('used-comment-updated', { items_id: 1003, commentCount: -3 })
  const reserved = { tradeStatus: 'reserved', tradeStatusLabel: '预约中' }
  expect(detail.detailItem.value).toMatchObject({ ...reserved, comments: 0 })

  // After unloading, the page no longer listens, so the completed trade below changes nothing.
  page.run('unload')
  emitEvent('trade-status-updated', { itemsId: 1003, status: 'completed' })
  expect(detail.detailItem.value).toMatchObject(reserved)
})
