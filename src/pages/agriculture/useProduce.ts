/*
 * Loads one listing by the items_id of the page and ties its pictures and its heart to it. Both
 * read the shared detail, so they follow a reload. The result also carries detail, pageUrl and
 * reload, which the order form needs.
 */
import { kindPage } from '~/common/routes'
import { useListingSlides } from '~/components/hero/useListingSlides'
import { useListingDetail } from '~/components/listing/useListingDetail'
import { useListingHeart } from '~/components/listing/useListingHeart'
import { fetchAgricultureDetail } from '~/data/produce/calls'

/** What the page offers, with its pictures and its heart. */
export function useProduce() {
  const { id, detail, state, reload } = useListingDetail('items_id', (itemsId) =>
    fetchAgricultureDetail(itemsId),
  )
  const pageUrl = () => kindPage('produce', id.value)
  return {
    detail,
    state,
    reload,
    pageUrl,
    ...useListingSlides(() => detail.value),
    heart: useListingHeart(detail, {
      // Until the detail has loaded, the id from the page has to do.
      id: () => detail.value?.itemsId || id.value,
      pageUrl,
      // Built from the detail at the time of the call; before it has loaded, the texts are empty
      // and the price is 0.
      record() {
        const { value } = detail
        return {
          id: value?.itemsId || id.value,
          favoriteScope: 'used',
          contentType: 'used',
          channel: 'used',
          favoriteSubtype: 'agriculture',
          personalTradeType: 'agriculture',
          saleScene: 'agriculture',
          title: value?.title ?? '',
          price: value?.minPrice ?? 0,
          image: value?.images[0] ?? '',
          storeName: value?.storeName || value?.sellerName || '',
        }
      },
    }),
  }
}
