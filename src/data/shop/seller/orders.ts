/*
 * Gives the seller's side of orders: listing, reading, cancelling, shipping and tracking them,
 * with the express companies to choose from. Calls about one order go through ofOrder, which adds
 * its id and posts with `auth`; requestSellerApi then picks the key. Shipping builds on two
 * earlier reads, the order's detail for the receiver and the list of companies for an id, because
 * sellerDeliverOrder sends what it is given and fetches nothing itself.
 */
import type { ApiReply } from '~/common/v1Api'
import { t } from '~/texts/translate'
import { maskAccountLikeName } from '~/data/names'
import {
  asRecord,
  fields,
  firstSet,
  numberIn,
  parseAmount,
  textIn,
  toBool,
  toValueList,
  type LooseRecord,
} from '~/data/values'
import { MALL_PAGE_SIZE } from '../orders/calls'
import { mapOrderDetail, type OrderDetail } from '../orders/detail'
import { countPieces, mapOrderLine, type OrderLineItem } from '../orders/lines'
import { mapShipping, type ShippingStage } from '../orders/stages'
import { resolveOrderStatusText } from '../orders/states'
import { serializePhpArray } from './phpArray'
import { requestSellerApi } from '../request'
import { countIn, pagingOf } from '../rows'

export interface SellerOrderRow {
  id: number
  orderSn: string
  addTime: string
  /**
   * Masked where it looks like an account; `raw` has the name as it was sent.
   */
  buyerName: string
  statusText: string
  totalAmount: number
  shippingFee: number
  itemsCount: number
  items: OrderLineItem[]
  /**
   * This and the next two follow the backend's flags and aren't worked out from the state.
   */
  canCancel: boolean
  canDeliver: boolean
  canTrack: boolean
  raw: LooseRecord
}

function mapSellerOrder(source: unknown): SellerOrderRow {
  const order = asRecord(source)
  const id = numberIn(order, 'order_id')
  // The lines come under one of two names, the second being the one that buyers' orders use.
  const lines = toValueList(firstSet(...fields(order, 'items_list', 'extend_order_items')))
  const items = lines.map((line) => mapOrderLine(line, id, ['items_price']))
  // `scope` stands after the spread, so a field of that name in the order can't replace it. The
  // backend's count goes first, and the pieces of the lines are counted only where it is missing
  // or 0.
  return {
    id,
    orderSn: textIn(order, 'order_sn'),
    addTime: textIn(order, 'add_time_text', 'add_time'),
    buyerName: maskAccountLikeName(order.buyer_name),
    statusText: resolveOrderStatusText(order.state_desc, { ...order, scope: 'seller' }),
    totalAmount: parseAmount(order.order_amount),
    shippingFee: parseAmount(order.shipping_fee),
    itemsCount: numberIn(order, 'items_count') || countPieces(items),
    items,
    canCancel: toBool(order.if_store_cancel),
    canDeliver: toBool(order.if_store_send),
    canTrack: toBool(order.if_deliver),
    raw: order,
  }
}

export interface SellerOrdersQuery {
  /** "state_new", "state_pay", "state_send", "state_success" or "state_cancel"; all without it. */
  stateType?: string
  orderSn?: string
  buyerName?: string
  startDate?: string
  endDate?: string
  /** Leaves out orders that were called off. */
  skipOff?: boolean
  page?: number
}

export async function fetchSellerOrders(query: SellerOrdersQuery = {}): Promise<{
  list: SellerOrderRow[]
  hasmore: boolean
  pageTotal: number
  count: number
}> {
  // Filters that aren't set are sent as empty texts rather than left out, and `skipOff` as 1 or 0.
  const params = {
    state_type: query.stateType ?? '',
    order_sn: query.orderSn ?? '',
    buyer_name: query.buyerName ?? '',
    query_start_date: query.startDate ?? '',
    query_end_date: query.endDate ?? '',
    skip_off: Number(Boolean(query.skipOff)),
  }
  const paging = { page: MALL_PAGE_SIZE, curpage: query.page || 1 }
  const options = { post: true, auth: true, query: paging }
  const reply = await requestSellerApi('seller_order', 'order_list', params, options)
  const list = toValueList(asRecord(reply.data).order_list).map(mapSellerOrder)
  // Where the reply names no total, `count` is the number of rows on this page: 10 rows give 10,
  // even if more pages follow.
  return {
    list,
    ...pagingOf(reply),
    count: countIn(reply, ['count', 'total'], list.length),
  }
}

