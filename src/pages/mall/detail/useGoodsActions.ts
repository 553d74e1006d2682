/*
 * Gives the detail page its heart, its chat with the seller and its two ways of sharing, all fed
 * by the goods that `useGoods` loads. Heart and count are local copies: each load overwrites them,
 * and in between `useFavorite` and the wrapped calls below change them. Chat and sharing take
 * functions, which read the goods when they are called and not at setup.
 */
import { computed, ref, watch } from 'vue'
import { appConfig } from '~/config/hosts'
import { shopItemPage, withQuery } from '~/common/routes'
import { goodsFavorites } from '~/components/favorite/favorites'
import { useFavorite } from '~/components/favorite/useFavorite'
import { copyLink } from '~/components/share/sharePage'
import type { TradeItem } from '~/components/trade/tradeChat'
import { useTradeChat } from '~/components/trade/useTradeChat'
import type { MallGoodsDetail } from '~/data/shop/goods/detail'
import { onBarButton, onShareCard } from '~/platform/page'
import { t } from '~/texts/translate'
import type { GoodsPage } from './useGoods'

/**
 * What the chat is told about the article. Without images the seller's avatar stands in as the
 * cover.
 */
const tradeItemOf = ({ id, title, price, images, seller }: MallGoodsDetail): TradeItem => ({
  id,
  title,
  price,
  seller,
  commonId: 0,
  cover: images[0] ?? seller.avatar,
  status: 'available',
  statusLabel: t('mall.pages.detail'),
  saleScene: 'mall',
  currency: '¥',
})

/** Heart, talk with the store, and sharing. */
export function useGoodsActions({ goods, itemsId, pageUrl }: GoodsPage) {
  const liked = ref(false)
  const likes = ref(0)
  // A reload brings the backend's own heart and count, which replace whatever was counted here.
  watch(goods, (loaded) => {
    liked.value = loaded?.favorite ?? false
    likes.value = loaded?.favoriteCount ?? 0
  })

  const favorite = useFavorite({
    // 0 stands for goods that haven't loaded.
    id: () => goods.value?.id ?? 0,
    liked,
    record: () => goods.value,
    pageUrl,
    // Turns the outcome into a text key: `added` becomes `mall.detail.favoriteAdded`.
    text: (outcome) =>
      t(
        `mall.detail.${{ added: 'favoriteAdded', removed: 'favoriteRemoved', failed: 'favoriteFailed' }[outcome]}`,
      ),
    tellsKnown: true,
    favorites: {
      ...goodsFavorites,
      // A refusal can tell that it had been done before: then the number has it already.
      async add(id) {
        // The count must wait for this: a refusal throws and skips the next line.
        await goodsFavorites.add(id)
        likes.value += 1
      },
      async remove(id) {
        await goodsFavorites.remove(id)
        // The shown count may be behind the backend's, so it stops at 0.
        likes.value = Math.max(0, likes.value - 1)
      },
    },
  })

  const chat = useTradeChat(() => goods.value && tradeItemOf(goods.value), {
    pageUrl,
    bridge: 'missing',
  })

  onBarButton(() => {
    // The button works before the goods have loaded, with the id from the query.
    const id = goods.value?.id ?? itemsId
    const onSite = withQuery('/shop/index.php', {
      _Action: 'items',
      _Method: 'detail',
      items_id: id,
    })
    // With a site of its own the link goes to the shop's server page, otherwise to the app's route
    // behind `#`.
    const path = appConfig.hasSite ? onSite : `/#${shopItemPage(id)}`
    void copyLink(appConfig.siteUrl + path, t('mall.detail.shareCopied'))
  })
  onShareCard(() => ({
    title: goods.value?.title || t('mall.pages.detail'),
    path: shopItemPage(goods.value?.id ?? itemsId),
    image: goods.value?.images[0],
  }))

  // `likes` goes out as a read-only computed, so the count changes only through a load or the two
  // calls above.
  return {
    liked,
    likes: computed(() => likes.value),
    toggleFavorite: favorite.toggle,
    isFavoriteBusy: favorite.isBusy,
    openChat: chat.openTradeChat,
  }
}
