/*
 * Reads the marketplace from the backend: its home page, its lists and single items. Queries
 * accept two spellings for several fields, which are folded into the one the backend expects
 * before the request. Replies go through mappers, so pages never handle the raw shape themselves.
 * An item can be fetched leniently, with defaults for what is missing, or strictly, where a
 * missing item rejects; the strict way builds on the lenient one.
 */
import { unlessGone, v1Request } from '~/common/v1Api'
import { requestWithLanguageFallback, toListPage, type ListPage } from '../request'
import { asArray, asRecord, numberIn } from '../values'
import { mapUsedItemDetail, type SentId, type UsedItemDetail } from './detail'
import {
  mapRootCategory,
  mapUsedCategory,
  mapUsedHome,
  type UsedCategory,
  type UsedHome,
} from './home'
import { mapUsedItemRecord, type UsedItem } from './item'

/** Banners and categories of the marketplace. */
export async function fetchUsedHome(): Promise<UsedHome> {
  const { data, raw } = await v1Request('used_home', 'index')
  return mapUsedHome(data, raw)
}

export interface UsedItemsQuery {
  page?: number
  limit?: number
  keyword?: string
  categoryId?: number | string
  saleScene?: string
  estateTradeKind?: string
  estate_trade_kind?: string
  storeId?: number | string
  includeCompleted?: boolean
  include_completed?: boolean | number
  /** The Chinese name of a city or district. */
  regionText?: string
}

export interface UsedItemsPage extends ListPage<UsedItem> {
  rootCategory: UsedCategory | null
  currentCategoryId: number
  categories: UsedCategory[]
}

export async function fetchUsedItems(query: UsedItemsQuery = {}): Promise<UsedItemsPage> {
  // With `||` zero counts as not given: page 0 asks for page 1, limit 0 for 10 items, and category
  // 0 is sent as empty text.
  const params = {
    curpage: query.page || 1,
    limit: query.limit || 10,
    keyword: query.keyword || '',
    gc_id: query.categoryId || '',
    sale_scene: query.saleScene || '',
    estate_trade_kind: query.estateTradeKind || query.estate_trade_kind || '',
    store_id: query.storeId || '',
    include_completed: query.includeCompleted || query.include_completed ? 1 : 0,
    region_text: query.regionText || '',
  }
  const reply = await requestWithLanguageFallback(
    'used_home',
    'items_list',
    params,
    {},
    'items_list',
  )
  // An absent payload becomes an empty record, so the reads below need no checks of their own.
  const data = asRecord(reply.data)
  return {
    ...toListPage(reply, asArray(data.items_list).map(mapUsedItemRecord)),
    rootCategory: mapRootCategory(data.root_category),
    currentCategoryId: numberIn(data, 'current_category_id'),
    categories: asArray(data.category_list).map(mapUsedCategory),
  }
}

export interface UsedItemIds {
  itemsId?: SentId
  items_id?: SentId
  id?: SentId
  commonId?: SentId
  common_id?: SentId
  itemsCommonId?: SentId
  items_commonid?: SentId
}

/** One item, by its id or by whichever ids are known. */
export async function fetchUsedItemDetail(item: SentId | UsedItemIds): Promise<UsedItemDetail> {
  // A bare value is taken for the item's own id, never for the common id: '77' is sent as
  // `items_id` with an empty `items_commonid`.
  const ids: UsedItemIds = typeof item === 'object' ? item : { itemsId: item }
  const itemsId = ids.itemsId || ids.items_id || ids.id || ''
  const commonId = ids.commonId || ids.common_id || ids.itemsCommonId || ids.items_commonid || ''
  const { data } = await v1Request('used_home', 'items_detail', {
    items_id: itemsId,
    items_commonid: commonId,
  })
  // The asked ids go along so that the detail still carries them when the reply has none.
  return mapUsedItemDetail(data, { itemsId, commonId })
}

/** The same, but rejects where the backend answers without the item. */
export async function findUsedItem(item: SentId | UsedItemIds): Promise<UsedItemDetail> {
  const detail = await fetchUsedItemDetail(item)
  // The id proves nothing here, since it may be the asked one handed back. Title and pictures come
  // from the reply, so they show whether there is an item.
  return unlessGone(detail, detail.title, detail.images.length)
}
