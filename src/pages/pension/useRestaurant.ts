/*
 * Loads a restaurant by the page's items_id and gives the same detail to the pictures and the
 * heart. Both read it through functions at the time of need, so they follow a reload and can cope
 * with a detail that isn't there yet.
 */
import { kindPage } from '~/common/routes'
import { useListingSlides } from '~/components/hero/useListingSlides'
import { useListingDetail } from '~/components/listing/useListingDetail'
import { useListingHeart } from '~/components/listing/useListingHeart'
import { fetchPensionDetail } from '~/data/restaurants/calls'
import { t } from '~/texts/translate'

const texts = { added: 'favoriteAdded', removed: 'favoriteRemoved', failed: 'favoriteFailed' }

/** The restaurant that the page shows, with its pictures and its heart. */
export function useRestaurant() {
  const { id, detail, state, reload } = useListingDetail('items_id', fetchPensionDetail)
  const { slides, drop } = useListingSlides(() => detail.value)
  const pageUrl = () => kindPage('restaurant', id.value)

  const heart = useListingHeart(detail, {
    // Zero as long as no detail is loaded.
    id: () => detail.value?.itemsId ?? 0,
    pageUrl,
    text: (outcome) => t(`pension.detail.${texts[outcome]}`),
    // Built when asked for, from the detail of that moment. An empty cover gives way to the first
    // picture, and an empty store name to the host's; a price of 0 stays.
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

  return { detail, state, reload, slides, drop, pageUrl, heart }
}
