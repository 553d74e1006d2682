import { v1PostJson, type ApiReply } from '~/common/v1Api'
import { fetchListingPage, type ListingsQuery } from '../listing'
import { fetchMemberList, type MemberList } from '../lists'
import { postWithAuth, type ListPage } from '../request'
import { mapPensionListing, type PensionListing } from './listing'
import { mapPensionReservation, type PensionReservation } from './reservation'

// The backend's word for them is "pension".

export const fetchPensionListings = (
  query: ListingsQuery = {},
): Promise<ListPage<PensionListing>> => fetchListingPage('pension', query, mapPensionListing)

// For hosts

export const fetchPensionHostListings = (): Promise<MemberList<PensionListing>> =>
  fetchMemberList('member_pension', 'host_listings', 'items_list', mapPensionListing)

/** The reply's data may carry the new bump times. */
export const bumpPensionListing = (ids: {
  items_id: number
  items_commonid: number
}): Promise<ApiReply> => postWithAuth('member_pension', 'bump_listing', ids)

export const fetchPensionHostReservations = (): Promise<MemberList<PensionReservation>> =>
  fetchMemberList('member_pension', 'host_reservations', 'reservation_list', mapPensionReservation)

// For guests, and both

export const fetchMyPensionReservations = (): Promise<MemberList<PensionReservation>> =>
  fetchMemberList('member_pension', 'my_reservations', 'reservation_list', mapPensionReservation)

/** Hosts send "confirmed" with the table, "completed" or "cancelled"; guests "cancelled" alone. */
export const updatePensionReservationStatus = (change: {
  reservation_id: number
  reservation_status: string
  table_id?: string
  seat_option?: string
  host_confirm_note?: string
}): Promise<ApiReply> =>
  v1PostJson('member_pension', 'update_reservation_status', change, { withAuth: true })
