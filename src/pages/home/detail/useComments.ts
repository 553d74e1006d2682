/*
 * Loads the questions and the reviews of one item side by side, in two loaders, so that one can
 * fail while the other shows. The page address sets the item and the first tab. Editing and
 * deleting are left to useCommentActions, which works on the questions alone: it changes list and
 * count through functions that write back into the loader's data, and the page's computed values
 * follow from there.
 */
import { computed, ref } from 'vue'
import { useLatest } from '~/common/loader'
import { ensureApiKey } from '~/common/memberSession'
import { useCommentActions } from '~/components/comments/useCommentActions'
import { events } from '~/config/signals'
import {
  deleteGoodsConsult,
  editGoodsConsult,
  fetchGoodsConsults,
  type GoodsConsult,
} from '~/data/shop/goods/consults'
import { fetchGoodsReviews } from '~/data/shop/goods/reviews'
import { fields, firstPresent, toNumber } from '~/data/values'
import { emitEvent } from '~/platform/bus'
import { onPageLoad } from '~/platform/page'

/** What members ask and think about an item. */
export function useComments() {
  // 0 means that there is no item: nothing is loaded, both counts are 0 and the state is 'done'.
  const itemsId = ref(0)
  const activeTab = ref<'consult' | 'review'>('consult')
  const consults = useLatest(async () => {
    // Right after a start the key is still on its way: without it nobody has comments of their own.
    await ensureApiKey()
    return fetchGoodsConsults(itemsId.value)
  })
  const reviews = useLatest(() => fetchGoodsReviews(itemsId.value))

  onPageLoad((query) => {
    // An address may name the item in either way; items_id is looked at first.
    itemsId.value = toNumber(firstPresent(...fields(query, 'items_id', 'id')))
    if (query.tab?.toLowerCase() === 'review') activeTab.value = 'review'
    if (!itemsId.value) return
    void consults.load()
    void reviews.load()
  })

  const shown = computed(() => (activeTab.value === 'review' ? reviews : consults))
  // Gives an empty answer until the list has come, so the code below needs no check for undefined.
  const answered = computed(() => consults.data.value ?? { list: [], count: 0 })
  // Replaces the whole answer and keeps the fields not given: change({ count: 2 }) leaves the list
  // as it is.
  const change = (fields: Partial<typeof answered.value>) =>
    void (consults.data.value = { ...answered.value, ...fields })
  const consultCount = computed({
    get: () => answered.value.count,
    set: (count) => change({ count }),
  })
  /** Unknown until its list has come; without an item there is none to wait for. */
  const countOf = (answer?: { count: number }) => (itemsId.value ? answer?.count : 0)
  const ids = (consultId: number) => ({ itemsId: itemsId.value, consultId })

  const { openActions } = useCommentActions<GoodsConsult>({
    // The edited list is copied into a new array, because the loader's data holds an ordinary
    // mutable one.
    change: (edit) => change({ list: [...edit(answered.value.list)] }),
    count: consultCount,
    calls: {
      async edit(id, content) {
        return { comment: (await editGoodsConsult({ ...ids(id), content })).consult }
      },
      remove: (id) => deleteGoodsConsult(ids(id)),
    },
    onCount: (count) => emitEvent(events.itemComments, { itemsId: itemsId.value, count }),
  })

  return {
    activeTab,
    consults: computed(() => answered.value.list),
    consultCount: computed(() => countOf(consults.data.value)),
    reviews: computed(() => reviews.data.value?.reviews ?? []),
    reviewCount: computed(() => countOf(reviews.data.value)),
    /** Of the list that shows. */
    state: computed(() => (itemsId.value ? shown.value.state.value : 'done')),
    // Loads only the list of the active tab; if both have failed, the other needs a retry from its
    // own tab.
    retry: () => shown.value.load(),
    openActions,
  }
}
