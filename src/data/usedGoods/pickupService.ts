/*
 * Maps the record of the pickup service that hangs on a thing, for rows of lists and for details
 * alike. The result has the same shape whatever was sent, so both callers read `enabled` and
 * `badgeText` from it without a check.
 */
import {
  asRecord,
  fields,
  numberIn,
  textIn,
  toNumber,
  whenPresent,
  type LooseRecord,
} from '../values'

/** A runner of the service fetches the thing at the seller's and brings it to the buyer. */
export interface ItemPickupService {
  enabled: boolean
  id: number
  status: string
  statusLabel: string
  phone: string
  areaInfo: string
  address: string
  date: string
  timeStart: string
  timeEnd: string
  memo: string
  finalPrice: number
  serviceFee: number
  /**
   * Any badge text that was sent, the neutral one first, then the Chinese, then the Korean. The
   * two fields below start from their own language and fall back to the neutral text, but not to
   * each other.
   */
  badgeText: string
  badgeTextZh: string
  badgeTextKo: string
  buyerNoticeZh: string
  buyerNoticeKo: string
  /** Whether buyers may still write to the seller. */
  chatAllowed: boolean
  /** The runner. */
  pickupMemberId: number
  pickupMemberName: string
  statusNote: string
  raw: LooseRecord
}

export function mapPickupService(value: unknown): ItemPickupService {
  const enabled = numberIn(value, 'pickup_enabled', 'enabled') === 1
  // A flag that was sent decides by itself: 0 forbids the chat even with the service on. Without a
  // flag the answer follows `enabled`.
  const chatAllowed = whenPresent(...fields(value, 'chat_allowed', 'chatAllowed'))
  return {
    enabled,
    id: numberIn(value, 'pickup_id'),
    status: textIn(value, 'status'),
    statusLabel: textIn(value, 'status_label'),
    phone: textIn(value, 'pickup_phone'),
    areaInfo: textIn(value, 'pickup_area_info'),
    address: textIn(value, 'pickup_address'),
    date: textIn(value, 'pickup_date'),
    timeStart: textIn(value, 'pickup_time_start'),
    timeEnd: textIn(value, 'pickup_time_end'),
    memo: textIn(value, 'pickup_memo'),
    finalPrice: numberIn(value, 'final_price'),
    serviceFee: numberIn(value, 'service_fee'),
    badgeText: textIn(value, 'badge_text', 'badge_text_zh', 'badge_text_ko'),
    badgeTextZh: textIn(value, 'badge_text_zh', 'badge_text'),
    badgeTextKo: textIn(value, 'badge_text_ko', 'badge_text'),
    buyerNoticeZh: textIn(value, 'buyer_notice_zh'),
    buyerNoticeKo: textIn(value, 'buyer_notice_ko'),
    chatAllowed: toNumber(chatAllowed, enabled ? 1 : 0) === 1,
    pickupMemberId: numberIn(value, 'pickup_member_id', 'pickupMemberId'),
    pickupMemberName: textIn(value, 'pickup_member_name', 'pickupMemberName'),
    statusNote: textIn(value, 'pickup_status_note', 'statusNote'),
    raw: asRecord(value),
  }
}
