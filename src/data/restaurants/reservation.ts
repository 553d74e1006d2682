/*
 * Maps a booking of a restaurant table from a loose record to a fixed shape. The fields common to
 * bookings come from mapListingReservation, and the visit, the table, the ordered menus and the
 * invitation of a friend are added on top.
 */
import { mapListingReservation, type ListingReservation } from '../listing'
import { asArray, asRecord, fields, firstSet, numberIn, textIn } from '../values'
import { mapPensionMenu, type PensionMenu } from './menus'

/** A booked table. */
export interface PensionReservation extends ListingReservation {
  /** The day of the visit, YYYY-MM-DD. */
  checkinDate: string
  checkoutDate: string
  nightCount: number
  guestCount: number
  /** HH:MM */
  visitTime: string
  /**
   * Read with the mapper that also serves the restaurant's own menus, so both have the same shape.
   * Unlike there, menus without a name are kept.
   */
  selectedMenus: PensionMenu[]
  seatOption: string
  tableId: string
  tableName: string
  hostConfirmNote: string
  confirmedAt: number
  /** As sent. */
  dailySnapshot: unknown[]
  hostMemberId: number
  guestMemberId: number
  /** A guest can ask a friend along. */
  inviteId: number
  inviteStatus: string
  /**
   * The label without a language comes first, then the Chinese and the Korean one.
   */
  inviteStatusLabel: string
  inviterMemberId: number
  friendMemberId: number
}

/**
 * The shared fields are spread first, so where a name occurs in both, the value read here wins.
 */
export const mapPensionReservation = (row: unknown): PensionReservation => ({
  ...mapListingReservation(row),
  checkinDate: textIn(row, 'checkin_date'),
  checkoutDate: textIn(row, 'checkout_date'),
  nightCount: numberIn(row, 'night_count'),
  guestCount: numberIn(row, 'guest_count'),
  visitTime: textIn(row, 'visit_time'),
  selectedMenus: asArray(firstSet(...fields(row, 'selected_menus', 'selectedMenus'))).map(
    mapPensionMenu,
  ),
  seatOption: textIn(row, 'seat_option', 'seatOption'),
  tableId: textIn(row, 'table_id', 'tableId'),
  tableName: textIn(row, 'table_name', 'tableName'),
  hostConfirmNote: textIn(row, 'host_confirm_note', 'hostConfirmNote'),
  confirmedAt: numberIn(row, 'confirmed_at', 'confirmedAt'),
  dailySnapshot: asArray(asRecord(row).daily_snapshot),
  hostMemberId: numberIn(row, 'host_member_id'),
  guestMemberId: numberIn(row, 'guest_member_id'),
  inviteId: numberIn(row, 'invite_id'),
  inviteStatus: textIn(row, 'invite_status'),
  inviteStatusLabel: textIn(
    row,
    ...['invite_status_label', 'invite_status_label_zh', 'invite_status_label_ko'],
  ),
  inviterMemberId: numberIn(row, 'inviter_member_id'),
  friendMemberId: numberIn(row, 'friend_member_id'),
})
