import { beforeEach, expect, it } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../tests/support/platform'
import { fetchAgricultureDetail, fetchMyAgricultureReservations } from './produce'

let phone: TestPlatform
// A new platform for each test, because the checks on recorded calls expect no others before them.
beforeEach(() => {
  phone = createTestPlatform()
})

const answer = (data: object) => JSON.stringify({ code: 0, data })

const asked = () =>
  phone.service.calls.map(({ action }) => action).filter((action) => /agriculture/.test(action))

/**
 * Flags arrive as text or number: '1' reads as true, 2 as false. The empty image entry is dropped,
 * and the object gives its url.
 */
const listing = {
  title: '自家苹果',
  pickup_enabled: '1',
  delivery_enabled: 2,
  images: [{ url: 'http://kelmo.test/apple.jpg' }, ''],
}

it('shows guests the public detail', async () => {
  phone.service.next({ action: 'agriculture/detail', text: answer({ listing_info: listing }) })
  expect(await fetchAgricultureDetail({ id: 3001, commonId: 43001 })).toMatchObject({
    title: '自家苹果',
    pickupEnabled: true,
    deliveryEnabled: false,
    images: ['http://kelmo.test/apple.jpg'],
  })
  expect(asked()).toEqual(['agriculture/detail'])
  // Numeric ids go out as text.
  expect(phone.service.calls[0]?.fields).toMatchObject({
    items_id: '3001',
    items_commonid: '43001',
  })
})

it('shows members the public detail when their own fails, and fails with it', async () => {
  await phone.login()
  phone.service.next({ action: 'member_agriculture/detail', times: 2, error: '系统繁忙' })
  phone.service.next({ action: 'agriculture/detail', text: answer({ listing_info: listing }) })
  expect((await fetchAgricultureDetail(3001)).title).toBe('自家苹果')
  // The error expected below is the public one, not that of the member's own detail.
  phone.service.next({ action: 'agriculture/detail', error: '商品已下架' })
  await expect(fetchAgricultureDetail(3001)).rejects.toThrow('商品已下架')
})

it('takes a reservation that says little as one to be fetched and not yet confirmed', async () => {
  await phone.login()
  const text = answer({ reservation_list: [{ reservation_id: 7 }], status_labels: null })
  phone.service.next({ action: 'member_agriculture/my_reservations', text })
  const { list, statusLabels } = await fetchMyAgricultureReservations()
  expect(list).toMatchObject([
    { reservationId: 7, deliveryMode: 'pickup', reservationStatus: 'pending', lineItems: [] },
  ])
  expect(statusLabels).toEqual({})
})
