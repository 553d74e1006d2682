/*
 * Drives the booking form together with the restaurant it belongs to, from the first choice to the
 * request that reserves a table. The tests read the form, the field name that submit answers, what
 * the phone has shown, and the reservations that reached the service. Many of them rest on the
 * same order: the restaurant loads, a day is chosen, then a table and menus, then submit. Some
 * make the service lose or change an answer to see what a second submit does.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../../tests/support/platform'
import { v1Request } from '~/common/v1Api'
import { useRestaurant } from '../useRestaurant'
import { comingDays } from './rules'
import { useBooking } from './useBooking'

let phone: TestPlatform
beforeEach(() => {
  // One test below replaces the clock, and the next must not inherit it.
  vi.useRealTimers()
  phone = createTestPlatform()
})

async function open(items_id = '2001') {
  const opened = openTestPage(
    () => {
      // Both share one page, as the booking watches the detail that the restaurant loads and calls
      // its reload.
      const restaurant = useRestaurant()
      return { ...restaurant, booking: useBooking(restaurant) }
    },
    { items_id },
  )
  const { detail, booking } = opened.state
  await vi.waitFor(() => expect(detail.value).toBeDefined())
  // Counts from the first day that isn't past: 0 is that day, 1 the one after it in the calendar.
  const chooseDay = (fromToday: number) => booking.chooseDay(comingDays(detail.value!)[fromToday]!)
  return { ...opened, detail, booking, form: booking.form, chooseDay }
}
/**
 * Counts what was sent, also when the answer was lost.
 */
const reservations = () =>
  phone.service.calls.filter(({ action }) => action === 'member_pension/reserve')

test('the first thing that is missing speaks, and nothing is sent', async () => {
  const { booking, form, chooseDay } = await open()
  // Before the login, submit asks for nothing in the form: the toast about logging in is the only
  // one.
  await booking.submit()
  await phone.login()
  // The submit has to finish first; only then is the last toast its own.
  const said = async () => [await booking.submit(), phone.seen.at(-1)]
  expect(phone.seen).toEqual(['toast 请先登录商城后再使用'])

  expect(await said()).toEqual(['date', 'toast 请选择到店日期'])
  chooseDay(1)
  form.time = ''
  expect(await said()).toEqual(['time', 'toast 请选择到店时间'])
  // Set by hand, because chooseTime would refuse a time at which table_1 is taken.
  form.time = '19:00'
  expect(await said()).toEqual(['time', 'toast 该时段已被预约，请换个时间或餐桌'])
  // A missing table is asked for before taken times are looked at, so the same 19:00 now leads to
  // another answer.
  form.tableId = ''
  expect(await said()).toEqual(['table', 'toast 请选择餐桌'])
  booking.chooseTable('table_2')
  expect(await said()).toEqual(['menus', 'toast 请至少选择一个菜单'])
  // The key is the menu's place, counted from 0, and its name.
  booking.toggleMenu('1_两人尝鲜')
  form.contactMobile = ''
  expect(await said()).toEqual(['contact', 'toast 请填写所有必填项'])
  expect(reservations()).toEqual([])
})

test('a day or a time gone by is asked for again', async () => {
  await phone.login()
  const { booking, form, chooseDay } = await open()
  const later = new Date()
  later.setHours(18, 0)
  chooseDay(0)
  form.time = '11:00'
  // Only Date is replaced; the timers that the page and the service wait for go on running. At
  // 18:00 the chosen 11:00 lies behind, while today itself is still open.
  vi.useFakeTimers({ toFake: ['Date'], now: later })
  expect(await booking.submit()).toBe('time')
  expect(form).toMatchObject({ time: '', date: expect.stringMatching(/./) })
  form.time = '19:00'
  // A day later the date is gone and the time stays, since a time is dropped only when its date is
  // today.
  vi.setSystemTime(later.getTime() + 24 * 60 * 60 * 1000)
  expect(await booking.submit()).toBe('date')
  expect(form).toMatchObject({ time: '19:00', date: '' })
  expect(reservations()).toEqual([])
})

test('a look into another app keeps the choice', async () => {
  const { booking, form, cover, chooseDay } = await open()
  chooseDay(1)
  booking.chooseTable('table_3')
  // Seven fit at table_3. A reload that put the party at another table could cut the number down.
  form.guests = 7
  const calls = phone.service.calls.length
  cover()
  cover(false)
  // Showing the page again asks the service anew. The extra turn of the timers lets that answer
  // reach the form before it is compared.
  await vi.waitFor(() => expect(phone.service.calls.length).toBeGreaterThan(calls))
  await new Promise((resolve) => setTimeout(resolve))
  expect(form).toMatchObject({ tableId: 'table_3', guests: 7, time: '11:00' })
})

test('closed days, taken times and taken tables leave the choice as it was', async () => {
  const { booking, form, chooseDay } = await open()
  chooseDay(3)
  expect([form.date, phone.seen.at(-1)]).toEqual(['', 'toast 不可预约'])
  chooseDay(1)
  // Refused for table_1, which the form got when the restaurant loaded. With table_2 the same time
  // is accepted, and then table_1 is the one refused.
  booking.chooseTime('19:00')
  expect([form.time, phone.seen.length]).toEqual(['11:00', 2])
  booking.chooseTable('table_2')
  booking.chooseTime('19:00')
  booking.chooseTable('table_1')
  expect([form.time, form.tableId, phone.seen.length]).toEqual(['19:00', 'table_2', 3])
})

