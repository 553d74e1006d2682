/*
 * Tests the whole desk through one opened page, on a test platform with its own service: listings,
 * bookings, seating and handover. Each test starts logged in as one member, and most wait until
 * the first data is there. Only intervals are faked, so the five-second refresh is moved by hand
 * while setTimeout stays real. Answers to questions are queued beforehand or given by a replaced
 * confirm.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../../tests/support/platform'
import { createCaller } from '../../../../tests/support/service'
import { notes } from '~/config/signals'
import type { PensionListing } from '~/data/restaurants/listing'
import type { RouteQuery } from '~/platform/router'
import { readNote } from '~/platform/store'
import { useRestaurantDesk } from './useRestaurantDesk'
import { tablesFor } from './useSeating'

let phone: TestPlatform
beforeEach(async () => {
  // The pages stay open: their clocks would ask on during the next test files.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  phone = createTestPlatform()
  await phone.login('haneul')
})
afterEach(() => void vi.useRealTimers())

async function open(query: RouteQuery = {}) {
  const opened = openTestPage(useRestaurantDesk, query)
  const { state } = opened
  await vi.waitFor(() => expect(state.data.value).toBeDefined())
  // Looks the booking up anew at each call, since every load replaces the lists.
  const status = (id: number) =>
    state.reservations.lists.value.host.find(({ reservationId }) => reservationId === id)
      ?.reservationStatus
  return { ...opened, ...state, status }
}

test('the route names the restaurant and the side at first, then the member does', async () => {
  // The tab arrives encoded and with spaces around it; it has to be decoded and trimmed before it
  // equals guest.
  const desk = await open({ items_id: '2008', tab: '%20guest%20' })
  const { own, tab, reload } = desk
  expect([own.chosen.value?.itemsId, tab.value]).toEqual([2008, 'guest'])
  own.choose(2001)
  tab.value = 'host'
  // The route is read when the page loads, not at a reload, so the member's own choice has to
  // survive this.
  await reload()
  expect([own.chosen.value?.itemsId, tab.value]).toEqual([2001, 'host'])

  // Has to be queued before the change, which asks at once. With 2001 deleted, the choice falls to
  // the first listing left, 2008.
  phone.answers.confirm.push(true)
  await own.change(own.chosen.value!, 'delete')
  expect(own.chosen.value?.itemsId).toBe(2008)
  expect(readNote(notes.homeFeedChanged)).toBeTruthy()
})

test('whoever runs no restaurant has none to choose', async () => {
  await phone.login('sora')
  const { own } = await open({ items_id: '2001' })
  // The id from the route is set as the choice, but no listing of this member has it.
  expect(own.chosen.value).toBeUndefined()
})

test('what was tapped is deleted, whatever is chosen behind the question', async () => {
  const { own } = await open()
  const [tapped, other] = own.listings.value
  // Keeps the question open until the test answers it. The change must have reached the question
  // before answer is called; otherwise this empty function would run and the deletion would wait
  // forever.
  let answer = (_yes: boolean) => {}
  phone.platform.feedback.confirm = () => new Promise((resolve) => (answer = resolve))
  const deleting = own.change(tapped!, 'delete')
  own.choose(other!.itemsId)
  answer(true)
  await deleting
  expect(own.listings.value).not.toContainEqual(
    expect.objectContaining({ itemsId: tapped!.itemsId }),
  )
  expect(own.chosen.value?.itemsId).toBe(other!.itemsId)
})

test('a booking that is cancelled during a timed refresh shows as cancelled', async () => {
  const { reservations, status } = await open()
  const booking = reservations.lists.value.host.find(({ reservationId }) => reservationId === 2902)!
  // Holds back the answer to the timed load, so that the booking is cancelled while that load is
  // still out.
  phone.service.next({ action: 'member_pension/host_reservations', delay: 60 })
  vi.advanceTimersByTime(5000)
  await reservations.move(booking, 'cancelled')
  expect(status(2902)).toBe('cancelled')
  // Longer than the 60 ms of delay: the late answer has come by now and must not have replaced the
  // newer list.
  await new Promise((resolve) => setTimeout(resolve, 100))
  expect(status(2902)).toBe('cancelled')
})

test('the lists renew themselves as long as the page shows', async () => {
  const { status, cover, page } = await open()
  // The guest cancels through the service, behind the page's back, so only the timer can bring the
  // news.
  const guest = await createCaller(phone.service).as('xiaomei')
  await guest('member_pension/update_reservation_status', {
    reservation_id: 2902,
    reservation_status: 'cancelled',
  })
  vi.advanceTimersByTime(5000)
  await vi.waitFor(() => expect(status(2902)).toBe('cancelled'))
  // Only intervals are faked, so the one timer counted is the refresh. It must go when the page is
  // covered, come back once, and go again at unload.
  expect(vi.getTimerCount()).toBe(1)
  cover()
  expect(vi.getTimerCount()).toBe(0)
  cover(false)
  expect(vi.getTimerCount()).toBe(1)
  page.run('unload')
  expect(vi.getTimerCount()).toBe(0)
})

test('a slow first answer is waited for: nobody reads that there are no bookings', async () => {
  const action = 'member_pension/host_reservations'
  phone.service.next({ action, delay: 60 })
  const { state } = openTestPage(useRestaurantDesk)
  // The first load has to be out before the clock moves, or there would be nothing to wait for.
  await vi.waitFor(() => expect(phone.service.calls.at(-1)?.action).toMatch(/_reservations$/))
  // Meant for a second question, which must not come. It would take the newer turn, the first
  // answer would be dropped, and the data would be there with empty lists.
  phone.service.next({ action, delay: 500 })
  vi.advanceTimersByTime(5000)
  await vi.waitFor(() => expect(state.data.value).toBeDefined())
  expect(state.reservations.lists.value.host).not.toEqual([])
})

test('the host says yes with a table and a note', async () => {
  const { seating, reservations } = await open()
  const find = () =>
    reservations.lists.value.host.find(({ reservationId }) => reservationId === 2902)
  seating.start(find()!)
  // The draft opens with the table and seat option that the booking already has.
  expect(seating.draft).toMatchObject({ open: true, tableId: 'table_3', seatOption: 'room' })
  seating.choose('table_2')
  seating.draft.note = '  等你们 '
  await seating.confirm()
  expect(seating.draft.open).toBe(false)
  expect(find()).toMatchObject({ tableId: 'table_2', hostConfirmNote: '等你们' })
})

// In turn: the booked table is still there and stays; an unknown table gives way to the first one
// and its seat option; a restaurant that isn't found has no tables, so the booking's own words
// stay.
test.each([
  [{}, 'table_3 room'],
  [{ tableId: 'gone', seatOption: 'villa' }, 'table_1 window'],
  [{ itemsId: 9, itemsCommonId: 0, tableId: 'gone', seatOption: 'villa' }, 'gone villa'],
])('the host is first offered the table for a booking with %j: %s', async (change, offered) => {
  const { seating, reservations } = await open()
  const [booking] = reservations.lists.value.host
  seating.start({ ...booking!, ...change })
  expect(`${seating.draft.tableId} ${seating.draft.seatOption}`).toBe(offered)
})

/**
 * The table's id is made of both listing ids, so a result such as 5_50 tells which listing was
 * matched.
 */
