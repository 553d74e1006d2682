/*
 * Fetches the reviews of one item once and derives the tabs, their counts and the shown rows from
 * that answer, so changing `active` needs no further request. Loading starts as soon as the
 * composable is set up.
 */
import { computed, ref } from 'vue'
import { useLatest } from '~/common/loader'
import { failureText } from '~/common/records'
import { fetchGoodsReviews, reviewKind, type ReviewMood } from '~/data/shop/goods/reviews'
import { toast } from '~/platform/feedback'
import { t } from '~/texts/translate'

const TABS = ['all', 'good', 'normal', 'bad'] as const

/** What buyers say of an item. One answer feeds all tabs. */
export function useReviewList(itemsId: number) {
  const { data, state, error, load } = useLatest(() => fetchGoodsReviews(itemsId))
  const active = ref<'all' | ReviewMood>('all')

  const ofTab = (tab: 'all' | ReviewMood) =>
    (data.value?.reviews ?? []).filter(({ score }) => tab === 'all' || reviewKind(score) === tab)
  const countOf = (tab: 'all' | ReviewMood) => {
    if (!data.value) return undefined
    const { count, stats } = data.value
    // A count of 0 is passed over like a missing one, and the loaded rows are counted instead.
    // With `good` at 7 and two good rows the tab says 7; with `normal` at 0 and three normal rows
    // it says 3.
    return stats[tab] || (tab === 'all' && count) || ofTab(tab).length
  }

  async function reload() {
    if (!itemsId) return
    await load()
    if (state.value === 'error') {
      toast(failureText(error.value, 'message') || t('mall.reviews.loadFailed'))
    }
  }
  void reload()

  return {
    tabs: computed(() =>
      TABS.map((key) => ({ key, name: `${t(`mall.reviews.tabs.${key}`)} ${countOf(key) ?? ''}` })),
    ),
    active,
    count: computed(() => countOf(active.value)),
    reviews: computed(() => ofTab(active.value)),
    /** Without an item there is nothing to wait for. */
    state: computed(() => (itemsId ? state.value : 'done')),
    reload,
  }
}
