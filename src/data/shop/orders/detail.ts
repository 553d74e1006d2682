/*
 * Turns the backend's record of one order into the fixed form that a detail view can show.
 * mapOrderDetail reads the state and the flags first, because the right to pay, the payment state
 * and the displayed number depend on them. Goods, shipping and the status text come from the
 * neighbouring modules, while paymentNameOf names the way of payment in the member's language.
 */
import { localizeErrorMessage } from '~/texts/errors'
import { isKorean } from '~/texts/locale'
import { pickLocalizedText } from '~/data/bilingual'
import { resolveUploadUrl } from '~/data/media'
import { maskAccountLikeName } from '~/data/names'
import {
  asRecord,
  fields,
  firstPresent,
  firstSet,
  firstText,
  numberIn,
  numberOrDefault,
  parseAmount,
  textIn,
  toBool,
  toValueList,
  type LooseRecord,
} from '~/data/values'
import { orderStateOf, resolveOrderStatusText, type OrderScope } from './states'
import { mapOrderLine, type OrderLineItem } from './lines'
import { mapShipping, type Shipping } from './stages'

export interface OrderDetail extends Shipping {
  id: number
  orderSn: string
  scope: OrderScope
  storeId: number
  storeName: string
  buyerName: string
  // Times as texts
  addTime: string
  paymentTime: string
  shippingTime: string
  finishTime: string
  /**
   * 0 for a cancelled order, but also where no state was sent; `statusText` tells the two apart.
   */
  orderState: number
  canPay: boolean
  statusText: string
  paymentState: number
  paymentName: string
  receiverName: string
  receiverPhone: string
  receiverAddress: string
  orderMessage: string
  invoice: unknown
  orderAmount: number
  shippingFee: number
  realPayAmount: number
  /**
   * True when either the buyer's or the store's flag for cancelling is set.
   */
  canCancel: boolean
  canReceive: boolean
  canEvaluate: boolean
  /**
   * Read from `if_store_send`, whereas `canTrack` is read from `if_deliver`; the names are easily
   * swapped.
   */
  canDeliver: boolean
  canTrack: boolean
  items: OrderLineItem[]
  gifts: { title: string; quantity: number; raw: LooseRecord }[]
  logs: { time: string; text: string; raw: LooseRecord }[]
  raw: LooseRecord
}

const PAYMENT_NAMES = [
  { words: /alipay|支付宝|알리/i, zh: '支付宝', ko: '알리페이' },
  { words: /wxpay|微信|위챗/i, zh: '微信支付', ko: '위챗페이' },
]

export function paymentNameOf(code: unknown, name: unknown): string {
  // The name goes before the code, which counts only where the name is empty: "alipay_native"
  // without a name still gives "支付宝".
  const text = firstText(name, code)
  const known = PAYMENT_NAMES.find(({ words }) => words.test(text))
  if (known) return isKorean() ? known.ko : known.zh
  // An empty text is returned as it is, so an order without a payment name shows none.
  return text && localizeErrorMessage(text, '')
}

export function mapOrderDetail(source: unknown, scope: OrderScope = 'buyer'): OrderDetail {
  const order = asRecord(source)
  const id = numberIn(order, 'order_id')
  const amount = (names: string[], known?: number) =>
    parseAmount(firstPresent(...fields(order, ...names)), known)
  // The two amounts stand in for each other: if only an `order_amount` of "12.00" is sent,
  // `orderAmount` and `realPayAmount` are both 12.
  const orderAmount = amount(['order_amount', 'real_pay_amount'])

  // Stays NaN when no state was sent, since 0 would mean cancelled.
  const state = orderStateOf(...fields(order, 'order_state', 'orderState'))
  const payable = firstPresent(...fields(order, 'can_pay', 'canPay', 'if_pay'))
  // State and flag must both allow it, and a missing one doesn't forbid it: state 20 with can_pay
  // 1 is false, state 10 with can_pay 0 is false, state 10 alone is true.
  const canPay = (Number.isNaN(state) || state === 10) && (payable === '' || toBool(payable))
  const paymentState = firstPresent(...fields(order, 'payment_state', 'paymentState'))

  // `scope` is spread after the order, so the argument wins over a field of that name when the
  // status is worded. Without a payment state of its own, an order from state 20 on counts as
  // paid: 30 gives 1, while 10 and NaN give 0. The field names with odd spellings are keys of the
  // backend's record and are tried before the regular ones.
  return {
    id,
    orderSn: textIn(order, 'order_sn'),
    scope,
    storeId: numberIn(order, 'store_id'),
    storeName: textIn(order, 'store_name'),
    buyerName: maskAccountLikeName(order.buyer_name),
    addTime: textIn(order, 'add_time'),
    paymentTime: textIn(order, 'payment_time'),
    shippingTime: textIn(order, 'shipping_time'),
    finishTime: textIn(order, 'finnshed_time', 'finished_time'),
    orderState: state || 0,
    canPay,
    statusText: resolveOrderStatusText(order.state_desc, { ...order, scope }),
    paymentState: numberOrDefault(paymentState, state >= 20 ? 1 : 0),
    paymentName: paymentNameOf(order.payment_code, order.payment_name),
    receiverName: textIn(order, 'reciver_name', 'receiver_name'),
    receiverPhone: textIn(order, 'reciver_phone', 'receiver_phone'),
    receiverAddress: textIn(order, 'reciver_addr', 'receiver_addr'),
    orderMessage: textIn(order, 'order_message'),
    invoice: order.invoice,
    orderAmount,
    shippingFee: amount(['shipping_fee']),
    realPayAmount: amount(['real_pay_amount', 'order_amount'], orderAmount),
    ...mapShipping(order),
    canCancel: toBool(order.if_buyer_cancel) || toBool(order.if_store_cancel),
    canReceive: toBool(order.if_receive),
    canEvaluate: toBool(order.if_evaluation),
    canDeliver: toBool(order.if_store_send),
    canTrack: toBool(order.if_deliver),
    items: toValueList(firstSet(...fields(order, 'items_list', 'extend_order_items')))
      .map((line) => mapOrderLine(line, id))
      // Who looks an order up again may find that its pictures have moved.
      .map((line) => ({ ...line, image: resolveUploadUrl(line.image) })),
    gifts: toValueList(order.zengpin_list).map((gift) => ({
      title: pickLocalizedText(asRecord(gift).items_name),
      quantity: numberOrDefault(asRecord(gift).items_num, 1),
      raw: asRecord(gift),
    })),
    logs: toValueList(order.order_log_list).map((entry) => ({
      time: textIn(entry, 'log_time'),
      text: textIn(entry, 'log_msg', 'log_role', 'log_user'),
      raw: asRecord(entry),
    })),
    raw: order,
  }
}
