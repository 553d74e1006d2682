/*
 * Exchanges a seller's name and password for a key, and stores it with a profile as the session
 * that later seller calls read. The password is sent only as its digest, and without `auth` no
 * stored key goes along.
 */
import { memberGone } from '~/common/v1/asMember'
import { numberIn, textIn } from '~/data/values'
import { visitViewer } from '~/data/viewer'
import { requestSellerApi } from '../request'
import { sellerPasswordDigest } from './passwordDigest'
import { storeSellerSession, type SellerProfile } from './session'

/** Logs in to the seller centre, beside the member's own login. */
export async function loginSeller(
  sellerName: string,
  password: string,
  client = 'api',
): Promise<{ profile: SellerProfile; key: string }> {
  // Has to be read before the request, since another member can take over while the answer is
  // awaited.
  const owner = visitViewer()
  const params = {
    seller_name: sellerName,
    password: sellerPasswordDigest(password),
    client,
  }
  const { data } = await requestSellerApi('seller_login', 'index', params, { post: true })
  // The next member, or a guest, would hold the shop's key.
  if (visitViewer() !== owner) throw memberGone()
  const key = textIn(data, 'key')
  const profile = {
    sellerName: textIn(data, 'seller_name') || sellerName,
    storeName: textIn(data, 'store_name'),
    sellerType: textIn(data, 'seller_type') || 'merchant',
    storeType: textIn(data, 'store_type') || 'merchant',
    storeId: numberIn(data, 'store_id'),
  }
  // Comes after the check of the viewer, so a late answer stores nothing.
  storeSellerSession(key, profile)
  return { profile, key }
}
