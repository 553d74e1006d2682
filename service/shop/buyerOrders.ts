/*
 * Shows buyers their orders, refunds and returns, and lets them cancel an order or confirm that it
 * arrived. Everything starts from boughtBy, which limits the shared order list to one buyer, so
 * the tabs, the counters, the single order and the returns cannot reach the orders of others. An
 * order's state is worked out by stateOfOrder whenever it is needed. The two changing requests
 * first alter the order and then tell the seller.
 */
import { days, timeText } from '../days'
import type { Member } from '../members'
import { inLang, members, number, ok, paged, refuse, text } from '../wire'
import type { Actions, Call, Names } from '../wire'
import { now, stateOf, type World } from '../world'
import { money, sumOf } from './format'
import {
  canCancel,
  cancelOrder,
  leftToPay,
  orders,
  orderSn,
  stateOfOrder,
  states,
  tellOfOrder,
  type Order,
} from './orders'
import { buyerFlags, latestFirst, pageOf, showLines, showOrder, showOrderDetail } from './showOrder'

/**
 * The filter makes a new array, so sorting does not disturb the shared list. The orders in it are
 * still the stored ones, and the handlers below change them in place.
 */
const boughtBy = (world: World, member: Member) =>
  orders(world)
    .list.filter(({ buyerId }) => buyerId === member.member_id)
    .sort(latestFirst)

/** Numbered as the client's tabs send them. */
const tabs: Readonly<Record<string, (order: Order) => boolean>> = {
  1: (order) => stateOfOrder(order) === states.unpaid,
  2: (order) => stateOfOrder(order) === states.paid,
  3: (order) => stateOfOrder(order) === states.shipped,
  // Tabs 4 and 5 split the received orders between them: those already reviewed here, those
  // waiting for a review in 5.
  4: (order) => stateOfOrder(order) === states.received && Boolean(order.reviewed),
  5: (order) => stateOfOrder(order) === states.received && !order.reviewed,
}

/**
 * A tab that is not in the table, such as an empty one, shows all orders.
 */
const inTab = (world: World, member: Member, tab: string) =>
  boughtBy(world, member).filter(tabs[tab] ?? (() => true))

/**
 * Expects orders that share one paySn, as it takes the number from the first. The sum due covers
 * the whole group, so can_pay stays 1 as long as any part of it is open.
 */
function showTogether(call: Call, group: Order[]) {
  const due = sumOf(group, leftToPay)
  return {
    pay_sn: group[0]?.paySn ?? '',
    pay_amount: money(due),
    can_pay: Number(due > 0),
    order_list: group.map((order) => ({
      ...showOrder(call, order),
      if_cancel: Number(canCancel(order)),
      ...buyerFlags(order),
      extend_order_items: showLines(call, order),
    })),
  }
}

function ownOrder(call: Call, member: Member): Order {
  const id = number(call, 'order_id')
  const order = boughtBy(call.world, member).find((each) => each.id === id)
  return order ?? refuse('找不到这个订单', '주문을 찾을 수 없어요')
}

/** Money or goods on their way back. */
interface Return {
  id: number
  orderId: number
  itemsId: number
  /**
   * What goes back for the whole line, not per piece; returnedBy works out the number of pieces
   * from it.
   */
  amount: number
  seller: Names
  admin: Names
  time: number
}

/**
 * Refunds and returns are numbered separately, so an id is unique only within its kind.
 */
const returns = stateOf(({ startedAt }): Record<'refund' | 'return', Return[]> => ({
  // Both of one order: a towel had a loose seam, and the child has such blocks already.
  refund: [
    {
      id: 1,
      orderId: 5902,
      itemsId: 5002,
      amount: 19,
      seller: ['商家已同意', '판매자 동의'],
      admin: ['款项已退回余额', '잔액으로 환불됨'],
      time: startedAt - 42 * days,
    },
  ],
  return: [
    {
      id: 1,
      orderId: 5902,
      itemsId: 5013,
      amount: 88,
      seller: ['等待商家收货', '판매자 수령 대기'],
      admin: ['', ''],
      time: startedAt - 40 * days,
    },
  ],
}))