test.each([
  { what: 'another is free', taken: ['table_1'], time: '11:00', tableId: 'table_2' },
  { what: 'none is free', taken: ['table_1', 'table_2', 'table_3'], time: '', tableId: 'table_1' },
])('whose tables have all gone can book on a day when $what', async ({ taken, time, tableId }) => {
  const { detail, form, chooseDay } = await open()
  chooseDay(1)
  // Without a table of its own, the choice counts as taken only when no table is free at that
  // time.
  form.tableId = ''
  // Written straight into the loaded day, so no reload comes between. When all three are taken the
  // time is cleared; without a time no table counts as taken, and table_1 is given again.
  Object.assign(comingDays(detail.value!)[2]!, {
    bookedTimes: ['11:00'],
    bookedTableTimes: Object.fromEntries(taken.map((id) => [id, ['11:00']])),
  })
  chooseDay(2)
  expect(form).toMatchObject({ time, tableId })
  expect(phone.seen).toEqual(time ? [] : ['toast 该时段已被预约，请换个时间或餐桌'])
})

test('a double tap books once, and the next party begins as large as this one', async () => {
  await phone.login()
  const { booking, form, chooseDay } = await open()
  chooseDay(1)
  booking.chooseTable('table_2')
  form.guests = 3
  booking.toggleMenu('1_两人尝鲜')
  // Both start in the same turn. The second finds the first still running and sends nothing.
  await Promise.all([booking.submit(), booking.submit()])
  expect(reservations()).toHaveLength(1)
  expect(phone.seen).toEqual([
    'toast 预约已提交，请等待店铺确认',
    'replace /pages/pension/manage?tab=guest',
  ])

  // The number of guests is stored after a successful booking, and a new form starts with it. The
  // table is chosen afresh.
  const next = await open('2004')
  expect(next.form).toMatchObject({ guests: 3, tableId: 'table_1' })
})

test.each([
  ['with a menu', '2001', ['1_两人尝鲜']],
  ['of a table alone', '2002', []],
])(
  'a booking %s whose answer is lost stays as it is, and is sent once',
  async (_, id, menuKeys) => {
    await phone.login()
    const { booking, form, chooseDay, cover, detail } = await open(id)
    chooseDay(1)
    booking.chooseTable('table_2')
    menuKeys.forEach(booking.toggleMenu)
    // The booking reaches the service but its answer doesn't come back, so the member is asked to
    // look among their own bookings.
    phone.service.next({ action: 'member_pension/reserve', lose: true })
    await booking.submit()
    const looks = expect.stringMatching(/^confirm .*“我的预约”/)
    expect(phone.seen).toEqual([looks])
    // The table now counts as taken, probably by this very booking. Instead of asking for another
    // time, the form raises the earlier failure again, and no second reservation goes out.
    await booking.submit()
    expect(phone.seen).toEqual([looks, looks])

    // Each load brings a new object, so a change of identity shows that the reload is through.
    const before = detail.value
    cover()
    cover(false)
    await vi.waitFor(() => expect(detail.value).not.toBe(before))
    // What was sent keeps its table through a reload. Otherwise the form would move to a free one,
    // and the next submit would book a second table.
    expect(form).toMatchObject({ tableId: 'table_2', menuKeys })
    await booking.submit()
    expect(phone.seen).toEqual([looks, looks, looks])
    expect(reservations()).toHaveLength(1)
  },
)

test('a menu is booked at the price that was seen, else the member decides again', async () => {
  await phone.login()
  const { booking, chooseDay } = await open()
  chooseDay(1)
  booking.chooseTable('table_2')
  booking.toggleMenu('1_两人尝鲜')
  // Takes the service's own answer and changes a single price, so that nothing else can count as a
  // change.
  const { data } = await v1Request('pension', 'detail', { items_id: 2001 })
  const { listing_info } = data as { listing_info: { package_menus: { price: number }[] } }
  listing_info.package_menus[1]!.price = 999
  // Twice, because each of the two submits looks at the restaurant again before it sends.
  phone.service.next({ action: 'pension/detail', data: { listing_info }, times: 2 })
  expect(await booking.submit()).toBe('menus')
  expect([phone.seen.at(-1), reservations()]).toEqual([expect.stringContaining('价格'), []])
  // The form has shown 999 since the last look. This look finds the same price, and the booking
  // goes out with it.
  await booking.submit()
  const selected_menus = [expect.objectContaining({ price: 999 })]
  expect(reservations().map(({ fields }) => fields)).toMatchObject([{ selected_menus }])
})

test('a restaurant whose answer leaves out its number is booked under that of its page', async () => {
  await phone.login()
  const { data } = await v1Request('pension', 'detail', { items_id: 2002 })
  const { listing_info } = data as { listing_info: object }
  const answer = { listing_info: { ...listing_info, items_id: undefined } }
  // Enough for every reload in this test, so that no later answer brings the number back.
  phone.service.next({ action: 'pension/detail', data: answer, times: 9 })
  const { booking, chooseDay } = await open('2002')
  chooseDay(1)
  await booking.submit()
  // The page gets its number as text, yet it is sent as a number.
  expect(reservations().map(({ fields }) => fields.items_id)).toEqual([2002])
})
