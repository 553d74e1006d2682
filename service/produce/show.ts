/*
 * Shapes listings, products and orders into the fields that replies carry, with labels in the
 * language of the call. The listing views build on each other: the detail extends the row, and
 * both take their status from `showStatus`. Orders reuse the product view for their lines and add
 * totals and a summary. Nothing here changes the state.
 */
import { showBooking } from '../bookings'
import { pictureUrl } from '../files'
import { showDetail, showRow } from '../listings'
import { memberById } from '../members'
import { storedPersonName } from '../people'
import { inLang, type Call, type Names } from '../wire'
import { lowestPrice, type Order, type OrderLine, type Produce, type Product } from './produce'

/**
 * Chinese first, Korean second. The keys double as the list of valid statuses for `isStatus`, and
 * the type demands a label for any status that is added.
 */
const statusLabels: Record<Produce['status'], Names> = {
  available: ['销售中', '판매중'],
  paused: ['已下架', '판매중지'],
  completed: ['已完成', '완료'],
}

/**
 * `hasOwn` looks at the table's own keys only; with `in`, a sent `toString` would pass as a
 * status.
 */
export const isStatus = (status: string): status is Produce['status'] =>
  Object.hasOwn(statusLabels, status)

export const showStatus = (call: Call, { status }: Produce) => ({
  status,
  status_label: inLang(call, ...statusLabels[status]),
})

/**
 * The two flags go out as 1 or 0. The status comes last, so its fields win over any of the same
 * name from `showRow`.
 */
export const showProduce = (call: Call, listing: Produce) => ({
  ...showRow(call, listing),
  pickup_enabled: Number(listing.pickup),
  delivery_enabled: Number(listing.delivery),
  min_price: lowestPrice(listing),
  produce_count: listing.products.length,
  ...showStatus(call, listing),
})

/**
 * Also takes an order line. Its stock, and so its `item_status`, is then the copy from when the
 * order was made. A product without a picture keeps an empty `image_name` instead of a bare
 * `.jpg`.
 */
const showProduct = (call: Call, product: Product) => ({
  item_id: product.id,
  item_name: product.name,
  image_name: product.picture && `${product.picture}.jpg`,
  image: pictureUrl(call, product.picture),
  price: product.price,
  stock: product.stock,
  unit_text: product.unit,
  item_status: product.stock > 0 ? 'available' : 'sold_out',
})

/**
 * The seller is looked up at the time of the call; if there is no such member, the name is empty.
 */
export function showProduceDetail(call: Call, listing: Produce) {
  const seller = memberById(call.world, listing.ownerId)
  return {
    ...showProduce(call, listing),
    ...showDetail(call, listing),
    booking_notice: listing.notice,
    seller_member_id: listing.ownerId,
    seller_name: seller ? storedPersonName(seller) : '',
    produce_items: listing.products.map((product) => showProduct(call, product)),
  }
}

/**
 * Rounds to two decimals, as sums of fractions drift: 3 at a price of 0.1 make
 * 0.30000000000000004, which becomes 0.3.
 */
const total = (lines: OrderLine[], value: (line: OrderLine) => number) =>
  Number(lines.reduce((sum, line) => sum + value(line), 0).toFixed(2))

/** "辣白菜 × 2，桔梗咸菜 × 1"; of two products of one name also the unit: "苹果梨 (箱) × 1" */
export function orderSummary({ lines, listing }: Order, comma: string) {
  // Equal names are counted in the listing as it is now, not in the order, so the unit appears
  // even if only one of the two was ordered.
  const nameOf = ({ name, unit }: Product) =>
    listing.products.filter((each) => each.name === name).length > 1 ? `${name} (${unit})` : name
  return lines.map((line) => `${nameOf(line)} × ${line.quantity}`).join(comma)
}

/**
 * For an order without an address of its own, the address is that of the listing, or its region if
 * that is empty. The amount uses the prices copied into the lines, not today's.
 */
export const showOrder = (call: Call, order: Order) => ({
  ...showBooking(call, order),
  delivery_mode: order.mode,
  delivery_mode_label:
    order.mode === 'pickup' ? inLang(call, '自提', '직접 수령') : inLang(call, '配送', '배달'),
  address_text: order.address ?? (order.listing.address || order.listing.region),
  schedule_date: order.date,
  seller_note: order.sellerNote ?? '',
  total_quantity: total(order.lines, ({ quantity }) => quantity),
  total_amount: total(order.lines, ({ price, quantity }) => price * quantity),
  summary_text: orderSummary(order, inLang(call, '，', ', ')),
  line_items: order.lines.map((line) => ({ ...showProduct(call, line), quantity: line.quantity })),
  seller_member_id: order.listing.ownerId,
  buyer_member_id: order.guestId,
})
