import { resolveTradeStatusLabel } from '~/components/listing/texts'
import type { TradeStatusChange } from '~/config/signals'
import type { FeedCard } from './feedCard'

/** The cards after somebody has told of a trade: what is sold goes, the rest shows how it stands. */
export function applyTradeStatus(cards: readonly FeedCard[], change: TradeStatusChange) {
  const { itemsId, commonId, tradeStatus, tradeStatusLabel } = change
  const isMeant = (card: FeedCard) =>
    (itemsId > 0 && itemsId === card.id) || (commonId > 0 && commonId === card.commonId)
  if (!cards.some(isMeant)) return cards

  return cards.flatMap((card) => {
    if (!isMeant(card)) return [card]
    if (tradeStatus === 'completed') return []
    const statusText = tradeStatusLabel || resolveTradeStatusLabel(tradeStatus, card.feedType)
    return [{ ...card, statusTone: tradeStatus, statusText }]
  })
}
