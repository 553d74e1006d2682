import {
  asRecord,
  fields,
  firstPresent,
  numberOrDefault,
  parseAmount,
  textIn,
  type LooseRecord,
} from '~/data/values'
import { listFavoriteSnapshots } from '../favorites/snapshots'
import { requestMallApi } from '../request'

/** The member's shop account at a glance. */
export interface MemberCenterSummary {
  availablePredeposit: number
  points: number
  voucherCount: number
  favoritesStoreCount: number
  favoritesGoodsCount: number
  favoritesMallCount: number
  favoritesUsedCount: number
  favoritesCommunityCount: number
  likedCount: number
  followingCount: number
  friendCount: number
  browserCount: number
  orderNoPayCount: number
  orderNoShipmentCount: number
  orderNoReceiptCount: number
  orderNoEvalCount: number
  returnCount: number
  /** "none" for members who don't sell in the shop. */
  sellerType: string
  storeType: string
  storeId: number
  storeName: string
  sellerName: string
  hasSellerCenter: boolean
  raw: LooseRecord
}

const NOT_SHIPPED = [
  'order_noship_count',
  'order_nosend_count',
  'order_noshipping_count',
  'order_nodelivery_count',
  'order_noship',
  'order_nosend',
]

export async function fetchMemberCenterSummary(): Promise<MemberCenterSummary> {
  const { data } = await requestMallApi('member_index', 'index', { lite: 1 }, { auth: true })
  const member = asRecord(asRecord(data).member_info)
  const present = (...names: string[]) => firstPresent(...fields(member, ...names))
  const count = (...names: string[]) => numberOrDefault(present(...names))
  return {
    availablePredeposit: parseAmount(present('available_predeposit', 'predepoit', 'predeposit')),
    points: count('member_points', 'point'),
    voucherCount: count('voucher', 'voucher_count', 'coupon_count'),
    favoritesStoreCount: count('favorites_store'),
    favoritesGoodsCount: Math.max(
      count('favorites_all', 'favorites_goods'),
      listFavoriteSnapshots().length,
    ),
    favoritesMallCount: count('favorites_mall'),
    favoritesUsedCount: count('favorites_used'),
    favoritesCommunityCount: count('favorites_community'),
    likedCount: count('like_count', 'liked_count'),
    followingCount: count('following_count', 'attention_count'),
    friendCount: count('friend_count', 'friends_count', 'fans_count', 'follower_count'),
    browserCount: count('browser_count'),
    orderNoPayCount: count('order_nopay_count'),
    orderNoShipmentCount: count(...NOT_SHIPPED),
    orderNoReceiptCount: count('order_noreceipt_count'),
    orderNoEvalCount: count('order_noeval_count'),
    returnCount: count('return'),
    sellerType: textIn(member, 'seller_type') || 'none',
    storeType: textIn(member, 'store_type') || 'none',
    storeId: count('store_id'),
    storeName: textIn(member, 'store_name'),
    sellerName: textIn(member, 'seller_name'),
    hasSellerCenter: count('has_seller_center') === 1,
    raw: member,
  }
}
