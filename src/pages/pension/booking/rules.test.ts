/*
 * Checks which tables count as taken and which one a choice is given, on a restaurant with tables
 * for two, four and eight. Both tables of cases share it and change nothing in it.
 */
import { expect, test } from 'vitest'
import { mapPensionDetail } from '~/data/restaurants/listing'
import { freeTable, isTaken } from './rules'

/**
 * The three days differ in what they tell: times and tables, times alone, tables alone.
 */
const restaurant = mapPensionDetail({
  max_guest_count: 8,
  table_layouts: [
    { table_id: 'two', capacity: 2 },
    { table_id: 'four', capacity: 4 },
    { table_id: 'eight', capacity: 8 },
  ],
  calendar_days: [
    { date: '2027-03-01', booked_times: ['19:00'], booked_table_times: { two: ['19:00'] } },
    { date: '2027-03-02', booked_times: ['19:00'] },
    {
      date: '2027-03-03',
      booked_table_times: { two: ['19:00'], four: ['19:00'], eight: ['18:00', '19:00'] },
    },
  ],
})

// On the first day only "two" is taken at 19:00, because times by table outrank the plain
// booked_times. A day that isn't in the calendar, or an open date or time, takes nothing.
test.each<[date: string, time: string, taken: string]>([
  ['2027-03-01', '19:00', 'two'],
  ['2027-03-01', '19:30', ''],
  // The day doesn't tell its tables apart.
  ['2027-03-02', '19:00', 'two four eight'],
  ['2027-03-03', '18:00', 'eight'],
  ['2027-03-09', '19:00', ''],
  ['', '19:00', ''],
  ['2027-03-01', '', ''],
])('on "%s" at "%s" these are taken: %s', (date, time, taken) => {
  const choice = { date, time, tableId: '', guests: 1 }
  const tables = restaurant.tableLayouts.filter(({ id }) => isTaken(restaurant, choice, id))
  expect(tables.map(({ id }) => id).join(' ')).toBe(taken)
})

// With "eight" gone, no free table seats five, so the first free one, "two", is the answer. On the
// last line every table is taken at 19:00, and there is none to give.
test.each<[tableId: string, guests: number, at: string, free: string | undefined]>([
  ['four', 2, '2027-03-01 19:00', 'four'],
  ['two', 2, '2027-03-01 19:00', 'four'],
  ['', 4, '2027-03-01 12:00', 'four'],
  ['', 5, '2027-03-01 12:00', 'eight'],
  ['eight', 5, '2027-03-03 18:00', 'two'],
  ['four', 1, '2027-03-03 19:00', undefined],
])('from table "%s", %i guests on %s come to %s', (tableId, guests, at, free) => {
  const [date = '', time = ''] = at.split(' ')
  expect(freeTable(restaurant, { date, time, tableId, guests })?.id).toBe(free)
})
