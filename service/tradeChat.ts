import { openConversation } from './chat'
import { pictureUrl } from './files'
import { findItem } from './items'
import { memberById } from './members'
import { storedPersonName } from './people'
import { tradedItem } from './tradedItem'
import { members, number, refuse, type Actions } from './wire'

export const tradeChatActions: Actions = {
  /** Opens the buyer's talk about an item, or takes it up again, and says who answers there. */
  'member_chat/prepare_trade_chat': members((call, buyer) => {
    const { world } = call
    const item = findItem(world, number(call, 'items_id'), number(call, 'items_commonid'))
    const seller = item && memberById(world, item.memberId)
    if (!seller) return refuse('商品不存在或已删除', '없거나 삭제된 상품이에요')
    // Clients look for these words before they ask elsewhere for somebody to talk to.
    if (seller === buyer) refuse('不能和自己聊天', '본인 상품입니다 (self)')
    const who = {
      seller_uni_uid: seller.uni_uid,
      seller_member_id: seller.member_id,
      seller_name: storedPersonName(seller),
      seller_avatar: pictureUrl(call, seller.avatar),
    }
    const source = { type: 'personal_trade_item', ...tradedItem(call, item.id) }
    return { data: { ...who, conversation_id: openConversation(world, { buyer, seller, source }) } }
  }),
}
