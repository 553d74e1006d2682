/*
 * Turns restaurants and table bookings into the replies that clients read. The row from
 * `showRestaurant()` is the base of `showRestaurantDetail()`, which adds menus, host and a
 * calendar worked out from the host's day rules and the live bookings. A booking is shown through
 * its listing, so table names and owner are those of the restaurant as it is now. Nothing here
 * changes state; flags go out as 0 or 1, and absent texts as empty strings.
 */
import { isLive, showBooking } from '../bookings'
import { dayText, days } from '../days'
import { pictureUrl } from '../files'
import { showContact, showDetail, showRow } from '../listings'
import { memberById } from '../members'
import { storedPersonName } from '../people'
import { inLang, type Call } from '../wire'
import { now } from '../world'
import {
  restaurants,
  type Dish,
  type Restaurant,
  type SetMenu,
  type Table,
  type TableBooking,
} from './restaurants'

const showTable = (table: Table) => ({
  table_id: table.id,
  table_name: table.name,
  capacity: table.seats,
  seat_option: table.seat,
})

export function showRestaurant(call: Call, restaurant: Restaurant) {
  const { tables } = restaurant
  // The 1 keeps a restaurant without tables from showing -Infinity, which `Math.max()` gives for
  // no numbers. Tables for 2, 4 and 8 give 8.
  const largest = Math.max(1, ...tables.map(({ seats }) => seats))
  return {
    ...showRow(call, restaurant),
    default_price: restaurant.price,
    max_guest_count: largest,
    table_count: tables.length,
    table_capacity: largest,
    seat_options: [...new Set(tables.map(({ seat }) => seat))],
    table_layouts: tables.map(showTable),
    pre_order_enabled: Number(Boolean(restaurant.preOrder)),
    checkin_time: restaurant.opens,
    checkout_time: restaurant.closes,
    ...showContact(call.world, restaurant.ownerId, restaurant.contact),
    booking_notice: restaurant.notice,
    status: restaurant.status,
    status_label:
      restaurant.status === 'available'
        ? inLang(call, '可预约', '예약 가능')
        : inLang(call, '已暂停预约', '예약 중지됨'),
  }
}

/**
 * Without a name the image name stays empty instead of becoming a bare ".jpg".
 */
const showPicture = (call: Call, name = '') => ({
  image_name: name && `${name}.jpg`,
  image_url: pictureUrl(call, name),
})

const showDish = (call: Call, dish: Dish) => ({
  item_name: dish.name,
  qty_text: dish.quantity,
  price: dish.price,
  description: dish.description ?? '',
  ...showPicture(call, dish.picture),
  included: Number(!dish.extra),
})

const showMenu = (call: Call, menu: SetMenu) => ({
  menu_name: menu.name,
  price: menu.price,
  description: menu.description,
  ...showPicture(call, menu.picture),
  sub_menus: menu.dishes.map((dish) => showDish(call, dish)),
})

const shownDays = 60

/** From today as far as the host has planned. */
function showCalendar(call: Call, restaurant: Restaurant) {
  const { rules = [] } = restaurant
  const live = restaurants(call.world).bookings.filter(
    (booking) => booking.listing === restaurant && isLive(booking),
  )
  // The days are sorted as text, which works because the year comes first. Without rules this is
  // the empty string, which no day comes before, so the calendar ends after `shownDays`.
  const lastRule =
    rules
      .map(({ date }) => date)
      .sort()
      .at(-1) ?? ''
  const calendar = []
  // Runs until both limits are passed: with a last rule 75 days ahead there are 76 entries, today
  // included. Rules for past days add none.
  for (let day = 0, date = dayText(now()); day < shownDays || date <= lastRule;) {
    const rule = rules.find((each) => each.date === date)
    const booked = live.filter((booking) => booking.date === date)
    const isTaken = restaurant.onePartyADay && booked.length
    // The host's block outranks a booking. Bookings alone mark a day as taken only where the house
    // takes one party a day; elsewhere it stays open and the booked times tell what is gone. Only
    // the first booking's id is given.
    calendar.push({
      date,
      day_state: rule?.action === 'block' ? 'blocked' : isTaken ? 'booked' : 'open',
      has_rule: Number(Boolean(rule)),
      reservation_id: booked[0]?.id ?? 0,
      booked_times: [...new Set(booked.map(({ time }) => time))],
      booked_table_times: timesByTable(booked),
      state_note: rule?.note ?? '',
    })
    // The counter goes up before it is used, so `date` already belongs to the next turn when the
    // loop condition reads it.
    date = dayText(now() + ++day * days)
  }
  return calendar
}

/**
 * Two bookings of table_1 at 18:00 and 19:00 give `{ table_1: ['18:00', '19:00'] }`; a table
 * without bookings has no entry.
 */
function timesByTable(bookings: TableBooking[]) {
  const times: Record<string, string[]> = {}
  for (const { tableId, time } of bookings) (times[tableId] ??= []).push(time)
  return times
}

export function showRestaurantDetail(call: Call, restaurant: Restaurant) {
  const host = memberById(call.world, restaurant.ownerId)
  return {
    ...showRestaurant(call, restaurant),
    ...showDetail(call, restaurant),
    min_guest_count: 1,
    package_menus: (restaurant.menus ?? []).map((menu) => showMenu(call, menu)),
    calendar_days: showCalendar(call, restaurant),
    host_member_id: restaurant.ownerId,
    host_name: host ? storedPersonName(host) : '',
  }
}

export function showTableBooking(call: Call, booking: TableBooking) {
  // The host may have no such table any more; then its name and seat are empty, while the booking
  // keeps the id.
  const table = booking.listing.tables.find(({ id }) => id === booking.tableId)
  // Counted from noon in seconds, so that a clock change of an hour can't land on the wrong day.
  const nextDay = new Date(`${booking.date}T12:00`).getTime() / 1000 + days
  return {
    ...showBooking(call, booking),
    checkin_date: booking.date,
    checkout_date: dayText(nextDay),
    visit_time: booking.time,
    guest_count: booking.guests,
    total_amount: booking.menus.reduce((sum, { price }) => sum + price, 0),
    selected_menus: booking.menus.map((menu) => showMenu(call, menu)),
    table_id: booking.tableId,
    table_name: table?.name ?? '',
    seat_option: table?.seat ?? '',
    host_confirm_note: booking.hostNote ?? '',
    host_member_id: booking.listing.ownerId,
    guest_member_id: booking.guestId,
  }
}
