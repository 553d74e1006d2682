/*
 * Checks how loosely typed restaurant rows become tables, menus, reservations and pages of
 * listings. Most tests hand a row straight to its mapper, with numbers as text and lists as JSON;
 * only the last one needs a platform, because it sends a request.
 */
import { expect, it } from 'vitest'
import { createTestPlatform } from '../../tests/support/platform'
import { buildTableLayouts, fetchPensionListings, mapPensionDetail } from './restaurants'
import { mapPensionReservation } from './restaurants/reservation'

// A usable layout wins over table_count, so the first case yields one table and not three. Its id
// table_2 comes from its place in the sent list, counted before the first table is dropped.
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
  const found = buildTableLayouts(layouts, row)
  expect(found.map((table) => [table.id, table.capacity, table.seatOption])).toEqual(tables)
})

it('survives a senseless number of tables', () => {
  // A JavaScript array can't hold 1e12 entries, so the count has to be limited before the tables
  // are made.
  expect(buildTableLayouts([], { table_count: 1e12 }).length).toBeLessThan(1000)
})

it('takes a dish as part of its menu unless told otherwise', () => {
  const menus = [
    { menu_name: '双人烤肉', sub_menus: [{ item_name: '五花肉' }, { included: '0' }] },
    { price: 20 },
  ]
  const { packageMenus } = mapPensionDetail({ package_menus: JSON.stringify(menus) })
  // The menu without a name is dropped as a whole, while a dish without one stays and is merely
  // marked as not included.
  expect(packageMenus.map(({ subMenus }) => subMenus.map(({ included }) => included))).toEqual([
    [true, false],
  ])
})

it('names an invitation in whichever language there is', () => {
  const row = { invite_status_label: '', invite_status_label_ko: '수락함' }
  expect(mapPensionReservation(row).inviteStatusLabel).toBe('수락함')
})

it('asks for the first ten, and takes only a true flag for the promise of more', async () => {
  const { service } = createTestPlatform()
  const text = JSON.stringify({ code: 0, data: { items_list: [{}] }, hasmore: '1', page_total: 2 })
  service.next({ action: 'pension/listings', text })
  // The text '1' isn't the value true, so no further page is promised even though the reply counts
  // two.
  expect(await fetchPensionListings()).toMatchObject({ hasmore: false, pageTotal: 2 })
  expect(service.calls[0]?.fields).toMatchObject({ curpage: '1', limit: '10' })
})
