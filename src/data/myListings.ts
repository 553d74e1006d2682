/*
 * Reads and changes a member's own second-hand listings and the purchases that await a review, all
 * through one backend controller. The lists pass through row mappers that turn loosely typed rows
 * into fixed shapes. The cars are unwrapped here because their reply carries status labels beside
 * the list; the other lists leave that to fetchMemberList. The changes hand back the reply without
 * mapping it, so a caller who wants to show the new state fetches the list again.
 */
import { v1PostJson, v1Request, type ApiReply } from '~/common/v1Api'
import { pickLocaleHalf } from './bilingual'
import { fetchMemberList, type MemberList } from './lists'
import { resizeImageUrl } from './media'
import { maskMobileName } from './names'
import { postWithAuth } from './request'
import { mapUsedItemRecord, type UsedItem } from './usedGoods/item'
import { asArray, asRecord, numberIn, priceIn, textIn, textOf, type LooseRecord } from './values'

const CONTROLLER = 'member_personal_store'

/** Times are in seconds. */
export interface MyUsedCarItem {
  itemsCommonid: number
  itemsId: number
  title: string
  subtitle: string
  /** As sent. */
  cover: string
  regionText: string
  price: number
  tradeStatus: string
  tradeStatusLabel: string
  categoryName: string
  createdAt: number
  sortTime: number
  lastBumpTime: number
  nextBumpTime: number
  bumpIntervalSeconds: number
  bodyTypeLabel: string
  modelYear: string
  mileageKm: number
  raw: LooseRecord
}

/**
 * A row without a trade_status counts as 'available'. The category falls back to the body type,
 * and the text found passes through pickLocaleHalf; bodyTypeLabel skips that step.
 */
function mapMyUsedCar(row: unknown): MyUsedCarItem {
  // Without a sort_time the creation time stands in, and the one result also serves as
  // lastBumpTime: a row with created_at 1700 alone gives 1700 for both.
  const sortTime = numberIn(row, 'sort_time', 'created_at')
  return {
    itemsCommonid: numberIn(row, 'items_commonid'),
    itemsId: numberIn(row, 'items_id'),
    title: textIn(row, 'title'),
    subtitle: textIn(row, 'subtitle'),
    cover: textIn(row, 'cover'),
    regionText: textIn(row, 'region_text'),
    price: priceIn(row, 'price'),
    tradeStatus: textIn(row, 'trade_status') || 'available',
    tradeStatusLabel: textIn(row, 'trade_status_label'),
    categoryName: pickLocaleHalf(textIn(row, 'category_name', 'body_type_label')),
    createdAt: numberIn(row, 'created_at'),
    sortTime,
    lastBumpTime: sortTime,
    nextBumpTime: numberIn(row, 'next_bump_time', 'nextBumpTime'),
    bumpIntervalSeconds: numberIn(row, 'bump_interval_seconds', 'bumpIntervalSeconds'),
    bodyTypeLabel: textIn(row, 'body_type_label'),
    modelYear: textIn(row, 'model_year'),
    mileageKm: numberIn(row, 'mileage_km'),
    raw: asRecord(row),
  }
}

/** A completed purchase that its buyer hasn't reviewed yet. */
export interface UsedReviewItem {
  /**
   * Built from items_id, with 0 for a row that has none; two such rows would share the key
   * "used-review-0".
   */
  key: string
  itemsId: number
  itemsCommonId: number
  title: string
  cover: string
  price: number
  storeId: number
  storeName: string
  /** In seconds. */
  completedAt: number
  chatId: number
  raw: LooseRecord
}

/**
 * A store name that is a mobile number gets masked, so 13800001234 becomes 138*****234; any other
 * name stays whole.
 */
export const mapUsedReviewItem = (row: unknown): UsedReviewItem => ({
  key: `used-review-${textIn(row, 'items_id') || 0}`,
  itemsId: numberIn(row, 'items_id'),
  itemsCommonId: numberIn(row, 'items_commonid'),
  title: textIn(row, 'title'),
  cover: resizeImageUrl(textIn(row, 'cover', 'image'), false),
  price: priceIn(row, 'price'),
  storeId: numberIn(row, 'store_id'),
  storeName: maskMobileName(textIn(row, 'store_name')),
  completedAt: numberIn(row, 'completed_at'),
  chatId: numberIn(row, 'chat_id'),
  raw: asRecord(row),
})

export const fetchUsedReviews = (): Promise<MemberList<UsedReviewItem>> =>
  fetchMemberList(CONTROLLER, 'used_review_list', 'list', mapUsedReviewItem)

export const saveUsedReview = (review: {
  items_id: number
  /** From 1 to 5. */
  score: number
  content: string
}): Promise<ApiReply> => postJson('save_used_review', review)

/** Used things and flats. */
export const fetchMyUsedItems = (): Promise<MemberList<UsedItem>> =>
  fetchMemberList(CONTROLLER, 'used_list', 'items_list', mapUsedItemRecord)

export interface MyUsedCars {
  list: MyUsedCarItem[]
  /** By trade status. */
  statusLabels: Record<string, string>
}

/**
 * Labels are turned into text one by one, so that `statusLabels.available` can be shown directly.
 * A status that the backend sent no label for gives undefined.
 */
export async function fetchMyUsedCars(): Promise<MyUsedCars> {
  const reply = await v1Request(CONTROLLER, 'used_car_list', {}, { withAuth: true })
  const data = asRecord(reply.data)
  const labels = Object.entries(asRecord(data.status_labels))
  return {
    list: asArray(data.list).map(mapMyUsedCar),
    statusLabels: Object.fromEntries(labels.map(([status, label]) => [status, textOf(label)])),
  }
}

/**
 * It stands below saveUsedReview, which uses it. That works because the name is looked up only
 * when a review is saved, long after the module has loaded; a call made during loading, above this
 * line, would throw.
 */
const postJson = (action: string, params: LooseRecord): Promise<ApiReply> =>
  v1PostJson(CONTROLLER, action, params, { withAuth: true })

/** Moves a listing to the top of its lists; the reply says when the next time is. */
export const bumpUsedItem = (params: LooseRecord): Promise<ApiReply> =>
  postWithAuth(CONTROLLER, 'bump_items', params)

/**
 * Goes through postWithAuth like the bump, whereas edits, deletions and reviews go through
 * postJson.
 */
export const updateUsedTradeStatus = (params: LooseRecord): Promise<ApiReply> =>
  postWithAuth(CONTROLLER, 'update_trade_status', params)

export const editUsedItemBasic = (params: LooseRecord): Promise<ApiReply> =>
  postJson('edit_items_basic', params)

export const deleteUsedItems = (params: LooseRecord): Promise<ApiReply> =>
  postJson('delete_items', params)
