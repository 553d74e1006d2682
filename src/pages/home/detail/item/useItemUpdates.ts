/*
 * Writes trade and comment changes heard on the bus into the items that show, through the patch
 * functions of the item page. What listen returns runs when the page unloads.
 */
import { asRecord, fields, firstText, numberIn } from '~/data/values'
import { listen } from '~/platform/bus'
import { onPageUnload } from '~/platform/page'
import { reservedFeedText } from './itemTexts'
import type { ItemDetail } from './useItemDetail'

/** Keeps up with what other pages tell of trades and comments. */
export function useItemUpdates({ patchItems, patchFeedItemById }: ItemDetail) {
  function onTradeStatusUpdated(payload: unknown) {
    const change = asRecord(payload)
    const text = (...names: string[]) => firstText(...fields(change, ...names))
    const tradeStatus = text('tradeStatus', 'status', 'trade_status').toLowerCase()
    const tradeStatusLabel = text('tradeStatusLabel', 'statusLabel', 'trade_status_label')
    const id = numberIn(change, 'itemsId', 'items_id')
    const commonId = numberIn(change, 'itemsCommonId', 'items_commonid')
    if (!tradeStatus) return
    // An id counts only when positive, so a 0 in the payload can't match items whose common id is
    // 0 too. Without a label, the text is worked out from the item with its new status already in
    // place.
    patchItems(
      (item) => (id > 0 && item.id === id) || (commonId > 0 && item.commonId === commonId),
      (item) => ({
        tradeStatus,
        tradeStatusLabel: tradeStatusLabel || reservedFeedText({ ...item, tradeStatus }),
      }),
    )
  }

  function onUsedCommentUpdated(payload: unknown) {
    const id = numberIn(payload, 'itemsId', 'items_id')
    // A count below zero is kept as 0.
    const comments = Math.max(0, numberIn(payload, 'count', 'commentCount'))
    patchFeedItemById(id, { comments })
  }

  onPageUnload(listen('trade-status-updated', onTradeStatusUpdated))
  onPageUnload(listen('used-comment-updated', onUsedCommentUpdated))
}
