import { computed, ref } from 'vue'
import { useLatest } from '~/common/loader'
import { ensureApiKey } from '~/common/v1Api'
import { fetchGoodsConsults } from '~/data/shop/goods/consults'
import { fetchGoodsReviews } from '~/data/shop/goods/reviews'
import { fields, firstPresent, toNumber } from '~/data/values'
import { onPageLoad } from '~/platform/page'
import { useConsultActions } from './useConsultActions'

/** What members ask and think about an item. */
export function useComments() {
  const itemsId = ref(0)
  const activeTab = ref<'consult' | 'review'>('consult')
  const consults = useLatest(async () => {
    // Right after a start the key is still on its way: without it nobody has comments of their own.
    await ensureApiKey()
    return fetchGoodsConsults(itemsId.value)
  })
  const reviews = useLatest(() => fetchGoodsReviews(itemsId.value))

  onPageLoad((query) => {
    itemsId.value = toNumber(firstPresent(...fields(query, 'items_id', 'id')))
    if (query.tab?.toLowerCase() === 'review') activeTab.value = 'review'
    if (!itemsId.value) return
    void consults.load()
    void reviews.load()
  })

  const shown = computed(() => (activeTab.value === 'review' ? reviews : consults))

  return {
    activeTab,
    consults: computed(() => consults.data.value?.list ?? []),
    consultCount: computed(() => consults.data.value?.count ?? 0),
    reviews: computed(() => reviews.data.value?.reviews ?? []),
    reviewCount: computed(() => reviews.data.value?.count ?? 0),
    /** Of the list that shows. Without an item there is nothing to wait for. */
    state: computed(() => (itemsId.value ? shown.value.state.value : 'done')),
    retry: () => shown.value.load(),
    ...useConsultActions(itemsId, consults.data),
  }
}
