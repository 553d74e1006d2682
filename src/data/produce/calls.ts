import { v1PostJson, type ApiReply } from '~/common/v1Api'
import { fetchListingPage, fetchViewerDetail, type ListingsQuery } from '../listing'
import { fetchMemberList, type MemberList } from '../lists'
import { mapTradeAddress, type TradeAddress } from '../places'
import { postWithAuth, type ListPage } from '../request'
import { asRecord, fields, firstSet, type LooseRecord } from '../values'
import {
  mapAgricultureDetail,
  mapAgricultureListing,
  type AgricultureDetail,
  type AgricultureListing,
} from './listing'
import { mapAgricultureReservation, type AgricultureReservation } from './reservation'

// The backend's word for it is "agriculture".

export const fetchAgricultureListings = (
  query: ListingsQuery = {},
): Promise<ListPage<AgricultureListing>> =>
  fetchListingPage('agriculture', query, mapAgricultureListing)

type SentId = number | string

type ProduceIds = Partial<
  Record<
    'itemsId' | 'items_id' | 'id' | 'itemsCommonId' | 'items_commonid' | 'commonId' | 'common_id',
    SentId
  >
>

/** One listing, by its item's id or by a record of whichever ids are known. */
export async function fetchAgricultureDetail(
  listing: SentId | ProduceIds,
): Promise<AgricultureDetail> {
  const ids: ProduceIds = typeof listing === 'object' ? listing : { itemsId: listing }
  const { data, raw } = await fetchViewerDetail('agriculture', {
    items_id: firstSet(...fields(ids, 'itemsId', 'items_id', 'id')),
    items_commonid: firstSet(
      ...fields(ids, 'itemsCommonId', 'items_commonid', 'commonId', 'common_id'),
    ),
  })
  return mapAgricultureDetail(asRecord(data).listing_info, raw)
}

// For sellers

export const fetchAgricultureHostListings = (): Promise<MemberList<AgricultureListing>> =>
  fetchMemberList('member_agriculture', 'host_listings', 'items_list', mapAgricultureListing)

/** The reply's data may carry the new bump times. */
export const bumpAgricultureListing = (ids: {
  items_id: number
  items_commonid: number
}): Promise<ApiReply> => postWithAuth('member_agriculture', 'bump_listing', ids)

/** To "available", "paused", "completed" or "deleted"; the reply's data may name the new state. */
export const updateAgricultureListingStatus = (change: {
  items_id: number
  items_commonid: number
  status: string
}): Promise<ApiReply> => postWithAuth('member_agriculture', 'update_listing_status', change)

export interface AgricultureReservations extends MemberList<AgricultureReservation> {
  /** The names of the states, by state. */
  statusLabels: LooseRecord
}

async function fetchReservations(action: string): Promise<AgricultureReservations> {
  const { list, raw } = await fetchMemberList(
    'member_agriculture',
    action,
    'reservation_list',
    mapAgricultureReservation,
  )
  return { list, statusLabels: asRecord(asRecord(raw.data).status_labels), raw }
}

export const fetchAgricultureHostReservations = (): Promise<AgricultureReservations> =>
  fetchReservations('host_reservations')

// For buyers, and both

/** Where produce can be brought to. */
export const fetchDeliveryAddresses = async (): Promise<TradeAddress[]> =>
  (await fetchMemberList('member_agriculture', 'publish_meta', 'address_list', mapTradeAddress))
    .list

export interface AgricultureReservationRequest {
  items_id: number
  delivery_mode: 'pickup' | 'delivery'
  /** 0 for what is fetched. */
  address_id: number
  /** YYYY-MM-DD, or empty. */
  schedule_date: string
  contact_name: string
  contact_mobile: string
  remark: string
  selected_items: { item_id: number; quantity: number }[]
}

export const reserveProduce = (request: AgricultureReservationRequest): Promise<ApiReply> =>
  v1PostJson('member_agriculture', 'reserve', { ...request }, { withAuth: true })

export const fetchMyAgricultureReservations = (): Promise<AgricultureReservations> =>
  fetchReservations('my_reservations')

/** Sellers send "confirmed", "completed" or "cancelled"; buyers "cancelled" alone. */
export const updateAgricultureReservationStatus = (change: {
  reservation_id: number
  reservation_status: string
}): Promise<ApiReply> =>
  v1PostJson('member_agriculture', 'update_reservation_status', change, { withAuth: true })
