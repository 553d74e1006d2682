import { useTradeChat } from '~/components/trade/useTradeChat'
import type { ItemDetail } from '../item/useItemDetail'
import { tradeItemOf } from './tradeItem'
import { useControlActions } from './useControlActions'
import { useItemFavorite } from './useItemFavorite'

/** What the seller's row and the bottom bar do. */
export function useItemControls(detail: ItemDetail, goMemberHome: () => void) {
  const { detailItem, currentPageUrl } = detail
  const { toggleGoodsFavorite } = useItemFavorite(detail)
  const { openTradeChat, prefetchTradeChat } = useTradeChat(currentPageUrl)

  const withItem = (run: typeof openTradeChat) => () =>
    detailItem.value && run(tradeItemOf(detailItem.value))

  const { listeners } = useControlActions(() => detailItem.value, {
    member: goMemberHome,
    like: toggleGoodsFavorite,
    buy: withItem(openTradeChat),
  })

  return {
    /** `v-on="listeners.member"` on the seller's row; the bottom bar takes them all. */
    listeners,
    /** Makes the chat ready before anybody asks for it. */
    prefetchTradeChat: withItem(prefetchTradeChat),
  }
}
