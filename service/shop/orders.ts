import { halves, notify } from '../notices'
import { refuse, type Names } from '../wire'
import { now, stateOf, type World } from '../world'
import { round, sumOf } from './format'
import { moveForOrder } from './funds'
import { findGoods } from './goods'
import type { OrderLine } from './orderLines'
import { sampleOrders } from './samples/orders'
import type { Store } from './stores'
import { markVoucher } from './vouchers'

/** One leg of the way to the buyer. */
export interface Parcel {
  stage: string
  title: Names
  note?: Names
  expressId: number
  code: string
  sentAt: number
  track: readonly { time: number; text: Names }[]
}

/** What one store sends. Those that were ordered together share a pay_sn. */
export interface Order {
  id: number
  paySn: string
  buyerId: number
  store: Store
  lines: readonly OrderLine[]
  freight: number
  discount: number
  voucherId?: number
  /** The part that the buyer's balance has paid. */
  fromBalance: number
  receiver: { name: string; phone: string; address: string }
  message: string
  createdAt: number
  paidAt?: number
  /** How the rest was paid. */
  provider?: string
  shippedAt?: number
  finishedAt?: number
  reviewed?: boolean
  cancelledAt?: number
  cancelReason?: string
  parcels: readonly Parcel[]
}

export const orders = stateOf((world) => {
  const list: Order[] = sampleOrders(world)
  return {
    list,
    lastId: Math.max(...list.map(({ id }) => id)),
    /** What came in at the payment service: pay_sn to provider. The shop hears of it when asked to. */
    payments: new Map<string, string>(),
  }
})

export const orderSn = ({ id }: Order) => `76${id}`

/** As the backend numbers the steps. */
export const states = { cancelled: 0, unpaid: 10, paid: 20, shipped: 30, received: 40 } as const

export function stateOfOrder(order: Order): number {
  if (order.cancelledAt) return states.cancelled
  if (order.finishedAt) return states.received
  if (order.shippedAt) return states.shipped
  return order.paidAt ? states.paid : states.unpaid
}

export const orderAmount = ({ lines, freight, discount }: Order) =>
  round(sumOf(lines, ({ price, quantity }) => price * quantity) + freight - discount)

export const leftToPay = (order: Order) =>
  stateOfOrder(order) === states.unpaid ? round(orderAmount(order) - order.fromBalance) : 0

export const paidTogether = (world: World, paySn: string) =>
  orders(world).list.filter((order) => order.paySn === paySn)

/** Tells the seller what the buyer does, and the buyer what the seller does. */
export function tellOfOrder(world: World, order: Order, to: 'buyer' | 'seller', title: Names) {
  const { buyerId, store, lines } = order
  const [one, other] = to === 'buyer' ? [buyerId, store.ownerId] : [store.ownerId, buyerId]
  notify(world, one, {
    category: 'system',
    by: other,
    title,
    preview: halves(lines[0]?.name ?? ''),
    url: `/pages/mall/order-detail/order-detail?order_id=${order.id}${to === 'seller' ? '&scope=seller' : ''}`,
    image: lines[0]?.picture,
  })
}

/** What has just been paid can be sent. */
export function markPaid(world: World, order: Order, provider?: string) {
  Object.assign(order, { provider, paidAt: now() })
  tellOfOrder(world, order, 'seller', ['有新订单，请尽快发货', '새 주문이 들어왔어요'])
}

/** The shop asks the payment service whether the money has come. Answers whether that is news. */
export function recordPayment(world: World, paySn: string): boolean {
  const provider = orders(world).payments.get(paySn)
  const waiting = provider
    ? paidTogether(world, paySn).filter((order) => stateOfOrder(order) === states.unpaid)
    : []
  for (const order of waiting) markPaid(world, order, provider)
  return waiting.length > 0
}

export const canCancel = (order: Order) => stateOfOrder(order) === states.unpaid

/** Gives back whatever the order had taken: goods, voucher and balance. */
export function cancelOrder(world: World, order: Order, reason = '') {
  recordPayment(world, order.paySn)
  if (!canCancel(order)) refuse('这个订单不能取消了', '취소할 수 없는 주문이에요')
  moveForOrder(world, order.buyerId, order.fromBalance, orderSn(order))
  order.fromBalance = 0
  for (const { itemsId, quantity } of order.lines) {
    const goods = findGoods(world, itemsId)
    if (goods) goods.variant.stock += quantity
  }
  if (order.voucherId) markVoucher(world, order.voucherId, false)
  order.cancelledAt = now()
  order.cancelReason = reason
}
