import { bridgeMethod } from '~/common/accountBridge'
import { v1PostJson } from '~/common/v1Api'
import { asRecord, fields, firstText, recordIn, type LooseRecord } from './values'

/**
 * The reply as sent. What it says of the seller's user at the chat service always stands under
 * `seller_uni_uid`, `sellerUniUid` and `user_id`, the conversation under `conversation_id` and
 * `conversationId`, the seller's picture under `seller_avatar` and `sellerAvatar`.
 */
export type TradeChatTarget = LooseRecord

const PARTNER = [
  ...['seller_uni_uid', 'sellerUniUid', 'user_id'],
  ...['to_uid', 'toUid', 'friend_uid', 'friendUid'],
]
const SELLER = [
  ...['seller_uni_uid', 'sellerUniUid', 'member_uni_uid', 'memberUniUid'],
  ...['uni_uid', 'uniUid', 'user_id', 'uid', '_id'],
]
const AVATAR = [
  ...['seller_avatar', 'sellerAvatar', 'member_avatar_url', 'memberAvatarUrl'],
  ...['member_avatar', 'memberAvatar', 'avatar_url', 'avatarUrl', 'avatar'],
]
const USER_AVATAR = ['user_avatar_url', 'userAvatarUrl', 'user_avatar', 'userAvatar']
const CONVERSATION = ['conversation_id', 'conversationId']

/** The same text under each of these names; nothing when it is empty. */
const under = (text: string, ...names: string[]): LooseRecord =>
  text ? Object.fromEntries(names.map((name) => [name, text])) : {}

export function normalizeTradeChat(value: unknown): TradeChatTarget {
  const data = asRecord(value)
  const seller = recordIn(data, 'seller', 'seller_info', 'sellerInfo')
  const chat = recordIn(data, 'conversation', 'chat_info', 'chatInfo')
  const sellerUid = firstText(
    ...fields(data, ...PARTNER, 'uid', '_id'),
    ...fields(seller, ...SELLER),
    ...fields(chat, ...PARTNER),
  )
  const conversation = firstText(
    ...fields(data, ...CONVERSATION, 'chat_conversation_id', 'chatConversationId'),
    ...fields(chat, ...CONVERSATION, 'id'),
  )
  const avatar = firstText(
    ...fields(data, ...AVATAR, ...USER_AVATAR),
    ...fields(seller, ...AVATAR),
    ...fields(chat, ...AVATAR),
  )
  return {
    ...data,
    ...under(sellerUid, 'seller_uni_uid', 'sellerUniUid', 'user_id'),
    ...under(conversation, ...CONVERSATION),
    ...under(avatar, 'seller_avatar', 'sellerAvatar'),
  }
}

export interface TradeChatQuery {
  itemsId?: number | string
  items_id?: number | string
  itemsCommonId?: number | string
  items_commonid?: number | string
  saleScene?: string
  sale_scene?: string
  /** The viewer's own user at the chat service. */
  buyerUniUid?: string
  buyer_uni_uid?: string
}

/** Opens the viewer's conversation about an item and tells who answers there. */
export async function prepareTradeChat(query: TradeChatQuery): Promise<TradeChatTarget> {
  const params = {
    items_id: query.itemsId || query.items_id || '',
    items_commonid: query.itemsCommonId || query.items_commonid || '',
    sale_scene: query.saleScene || query.sale_scene || '',
    buyer_uni_uid: query.buyerUniUid || query.buyer_uni_uid || '',
  }
  const options = { withAuth: true }
  const { data } = await v1PostJson('member_chat', 'prepare_trade_chat', params, options)
  return normalizeTradeChat(data)
}

/** Asks the account bridge for a member's user at the chat service; nothing where it has no answer. */
export async function fetchChatUser(member: {
  memberId: number
  nickname: string
  avatar: string
}): Promise<{ uid: string; name: string; avatar: string } | undefined> {
  const ask = member.memberId > 0 && bridgeMethod('ensureMemberChatUser')
  if (!ask) return undefined
  const user = await ask(member)
  if (asRecord(user).errCode) throw user
  const uid = firstText(...fields(user, 'uid', 'seller_uni_uid', 'user_id'))
  if (!uid) return undefined
  return {
    uid,
    name: firstText(...fields(user, 'nickname', 'seller_name', 'member_name')),
    avatar: firstText(...fields(user, 'seller_avatar', 'sellerAvatar', 'avatar')),
  }
}
