import { asRecord, firstText, fields, numberIn } from '~/data/values'
import { resolveTradeStatusLabel } from './cardTexts'
import type { FeedCard } from './feedCard'

/**
 * The cards after somebody has told of a trade: what is sold goes, the rest shows how it stands.
 * The payload may name either of an item's ids.
 */
export function applyTradeStatus(cards: FeedCard[], payload: unknown) {
  const change = asRecord(payload)
  const status = firstText(...fields(change, 'tradeStatus', 'status', 'trade_status')).toLowerCase()
  const label = firstText(
    ...fields(change, 'tradeStatusLabel', 'statusLabel', 'trade_status_label'),
  )
  const id = numberIn(change, 'itemsId', 'items_id')
  const commonId = numberIn(change, 'itemsCommonId', 'items_commonid')
  const isMeant = (card: FeedCard) =>
    (id > 0 && id === card.id) || (commonId > 0 && commonId === card.commonId)
  if (!status || !cards.some(isMeant)) return cards

  return cards.flatMap((card) => {
    if (!isMeant(card)) return [card]
    if (status === 'completed') return []
    const statusText = label || resolveTradeStatusLabel(status, card.feedType)
    return [{ ...card, statusTone: status, statusText }]
  })
}
