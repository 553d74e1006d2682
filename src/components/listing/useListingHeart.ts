import { computed, ref, watch, type Ref } from 'vue'
import { useFavorite, type FavoriteOptions } from '../favorite/useFavorite'
import { t } from '~/texts/translate'

const texts = { added: 'favoriteAdded', removed: 'favoriteRemoved', failed: 'favoriteFailed' }

/** The heart on the page of a restaurant, of produce or of a lesson. */
export function useListingHeart(
  detail: Readonly<Ref<{ favorite: boolean } | undefined>>,
  options: Omit<FavoriteOptions, 'liked' | 'text'> & Partial<Pick<FavoriteOptions, 'text'>>,
) {
  const isLiked = ref(false)
  // Only at first: later the heart asks for itself.
  watch(detail, (loaded, before) => {
    if (loaded && !before) isLiked.value = loaded.favorite
  })
  const { toggle, isBusy } = useFavorite({
    text: (outcome) => t(`mall.detail.${texts[outcome]}`),
    ...options,
    // Once the page is there: its answer, which may not know of the heart, would undo this one.
    id: () => (detail.value ? options.id() : 0),
    liked: isLiked,
  })
  return { isLiked, toggle, isBusy: computed(isBusy) }
}

export type ListingHeart = ReturnType<typeof useListingHeart>
