import { toCents } from '~/common/amount'
import { itemShippingFee } from '../catalogue/card'
import {
  asRecord,
  fields,
  firstPresent,
  firstSet,
  isRecord,
  numberIn,
  parseAmount,
  recordIn,
  textIn,
  toNumber,
  toValueList,
} from '~/data/values'

/** What the preview of an order says beside its lines, to be sent back with the order. */
export interface CheckoutMeta {
  vatHash: string
  offpayHash: string
  offpayHashBatch: string
  shippingFee: number
  discountAmount: number
  /** The fee of each store, as sent. */
  storeFreight: unknown
  /** One text a store: template id, store id and price, parted by bars. */
  voucher: string[]
  /** The red packet: template id and price, parted by a bar. */
  rpt: string
}

const sum = (amounts: readonly number[]): number =>
  toCents(amounts.reduce((total, amount) => total + amount, 0))

const LINE_LISTS = ['items_list', 'goods_list', 'cart_list', 'items', 'goods']

/** The goods of one store in the preview of an order. */
export const storeLines = (store: unknown): unknown[] =>
  fields(store, ...LINE_LISTS)
    .map((list) => toValueList(list).filter(Boolean))
    .find((list) => list.length) ?? []

function storeFee(store: unknown): number {
  const fee = parseAmount(
    firstPresent(...fields(store, 'store_freight_fee', 'shipping_fee', 'freight_fee')),
  )
  if (fee > 0) return fee
  return sum(storeLines(store).map(itemShippingFee))
}

/** The backend has kept the fee in many places; the first that isn't free counts. */
function checkoutShippingFee(data: unknown): number {
  const { store_cart_list, address_api } = asRecord(data)
  const stores = sum(toValueList(store_cart_list).map(storeFee))
  const candidates = [
    ...fields(data, 'store_freight_total'),
    ...fields(address_api, 'content'),
    ...fields(data, 'shipping_fee', 'freight_fee'),
    ...fields(address_api, 'shipping_fee', 'freight_fee', 'freight_total'),
    ...fields(data, 'freight_total', 'shipping_fee_total'),
    ...fields(address_api, 'shipping_fee_total'),
  ]
    .filter((value) => value != null && value !== '')
    .map((value) => sum(toValueList(value).map((amount) => parseAmount(amount))))
  return stores || candidates.find((fee) => fee > 0) || (candidates[0] ?? 0)
}

const plainPrice = (value: string): string => value.replace(/[^\d.]/g, '')

/** Stores come by their id, or as a list. */
function voucherTexts(storeCartList: unknown): string[] {
  const stores: [id: string, store: unknown][] = isRecord(storeCartList)
    ? Object.entries(storeCartList)
    : toValueList(storeCartList).map((store) => ['', store])
  return stores.flatMap(([key, store]) => {
    const voucher = recordIn(store, 'store_voucher_info')
    const id = numberIn(voucher, 'voucher_t_id')
    const price = plainPrice(textIn(voucher, 'voucher_price'))
    const firstLine = toValueList(asRecord(store).items_list)[0]
    const storeId = numberIn(store, 'store_id') || toNumber(key) || numberIn(firstLine, 'store_id')
    return id > 0 && price && storeId > 0 ? [id, storeId, price].join('|') : []
  })
}

export function mapCheckoutMeta(data: unknown): CheckoutMeta {
  const { store_cart_list, store_freight_total } = asRecord(data)
  const api = recordIn(data, 'address_api')
  const packet = recordIn(data, 'rpt_info')
  const packetId = numberIn(packet, 'rpacket_t_id')
  const packetPrice = plainPrice(textIn(packet, 'rpacket_price'))
  const discounts = toValueList(store_cart_list).map((store) =>
    parseAmount(recordIn(store, 'store_voucher_info').voucher_price),
  )
  return {
    vatHash: textIn(data, 'vat_hash'),
    offpayHash: textIn(api, 'offpay_hash') || textIn(data, 'offpay_hash'),
    offpayHashBatch: textIn(api, 'offpay_hash_batch') || textIn(data, 'offpay_hash_batch'),
    shippingFee: checkoutShippingFee(data),
    discountAmount: sum([...discounts, parseAmount(packet.rpacket_price)]),
    storeFreight: firstSet(api.content, store_freight_total) || {},
    voucher: voucherTexts(store_cart_list),
    rpt: packetId > 0 && packetPrice ? `${packetId}|${packetPrice}` : '',
  }
}
