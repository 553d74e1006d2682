/*
 * Lists a seller's goods page by page, and shows, hides or deletes several at once. Each call is a
 * post with `auth`, which leaves the choice between the seller's key and the member's to
 * requestSellerApi. The changing calls return the plain reply and touch no list, so a page has to
 * fetch its goods again to show the result.
 */
import type { ApiReply } from '~/common/v1Api'
import { pickLocalizedText } from '~/data/bilingual'
import { resolveSiteUrl } from '~/data/media'
import {
  asRecord,
  numberIn,
  parseAmount,
  textIn,
  toValueList,
  type LooseRecord,
} from '~/data/values'
import { MALL_PAGE_SIZE } from '../orders/calls'
import { requestSellerApi } from '../request'
import { pagingOf } from '../rows'

export interface SellerGoodsItem {
  id: number
  /**
   * The bulk calls below take this number, not `id`.
   */
  commonId: number
  title: string
  price: number
  stock: number
  image: string
  addTime: string
  isOnline: boolean
  /** Taken down by the shop for breaking its rules. */
  isLocked: boolean
  raw: LooseRecord
}

function mapSellerGoods(row: unknown): SellerGoodsItem {
  // The lock outweighs the state: a row with `items_state` 1 and `items_lock` 1 is locked and not
  // online.
  const isLocked = numberIn(row, 'items_lock') === 1
  return {
    id: numberIn(row, 'items_id'),
    commonId: numberIn(row, 'items_commonid'),
    title: pickLocalizedText(asRecord(row).items_name),
    price: parseAmount(asRecord(row).items_price),
    stock: numberIn(row, 'items_storage_sum'),
    image: resolveSiteUrl(asRecord(row).items_image),
    addTime: textIn(row, 'items_addtime'),
    isOnline: numberIn(row, 'items_state') === 1 && !isLocked,
    isLocked,
    raw: asRecord(row),
  }
}

export interface SellerGoodsQuery {
  /** "online", "offline", "lockup" or "wait_verify"; all without it. */
  itemsType?: string
  keyword?: string
  searchType?: number
  page?: number
}

export async function fetchSellerGoods(
  query: SellerGoodsQuery = {},
): Promise<{ list: SellerGoodsItem[]; hasmore: boolean; pageTotal: number }> {
  const params = {
    items_type: query.itemsType ?? '',
    keyword: query.keyword ?? '',
    search_type: query.searchType ?? 0,
  }
  // Goes into the address, while the filters go into the form. `page` is the size and `curpage`
  // the number, where 0 becomes 1 as well.
  const paging = { page: MALL_PAGE_SIZE, curpage: query.page || 1 }
  const options = { post: true, auth: true, query: paging }
  const reply = await requestSellerApi('seller_items', 'items_list', params, options)
  const list = toValueList(asRecord(reply.data).items_list).map(mapSellerGoods)
  return { list, ...pagingOf(reply) }
}

type Ids = readonly (number | string)[]

/**
 * The ids travel as one text: 12 and 15 are sent as "12,15".
 */
const changeGoods = (action: string, commonIds: Ids): Promise<ApiReply> =>
  requestSellerApi(
    'seller_items',
    action,
    { commonids: commonIds.join(',') },
    { post: true, auth: true },
  )

export const setSellerGoodsVisible = (commonIds: Ids, visible: boolean) =>
  changeGoods(visible ? 'items_show' : 'items_unshow', commonIds)

/**
 * Sends the call at once; asking the seller first is left to the caller.
 */
export const deleteSellerGoods = (commonIds: Ids) => changeGoods('items_dr', commonIds)
