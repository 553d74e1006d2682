/*
 * Runs calls on used things, cars and purchases to review against a test platform. Each test
 * creates its own platform and logs in before it expects data. Changes are judged by fetching the
 * list again, not by the reply to the change.
 */
import { expect, it } from 'vitest'
import { createTestPlatform } from '../../tests/support/platform'
import {
  bumpUsedItem,
  deleteUsedItems,
  editUsedItemBasic,
  fetchMyUsedCars,
  fetchMyUsedItems,
  fetchUsedReviews,
  mapUsedReviewItem,
  updateUsedTradeStatus,
} from './myListings'

it("changes the member's own listings", async () => {
  const phone = createTestPlatform()
  // Without a login the call rejects, so the login has to come before the changes below.
  await expect(fetchMyUsedItems()).rejects.toThrow()
  await phone.login('xiaomei')
  const ids = { items_id: 1004, items_commonid: 41004 }
  await updateUsedTradeStatus({ ...ids, trade_status: 'reserved' })
  await editUsedItemBasic({ ...ids, title: '棉衣两件', price: 5 })
  await deleteUsedItems({ items_id: 1001 })
  const { list } = await fetchMyUsedItems()
  expect(list.find(({ id }) => id === 1004)).toMatchObject({
    title: '棉衣两件',
    price: 5,
    tradeStatus: 'reserved',
  })
  expect(list.some(({ id }) => id === 1001)).toBe(false)
})

it('moves a car up', async () => {
  const phone = createTestPlatform()
  await phone.login('xiaomei')
  const { list, statusLabels } = await fetchMyUsedCars()
  // With other cars above it, the last one on sale can only come first below if the bump moved it.
  const car = list.findLast(({ tradeStatus }) => tradeStatus === 'available')
  expect(car).toMatchObject({ categoryName: '二手车' })
  expect(statusLabels.available).toBe('在售')

  await bumpUsedItem({ items_id: car?.itemsId })
  const [first] = (await fetchMyUsedCars()).list
  expect(first?.itemsId).toBe(car?.itemsId)
  expect(first?.nextBumpTime).toBeGreaterThan(car?.nextBumpTime ?? 0)
})

it('reads the purchases that await a review', async () => {
  const phone = createTestPlatform()
  await phone.login('xiaomei')
  const [lamp] = (await fetchUsedReviews()).list
  expect(lamp).toMatchObject({
    ...{ key: 'used-review-1006', title: '护眼台灯', price: 45, storeName: '138*****234' },
  })
  // A sparse row: without items_id the key ends in 0, this cover path gives an empty cover, and
  // the comma in the price only groups thousands.
  expect(mapUsedReviewItem({ cover: '/store/a.jpg', price: '1,280.00' })).toMatchObject({
    key: 'used-review-0',
    cover: '',
    price: 1280,
  })
})
