/*
 * Gives the goods of an order and those of a refund the same form, so that both can be listed and
 * counted alike. mapOrderLine reads a row by itself and lets its caller choose the price fields,
 * whereas mapRefundLineItem fills the gaps of a line from the refund around it. countPieces works
 * on the result of either.
 */
import { pickLocalizedText } from '~/data/bilingual'
import { resolveSiteUrl, resolveUploadUrl } from '~/data/media'
import {
  asRecord,
  fields,
  firstPresent,
  numberIn,
  numberOrDefault,
  parseAmount,
  textIn,
  toBool,
  type LooseRecord,
} from '~/data/values'

/** One kind of goods in an order. */
export interface OrderLineItem {
  /**
   * The line's own `rec_id`, with `items_id` only in its absence.
   */
  id: number
  orderId: number
  itemsId: number
  title: string
  /** The chosen options. */
  sku: string
  price: number
  quantity: number
  image: string
  refund: boolean
  raw: LooseRecord
}

/**
 * In order of preference: the first field that holds a text is taken.
 */
const PICTURES = ['image_url', 'image_240_url', 'items_image_url', 'items_image']

/** `price` holds the fields from which to take it: what was paid, what it costs. */
export const mapOrderLine = (
  row: unknown,
  orderId: number,
  price = ['items_pay_price', 'items_price'],
): OrderLineItem => ({
  id: numberIn(row, 'rec_id', 'items_id'),
  orderId,
  itemsId: numberIn(row, 'items_id'),
  title: pickLocalizedText(asRecord(row).items_name),
  sku: pickLocalizedText(asRecord(row).items_spec),
  price: parseAmount(firstPresent(...fields(row, ...price))),
  quantity: numberOrDefault(asRecord(row).items_num, 1),
  image: resolveSiteUrl(textIn(row, ...PICTURES)),
  refund: toBool(asRecord(row).refund),
  raw: asRecord(row),
})

/** A line that was sent back. What it leaves out stands in its refund. */
export function mapRefundLineItem(line: unknown, refund: unknown): OrderLineItem {
  // The line's fields are listed first, so the refund only fills in what the line lacks.
  const either = (...names: string[]) =>
    firstPresent(...fields(line, ...names), ...fields(refund, ...names))
  const lineIds = fields(line, 'rec_id', 'order_items_id', 'items_id')
  const pictures = fields(line, 'items_img_360', 'items_image_url', 'items_image')
  const { items_price } = asRecord(line)
  const { refund_id, refund_amount, items_img_360 } = asRecord(refund)
  // The order's id is the exception: there the refund goes first. A line without any id takes
  // `refund_id`, and one without `items_price` costs the refund's whole amount, so a refund 5 of
  // "19.00" can give the id 5 and the price 19.
  return {
    id: numberOrDefault(firstPresent(...lineIds, refund_id)),
    orderId: numberIn(refund, 'order_id') || numberIn(line, 'order_id'),
    itemsId: numberIn(line, 'items_id'),
    title: pickLocalizedText(either('items_name')),
    sku: pickLocalizedText(either('items_spec')),
    price: parseAmount(firstPresent(items_price, refund_amount)),
    quantity: numberOrDefault(either('items_num'), 1),
    image: resolveUploadUrl(firstPresent(...pictures, items_img_360)),
    refund: true,
    raw: asRecord(line),
  }
}

/**
 * Adds up quantities, not lines: two lines with 2 and 1 make 3, and an empty list makes 0.
 */
export const countPieces = (lines: readonly OrderLineItem[]): number =>
  lines.reduce((count, line) => count + line.quantity, 0)
