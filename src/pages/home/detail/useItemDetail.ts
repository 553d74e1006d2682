import { computed, ref, shallowRef } from 'vue'
import { useTurns, type LoadState } from '~/common/loader'
import { itemPage } from '~/common/routes'
import { fetchUsedItems, findUsedItem } from '~/data/usedGoods/calls'
import type { UsedItemDetail } from '~/data/usedGoods/detail'
import {
  filterBySaleScene,
  pageItemFromDetail,
  pageItemFromList,
  type PageItem,
} from '~/data/usedGoods/pageItem'
import { normalizeUsedSaleScene, type SaleScene } from '~/data/usedGoods/scene'
import { asRecord, fields, firstPresent, toNumber } from '~/data/values'
import { openUsedItemDetail } from '~/data/visits'
import { onPageLoad, usePage } from '~/platform/page'
import type { RouteQuery } from '~/platform/router'
import { rememberItem } from './rememberItem'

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
  /** An item that is gone is "done"; "error" says that nobody has answered for it. */
  const detailState = ref<LoadState>('loading')
  const recommendLoading = ref(true)
  /** The item that shows, then those that are recommended beside it. */
  const feed = shallowRef<readonly PageItem[]>([])

  const detailItem = computed(() => feed.value[0])
  const recommendList = computed(() => feed.value.slice(1, 1 + MOST_RECOMMENDED))

  /** Without two entries of one item, and without those that have no id. */
  function setFeed(items: readonly PageItem[]) {
    const byId = new Map<number, PageItem>()
    for (const item of items) if (item.id && !byId.has(item.id)) byId.set(item.id, item)
    feed.value = [...byId.values()]
  }

  /** Changes the items that the test picks out, wherever they show. */
  function patchItems(
    isMeant: (item: PageItem) => boolean,
    fieldsOf: (item: PageItem) => Partial<PageItem>,
  ) {
    if (!feed.value.some(isMeant)) return
    feed.value = feed.value.map((item) => (isMeant(item) ? { ...item, ...fieldsOf(item) } : item))
  }

  async function fetchOthers(keyword = ''): Promise<PageItem[]> {
    const { value: saleScene } = feedSaleScene
    const { list } = await fetchUsedItems({ page: 1, limit: PAGE_SIZE, saleScene, keyword })
    return filterBySaleScene(list, saleScene).map(pageItemFromList)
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
    detailState.value = 'loading'
    let detail: UsedItemDetail | undefined
    let state: LoadState = 'done'
    try {
      if (currentId.value > 0) detail = await findUsedItem(currentId.value)
    } catch (failure) {
      if (!asRecord(failure).isApiError) state = 'error'
    }
    if (!isNewest()) return
    detailState.value = state
    if (!detail) return
    const item = pageItemFromDetail(detail, feedSaleScene.value)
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
    detailState,
    loadInitialDetail,
    /** Undefined until it is loaded, and when it is gone. */
    detailItem,
    recommendLoading,
    recommendList,

    /** Where a login comes back to. */
    currentPageUrl: () =>
      itemPage({
        id: currentId.value,
        commonId: currentCommonId.value,
        scene: feedSaleScene.value,
      }),

    findItem: (id: number) => feed.value.find((item) => item.id === id),

    patchItems,
    patchItem: (id: number, fields: Partial<PageItem>) =>
      patchItems(
        (item) => item.id === id,
        () => fields,
      ),

    openRecommendItem: ({ id, commonId, saleScene }: PageItem) =>
      openUsedItemDetail({ id, commonId, saleScene }),

    /** Shows what a keyword finds in place of the item. Answers whether it has found anything. */
    async applyDetailSearch(keyword: string): Promise<boolean | undefined> {
      const isNewest = searching.next()
      const found = await fetchOthers(keyword).catch(() => [])
      if (!isNewest()) return undefined
      if (!found.length) return false
      // An item that is still on its way comes too late now.
      loading.cancel()
      detailState.value = 'done'
      recommendLoading.value = false
      setFeed(found)
      return true
    },
  }
}

export type ItemDetail = ReturnType<typeof useItemDetail>
