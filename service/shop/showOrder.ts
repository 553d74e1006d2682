/*
 * Turns an order into the flat fields that the shop's replies carry, with texts picked by inLang
 * for the caller. showOrder gives the summary, and showOrderDetail spreads it together with
 * showDelivery before adding the receiver, the payment, the lines and the log. The state comes
 * from stateOfOrder wherever it is needed, so the number, the text and the flags of one order
 * agree.
 */
import { timeText } from '../days'
import { pictureUrl } from '../files'
import { memberById } from '../members'
import { storedPersonName } from '../people'
import { inLang, number, type Call } from '../wire'
import { expressName } from './express'
import { money } from './format'
import {
  canCancel,
  orderAmount,
  orderSn,
  stateOfOrder,
  states,
  type Order,
  type Parcel,
} from './orders'

/** Order lists send the size of a page as `page`, and its number as `curpage`. */
export const pageOf = (call: Call) => ({
  size: number(call, 'page') || 10,
  page: number(call, 'curpage') || 1,
})

/**
 * Equal times give 0, which is falsy, so the higher id decides. For ids 7 and 9 created at the
 * same time, 9 - 7 = 2 puts 9 first.
 */
export const latestFirst = (one: Order, other: Order) =>
  other.createdAt - one.createdAt || other.id - one.id

/**
 * Whatever is not caught by the four tests falls to the last line, where `reviewed` splits it in
 * two. A new state needs its own test above that line, or it reads as received.
 */
function stateText(call: Call, order: Order): string {
  const state = stateOfOrder(order)
  if (state === states.cancelled) return inLang(call, '已取消', '취소됨')
  if (state === states.unpaid) return inLang(call, '待付款', '결제대기')
  if (state === states.paid) return inLang(call, '待发货', '배송대기')
  if (state === states.shipped) return inLang(call, '待收货', '수취대기')
  return order.reviewed ? inLang(call, '已完成', '거래완료') : inLang(call, '待评价', '후기대기')
}

/**
 * Zero counts as absent too, so a step that has not happened shows as empty text and not as a
 * date.
 */
const optionalTime = (seconds?: number) => (seconds ? timeText(seconds) : '')

/**
 * The price is that of the line as stored; it is not multiplied by the quantity.
 */
export const showLines = (call: Call, { lines }: Order) =>
  lines.map((line) => ({
    rec_id: line.id,
    items_id: line.itemsId,
    items_name: line.name,
    items_spec: inLang(call, ...line.spec),
    items_price: money(line.price),
    items_num: line.quantity,
    items_image_url: pictureUrl(call, line.picture),
  }))

/**
 * For `payment_code` a provider wins even before payment; without one, `paidAt` decides.
 * paymentName chooses in the same order, so change both together.
 */
export const showOrder = (call: Call, order: Order) => ({
  order_id: order.id,
  order_sn: orderSn(order),
  order_state: stateOfOrder(order),
  order_amount: money(orderAmount(order)),
  state_desc: stateText(call, order),
  shipping_fee: money(order.freight),
  add_time: timeText(order.createdAt),
  store_id: order.store.id,
  store_name: order.store.name,
  payment_code: order.provider ?? (order.paidAt ? 'predeposit' : 'online'),
})

/** What the buyer can do with it now. */
export const buyerFlags = (order: Order) => {
  const state = stateOfOrder(order)
  // Flags go out as 0 or 1. They need different states, so at most one of them is 1.
  return {
    if_receive: Number(state === states.shipped),
    if_evaluation: Number(state === states.received && !order.reviewed),
  }
}

/**
 * `if_deliver` looks at the parcels and not at the state, so it stays 1 for as long as the order
 * has a parcel.
 */
export const sellerFlags = (order: Order) => ({
  if_store_cancel: Number(canCancel(order)),
  if_store_send: Number(stateOfOrder(order) === states.paid),
  if_deliver: Number(order.parcels.length > 0),
})

/**
 * The name is looked up when the reply is built. A buyer who is not found gives empty text, and
 * the order still shows.
 */
