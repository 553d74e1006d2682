/*
 * Turns raw order groups and refunds into one flat row shape for the buyer's lists. mapOrderGroup
 * maps each order together with its group, so that shared fields such as the payment number or the
 * state can come from either record. Refunds start from the same mapping with two empty records
 * and overwrite what they know, so a field they don't set keeps what an order without data gives.
 * Nothing is fetched here, and the source records stay reachable as `raw` and `groupRaw`.
 */
import { localizeErrorMessage } from '~/texts/errors'
import { t } from '~/texts/translate'
import {
  asRecord,
  fields,
  firstPresent,
  firstText,
  numberIn,
  numberOrDefault,
  parseAmount,
  textIn,
  toBool,
  toValueList,
  type LooseRecord,
} from '~/data/values'
import { orderStateOf, resolveOrderStatusText } from './states'
import { countPieces, mapOrderLine, mapRefundLineItem, type OrderLineItem } from './lines'

/** An order, a refund or a return, as the buyer's list shows it. */
export interface OrderSummary {
  id: number
  orderSn: string
  /** Orders that are paid together share it; for refunds their own number. */
  paySn: string
  addTime: string
  /** 0 cancelled or unknown, 10 unpaid, 20 paid, 30 shipped, 40 received. */
  orderState: number
  canPay: boolean
  totalAmount: number
  /**
   * Read from the group, so orders that are paid together repeat the same figure; adding it up
   * over rows would count it more than once.
   */
  payAmount: number
  statusText: string
  paymentState: number
  paymentCode: string
  itemsCount: number
  storeNames: string[]
  items: OrderLineItem[]
  // The order's id where the buyer may do this, else 0
  cancelOrderId: number
  receiveOrderId: number
  evaluateOrderId: number
  evaluationOrders: { orderId: number; storeId: number; storeName: string }[]
  refundType: '' | 'refund' | 'return'
  /**
   * What the row was made from. For refunds, and for a group without orders, it is the same record
   * as `groupRaw`.
   */
  raw: LooseRecord
  groupRaw: LooseRecord
}

const STATE = ['order_state', 'orderState']
const PAYMENT_STATE = ['payment_state', 'paymentState']

/** `group` holds what the order shares with those that are paid with it. */
function mapOrderSummary(order: LooseRecord, group: LooseRecord): OrderSummary {
  const id = numberIn(order, 'order_id')
  const storeName = textIn(order, 'store_name')
  const items = toValueList(order.extend_order_items).map((line) => mapOrderLine(line, id))
  const totalAmount = parseAmount(order.order_amount)
  const payAmount = parseAmount(group.pay_amount, totalAmount)

  // The order's fields are handed over before those of the group. The result can be NaN, on which
  // every comparison below is false and `state || 0` gives 0.
  const state = orderStateOf(...fields(order, ...STATE), ...fields(group, ...STATE))
  // Here the group is asked before the order, the other way round than for the state.
  const payable = firstPresent(
    ...fields(group, 'can_pay', 'canPay'),
    ...fields(order, 'can_pay', 'canPay', 'if_pay'),
  )
  const isOpen = Number.isNaN(state) || state === 10
  // An unknown state counts as open. A flag decides if there is one, else the amount: state 10
  // with 50 to pay gives true, with 0 to pay false. State 20 gives false, whatever the flag says.
  const canPay = isOpen && (payable === '' ? payAmount > 0 : toBool(payable))
  const canReview = toBool(order.if_evaluation)
  const paymentState = firstPresent(
    ...fields(order, ...PAYMENT_STATE),
    ...fields(group, ...PAYMENT_STATE),
  )
  // The id serves as the permission too, so one value can be tested and then sent.
  const idWhen = (flag: unknown) => (toBool(flag) ? id : 0)

  // For most shared texts the order's own come first, but for the payment number the group's. A
  // payment state that neither record has is derived from the order's: 30 gives 1, while 10 or NaN
  // gives 0.
  return {
    id,
    orderSn: textIn(order, 'order_sn'),
    paySn: textIn(group, 'pay_sn') || textIn(order, 'pay_sn'),
    addTime: textIn(order, 'add_time') || textIn(group, 'add_time'),
    orderState: state || 0,
    canPay,
    totalAmount,
    payAmount,
    statusText: resolveOrderStatusText(textIn(order, 'state_desc') || textIn(group, 'state_desc'), {
      order_state: state,
      can_pay: canPay,
      if_evaluation: canReview,
    }),
    paymentState: numberOrDefault(paymentState, state >= 20 ? 1 : 0),
    paymentCode: textIn(order, 'payment_code') || textIn(group, 'payment_code'),
    itemsCount: countPieces(items),
    storeNames: storeName ? [storeName] : [],
    items,
    cancelOrderId: idWhen(order.if_cancel),
    receiveOrderId: idWhen(order.if_receive),
    evaluateOrderId: idWhen(canReview),
    evaluationOrders: canReview
      ? [{ orderId: id, storeId: numberIn(order, 'store_id'), storeName }]
      : [],
    refundType: '',
    raw: order,
    groupRaw: group,
  }
}

/** The orders that are paid together; a group without any is shown as one. */
export function mapOrderGroup(source: unknown): OrderSummary[] {
  const group = asRecord(source)
  const orders = toValueList(group.order_list)
  if (orders.length) return orders.map((order) => mapOrderSummary(asRecord(order), group))
  const itemsCount = numberIn(group, 'items_count')
  // The empty order has no lines to count, so the group's own count replaces the one worked out
  // from them. The spread must come first for that.
  return [{ ...mapOrderSummary({}, group), itemsCount, raw: group }]
}

/**
 * Empty states are dropped before joining: "A" and "B" are localized as "A / B", "B" alone as "B",
 * and with neither the title stands without a dot.
 */
function refundStatusText(refund: LooseRecord): string {
  const title = t('mall.orders.tabs.buyer.refundReturn')
  const states = [firstText(refund.seller_state), firstText(refund.admin_state)].filter(Boolean)
  if (!states.length) return title
  return `${title} · ${localizeErrorMessage(states.join(' / '), 'mall.orders.stateFallback')}`
}

export function mapRefundSummary(source: unknown, refundType: 'refund' | 'return'): OrderSummary {
  const refund = asRecord(source)
  const lines = toValueList(refund.items_list)
  // A refund without a list of lines describes its item in its own fields, so it is mapped as its
  // own single line.
  const items = (lines.length ? lines : [refund]).map((line) => mapRefundLineItem(line, refund))
  return {
    ...mapOrderSummary({}, {}),
    id: numberIn(refund, 'order_id'),
    orderSn: textIn(refund, 'order_sn'),
    paySn: textIn(refund, 'refund_sn', 'order_sn'),
    addTime: textIn(refund, 'add_time'),
    totalAmount: parseAmount(refund.refund_amount),
    statusText: refundStatusText(refund),
    itemsCount: countPieces(items),
    storeNames: [textIn(refund, 'store_name')].filter(Boolean),
    items,
    refundType,
    raw: refund,
    groupRaw: refund,
  }
}
