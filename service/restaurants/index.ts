/*
 * Joins the actions for restaurants into one table and defines those for browsing, for the lists
 * of guest and host, and for moving a reservation on. Handlers read the state of the call's world
 * through `restaurants` and change its objects in place. A confirmation does more than other
 * moves: the host may choose another table, so it is checked for clashes again before `moveTo`
 * carries out the change.
 */
import { findMove, madeBy, moveTo, receivedBy } from '../bookings'
import { bump, findListing, findOwn, ownedBy, wanted } from '../listings'
import { members, ok, open, paged, refuse, text, type Actions } from '../wire'
import { publishActions } from './publish'
import { guestActions } from './guests'
import { hostActions } from './hosts'
import { clashOf, isListed, restaurants } from './restaurants'
import { showRestaurant, showRestaurantDetail, showTableBooking } from './show'

export const restaurantActions: Actions = {
  ...publishActions,
  ...guestActions,
  ...hostActions,

  'pension/listings': open((call) => {
    // The same test decides here what is listed, below what may be bumped, and in the guests'
    // actions what can be reserved.
    const listed = restaurants(call.world).list.filter(isListed)
    return paged(call, 'items_list', wanted(call, listed), (row) => showRestaurant(call, row))
  }),

  'pension/detail': open((call) => {
    const restaurant = findListing(call, restaurants(call.world).list)
    restaurant.views += 1
    return { data: { listing_info: showRestaurantDetail(call, restaurant) } }
  }),

  'member_pension/host_listing_detail': members((call, member) => {
    // For the owner: the same detail as the open action, but without counting a view.
    const restaurant = findOwn(call, member, restaurants(call.world).list)
    return { data: { listing_info: showRestaurantDetail(call, restaurant) } }
  }),

  'member_pension/host_listings': members((call, member) => {
    const own = ownedBy(member, restaurants(call.world).list)
    return { data: { items_list: own.map((row) => showRestaurant(call, row)) } }
  }),

  'member_pension/host_reservations': members((call, member) => {
    const received = receivedBy(member, restaurants(call.world).bookings)
    return { data: { reservation_list: received.map((row) => showTableBooking(call, row)) } }
  }),

  'member_pension/my_reservations': members((call, member) => {
    const made = madeBy(member, restaurants(call.world).bookings)
    return { data: { reservation_list: made.map((row) => showTableBooking(call, row)) } }
  }),

  'member_pension/update_reservation_status': members((call, member) => {
    const { bookings } = restaurants(call.world)
    const { booking, status } = findMove(call, member, bookings)
    if (status === 'confirmed') {
      // The host may seat the party elsewhere; without a table in the call the guest's choice
      // stays.
      const tableId = text(call, 'table_id') || booking.tableId
      // Tried on a copy, so a refusal leaves the booking at its old table. A guest booked at table
      // A whom the host moves to B is checked against the bookings for B.
      if (clashOf(bookings, { ...booking, tableId })) {
        refuse('这张桌子在这个时间已有预约', '그 시간에 이미 예약된 테이블이에요')
      }
      booking.tableId = tableId
      booking.hostNote = text(call, 'host_confirm_note')
    }
    // Comes last, when nothing can be refused for the table any more, so the guest isn't moved to
    // a status with a table that clashes.
    moveTo(call.world, member, booking, status, {
      path: '/pages/pension/manage',
      guestTab: 'guest',
    })
    return ok
  }),

  'member_pension/bump_listing': members((call, member) => {
    const restaurant = findOwn(call, member, restaurants(call.world).list)
    return { data: bump(restaurant, isListed(restaurant)) }
  }),
}
