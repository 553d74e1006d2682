/*
 * Reads a buyer's orders as a list or one by one, and sends the buyer's cancelling or receiving of
 * an order. The list has two sources: the state "refund_return" leads to two backend actions whose
 * replies are merged, any other state to the list of orders. Replies pass through the mappers of
 * the neighbouring modules, so callers get the same row type from both sources.
 */
import type { ApiReply } from '~/common/v1Api'
import {
  asRecord,
  fields,
  firstSet,
  firstText,
  numberOrDefault,
  toBool,
  toValueList,
} from '~/data/values'
import { requestMallApi } from '../request'
import { countIn, pagingOf } from '../rows'
import { mapOrderDetail, type OrderDetail } from './detail'
import { mapOrderGroup, mapRefundSummary, type OrderSummary } from './summary'

/** The lists of orders take the size of a page as `page`, and its number as `curpage`. */
export const MALL_PAGE_SIZE = 10

export interface OrdersPage {
  list: OrderSummary[]
  hasmore: boolean
  pageTotal: number
  count: number
}

/**
 * Shared by the calls here. Those that need more options spread it into a new object, so this one
 * stays as it is.
 */
const member = { auth: true }

/** Refunds and returns have an action each, but members see them as one list. */
async function fetchRefundsAndReturns(page: number): Promise<OrdersPage> {
  const paging = { page: MALL_PAGE_SIZE, curpage: page }
  const options = { ...member, query: paging }
  // Both requests run at once, and if either fails the whole call rejects; a list with only
  // refunds or only returns is not given out.
  const [refunds, returns] = await Promise.all([
    requestMallApi('member_refund', 'get_refund_list', paging, options),
    requestMallApi('member_return', 'get_return_list', paging, options),
  ])
  const rowsOf = (reply: ApiReply, field: string) => toValueList(asRecord(reply.data)[field])
  const list = [
    ...rowsOf(refunds, 'refund_list').map((row) => mapRefundSummary(row, 'refund')),
    ...rowsOf(returns, 'return_list').map((row) => mapRefundSummary(row, 'return')),
  ]
  const countOf = (reply: ApiReply) => numberOrDefault(asRecord(reply.data).count)
  // Newest first. The times are compared as texts, which matches their order in time only while
  // both replies write them alike, year first. The two page totals and the two counts are added
  // up, and one source with more pages is enough for `hasmore`.
  return {
    list: list.sort((one, other) => other.addTime.localeCompare(one.addTime)),
    hasmore: toBool(refunds.hasmore) || toBool(returns.hasmore),
    pageTotal: numberOrDefault(refunds.pageTotal) + numberOrDefault(returns.pageTotal),
    count: countOf(refunds) + countOf(returns),
  }
}

export interface OrdersQuery {
  /** 1 unpaid, 2 paid, 3 shipped, 5 to review, 4 done, "refund_return"; all without it. */
  stateType?: number | string
  page?: number
  /** False makes the backend ask the payment service for news first. */
  skipSync?: boolean
}

export async function fetchBuyerOrders(query: OrdersQuery = {}): Promise<OrdersPage> {
  const { page = 1, skipSync = true } = query
  const asked = firstText(query.stateType)
  if (asked === 'refund_return') return fetchRefundsAndReturns(page)

  // "0" and "all" both mean no filter, which the backend gets as an empty state.
  const stateType = ['0', 'all'].includes(asked) ? '' : asked
  const params = {
    state_type: stateType,
    page: MALL_PAGE_SIZE,
    curpage: page,
    skip_sync: Number(skipSync),
  }
  // Empty fields are left out of the address.
  const options = { ...member, query: params }
  const reply = await requestMallApi('member_order', 'order_list', params, options)
  // A group holds orders that are paid together and may give several rows, so the list can be
  // longer than the number of groups.
  const list = toValueList(asRecord(reply.data).order_group_list).flatMap(mapOrderGroup)
  return {
    list,
    ...pagingOf(reply),
    count: countIn(reply, ['count', 'total'], list.length),
  }
}

export async function fetchBuyerOrderDetail(orderId: number | string): Promise<OrderDetail> {
  const { data } = await requestMallApi('member_order', 'order_info', { order_id: orderId }, member)
  // The order may lie under `order_info` or be the data itself.
  return mapOrderDetail(firstSet(...fields(data, 'order_info'), data))
}

/**
 * The reply is handed on unmapped; the order has to be fetched again to see its new state.
 */
const changeOrder = (action: string, orderId: number | string): Promise<ApiReply> =>
  requestMallApi('member_order', action, { order_id: orderId }, { ...member, post: true })

export const buyerCancelOrder = (orderId: number | string) => changeOrder('order_cancel', orderId)

export const buyerReceiveOrder = (orderId: number | string) => changeOrder('order_receive', orderId)