/**
 * Joins each entry to its order and to the line it concerns. Entries whose order is not the
 * member's, or whose line is not found, drop out, which is what keeps other buyers' returns away.
 */
const returnedBy = (world: World, member: Member, kind: 'refund' | 'return') => {
  const own = boughtBy(world, member)
  return returns(world)[kind].flatMap((each) => {
    const order = own.find(({ id }) => id === each.orderId)
    const line = order?.lines.find(({ itemsId }) => itemsId === each.itemsId)
    // The pieces are not stored, so they come from the amount: 38 at a price of 19 gives 2. Line
    // and order are copied with the new quantity and the single line, because writing into them
    // would change the stored order.
    const lines = line && [{ ...line, quantity: Math.round(each.amount / line.price) }]
    return order && lines ? [{ ...each, order: { ...order, lines } }] : []
  })
}

/**
 * Makes the handler for one kind; both kinds answer in the same form, and only the name of the
 * list differs. The copied order holds just the returned line, so showLines shows nothing else of
 * it.
 */
const showReturns = (kind: 'refund' | 'return') =>
  members((call, member) => {
    const rows = returnedBy(call.world, member, kind)
    return paged(
      call,
      `${kind}_list`,
      rows,
      ({ order, ...row }) => ({
        order_id: order.id,
        order_sn: orderSn(order),
        refund_sn: `77${row.id}`,
        refund_amount: money(row.amount),
        add_time: timeText(row.time),
        seller_state: inLang(call, ...row.seller),
        admin_state: inLang(call, ...row.admin),
        store_name: order.store.name,
        items_list: showLines(call, order),
      }),
      { ...pageOf(call), beside: { count: rows.length } },
    )
  })

/** For the personal centre. */
export const showOrderCounts = (world: World, member: Member) => ({
  order_nopay_count: inTab(world, member, '1').length,
  order_noship_count: inTab(world, member, '2').length,
  order_noreceipt_count: inTab(world, member, '3').length,
  order_noeval_count: inTab(world, member, '5').length,
  return: [...returnedBy(world, member, 'refund'), ...returnedBy(world, member, 'return')].length,
})

export const buyerOrderActions: Actions = {
  'member_order/order_list': members((call, member) => {
    const rows = inTab(call.world, member, text(call, 'state_type'))
    // Orders placed together share a paySn and appear as one group: a purchase from two stores is
    // one group with two orders. A Set keeps the order of first appearance, so groups follow their
    // latest order. Only orders of the chosen tab are in rows, so a group can show just part of a
    // purchase.
    const groups = [...new Set(rows.map(({ paySn }) => paySn))].map((paySn) =>
      rows.filter((order) => order.paySn === paySn),
    )
    // Pages are cut by groups, while count is the number of orders.
    return paged(call, 'order_group_list', groups, (group) => showTogether(call, group), {
      ...pageOf(call),
      beside: { count: rows.length },
    })
  }),

  'member_order/order_info': members((call, member) => {
    const order = ownOrder(call, member)
    return {
      data: {
        order_info: {
          ...showOrderDetail(call, order),
          if_buyer_cancel: Number(canCancel(order)),
          ...buyerFlags(order),
          if_deliver: Number(order.parcels.length > 0),
        },
      },
    }
  }),

  'member_order/order_cancel': members((call, member) => {
    const order = ownOrder(call, member)
    // Comes before the message, so if cancelling throws, the seller is not told of it.
    cancelOrder(call.world, order)
    tellOfOrder(call.world, order, 'seller', ['买家取消了订单', '구매자가 주문을 취소했어요'])
    return ok
  }),

  'member_order/order_receive': members((call, member) => {
    const order = ownOrder(call, member)
    // Only an order on its way can be confirmed. The refusal has to stop the call, since
    // finishedAt is set right after it.
    if (stateOfOrder(order) !== states.shipped) {
      refuse('商品还没有寄出', '아직 발송되지 않은 주문이에요')
    }
    order.finishedAt = now()
    tellOfOrder(call.world, order, 'seller', ['买家已确认收货', '구매자가 상품을 받았어요'])
    return ok
  }),

  'member_refund/get_refund_list': showReturns('refund'),
  'member_return/get_return_list': showReturns('return'),
}
