/*
 * Joins the like, seller and buy controls of the item page to the shared favorite and trade chat
 * code. Both get functions that read the item, not the item itself, because a search can put
 * another one in its place. The actions pass through useControlActions, which drops doubled taps
 * before they get here.
 */
import { computed, type Ref } from 'vue'
import { useFavorite } from '~/components/favorite/useFavorite'
import type { TradeItem } from '~/components/trade/tradeChat'
import { useTradeChat } from '~/components/trade/useTradeChat'
import type { PageItem } from '~/data/usedGoods/pageItem'
import { t } from '~/texts/translate'
import { useControlActions } from './useControlActions'
import type { ItemDetail } from './useItemDetail'

const FAVORITE_TEXTS = {
  added: 'favoriteAdded',
  removed: 'favoriteRemoved',
  failed: 'favoriteFailed',
}

/**
 * An item without pictures gets an empty cover, never undefined.
 */
const tradeItemOf = (item: PageItem): TradeItem => ({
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

/** What the bottom bar does. `scene` is 0 while the item itself is in view. */
export function useItemControls(
  { detailItem: item, currentPageUrl: pageUrl, patchItem }: ItemDetail,
  scene: Ref<number>,
) {
  // Writing goes through patchItem, so the like is kept on the item in the feed and not in a
  // second place that could differ. Without an item it reads false and writing does nothing.
  const isLiked = computed({
    get: () => item.value?.isLiked ?? false,
    set: (isLiked) => item.value && patchItem(item.value.id, { isLiked }),
  })
  const favorite = useFavorite({
    id: () => item.value?.id ?? 0,
    liked: isLiked,
    record: () => item.value,
    pageUrl,
    text: (outcome) => t(`usedDetail.${FAVORITE_TEXTS[outcome]}`),
    overlapping: true,
  })
  // The chat has an item only while the item scene is in view; in any other scene it gets
  // undefined.
  const chat = useTradeChat(
    () => (item.value && scene.value === 0 ? tradeItemOf(item.value) : undefined),
    { pageUrl },
  )

  return {
    isLiked,
    ...useControlActions(() => item.value?.id, {
      member: () => void (scene.value = 1),
      like: favorite.toggle,
      buy: chat.openTradeChat,
    }),
    /** Makes the chat ready before anybody asks for it. */
    prefetchTradeChat: chat.prefetchTradeChat,
  }
}
