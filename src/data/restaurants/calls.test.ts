/*
 * Checks the restaurant calls together with the mappers they rely on. Handmade rows come first,
 * for tables, menus and the paging flag; after that the simulated backend supplies a whole
 * restaurant with its calendar. The last test follows one reservation from the host's confirmation
 * to the guest's own list, using two phones that share a backend.
 */
import { expect, it } from 'vitest'
import { createTestPlatform } from '../../../tests/support/platform'
import { v1Request } from '~/common/v1Api'
import { asRecord } from '../values'
import {
  fetchMyPensionReservations,
  fetchPensionHostReservations,
  fetchPensionListings,
  updatePensionReservationStatus,
} from './calls'
import { mapPensionDetail } from './listing'
import { buildTableLayouts } from './tables'

it.each([
  {
    case: 'as laid out, without those that seat nobody',
    layouts: JSON.stringify([
      { table_id: 'a', capacity: '0' },
      { capacity: 0, name: '靠窗' },
    ]),
    row: { table_count: 3 },
    tables: [['table_2', 1, '']],
  },
  {
    case: 'by the counts when none is usable, the seat options in turn',
    layouts: [{ capacity: '0' }, { capacity: -2 }],
    row: { table_count: '3', table_capacity: 4, seat_options: ['hall', '', 'room'] },
    tables: [
      ['table_1', 4, 'hall'],
      ['table_2', 4, 'room'],
      ['table_3', 4, 'hall'],
    ],
  },
  {
    case: 'at least one',
    layouts: 'no list',
    row: { table_count: -1, max_guest_count: '6' },
    tables: [['table_1', 6, '']],
  },
])('finds the tables $case', ({ layouts, row, tables }) => {
  // Layouts may come as an array or as JSON text, and text that is neither falls back to the
  // counts. There a count of -1 still gives one table, and max_guest_count sets its seats when
  // table_capacity is absent. Blank seat options are skipped before the rest are dealt out, so the
  // third table starts again at hall.
  const found = buildTableLayouts(layouts, row)
  expect(found.map((table) => [table.id, table.capacity, table.seatOption])).toEqual(tables)
})

it('survives a senseless number of tables', () => {
  expect(buildTableLayouts([], { table_count: 1e12 }).length).toBeLessThan(1000)
})

it('takes a dish as part of its menu unless told otherwise', () => {
  const menus = [
    { menu_name: '双人烤肉', sub_menus: [{ item_name: '五花肉' }, { included: '0' }] },
    { price: 20 },
  ]
  const { packageMenus } = mapPensionDetail({ package_menus: JSON.stringify(menus) })
  expect(packageMenus.map(({ subMenus }) => subMenus.map(({ included }) => included))).toEqual([
    [true, false],
  ])
})

it('asks for the first ten, and takes only a true flag for the promise of more', async () => {
  const { service } = createTestPlatform()
  const text = JSON.stringify({ code: 0, data: { items_list: [{}] }, hasmore: '1', page_total: 2 })
  // The queued text replaces the backend's own answer, which allows a flag of the wrong type.
  service.next({ action: 'pension/listings', text })
  expect(await fetchPensionListings()).toMatchObject({ hasmore: false, pageTotal: 2 })
  expect(service.calls[0]?.fields).toMatchObject({ curpage: '1', limit: '10' })
})

it('knows the tables of a restaurant, and when they are taken', async () => {
  // The result isn't needed, but v1Request talks to the platform created last, so this has to come
  // first.
  createTestPlatform()
  const { data } = await v1Request('pension', 'detail', { items_id: 2001 })
  const detail = mapPensionDetail(asRecord(data).listing_info)
  expect(detail.tableLayouts.map(({ capacity }) => capacity)).toEqual([2, 4, 8])
  expect(detail.images).toHaveLength(detail.imageNames.length)
  const taken = detail.calendarDays.filter(({ bookedTimes }) => bookedTimes.length)
  // Booked times are grouped by table id, so one taken table leaves the others free at 19:00.
  expect(taken[0]?.bookedTableTimes).toEqual({ table_1: ['19:00'] })
  expect(detail.calendarDays.map(({ dayState }) => dayState)).toContain('blocked')
})

it('tells a guest which table the host has confirmed', async () => {
  const phone = createTestPlatform()
  await phone.login('haneul')
  const { list } = await fetchPensionHostReservations()
  const asked = list.find(({ reservationStatus }) => reservationStatus === 'pending')
  // The 0 only satisfies the type. The simulated data must hold a pending reservation that xiaomei
  // made with haneul, or the test fails.
  const reservationId = asked?.reservationId ?? 0
  await updatePensionReservationStatus({
    reservation_id: reservationId,
    reservation_status: 'confirmed',
    table_id: 'table_3',
    seat_option: 'room',
    host_confirm_note: '儿童椅备好了',
  })
  // A new platform on the same service acts as the guest's phone: it has its own login but sees
  // what the host has just changed.
  await createTestPlatform(phone.service).login('xiaomei')
  const mine = (await fetchMyPensionReservations()).list
  // toMatchObject compares the length of arrays, so the empty object demands a second menu without
  // saying what is in it.
  expect(mine.find((each) => each.reservationId === reservationId)).toMatchObject({
    reservationStatus: 'confirmed',
    tableId: 'table_3',
    hostConfirmNote: '儿童椅备好了',
    selectedMenus: [{ menuName: '四人炭火拼盘', price: 268 }, {}],
  })
})
