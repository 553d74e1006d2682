import { events } from '~/config/signals'
import { isRecord, numberIn, parseJson, textIn } from '~/data/values'
import { visitViewer } from '~/data/viewer'
import { emitEvent } from '~/platform/bus'
import { readStored, removeStored, writeStored } from '~/platform/store'

const SELLER_SESSION_KEY = 'SELLER_SESSION_KEY'
const SELLER_INFO_KEY = 'SELLER_INFO_KEY'
/** The account that logged in as the seller. The session outlives that account's own login. */
const SELLER_OWNER_KEY = 'SELLER_OWNER_KEY'

export interface SellerProfile {
  sellerName: string
  storeName: string
  sellerType: string
  storeType: string
  storeId: number
}

const isOwner = (): boolean => readStored(SELLER_OWNER_KEY) === visitViewer()

/** The seller's key; empty for everybody but the member who logged in with it. */
export const readSellerKey = (): string =>
  isOwner() ? String(readStored(SELLER_SESSION_KEY) ?? '') : ''

export const hasSellerSession = (): boolean => readSellerKey() !== ''

export function readSellerProfile(): SellerProfile | null {
  const profile = isOwner() ? parseJson(readStored(SELLER_INFO_KEY)) : undefined
  if (!isRecord(profile)) return null
  return {
    sellerName: textIn(profile, 'sellerName'),
    storeName: textIn(profile, 'storeName'),
    sellerType: textIn(profile, 'sellerType'),
    storeType: textIn(profile, 'storeType'),
    storeId: numberIn(profile, 'storeId'),
  }
}

export function clearSellerSession() {
  removeStored(SELLER_SESSION_KEY, SELLER_INFO_KEY, SELLER_OWNER_KEY)
}

/** The backend knows this key no longer: the store closes wherever it is open. */
export function forgetSellerKey(key: string) {
  if (readSellerKey() !== key) return
  clearSellerSession()
  emitEvent(events.sellerLeft, Date.now())
}

/** Without a key only the profile is kept, and member calls go on with the member's own key. */
export function storeSellerSession(key: string, profile: SellerProfile) {
  clearSellerSession()
  writeStored(SELLER_OWNER_KEY, visitViewer())
  if (key) writeStored(SELLER_SESSION_KEY, key)
  writeStored(SELLER_INFO_KEY, JSON.stringify(profile))
}
