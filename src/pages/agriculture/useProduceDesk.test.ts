/*
 * Checks the desk where a member manages their own listings and the orders on both sides. Every
 * test starts logged in, and openDesk waits for the orders before anything is touched. Answers for
 * the service must be queued before the desk opens.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../tests/support/platform'
import { mapAgricultureListing } from '~/data/produce/listing'
import { sortListings } from './useOwnProduce'
import { useProduceDesk } from './useProduceDesk'

let phone: TestPlatform
beforeEach(async () => {
  phone = createTestPlatform()
  await phone.login()
})

async function openDesk(query = {}) {
  const { state } = openTestPage(useProduceDesk, query)
  await vi.waitFor(() => expect(state.orders.value).toBeDefined())
  return state
}

// Listing 3 is newer and leads in each case. 1 and 2 share the time 50, so the wanted one goes
// first; with 0 they keep the order they came in.
test.each([
  [0, [3, 1, 2]],
  [2, [3, 2, 1]],
  [1, [3, 1, 2]],
])('opened for listing %i, they stand as %j', (wanted, order) => {
  const listings = [
    { items_id: 1, sort_time: 50 },
    { items_id: 2, sort_time: 50 },
    { items_id: 3, sort_time: 60 },
  ].map(mapAgricultureListing)
  expect(sortListings(listings, wanted).map(({ itemsId }) => itemsId)).toEqual(order)
})

test('only the listing that was tapped goes, also where none has a common id', async () => {
  // Both common ids are 0. If two zeros counted as the same listing, removing 3004 would take 3011
  // along.
  const items_list = [3004, 3011].map((items_id) => ({ items_id, items_commonid: 0 }))
  phone.service.next({ action: 'member_agriculture/host_listings', data: { items_list } })
  const { own } = await openDesk()
  // The yes has to be waiting before remove asks its question.
  phone.answers.confirm.push(true)
  await own.remove(own.listings.value[0]!)
  expect(own.listings.value.map(({ itemsId }) => itemsId)).toEqual([3011])
  expect(phone.stored.get('HOME_FEED_NEEDS_REFRESH')).toBeGreaterThan(0)
})

test('a seller pauses a listing; the state it has already is not sent', async () => {
  const { own } = await openDesk()
  const [listing] = own.listings.value
  // The listing is already available, so this first call sends nothing and the pause accounts for
  // the one request.
  await own.changeStatus(listing!, 'available')
  await own.changeStatus(listing!, 'paused')
  expect(own.listings.value[0]).toMatchObject({ status: 'paused', statusLabel: '已下架' })
  const sent = phone.service.calls.filter(({ action }) => action.endsWith('update_listing_status'))
  expect(sent).toHaveLength(1)
})

test('an order is confirmed by its seller and cancelled by its buyer', async () => {
  const { orders, move, tab } = await openDesk({ tab: 'buyer' })
  expect(tab.value).toBe('buyer')
  // Reads the orders anew at each call, so it shows them as they stand after the moves.
  const statuses = () => {
    const { host, buyer } = orders.value!
    return [host[0], buyer[0]].map((order) => order?.reservationStatus)
  }
  expect(statuses()).toEqual(['pending', 'pending'])
  await move(orders.value!.host[0]!, 'confirmed')
  await move(orders.value!.buyer[0]!, 'cancelled')
  expect(statuses()).toEqual(['confirmed', 'cancelled'])
})
