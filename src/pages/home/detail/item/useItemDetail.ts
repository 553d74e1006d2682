import { computed, ref, shallowRef } from 'vue'
import { useTurns } from '~/common/loader'
import { fetchUsedItemDetail, fetchUsedItems } from '~/data/usedGoods/calls'
import { normalizeUsedSaleScene, type SaleScene } from '~/data/usedGoods/scene'
import type { UsedItemDetail } from '~/data/usedGoods/detail'
import { asRecord, fields, firstPresent, toNumber } from '~/data/values'
import { openUsedItemDetail } from '~/data/visits'
import { onPageLoad, usePage } from '~/platform/page'
import type { RouteQuery } from '~/platform/router'
import { mapDetailToFeedItem, mapUsedToFeedItem, type FeedItem } from './feedItem'
import { rememberItem } from './rememberItem'
import { filterFeedItemsBySaleScene } from './saleScene'

const PAGE_SIZE = 6
const MOST_RECOMMENDED = 4

export const readItemQuery = (query: RouteQuery) => {
  const number = (...names: string[]) => toNumber(firstPresent(...fields(query, ...names)))
  const scene = ['sale_scene', 'saleScene', 'personal_sale_scene', 'feedType', 'type']
  return {
    id: number('id', 'items_id', 'itemsId'),
    commonId: number('common_id', 'commonId', 'items_commonid'),
    saleScene: normalizeUsedSaleScene(firstPresent(...fields(query, ...scene))),
  }
}

/**
 * The item that the page was opened with, and what goes with it. After a search the page shows
 * another item, while its address stays that of the first.
 */
export function useItemDetail() {
  const page = usePage()
  const loading = useTurns()
  const searching = useTurns()

  const currentId = ref(0)
  const currentCommonId = ref(0)
  /** What the address names, else the item's own: the recommendations are of this kind alone. */
  const feedSaleScene = ref<SaleScene | ''>('')
  const detailLoading = ref(true)
  /** The backend hasn't refused, it just couldn't be reached: the item may well be there. */
  const detailUnanswered = ref(false)
  const recommendLoading = ref(true)
  /** The item that shows, then those that are recommended beside it. */
  const feed = shallowRef<readonly FeedItem[]>([])

  const detailItem = computed(() => feed.value[0])
  const recommendList = computed(() => feed.value.slice(1, 1 + MOST_RECOMMENDED))

  /** Without two entries of one item, and without those that have no id. */
  function setFeed(items: readonly FeedItem[]) {
    const byId = new Map<number, FeedItem>()
    for (const item of items) if (item.id && !byId.has(item.id)) byId.set(item.id, item)
    feed.value = [...byId.values()]
  }

  /** Changes the items that the test picks out, wherever they show. */
  function patchItems(
    isMeant: (item: FeedItem) => boolean,
    fieldsOf: (item: FeedItem) => Partial<FeedItem>,
  ) {
    if (!feed.value.some(isMeant)) return
    feed.value = feed.value.map((item) => (isMeant(item) ? { ...item, ...fieldsOf(item) } : item))
  }

  async function fetchOthers(keyword = ''): Promise<FeedItem[]> {
    const { value: saleScene } = feedSaleScene
    const { list } = await fetchUsedItems({ page: 1, limit: PAGE_SIZE, saleScene, keyword })
    return filterFeedItemsBySaleScene(list, saleScene).map(mapUsedToFeedItem)
  }

  async function loadRecommendations() {
    try {
      const others = await fetchOthers()
      if (!page.closed) setFeed([...feed.value, ...others])
    } catch {
      // The page says that there are none.
    }
    recommendLoading.value = false
  }

  async function loadInitialDetail() {
    const isNewest = loading.next()
    detailLoading.value = true
    let detail: UsedItemDetail | undefined
    let isUnanswered = false
    try {
      if (currentId.value > 0) detail = await fetchUsedItemDetail(currentId.value)
    } catch (failure) {
      isUnanswered = !asRecord(failure).isApiError
    }
    if (!isNewest()) return
    detailLoading.value = false
    detailUnanswered.value = isUnanswered
    if (!detail) return
    const item = mapDetailToFeedItem(detail, feedSaleScene.value)
    feedSaleScene.value ||= item.saleScene
    setFeed([item])
    rememberItem(item)
    await loadRecommendations()
  }

  onPageLoad((query) => {
    const { id, commonId, saleScene } = readItemQuery(query)
    currentId.value = id
    currentCommonId.value = commonId
    feedSaleScene.value = saleScene
    void loadInitialDetail()
  })

  return {
    currentId,
    currentCommonId,
    feedSaleScene,
    detailLoading,
    detailUnanswered,
    loadInitialDetail,
    /** Undefined until it is loaded, and when it is gone. */
    detailItem,
    recommendLoading,
    recommendList,

    /** Where a login comes back to. */
    currentPageUrl(): string {
      const { value: commonId } = currentCommonId
      const { value: scene } = feedSaleScene
      const common = commonId > 0 ? `&common_id=${commonId}` : ''
      return `/pages/home/detail/detail?id=${currentId.value}${common}${scene && `&sale_scene=${scene}`}`
    },

    findItem: (id: number) => feed.value.find((item) => item.id === id),

    patchItems,
    patchFeedItemById: (id: number, fields: Partial<FeedItem>) =>
      patchItems(
        (item) => item.id === id,
        () => fields,
      ),

    openRecommendItem: ({ id, commonId, saleScene }: FeedItem) =>
      openUsedItemDetail({ id, commonId, saleScene }),

    /** Shows what a keyword finds in place of the item. Answers whether it has found anything. */
    async applyDetailSearch(keyword: string): Promise<boolean | undefined> {
      const isNewest = searching.next()
      const found = await fetchOthers(keyword).catch(() => [])
      if (!isNewest()) return undefined
      if (!found.length) return false
      // An item that is still on its way comes too late now.
      loading.cancel()
      detailLoading.value = false
      recommendLoading.value = false
      setFeed(found)
      return true
    },
  }
}

export type ItemDetail = ReturnType<typeof useItemDetail>
