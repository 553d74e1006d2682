/*
 * Asks the backend for the seller centre's counters and flattens the reply into one typed record.
 * The request goes out with `auth` set and its payload is read field by field, so the reply's own
 * spellings stay inside the mapping. Nothing is kept between calls: each call asks anew.
 */
import { asRecord, numberIn, textIn, type LooseRecord } from '~/data/values'
import { requestSellerApi } from '../request'

/** What the seller centre counts. */
export interface SellerStatistics {
  itemCount: number
  onlineCount: number
  offlineCount: number
  lockupCount: number
  waitVerifyCount: number
  /**
   * Filled from the reply's `payment` field, so a search for the backend's name has to start
   * there.
   */
  newOrderCount: number
  deliveryCount: number
  sendCount: number
  evalCount: number
  cancelCount: number
  consultCount: number
  /**
   * Becomes 'merchant' when the reply has no text for it, as does `storeType`; the names below
   * have no such default.
   */
  sellerType: string
  storeType: string
  storeId: number
  storeName: string
  sellerName: string
  raw: LooseRecord
}

export async function fetchSellerStatistics(): Promise<SellerStatistics> {
  const options = { auth: true, allowPlainObject: true }
  const { data } = await requestSellerApi('seller_center', 'statistics', {}, options)
  return {
    itemCount: numberIn(data, 'itemscount'),
    onlineCount: numberIn(data, 'online'),
    offlineCount: numberIn(data, 'offline'),
    lockupCount: numberIn(data, 'lockup'),
    waitVerifyCount: numberIn(data, 'waitverify'),
    newOrderCount: numberIn(data, 'payment'),
    deliveryCount: numberIn(data, 'delivery'),
    sendCount: numberIn(data, 'send'),
    evalCount: numberIn(data, 'evalcount'),
    cancelCount: numberIn(data, 'cancel'),
    consultCount: numberIn(data, 'consult'),
    sellerType: textIn(data, 'seller_type') || 'merchant',
    storeType: textIn(data, 'store_type') || 'merchant',
    storeId: numberIn(data, 'store_id'),
    storeName: textIn(data, 'store_name'),
    sellerName: textIn(data, 'seller_name'),
    raw: asRecord(data),
  }
}
