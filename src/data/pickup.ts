import { postWithAuth } from './request'
import { asRecord, fields, firstSet, numberIn, textIn, type LooseRecord } from './values'

/**
 * Moves one item of the pickup service, or all of a seller's items in a district, to a new status.
 * The change's fields go by their camel-case or their snake-case names.
 */
export async function updatePickupStatus(change: LooseRecord): Promise<LooseRecord> {
  const { data } = await postWithAuth('member_pickup', 'update_status', {
    pickup_id: numberIn(change, 'pickupId', 'pickup_id'),
    seller_member_id: numberIn(change, 'sellerMemberId', 'seller_member_id'),
    city: textIn(change, 'city'),
    district: textIn(change, 'district'),
    status: textIn(change, 'status'),
    current_status: textIn(change, 'currentStatus', 'current_status'),
    return_method: textIn(change, 'returnMethod', 'return_method'),
    return_memo: textIn(change, 'returnMemo', 'return_memo', 'memo'),
    return_media: firstSet(...fields(change, 'returnMedia', 'return_media')) || [],
  })
  return asRecord(data)
}
