/*
 * Gathers the fields of an item and its seller for a conversation, read from the world at each
 * call, so that price and status are those of that moment.
 */
import { pictureUrl } from './files'
import { findItem } from './items'
import { memberById } from './members'
import { storedPersonName } from './people'
import type { Call } from './wire'

/** An item as it stands with the talk about it. */
export function tradedItem(call: Pick<Call, 'world' | 'origin'>, id: number) {
  // An id of 0 means no item and skips the search.
  const item = id ? findItem(call.world, id) : undefined
  const seller = item && memberById(call.world, item.memberId)
  // Without an item there is no seller either, so one test covers both. Spreading the undefined
  // result, as the trade chat does, adds no fields.
  if (!seller) return undefined
  return {
    items_id: item.id,
    items_commonid: item.commonId,
    trade_item_id: item.id,
    trade_item_commonid: item.commonId,
    trade_item_title: item.title,
    trade_item_price: item.price,
    trade_item_cover: pictureUrl(call, item.cover),
    trade_item_status: item.status,
    trade_item_sale_scene: item.kind,
    trade_item_seller_uni_uid: seller.uni_uid,
    trade_item_seller_member_id: seller.member_id,
    trade_item_seller_name: storedPersonName(seller),
    trade_item_seller_avatar: pictureUrl(call, seller.avatar),
  }
}
