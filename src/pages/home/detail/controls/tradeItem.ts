/*
 * Turns an item of the feed into the shape that the trade chat takes. The cover is the first
 * picture, or an empty text without pictures, and `pickup` gathers fields from two places of the
 * item.
 */
import type { TradeItem } from '~/components/trade/tradeChat'
import type { FeedItem } from '../item/feedItem'

export const tradeItemOf = (item: FeedItem): TradeItem => ({
  id: item.id,
  commonId: item.commonId,
  title: item.title,
  price: item.price,
  cover: item.images[0] ?? '',
  status: item.tradeStatus,
  statusLabel: item.tradeStatusLabel,
  saleScene: item.saleScene,
  seller: item.seller,
  pickup: {
    enabled: item.pickupServiceEnabled,
    status: item.pickupService.status,
    chatAllowed: item.pickupService.chatAllowed,
  },
})