/**
 * The params are spread after the order's id, so an `order_id` among them would replace it.
 */
const ofOrder = (
  action: string,
  orderId: number | string,
  params: LooseRecord = {},
): Promise<ApiReply> =>
  requestSellerApi(
    'seller_order',
    action,
    { order_id: orderId, ...params },
    { post: true, auth: true },
  )

export async function fetchSellerOrderDetail(orderId: number | string): Promise<OrderDetail> {
  return mapOrderDetail((await ofOrder('order_info', orderId)).data, 'seller')
}

/** Buyers read the reason. */
export const sellerCancelOrder = (orderId: number | string, reason = ''): Promise<ApiReply> =>
  ofOrder('order_cancel', orderId, { reason: reason || t('mall.api.sellerRequest') })

export interface ExpressCompany {
  id: number
  code: string
  name: string
  raw: LooseRecord
}

/**
 * A GET, unlike the calls about an order, as it leaves out `post`.
 */
export async function fetchExpressCompanies(): Promise<{ list: ExpressCompany[] }> {
  const { data } = await requestSellerApi('seller_express', 'get_list', {}, { auth: true })
  // The id is looked for under three names and the company's name under two.
  const list = toValueList(asRecord(data).express_array).map((row) => ({
    id: numberIn(row, 'id', 'e_id', 'express_id'),
    code: textIn(row, 'e_code'),
    name: textIn(row, 'e_name', 'name'),
    raw: asRecord(row),
  }))
  return { list }
}

export interface Delivery {
  /**
   * When it is missing, 0 or empty, the id in `orderInfo` is used.
   */
  orderId?: number | string
  shippingExpressId?: number
  shippingCode?: string
  /** Who receives it. */
  orderInfo: Pick<OrderDetail, 'id' | 'receiverName' | 'receiverPhone' | 'receiverAddress'>
  deliverExplain?: string
  daddressId?: number
}

/**
 * The receiver goes out twice: the name as a plain field, and the contact data as one PHP text of
 * seven entries, which therefore starts with "a:7:". There is one phone and one address to fill it
 * from, so the phone is written to two entries and the address to three. `dlyp` must stay a number
 * to be written as "i:0;" and not as text.
 */
export function sellerDeliverOrder(delivery: Delivery): Promise<ApiReply> {
  const { id, receiverName, receiverPhone, receiverAddress } = delivery.orderInfo
  return ofOrder('order_deliver_send', delivery.orderId || id, {
    shipping_code: delivery.shippingCode ?? '',
    shipping_express_id: delivery.shippingExpressId ?? 0,
    deliver_explain: delivery.deliverExplain ?? '',
    daddress_id: delivery.daddressId ?? 0,
    reciver_name: receiverName,
    reciver_info: serializePhpArray({
      phone: receiverPhone,
      tel_phone: '',
      mob_phone: receiverPhone,
      address: receiverAddress,
      area: receiverAddress,
      street: receiverAddress,
      dlyp: 0,
    }),
  })
}

export interface DeliveryTracking {
  expressName: string
  shippingCode: string
  /** What the express company reports, as sent. */
  list: unknown[]
  stages: ShippingStage[]
}

export async function fetchSellerDelivery(orderId: number | string): Promise<DeliveryTracking> {
  const { data } = await ofOrder('order_deliver', orderId)
  // The stages are taken out to be returned under a shorter name; the rest of the mapped fields,
  // with the company's name and the shipping code, is spread into the result.
  const { shippingStages, ...company } = mapShipping(data)
  return { ...company, list: toValueList(asRecord(data).deliver_info), stages: shippingStages }
}
