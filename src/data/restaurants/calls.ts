/*
 * Sends the restaurant requests of guests and hosts. Listings and details come from the pension
 * controller, and whatever belongs to a member goes through member_pension. Replies to reads are
 * mapped to typed records, while changes return the reply as it came. Changes to a listing are
 * form posts and those to reservations JSON posts, both made with the member's login.
 */
import { v1PostJson, v1Request, type ApiReply } from '~/common/v1Api'
import { fetchListingPage, type ListingsQuery } from '../listing'
import { fetchMemberList, type MemberList } from '../lists'
import { postWithAuth, type ListPage } from '../request'
import { asRecord } from '../values'
import {
  mapPensionDetail,
  mapPensionListing,
  type PensionDetail,
  type PensionListing,
} from './listing'
import type { PensionMenu } from './menus'
import { mapPensionReservation, type PensionReservation } from './reservation'

// The backend's word for them is "pension".

export const fetchPensionListings = (
  query: ListingsQuery = {},
): Promise<ListPage<PensionListing>> => fetchListingPage('pension', query, mapPensionListing)

export async function fetchPensionDetail(itemsId: number): Promise<PensionDetail> {
  // A reply without listing_info still goes on to mapPensionDetail, as undefined, so that mapper
  // has to cope with it.
  const { data } = await v1Request('pension', 'detail', { items_id: itemsId })
  return mapPensionDetail(asRecord(data).listing_info)
}

// For hosts

export const updatePensionListingStatus = (change: {
  items_id: number
  items_commonid: number
  /**
   * Travels as a field of the form; the endpoint's own action is update_listing_status.
   */
  action: 'hide' | 'show' | 'delete'
}): Promise<ApiReply> => postWithAuth('member_pension', 'update_listing_status', change)

export const fetchPensionHostListings = (): Promise<MemberList<PensionListing>> =>
  fetchMemberList('member_pension', 'host_listings', 'items_list', mapPensionListing)

/** The reply's data may carry the new bump times. */
export const bumpPensionListing = (ids: {
  items_id: number
  items_commonid: number
}): Promise<ApiReply> => postWithAuth('member_pension', 'bump_listing', ids)

/**
 * Shares its mapper and list field with fetchMyPensionReservations, so host and guest read a
 * reservation in the same shape.
 */
export const fetchPensionHostReservations = (): Promise<MemberList<PensionReservation>> =>
  fetchMemberList('member_pension', 'host_reservations', 'reservation_list', mapPensionReservation)

// For guests, and both

const postJson = (action: string, fields: object): Promise<ApiReply> =>
  v1PostJson('member_pension', action, { ...fields }, { withAuth: true })

/**
 * The field names are the backend's and are sent unchanged, so renaming one here changes the
 * request.
 */
export interface PensionReservationRequest {
  items_id: number
  /** The day of the visit and the one after it. */
  checkin_date: string
  checkout_date: string
  guest_count: number
  visit_time: string
  contact_name: string
  contact_mobile: string
  remark: string
  table_id: string
  seat_option: string
  selected_menus: {
    menu_name: string
    price: number
    description: string
    sub_menus: PensionMenu['subMenus']
  }[]
}

export const reservePensionTable = (request: PensionReservationRequest): Promise<ApiReply> =>
  postJson('reserve', request)

/** Only from one side's list: the other side keeps it. */
export const deletePensionReservation = (fields: {
  reservation_id: number
  /**
   * One member can be a guest in one place and a host in another, so the role has to say which
   * list is meant.
   */
  role: 'host' | 'guest'
}): Promise<ApiReply> => postJson('delete_reservation', fields)

/**
 * No ids are sent: the backend decides which reservations are finished.
 */
export const deleteFinishedReservations = (role: 'host' | 'guest'): Promise<ApiReply> =>
  postJson('delete_finished_reservations', { role })

export const fetchMyPensionReservations = (): Promise<MemberList<PensionReservation>> =>
  fetchMemberList('member_pension', 'my_reservations', 'reservation_list', mapPensionReservation)

/** Hosts send "confirmed" with the table, "completed" or "cancelled"; guests "cancelled" alone. */
export const updatePensionReservationStatus = (change: {
  reservation_id: number
  /**
   * A plain string, so the compiler won't notice a misspelt status.
   */
  reservation_status: string
  table_id?: string
  seat_option?: string
  host_confirm_note?: string
}): Promise<ApiReply> => postJson('update_reservation_status', change)
