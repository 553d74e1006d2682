/*
 * Turns a reservation call into an order and offers the buyer's addresses for the form. The order
 * is put together from the listing, the way of handing over and the chosen lines, and the helpers
 * refuse the call when one of these doesn't fit. Only a complete order takes stock, joins the
 * shared list and is announced to the seller. That sequence matters: a refused call must leave
 * stock and orders as they were.
 */
import { rowsOf } from '../listingForms'
import { findListing, sentContact } from '../listings'
import type { Member } from '../members'
import { notify, titled } from '../notices'
import { addressesOf, showAddress } from '../shop/addresses'
import { members, number, ok, refuse, text, type Actions, type Call } from '../wire'
import { now } from '../world'
import { orderLines, produce, type Order, type Produce, type Quantities } from './produce'
import { orderSummary } from './show'

/** What the call asks for, as far as there is enough of it. */
function wantedLines(call: Call, listing: Produce) {
  const rows = rowsOf(call, 'selected_items')
  // Two rows for products 7 and 9 become `{7: 2, 9: 1}`. Two rows for the same product collapse
  // into one key, and the last quantity stays.
  const quantities: Quantities = Object.fromEntries(
    rows.map((row) => [number(row, 'item_id'), number(row, 'quantity')]),
  )
  const lines = orderLines(listing, quantities)
  const isWhole = lines.every(({ quantity }) => Number.isInteger(quantity) && quantity > 0)
  // Fewer lines than rows means that a product is unknown, was sent twice or has quantity 0. A
  // negative or broken quantity such as 1.5 does give a line, and `isWhole` catches it.
  if (!lines.length || lines.length < rows.length || !isWhole) {
    refuse('请重新选择农产品和数量', '품목과 수량을 다시 골라 주세요')
  }
  // The lines were copied from the listing just now, so their stock is current. Asking for 2 of 2
  // passes, 3 of 2 is refused; only the first short product is named.
  const short = lines.find(({ quantity, stock }) => quantity > stock)
  if (short) {
    refuse(
      `${short.name}只剩 ${short.stock} 份了`,
      `${short.name} 품목은 ${short.stock}개만 남았어요`,
    )
  }
  return lines
}

/** Where the buyer fetches it, or which of their addresses it is brought to. */
function wantedWay(call: Call, member: Member, listing: Produce): Pick<Order, 'mode' | 'address'> {
  // Anything but `delivery` counts as pickup.
  if (text(call, 'delivery_mode') !== 'delivery') {
    if (listing.delivery && !listing.pickup) refuse('这家只送货上门', '배달만 하는 곳이에요')
    return { mode: 'pickup' }
  }
  if (!listing.delivery) refuse('这家不送货', '배달하지 않는 곳이에요')
  const id = number(call, 'address_id')
  // The search covers only the member's own addresses, so the id of someone else's is refused like
  // an unknown one.
  const place = addressesOf(call.world, member).find((address) => address.id === id)
  if (!place) return refuse('请选择收货地址', '배송지를 골라 주세요')
  // The address is kept as text: a later change to the member's address doesn't alter the order.
  return { mode: 'delivery', address: `${place.region} ${place.street}` }
}

export const orderActions: Actions = {
  'member_agriculture/publish_meta': members((call, member) => ({
    data: { address_list: addressesOf(call.world, member).map(showAddress) },
  })),

  'member_agriculture/reserve': members((call, member) => {
    const { list, orders } = produce(call.world)
    const listing = findListing(call, list)
    if (listing.status !== 'available') refuse('这里暂时不卖了', '지금은 판매하지 않아요')
    // `wantedWay` and `wantedLines` can refuse while this object is being built, before anything
    // is changed. The first order gets id 1, later ones the highest id plus 1.
    const order: Order = {
      id: 1 + Math.max(0, ...orders.map(({ id }) => id)),
      listing,
      guestId: member.member_id,
      status: 'pending',
      ...wantedWay(call, member, listing),
      date: text(call, 'schedule_date'),
      lines: wantedLines(call, listing),
      contact: sentContact(call),
      remark: text(call, 'remark'),
      createdAt: now(),
    }
    // Stock is taken from the listing's own product, because the order line is only a copy.
    for (const { id, quantity } of order.lines) {
      const product = listing.products.find((each) => each.id === id)
      if (product) product.stock -= quantity
    }
    orders.push(order)
    notify(call.world, listing.ownerId, {
      category: 'system',
      by: member.member_id,
      title: titled(listing.title, '{}有新预约', '{}에 새 예약이 들어왔어요'),
      preview: orderSummary(order, '，'),
      url: `/pages/agriculture/manage?items_id=${listing.id}`,
      image: listing.pictures[0],
    })
    return ok
  }),
}
