/*
 * Lets owners hide, show or delete their restaurant and hand it over to another member. For a
 * transfer, the search supplies the ids of possible members, and the second call names one of them
 * as the new owner. Changes are made to the shared restaurant state, and `findOwn` picks the
 * restaurant for the calling member first.
 */
import { pictureUrl } from '../files'
import { findOwn } from '../listings'
import { memberById, memberState } from '../members'
import { notify, titled } from '../notices'
import { storedPersonName } from '../people'
import { members, number, ok, refuse, text, type Actions } from '../wire'
import { restaurants } from './restaurants'

export const hostActions: Actions = {
  'member_pension/update_listing_status': members((call, member) => {
    const kept = restaurants(call.world)
    const restaurant = findOwn(call, member, kept.list)
    const action = text(call, 'action')
    // The list is replaced, not shortened in place, so it has to be assigned through `kept`.
    // Bookings refer to the restaurant itself and keep it.
    if (action === 'delete') kept.list = kept.list.filter((each) => each !== restaurant)
    else if (action === 'hide') restaurant.status = 'hidden'
    else if (action === 'show') restaurant.status = 'available'
    else refuse('状态不正确', '상태가 올바르지 않아요')
    return ok
  }),

  'member_pension/transfer_member_search': members((call, member) => {
    const keyword = text(call, 'keyword').toLowerCase()
    // An empty keyword finds nobody; otherwise it would be contained in every name. The keyword
    // and the names are both lowercased, a match anywhere in a name or mobile number is enough,
    // and the caller is left out.
    const found = memberState(call.world).members.filter(
      (other) =>
        keyword &&
        other !== member &&
        [other.nickname, other.member_name, other.truename, other.mobile].some((name) =>
          name.toLowerCase().includes(keyword),
        ),
    )
    // A limit that is missing or 0 means 20.
    const shown = found.slice(0, number(call, 'limit') || 20).map((other) => ({
      member_id: other.member_id,
      member_name: storedPersonName(other),
      member_login: other.member_name,
      member_mobile: other.mobile,
      member_avatar: pictureUrl(call, other.avatar),
    }))
    return { data: { member_list: shown } }
  }),

  'member_pension/transfer_listing_owner': members((call, member) => {
    const restaurant = findOwn(call, member, restaurants(call.world).list)
    const heir = memberById(call.world, number(call, 'target_member_id'))
    // An unknown member and the owner themselves are both turned down, before anything changes.
    if (!heir || heir === member) {
      return refuse('请选择接手店铺的会员', '매장을 넘겨받을 회원을 골라 주세요')
    }
    // The owner's id is all that moves. Bookings refer to the restaurant and not to its owner, so
    // they need no change.
    restaurant.ownerId = heir.member_id
    notify(call.world, heir.member_id, {
      category: 'system',
      by: member.member_id,
      title: titled(restaurant.title, '{}转让给你了', '{} 매장을 넘겨받았어요'),
      preview: ['以后的预约由你来确认', '이제 예약을 직접 확정해 주세요'],
      url: `/pages/pension/manage?items_id=${restaurant.id}`,
      image: restaurant.pictures[0],
    })
    return ok
  }),
}
