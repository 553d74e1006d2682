import { ApiError, isAuthError, v1Request } from '~/common/v1Api'
import { postWithAuth } from './request'
import {
  asArray,
  asRecord,
  fields,
  firstSet,
  numberIn,
  recordIn,
  textIn,
  type LooseRecord,
} from './values'

/** What a runner still has to see to. */
const OPEN_STATES = ['requested', 'contacting', 'picking', 'cancel_requested']

export interface PickupManagerSummary {
  isPickupRunner: boolean
  taskCount: number
}

/** The backend lists the tasks for runners and refuses everybody else. */
export async function fetchPickupSummary(): Promise<PickupManagerSummary> {
  try {
    const { data } = await v1Request('member_pickup', 'list', {}, { withAuth: true })
    const counts = asArray(asRecord(data).groups).flatMap((group) => {
      const byState = recordIn(group, 'status_counts')
      return OPEN_STATES.map((state) => numberIn(byState, state))
    })
    return { isPickupRunner: true, taskCount: counts.reduce((sum, count) => sum + count, 0) }
  } catch (failure) {
    if (!(failure instanceof ApiError) || !failure.isApiError || isAuthError(failure)) throw failure
    return { isPickupRunner: false, taskCount: 0 }
  }
}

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
