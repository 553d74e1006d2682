import { beforeEach, expect, it } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../../tests/support/platform'
import {
  fetchAgricultureDetail,
  fetchAgricultureListings,
  fetchMyAgricultureReservations,
} from './calls'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

it('offers pickup and delivery only where the seller has chosen them', async () => {
  // The empty row has neither flag, and absent counts as not chosen, just like 2.
  const items_list = [{ pickup_enabled: '1', delivery_enabled: 2 }, {}]
  phone.service.next({ action: 'agriculture/listings', data: { items_list } })
  expect((await fetchAgricultureListings()).list).toMatchObject([
    { pickupEnabled: true, deliveryEnabled: false, status: 'available' },
    { pickupEnabled: false, deliveryEnabled: false },
  ])
})

it('shows guests the public detail, without the phone number by which the seller logs in', async () => {
  const detail = await fetchAgricultureDetail({ id: 3001, commonId: 43001 })
  expect(detail).toMatchObject({ sellerName: '138*****234', minPrice: 25, produceCount: 3 })
  expect(detail.produceItems[0]).toMatchObject({ itemName: '苹果梨', price: 25, unitText: '5 斤' })
  // Pictures and stored names are paired by position when a listing is edited, so their counts
  // have to agree.
  expect(detail.images).toHaveLength(detail.imageNames.length)
  expect(phone.service.calls.map(({ action }) => action)).toEqual(['agriculture/detail'])
})

it('shows members the public detail when their own fails, and fails with it', async () => {
  await phone.login()
  // Two failures are queued and the test fetches twice; the first fetch still succeeds through the
  // public detail.
  phone.service.next({ action: 'member_agriculture/detail', times: 2, error: '系统繁忙' })
  expect((await fetchAgricultureDetail(3001)).itemsId).toBe(3001)
  phone.service.next({ action: 'agriculture/detail', error: '商品已下架' })
  await expect(fetchAgricultureDetail(3001)).rejects.toThrow('商品已下架')
})

it('reads the orders of a buyer, full and sparse', async () => {
  await phone.login()
  const { list, statusLabels } = await fetchMyAgricultureReservations()
  expect(list[0]).toMatchObject({ deliveryMode: 'delivery', totalAmount: 118, totalQuantity: 3 })
  expect(list[0]?.lineItems).toHaveLength(2)
  expect(statusLabels.confirmed).toBe('已确认')

  // A row with only a shop name: the mode falls back to pickup, and the name keeps its first and
  // last three digits around five stars.
  const reservation_list = [{ store_name: '13800001234' }]
  const data = { reservation_list, status_labels: [] }
  phone.service.next({ action: 'member_agriculture/my_reservations', data })
  expect(await fetchMyAgricultureReservations()).toMatchObject({
    list: [
      {
        deliveryMode: 'pickup',
        reservationStatus: 'pending',
        storeName: '138*****234',
        lineItems: [],
      },
    ],
    statusLabels: {},
  })
})
