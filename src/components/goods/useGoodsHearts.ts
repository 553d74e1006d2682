import { t } from '~/texts/translate'
import type { MallGoodsCard } from '~/data/shop/catalogue/card'
import { applyLocalFavoriteFlags } from '~/data/shop/favorites/states'
import { onPageShow } from '~/platform/page'
import { useHearts } from '../favorite/useFavorite'
import { goodsKey } from './goodsList'

type Change = (edit: (cards: readonly MallGoodsCard[]) => readonly MallGoodsCard[]) => void

/** The hearts on the shop's cards. `change` is that of the list, or of all its tabs. */
export function useGoodsHearts(change: Change, pageUrl: string) {
  const { toggle, isBusy } = useHearts({
    pageUrl: () => pageUrl,
    text: (outcome) => (outcome === 'failed' ? t('mall.main.favoriteFailed') : ''),
    login: { guestText: t('mall.main.loginRequiredFavorite'), endedText: '' },
  })

  // Other pages may have changed some, and another member has their own.
  onPageShow(() => change(applyLocalFavoriteFlags))

  return {
    isBusy,
    toggle: (card: MallGoodsCard) =>
      toggle({
        id: card.id,
        liked: card.liked,
        record: card,
        show: (liked) =>
          change((cards) =>
            cards.map((each) => (goodsKey(each) === goodsKey(card) ? { ...each, liked } : each)),
          ),
      }),
  }
}