export const buyerName = (call: Call, { buyerId }: Order) => {
  const buyer = memberById(call.world, buyerId)
  return buyer ? storedPersonName(buyer) : ''
}

/**
 * Pairs hold Chinese at 0 and Korean at 1. The title and the description go out in both, while the
 * company and the track follow the caller's language.
 */
const showParcel = (call: Call, parcel: Parcel) => ({
  stage: parcel.stage,
  title: parcel.title[1],
  title_zh: parcel.title[0],
  description: parcel.note?.[1] ?? '',
  description_zh: parcel.note?.[0] ?? '',
  express_name: inLang(call, ...expressName(parcel.expressId)),
  shipping_code: parcel.code,
  shipping_time_text: timeText(parcel.sentAt),
  deliver_info: parcel.track.map(({ time, text }) => ({
    time: timeText(time),
    context: inLang(call, ...text),
  })),
})

/** The whole way: its latest leg names the company and the number. */
export function showDelivery(call: Call, order: Order) {
  const stages = order.parcels.map((parcel) => showParcel(call, parcel))
  // Counts on the parcels standing in the order they were sent. Without parcels this is undefined,
  // and the two fields below become empty.
  const latest = stages.at(-1)
  // The copy is needed because reverse works in place and `shipping_stages` keeps the first parcel
  // first. Just the parcels are turned round: tracks [a1, a2] and [b1] give b1, a1, a2.
  return {
    express_name: latest?.express_name ?? '',
    shipping_code: latest?.shipping_code ?? '',
    deliver_info: [...stages].reverse().flatMap(({ deliver_info }) => deliver_info),
    shipping_stages: stages,
  }
}

function paymentName(call: Call, order: Order): string {
  if (order.provider === 'wxpay') return inLang(call, '微信支付', '위챗페이')
  if (order.provider === 'alipay') return inLang(call, '支付宝', '알리페이')
  return order.paidAt
    ? inLang(call, '余额支付', '잔액 결제')
    : inLang(call, '在线支付', '온라인 결제')
}

function showLog(call: Call, order: Order) {
  // The log keeps the order of these rows; it is not sorted by time.
  const steps: [time: number | undefined, zh: string, ko: string][] = [
    [order.createdAt, '买家提交订单', '구매자가 주문했어요'],
    [order.paidAt, '买家付款', '구매자가 결제했어요'],
    [order.shippedAt, '商家发货', '판매자가 발송했어요'],
    [order.finishedAt, '买家确认收货', '구매자가 상품을 받았어요'],
    [order.cancelledAt, '订单取消', '주문이 취소됐어요'],
  ]
  return steps.flatMap(([time, zh, ko]) => {
    if (!time) return []
    const reason = time === order.cancelledAt && order.cancelReason
    // filter drops a missing reason, so the separator appears only when there is something after
    // it.
    return {
      log_time: timeText(time),
      log_msg: [inLang(call, zh, ko), reason].filter(Boolean).join(' · '),
    }
  })
}

/**
 * `real_pay_amount` depends on `paidAt`: an order of 100 with 30 from the balance shows 30 while
 * unpaid and 100 once paid. A gift is listed with the quantity of the line it belongs to.
 */
export const showOrderDetail = (call: Call, order: Order) => ({
  ...showOrder(call, order),
  buyer_name: buyerName(call, order),
  reciver_name: order.receiver.name,
  reciver_phone: order.receiver.phone,
  reciver_addr: order.receiver.address,
  order_message: order.message,
  // The balance pays its part as soon as the order is placed.
  real_pay_amount: money(order.paidAt ? orderAmount(order) : order.fromBalance),
  payment_name: paymentName(call, order),
  payment_time: optionalTime(order.paidAt),
  shipping_time: optionalTime(order.shippedAt),
  finnshed_time: optionalTime(order.finishedAt),
  ...showDelivery(call, order),
  items_list: showLines(call, order),
  zengpin_list: order.lines.flatMap(({ gift, quantity }) =>
    gift ? { items_name: gift, items_num: quantity } : [],
  ),
  order_log_list: showLog(call, order),
})
