/*
 * Joins the actions around produce into one table: publishing and ordering are spread in, the rest
 * is defined here. A handler takes the state of the call's world from `produce`, picks listings or
 * orders out of it and returns them shaped by the show functions. Handlers change that state in
 * place, so later calls see the new views, stock and statuses. Ordering takes stock, and
 * cancelling gives it back here.
 */
import { findMove, madeBy, moveTo, receivedBy, showBookingLabels } from '../bookings'
import { bump, findListing, findOwn, ownedBy, wanted } from '../listings'
import { flag, members, ok, open, paged, refuse, text, type Actions, type Call } from '../wire'
import { produce, type Order } from './produce'
import { publishActions } from './publish'
import { orderActions } from './ordering'
import { isStatus, showOrder, showProduce, showProduceDetail, showStatus } from './show'

const showOrders = (call: Call, orders: Order[]) => ({
  data: {
    reservation_list: orders.map((order) => showOrder(call, order)),
    status_labels: showBookingLabels(call),
  },
})

/**
 * Reverses what a reservation took: an order of 2 brings a stock of 3 back to 5. It adds anew on
 * each run, so it may run only once for an order. A product that has since left the listing is
 * skipped.
 */
function giveBack(order: Order) {
  for (const { id, quantity } of order.lines) {
    const product = order.listing.products.find((each) => each.id === id)
    if (product) product.stock += quantity
  }
}

/**
 * Serves both detail actions, so a view is counted whether or not the caller is a member.
 */
function showOne(call: Call) {
  const listing = findListing(call, produce(call.world).list)
  listing.views += 1
  return { data: { listing_info: showProduceDetail(call, listing) } }
}

export const produceActions: Actions = {
  ...publishActions,
  ...orderActions,

  'agriculture/listings': open((call) => {
    // Paused listings stay out, and completed ones come along only when the call asks for them.
    const listed = produce(call.world).list.filter(
      ({ status }) =>
        status === 'available' || (status === 'completed' && flag(call, 'include_completed')),
    )
    return paged(call, 'items_list', wanted(call, listed), (row) => showProduce(call, row))
  }),

  'agriculture/detail': open(showOne),
  'member_agriculture/detail': members(showOne),

  'member_agriculture/host_listings': members((call, member) => {
    const own = ownedBy(member, produce(call.world).list)
    return { data: { items_list: own.map((row) => showProduce(call, row)) } }
  }),

  'member_agriculture/host_reservations': members((call, member) =>
    showOrders(call, receivedBy(member, produce(call.world).orders)),
  ),

  'member_agriculture/my_reservations': members((call, member) =>
    showOrders(call, madeBy(member, produce(call.world).orders)),
  ),

  'member_agriculture/update_reservation_status': members((call, member) => {
    const { booking, status } = findMove(call, member, produce(call.world).orders)
    // Only a cancellation returns stock; the other moves leave it as the reservation set it.
    if (status === 'cancelled') giveBack(booking)
    moveTo(call.world, member, booking, status, {
      path: '/pages/agriculture/manage',
      guestTab: 'buyer',
    })
    return ok
  }),

  'member_agriculture/update_listing_status': members((call, member) => {
    const kept = produce(call.world)
    const listing = findOwn(call, member, kept.list)
    const status = text(call, 'status')
    // `deleted` is not a status that a listing can have, so it is handled before `isStatus` would
    // turn it down.
    if (status === 'deleted') {
      // A new array takes the place of the old one, so it must be assigned through `kept`. Orders
      // refer to the listing itself and don't need it in the list.
      kept.list = kept.list.filter((each) => each !== listing)
      return ok
    }
    if (!isStatus(status)) return refuse('状态不正确', '상태가 올바르지 않아요')
    listing.status = status
    return { data: showStatus(call, listing) }
  }),

  'member_agriculture/bump_listing': members((call, member) => {
    const listing = findOwn(call, member, produce(call.world).list)
    return { data: bump(listing, listing.status === 'available') }
  }),
}
