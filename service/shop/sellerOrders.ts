/*
 * Serves a store's view of its orders: the list, one order in detail, cancelling and dispatch.
 * Actions on a single order fetch it through ownOrder, which gives the same answer for another
 * store's order as for an unknown id. Dispatch sets no state itself; it records the time and the
 * parcel, and stateOfOrder works out the state from the order.
 */
import { inLang, number, ok, paged, refuse, text, type Actions, type Call } from '../wire'
import { now } from '../world'
import { expressCompanies } from './express'
import { cancelOrder, orders, stateOfOrder, states, tellOfOrder, type Order } from './orders'
import { sellers } from './seller'
import { isSerialized } from './serialized'
import {
  buyerName,
  latestFirst,
  pageOf,
  sellerFlags,
  showDelivery,
  showLines,
  showOrder,
  showOrderDetail,
} from './showOrder'
import type { Store } from './stores'

const tabs: Readonly<Record<string, number>> = {
  state_new: states.unpaid,
  state_pay: states.paid,
  state_send: states.shipped,
  state_success: states.received,
  state_cancel: states.cancelled,
}

function ownOrder(call: Call, store: Store): Order {
  const id = number(call, 'order_id')
  const order = orders(call.world).list.find((each) => each.id === id && each.store === store)
  return order ?? refuse('找不到这个订单', '주문을 찾을 수 없어요')
}

export const sellerOrderActions: Actions = {
  'seller_order/order_list': sellers((call, store) => {
    // Compared with undefined below rather than tested for truth, so that a state numbered 0 can
    // still be filtered by.
    const tab = tabs[text(call, 'state_type')]
    const rows = orders(call.world)
      .list.filter(
        (order) => order.store === store && (tab === undefined || stateOfOrder(order) === tab),
      )
      .sort(latestFirst)
    // The count beside the page covers the rows of the whole tab, not just those on the page.
    return paged(
      call,
      'order_list',
      rows,
      (order) => ({
        ...showOrder(call, order),
        buyer_name: buyerName(call, order),
        items_list: showLines(call, order),
        ...sellerFlags(order),
      }),
      { ...pageOf(call), beside: { count: rows.length } },
    )
  }),

  'seller_order/order_info': sellers((call, store) => {
    const order = ownOrder(call, store)
    return { data: { ...showOrderDetail(call, order), ...sellerFlags(order) } }
  }),

  'seller_order/order_cancel': sellers((call, store) => {
    const order = ownOrder(call, store)
    // Goes before the message: when the cancelling is refused, the call ends here and the buyer
    // hears nothing.
    cancelOrder(call.world, order, text(call, 'reason'))
    tellOfOrder(call.world, order, 'buyer', ['商家取消了订单', '판매자가 주문을 취소했어요'])
    return ok
  }),

  'seller_order/order_deliver_send': sellers((call, store) => {
    const order = ownOrder(call, store)
    // This and the checks below come before the first write, so a refused dispatch leaves the
    // order as it was. A second dispatch fails here, as the order is then shipped.
    if (stateOfOrder(order) !== states.paid) {
      refuse('这个订单现在不能发货', '지금은 발송할 수 없는 주문이에요')
    }
    const company = expressCompanies.find(({ id }) => id === number(call, 'shipping_express_id'))
    const code = text(call, 'shipping_code')
    if (!company || !code)
      return refuse('请选择快递并填写单号', '택배사와 운송장 번호를 입력해 주세요')
    // The text is checked for its form and not stored. With a:1 it must hold two values, a key and
    // its content, and each length must count bytes.
    if (!isSerialized(text(call, 'reciver_info'))) {
      refuse('收货信息不完整', '받는 사람 정보가 올바르지 않아요')
    }
    const note = text(call, 'deliver_explain')
    // One reading of the clock serves the order, the parcel and its first track entry, so the
    // three times agree.
    order.shippedAt = now()
    order.parcels = [
      {
        stage: 'sent',
        title: ['商家已发货', '판매자 발송'],
        note: note ? [note, note] : undefined,
        expressId: company.id,
        code,
        sentAt: order.shippedAt,
        track: [{ time: order.shippedAt, text: ['商家已寄出', '판매자가 발송했어요'] }],
      },
    ]
    tellOfOrder(call.world, order, 'buyer', ['商家已发货', '상품이 발송됐어요'])
    return ok
  }),

  'seller_order/order_deliver': sellers((call, store) => ({
    data: showDelivery(call, ownOrder(call, store)),
  })),

  'seller_express/get_list': sellers((call) => ({
    data: {
      express_array: expressCompanies.map(({ id, code, name }) => ({
        id,
        e_code: code,
        e_name: inLang(call, ...name),
      })),
    },
  })),
}
