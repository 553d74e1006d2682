/*
 * Turns two app-wide signals into patches on the item detail state, so that an open page shows new
 * trade states and comment counts without loading again.
 */
import { events } from '~/config/signals'
import { onEvent } from '~/platform/page'
import { reservedText } from './itemTexts'
import type { ItemDetail } from './useItemDetail'

/** Keeps up with what other pages tell of trades and comments. */
export function useItemUpdates({ patchItems, patchItem }: ItemDetail) {
  // An id of 0 matches nothing, otherwise items without a commonId would all be patched together.
  // An empty label is worked out from the item with its new status.
  onEvent(events.tradeStatus, ({ itemsId, commonId, tradeStatus, tradeStatusLabel }) =>
    patchItems(
      (item) =>
        (itemsId > 0 && item.id === itemsId) || (commonId > 0 && item.commonId === commonId),
      (item) => ({
        tradeStatus,
        tradeStatusLabel: tradeStatusLabel || reservedText({ ...item, tradeStatus }),
      }),
    ),
  )
  onEvent(events.itemComments, ({ itemsId, count }) => patchItem(itemsId, { comments: count }))
}
