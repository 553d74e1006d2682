/*
 * Maps one order row, for buyers and sellers alike, on top of the fields that reservations of
 * listings share. Its lines go through the product mapper of the listings, so both read the same
 * keys.
 */
import { mapListingReservation, type ListingReservation } from '../listing'
import { asArray, asRecord, numberIn, textIn } from '../values'
import { mapProduceItem, type ProduceItem } from './listing'

/** An order of produce, to be fetched or delivered on a day. */
export interface AgricultureReservation extends ListingReservation {
  listingId: number
  /** "pickup" or "delivery". */
  deliveryMode: string
  /**
   * Has no default: it stays empty even where the mode itself falls back to "pickup".
   */
  deliveryModeLabel: string
  addressText: string
  /** YYYY-MM-DD */
  scheduleDate: string
  sellerNote: string
  /**
   * As sent, not summed from the lines.
   */
  totalQuantity: number
  sellerMemberId: number
  buyerMemberId: number
  /**
   * Empty where the row has no lines.
   */
  lineItems: ProduceItem[]
  summaryText: string
}

export const mapAgricultureReservation = (row: unknown): AgricultureReservation => ({
  ...mapListingReservation(row),
  listingId: numberIn(row, 'listing_id'),
  deliveryMode: textIn(row, 'delivery_mode') || 'pickup',
  deliveryModeLabel: textIn(row, 'delivery_mode_label'),
  addressText: textIn(row, 'address_text'),
  scheduleDate: textIn(row, 'schedule_date'),
  sellerNote: textIn(row, 'seller_note'),
  totalQuantity: numberIn(row, 'total_quantity'),
  sellerMemberId: numberIn(row, 'seller_member_id'),
  buyerMemberId: numberIn(row, 'buyer_member_id'),
  lineItems: asArray(asRecord(row).line_items).map(mapProduceItem),
  summaryText: textIn(row, 'summary_text'),
})
