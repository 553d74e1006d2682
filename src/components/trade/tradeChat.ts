import { maskMobileName } from '~/data/names'
import type { TradeChatTarget } from '~/data/tradeChat'
import { fields, firstText, numberIn, recordIn, textIn } from '~/data/values'
import { platform } from '~/platform/current'

/** What a buyer and a seller talk about. Every page that sells something makes one of its item. */
export interface TradeItem {
  id: number
  commonId: number
  title: string
  price: number
  cover: string
  status: string
  statusLabel: string
  saleScene: string
  /** Left out for what members sell each other. */
  currency?: string
  seller: {
    memberId: number
    /** At the chat service; empty when the page doesn't know it. */
    uniUid: string
    name: string
    avatar: string
  }
  /** For things that a runner of the service can fetch. */
  pickup?: { enabled: boolean; status: string; chatAllowed: boolean }
}

/** Who answers, and where. */
export interface TradeChat {
  sellerUid: string
  /** Empty until the two have talked. */
  conversationId: string
  sellerMemberId: number
  sellerName: string
  sellerAvatar: string
  /** The backend's own words for the item, where the page has none. */
  itemCommonId: number
  itemTitle: string
}

const NO_NAMES = ['-', 'undefined', 'null']

export function normalizeSellerDisplayName(value: string): string {
  const name = value.trim()
  return NO_NAMES.includes(name) ? '' : maskMobileName(name)
}

function sellerNameFromChatInfo(chat: TradeChatTarget): string {
  const names = ['seller_name', 'sellerName', 'store_name', 'storeName']
  const seller = recordIn(chat, 'seller', 'seller_info', 'sellerInfo')
  const conversation = recordIn(chat, 'conversation', 'chat_info', 'chatInfo')
  return normalizeSellerDisplayName(
    firstText(
      ...fields(chat, 'chat_title', 'chatTitle', ...names),
      ...fields(seller, 'name', ...names, 'member_name', 'memberName'),
      ...fields(conversation, 'title', 'nickname'),
    ),
  )
}

/** What the backend says of a chat, and what the page knows beside it. */
export const normalizeTradeChatForItem = (
  chat: TradeChatTarget,
  { seller }: TradeItem,
): TradeChat => ({
  sellerUid: textIn(chat, 'seller_uni_uid') || seller.uniUid,
  conversationId: textIn(chat, 'conversation_id'),
  sellerMemberId: numberIn(chat, 'seller_member_id', 'sellerMemberId') || seller.memberId,
  sellerName: normalizeSellerDisplayName(seller.name) || sellerNameFromChatInfo(chat),
  sellerAvatar: textIn(chat, 'seller_avatar') || seller.avatar,
  itemCommonId: numberIn(chat, 'items_commonid'),
  itemTitle: textIn(chat, 'items_name'),
})

const idOrNone = (id: number) => (id > 0 ? id : '')

/** The item's summary, which stays with the conversation. */
const buildTradeChatItemRouteParams = (item: TradeItem, chat: TradeChat) => ({
  trade_item_id: idOrNone(item.id),
  trade_item_commonid: idOrNone(item.commonId || chat.itemCommonId),
  trade_item_title: item.title || chat.itemTitle,
  trade_item_price: item.price,
  trade_item_cover: item.cover,
  trade_item_status: item.status || 'available',
  trade_item_status_label: item.statusLabel,
  ...(item.pickup && {
    trade_item_pickup_service_enabled: Number(item.pickup.enabled),
    trade_item_pickup_service_status: item.pickup.status,
    trade_item_pickup_service_chat_allowed: Number(item.pickup.chatAllowed),
  }),
  trade_item_seller_member_id: idOrNone(item.seller.memberId || chat.sellerMemberId),
  trade_item_seller_uni_uid: chat.sellerUid,
  trade_item_seller_name: chat.sellerName,
  trade_item_seller_avatar: chat.sellerAvatar,
  trade_item_sale_scene: item.saleScene,
  trade_item_currency: item.currency ?? '',
})

export function tradeChatUrl(item: TradeItem, chat: TradeChat): string {
  const query = {
    user_id: chat.sellerUid,
    conversation_id: chat.conversationId,
    chat_title: chat.sellerName,
    ...buildTradeChatItemRouteParams(item, chat),
  }
  const known = Object.entries(query).filter(([, value]) => value !== '')
  const pairs = known.map(([name, value]) => `${name}=${encodeURIComponent(value)}`)
  return `${platform().chat.chatPage}?${pairs.join('&')}`
}
