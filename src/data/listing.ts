import { v1Request, type ApiReply } from '~/common/v1Api'
import { maskMobileName } from './names'
import { requestWithLanguageFallback, toListPage, type ListPage } from './request'
import {
  asArray,
  asRecord,
  fields,
  firstSet,
  numberIn,
  textIn,
  toBool,
  toNumber,
  type LooseRecord,
} from './values'

// What restaurants, produce and lessons have in common

/** When an entry was last moved up in its lists, and when it may be again. In seconds; 0: unknown. */
export interface BumpTiming {
  sortTime: number
  lastBumpTime: number
  nextBumpTime: number
  bumpIntervalSeconds: number
}

export const mapBumpTiming = (row: unknown): BumpTiming => ({
  sortTime: numberIn(row, 'sort_time', 'bump_time', 'updated_at', 'created_at'),
  lastBumpTime: numberIn(row, 'bump_time', 'sort_time', 'updated_at', 'created_at'),
  nextBumpTime: numberIn(row, 'next_bump_time', 'nextBumpTime'),
  bumpIntervalSeconds: numberIn(row, 'bump_interval_seconds', 'bumpIntervalSeconds'),
})

export interface FavoriteState {
  favoriteCount: number
  favorite: boolean
}

export const mapFavoriteState = (row: unknown): FavoriteState => ({
  favoriteCount: numberIn(
    row,
    ...['favorite_count', 'favorites_count', 'items_collect', 'itemsCollect'],
  ),
  favorite: toBool(firstSet(...fields(row, 'is_favorite', 'is_favorate', 'favorite'))),
})

/** By these the form of a restaurant or of produce finds what it edits. */
export interface EditedListing {
  itemsId: number
  commonId: number
}

/** The ids of a restaurant or produce listing, and the store that it belongs to. */
export interface ListingIdentity {
  listingId: number
  itemsId: number
  itemsCommonId: number
  storeId: number
  storeName: string
  storeAvatar: string
}

export const mapListingIdentity = (row: unknown): ListingIdentity => ({
  listingId: numberIn(row, 'listing_id'),
  itemsId: numberIn(row, 'items_id'),
  itemsCommonId: numberIn(row, 'items_commonid'),
  storeId: numberIn(row, 'store_id'),
  storeName: maskMobileName(textIn(row, 'store_name')),
  storeAvatar: textIn(row, 'store_avatar'),
})

/** A booking at a restaurant or a seller of produce, as both sides see it. */
export interface ListingReservation {
  reservationId: number
  itemsId: number
  itemsCommonId: number
  title: string
  cover: string
  contactName: string
  contactMobile: string
  remark: string
  totalAmount: number
  /** "pending", "confirmed", "completed" or "cancelled". */
  reservationStatus: string
  reservationStatusLabel: string
  createdAt: number
  storeName: string
  storeAvatar: string
  raw: LooseRecord
}

export const mapListingReservation = (row: unknown): ListingReservation => ({
  reservationId: numberIn(row, 'reservation_id'),
  itemsId: numberIn(row, 'items_id'),
  itemsCommonId: numberIn(row, 'items_commonid'),
  title: textIn(row, 'title'),
  cover: textIn(row, 'cover'),
  contactName: textIn(row, 'contact_name'),
  contactMobile: textIn(row, 'contact_mobile'),
  remark: textIn(row, 'remark'),
  totalAmount: numberIn(row, 'total_amount'),
  reservationStatus: textIn(row, 'reservation_status') || 'pending',
  reservationStatusLabel: textIn(row, 'reservation_status_label'),
  createdAt: numberIn(row, 'created_at'),
  storeName: maskMobileName(textIn(row, 'store_name')),
  storeAvatar: textIn(row, 'store_avatar'),
  raw: asRecord(row),
})

/** The number of the first set field: places, seats and people, of which there is at least one. */
export const countIn = (row: unknown, ...names: string[]): number =>
  toNumber(firstSet(...fields(row, ...names)) || 1, 1)

// Calls

export interface ListingsQuery {
  page?: number
  limit?: number
  keyword?: string
  /** The Chinese name of a city or district. */
  region?: string
}

/** A page of the public list of a kind. */
export async function fetchListingPage<Row>(
  controller: string,
  query: ListingsQuery,
  mapRow: (row: unknown) => Row,
  filters: LooseRecord = {},
): Promise<ListPage<Row>> {
  const field = 'items_list'
  const params = {
    curpage: query.page || 1,
    limit: query.limit || 10,
    keyword: query.keyword || '',
    region: query.region || '',
    ...filters,
  }
  const reply = await requestWithLanguageFallback(controller, 'listings', params, {}, field)
  return toListPage(reply, asArray(asRecord(reply.data)[field]).map(mapRow))
}

/** A detail with the member's own part in it; the public one for everybody else. */
export async function fetchViewerDetail(kind: string, params: LooseRecord): Promise<ApiReply> {
  try {
    return await v1Request(`member_${kind}`, 'detail', params, { withAuth: true })
  } catch {
    return v1Request(kind, 'detail', params)
  }
}
