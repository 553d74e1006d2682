/*
 * Answers the requests behind a member's account pages: the profile with its counters, the assets,
 * and the questions asked about shop goods. It only reads. Each answer is worked out afresh from
 * what the other modules keep, so there is no copy here to bring up to date after an order or a
 * payment. Balances pass through money before they are sent, while points and counters go out as
 * they come.
 */
import { likedBy } from '../community/reactions'
import { favoriteCounts } from '../favorites'
import { pictureUrl } from '../files'
import { friendCount } from '../friends'
import type { Member } from '../members'
import { commentsBy, showComment } from '../reviews'
import { members, paged, type Actions } from '../wire'
import type { World } from '../world'
import { visitCount } from './browse'
import { showOrderCounts } from './buyerOrders'
import { money } from './format'
import { balanceOf, cardBalanceOf } from './funds'
import { coverOf, findGoods } from './goods'
import { pointsOf } from './points'
import { showSeller } from './seller'
import { favoriteStoreCount } from './storeFavorites'
import { stores } from './stores'
import { usableVouchers } from './vouchers'

/**
 * Takes the place of showSeller's fields for a member who owns no store, so these keys are in the
 * answer either way.
 */
const noSeller = {
  seller_name: '',
  seller_type: 'none',
  store_id: 0,
  store_name: '',
  store_type: 'none',
}

function showMember(world: World, member: Member) {
  const { all, mall, used } = favoriteCounts(world, member).scope_counts
  const liked = likedBy(world, member).length
  // The first store with this owner wins, so a second store of the same member would not show up
  // here.
  const store = stores.find(({ ownerId }) => ownerId === member.member_id)
  return {
    available_predeposit: money(balanceOf(world, member)),
    member_points: pointsOf(world, member),
    voucher: usableVouchers(world, member).length,
    favorites_store: favoriteStoreCount(world, member),
    favorites_goods: all,
    favorites_mall: mall,
    favorites_used: used,
    favorites_community: liked,
    like_count: liked,
    following_count: favoriteStoreCount(world, member),
    friend_count: friendCount(world, member),
    browser_count: visitCount(world, member),
    ...showOrderCounts(world, member),
    ...(store ? showSeller(store) : noSeller),
    has_seller_center: Number(Boolean(store)),
  }
}

export const accountActions: Actions = {
  'member_index/index': members((call, member) => ({
    data: { member_info: showMember(call.world, member) },
  })),

  'member_index/my_asset': members(({ world }, member) => ({
    data: {
      predepoit: money(balanceOf(world, member)),
      available_rc_balance: money(cardBalanceOf(world, member)),
      point: pointsOf(world, member),
      voucher: usableVouchers(world, member).length,
    },
  })),

  /** The member's questions about shop goods. */
  'member_consult/consult_list': members((call, member) => {
    // Comments whose item findGoods does not know are dropped here, before paging. The count below
    // is therefore the number of rows over all pages, without the dropped ones.
    const rows = commentsBy(call.world, member).flatMap((comment) => {
      const goods = findGoods(call.world, comment.itemId)
      return goods ? [{ comment, goods }] : []
    })
    return paged(
      call,
      'consult_list',
      rows,
      ({ comment, goods }) => ({
        ...showComment(call, comment),
        items_id: goods.variant.id,
        items_name: goods.article.name,
        items_image_url: pictureUrl(call, coverOf(goods)),
        store_name: goods.article.store.name,
      }),
      { beside: { count: rows.length } },
    )
  }),
}
