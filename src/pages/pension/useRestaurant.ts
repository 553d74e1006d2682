import { computed, ref, watch } from 'vue'
import { kindPage } from '~/common/routes'
import { useFavorite } from '~/components/favorite/useFavorite'
import { useListingSlides } from '~/components/hero/useListingSlides'
import { useListingDetail } from '~/components/listing/useListingDetail'
import { fetchPensionDetail } from '~/data/restaurants/calls'
import { t } from '~/texts/translate'

const texts = { added: 'favoriteAdded', removed: 'favoriteRemoved', failed: 'favoriteFailed' }

/** The restaurant that the page shows, with its pictures and its heart. */
export function useRestaurant() {
  const { id, detail, state, reload } = useListingDetail('items_id', fetchPensionDetail)
  const { slides, drop } = useListingSlides(() => detail.value)
  const pageUrl = () => kindPage('restaurant', id.value)

  const isLiked = ref(false)
  // Only at first: later the heart asks for itself.
  watch(detail, (loaded, before) => {
    if (loaded && !before) isLiked.value = loaded.favorite
  })
  const heart = useFavorite({
    id: () => detail.value?.itemsId ?? 0,
    liked: isLiked,
    pageUrl,
    text: (outcome) => t(`pension.detail.${texts[outcome]}`),
    record() {
      const { value } = detail
      return {
        id: id.value,
        favoriteScope: 'used',
        contentType: 'used',
        channel: 'used',
        favoriteSubtype: 'pension',
        personalTradeType: 'pension',
        saleScene: 'pension',
        title: value?.title ?? '',
        price: value?.defaultPrice ?? 0,
        image: value?.cover || value?.images[0] || '',
        storeName: value?.storeName || value?.hostName || '',
      }
    },
  })

  return {
    detail,
    state,
    reload,
    slides,
    dropSlide: drop,
    pageUrl,
    isLiked,
    toggleHeart: heart.toggle,
    isHeartBusy: computed(heart.isBusy),
  }
}
