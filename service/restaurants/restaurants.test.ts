/*
 * Books, clears, hands over and closes sample restaurants through the service's own actions, once
 * as a guest and once as the host. Both callers come from one `createCaller()`, so what one member
 * changes shows up in the other's lists. `wish()` is a booking that is accepted as it stands; the
 * tests change single fields of it and read the outcome from the reply code, 0 for done and 1 for
 * refused, or from the listed ids.
 */
import { beforeEach, expect, test } from 'vitest'
import { column, createCaller } from '../../tests/support/service'
import { dayText, days } from '../days'
import { now } from '../world'

type Call = Awaited<ReturnType<ReturnType<typeof createCaller>['as']>>
let guest: Call
let host: Call
beforeEach(async () => {
  const { as } = createCaller()
  guest = await as('xiaomei')
  host = await as('haneul')
})

const day = (fromToday: number) => dayText(now() + fromToday * days)
const wish = () => ({
  items_id: 2001,
  checkin_date: day(1),
  visit_time: '19:00',
  guest_count: 3,
  table_id: 'table_2',
  selected_menus: [{ menu_name: '两人尝鲜' }],
})
/**
 * The change is spread last, so that it replaces fields of the wish.
 */
const reserve = (change: object = {}) => guest('member_pension/reserve', { ...wish(), ...change })
const remove = (call: Call, reservation_id: number, role: string) =>
  call('member_pension/delete_reservation', { reservation_id, role })
const received = async () =>
  column(await host('member_pension/host_reservations'), 'reservation_list', 'reservation_id')
const made = async () =>
  column(await guest('member_pension/my_reservations'), 'reservation_list', 'reservation_id')

// The changes are functions, because this table is built when the module loads, while `day()`
// should count from the moment a test runs.
test.each<[string, () => object]>([
  ['a table that is taken then', () => ({ table_id: 'table_1', guest_count: 2 })],
  ['more guests than seats', () => ({ guest_count: 5 })],
  ['no guests at all', () => ({ guest_count: 0 })],
  ['a day gone by', () => ({ checkin_date: day(-1) })],
  ['a day on which the house rests', () => ({ checkin_date: day(3) })],
  ['a table that nobody knows', () => ({ table_id: 'table_9' })],
  ['no menu where one belongs to the table', () => ({ selected_menus: [] })],
  [
    'a house that takes one party a day',
    () => ({ items_id: 2009, checkin_date: day(5), table_id: 'table_1' }),
  ],
  ['a restaurant that is closed', () => ({ items_id: 2013, table_id: 'table_1' })],
])('refuses %s', async (_why, change) => {
  expect(await reserve(change())).toMatchObject({ code: 1 })
  // The unchanged wish still goes through: the changed field caused the refusal, and the refused
  // try holds no table.
  expect(await reserve()).toMatchObject({ code: 0 })
})

test('a booking takes its table', async () => {
  expect(await reserve()).toMatchObject({ code: 0 })
  expect(await reserve()).toMatchObject({ code: 1 })
  const { data } = await host('member_pension/host_reservations')
  // The total adds up the prices of the chosen menus; the number of guests doesn't multiply it.
  expect((data.reservation_list as object[])[0]).toMatchObject({
    reservation_status: 'pending',
    table_name: '大厅四人桌',
    guest_count: 3,
    total_amount: 138,
  })
})

test('a booking is cleared away once it is over, and from one side alone', async () => {
  expect(await remove(guest, 2901, 'guest')).toMatchObject({ code: 1 })
  expect(await remove(guest, 2903, 'host')).toMatchObject({ code: 1 })
  expect(await remove(guest, 2903, 'guest')).toMatchObject({ code: 0 })
  expect(await made()).not.toContain(2903)
  expect(await received()).toContain(2903)
  await host('member_pension/delete_finished_reservations', { role: 'host' })
  // The host's sweep leaves the guest's list alone, so 2904 is still there for the guest.
  expect(await received()).toEqual([2902, 2901])
  expect(await made()).toContain(2904)
})

test('a restaurant goes to another member with what is booked there', async () => {
  const search = async (keyword: string) =>
    column(
      await host('member_pension/transfer_member_search', { keyword }),
      'member_list',
      'member_id',
    )
  expect(await search('小梅')).toEqual([101])
  expect(await search('haneul')).toEqual([])
  const handOver = (call: Call) =>
    call('member_pension/transfer_listing_owner', { items_id: 2001, target_member_id: 101 })
  expect(await handOver(guest)).toMatchObject({ code: 1 })
  expect(await handOver(host)).toMatchObject({ code: 0 })
  // The bookings at 2001 have moved with it; 2903 belongs to another restaurant and stays.
  expect(await received()).toEqual([2903])
  const own = await guest('member_pension/host_listings')
  expect(column(own, 'items_list', 'items_id')).toEqual([2001])
})

test('a restaurant rests, comes back and goes for good', async () => {
  const set = (action: string) =>
    host('member_pension/update_listing_status', { items_id: 2001, action })
  const isListed = async () =>
    column(await guest('pension/listings', { limit: 50 }), 'items_list', 'items_id').includes(2001)
  // The order counts, since each step works on what the last one left: showing must undo hiding,
  // and deleting comes at the end.
  for (const [action, listed] of [
    ['hide', false],
    ['show', true],
    ['delete', false],
  ] as const) {
    expect(await set(action)).toMatchObject({ code: 0 })
    // The action is compared too, only so that a failure tells which step it was.
    expect([action, await isListed()]).toEqual([action, listed])
  }
  // Deleting the restaurant doesn't take its bookings out of the host's list.
  expect(await received()).toContain(2902)
})
