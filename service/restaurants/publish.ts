/*
 * Creates and edits restaurants from the sent form. The readers turn nested rows into tables,
 * menus with their dishes, and rules for single days, and `editRestaurant` puts the results in
 * place of the old values. Day rules are the exception: those of booked days are carried over
 * unless the form brings its own. A new restaurant takes the same path as an edited one and joins
 * the list afterwards.
 */
import { isLive } from '../bookings'
import { storedName } from '../files'
import { editListing, emptyListing, rowsOf } from '../listingForms'
import { findOwn } from '../listings'
import { flag, members, number, ok, text, texts, type Actions, type Call } from '../wire'
import {
  isSeat,
  restaurants,
  type DayRule,
  type Dish,
  type Restaurant,
  type SetMenu,
  type Table,
} from './restaurants'

/**
 * Calls and nested rows both have `fields`, so the same readers work at any depth.
 */
type Row = Pick<Call, 'fields'>

function readTable(row: Row): Table {
  const seat = text(row, 'seat_option')
  return {
    id: text(row, 'table_id'),
    name: text(row, 'table_name'),
    seats: number(row, 'capacity'),
    seat: isSeat(seat) ? seat : 'hall',
  }
}

/**
 * The form marks what is included, and the dish keeps the opposite: without that mark it is an
 * extra.
 */
const readDish = (row: Row): Dish => ({
  name: text(row, 'item_name'),
  quantity: text(row, 'qty_text'),
  price: number(row, 'price'),
  description: text(row, 'description'),
  picture: storedName(text(row, 'image_name')),
  extra: !flag(row, 'included'),
})

const readMenu = (row: Row): SetMenu => ({
  name: text(row, 'menu_name'),
  price: number(row, 'price'),
  description: text(row, 'description'),
  picture: storedName(text(row, 'image_name')),
  dishes: rowsOf(row, 'sub_menus').map(readDish),
})

/**
 * One row can cover several days: two dates with `block` become two rules with the same note. Any
 * action other than `block` counts as `open`.
 */
const readRules = (row: Row): DayRule[] =>
  texts(row, 'date_list').map((date) => ({
    date,
    action: text(row, 'action') === 'block' ? 'block' : 'open',
    note: text(row, 'state_note'),
  }))

/** The form doesn't know the days for which a table is booked: their rules stay. */
function rulesOfBookedDays(call: Call, restaurant: Restaurant) {
  // Cancelled or otherwise no longer live bookings don't hold on to a rule.
  const booked = restaurants(call.world)
    .bookings.filter((booking) => booking.listing === restaurant && isLive(booking))
    .map(({ date }) => date)
  return (restaurant.rules ?? []).filter(({ date }) => booked.includes(date))
}

function editRestaurant(call: Call, restaurant: Restaurant) {
  editListing(call, restaurant)
  restaurant.price = number(call, 'price')
  restaurant.opens = text(call, 'checkin_time')
  restaurant.closes = text(call, 'checkout_time')
  restaurant.notice = text(call, 'booking_notice')
  restaurant.preOrder = flag(call, 'pre_order_enabled')
  restaurant.tables = rowsOf(call, 'table_layouts').map(readTable)
  restaurant.menus = rowsOf(call, 'package_menus').map(readMenu)
  const rules = rowsOf(call, 'day_rules').flatMap(readRules)
  const isNew = (date: string) => rules.some((rule) => rule.date === date)
  // Reads the old rules, so it has to come before they are replaced. Say the old rules are for the
  // 1st, which is booked, and the 2nd, which isn't, and the form sends the 3rd: the 1st and 3rd
  // remain. If the form sends the 1st as well, its version wins, so carried-over and sent rules
  // don't share a date.
  const known = rulesOfBookedDays(call, restaurant).filter(({ date }) => !isNew(date))
  restaurant.rules = [...known, ...rules]
}

export const publishActions: Actions = {
  'member_pension/publish_listing': members((call, member) => {
    const { list } = restaurants(call.world)
    // Placeholders that complete the type until `editRestaurant` fills in the form's values.
    const restaurant: Restaurant = {
      ...emptyListing(member, list),
      price: 0,
      opens: '',
      closes: '',
      tables: [],
      notice: '',
      status: 'available',
    }
    // Runs before the restaurant joins the list, so a refused form adds nothing.
    editRestaurant(call, restaurant)
    list.unshift(restaurant)
    return ok
  }),

  'member_pension/update_listing_info': members((call, member) => {
    editRestaurant(call, findOwn(call, member, restaurants(call.world).list))
    return ok
  }),
}