const listing = (itemsId: number, itemsCommonId: number) =>
  ({
    itemsId,
    itemsCommonId,
    tableLayouts: [{ id: `${itemsId}_${itemsCommonId}` }],
  }) as PensionListing

test.each([
  [{ itemsId: 5, itemsCommonId: 0 }, '5_50'],
  [{ itemsId: 0, itemsCommonId: 60 }, '6_60'],
  [{ itemsId: 0, itemsCommonId: 0 }, undefined],
  [{ itemsId: 9, itemsCommonId: 0 }, undefined],
])('a booking at %j gets the tables of its restaurant: %s', (booking, tables) => {
  // Listings with a zero id stand first: if zero matched zero, the booking at 5 and 0 would get
  // 7_0 instead of 5_50.
  const listings = [listing(7, 0), listing(0, 70), listing(5, 50), listing(6, 60)]
  expect(tablesFor(booking, listings)[0]?.id).toBe(tables)
})

test('nobody reads the whole number of a stranger who could take over', async () => {
  const { handOver, own } = await open()
  handOver.start(own.chosen.value!)
  await handOver.search(' ')
  expect(phone.seen).toEqual(['toast 请输入会员名或手机号'])
  await handOver.search('138-0000-1234')
  const [member] = handOver.draft.members
  // No eight digits may stand in a row in anything that the found member carries, not just in the
  // fields on show.
  expect(JSON.stringify(member)).not.toMatch(/\d{8}/)
  handOver.draft.chosen = member
  phone.answers.confirm.push(true)
  await handOver.submit()
  expect(phone.seen.slice(-1)).toEqual(['toast 店铺已转让'])
  // The first listing, 2001, was the choice by default; it has to be gone once the lists are
  // renewed.
  expect(own.listings.value.map(({ itemsId }) => itemsId)).not.toContain(2001)
})
