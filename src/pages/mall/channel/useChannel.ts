import { computed, ref, shallowRef } from 'vue'
import { failureText } from '~/common/records'
import { decodedText } from '~/common/text'
import { useTabbedFeed } from '~/components/feed/useTabbedFeed'
import { useTabPage } from '~/components/feed/useTabPage'
import { GOODS_PAGE, goodsKey, pageOfGoods } from '~/components/goods/goodsList'
import { useGoodsHearts } from '~/components/goods/useGoodsHearts'
import {
  fetchGoodsCategoryTree,
  fetchGoodsList,
  fetchMallHome,
  type GoodsCategory,
} from '~/data/shop/catalogue/calls'
import type { MallGoodsCard } from '~/data/shop/catalogue/card'
import { toast } from '~/platform/feedback'
import { onPageLoad, usePage } from '~/platform/page'
import { t, type TextParams } from '~/texts/translate'

const text = (name: string, params?: TextParams) => t(`mall.channel.${name}`, params)

/** 0 for the goods of all. */
export interface Place {
  root: number
  /** What the goods are narrowed to: the root itself, a category below it or one of theirs. */
  category: number
}

const nowhere: Place = { root: 0, category: 0 }

/** Where in the tree a category stands, with the chip that shows it. */
export function placeInTree(
  tree: readonly GoodsCategory[],
  id: number,
): Place & { second: number } {
  for (const root of id ? tree : []) {
    if (root.id === id) return { root: id, second: id, category: id }
    const child = root.children.find(
      (each) => each.id === id || each.children.some((below) => below.id === id),
    )
    if (child) return { root: root.id, second: child.id, category: id }
  }
  return { ...nowhere, second: 0 }
}

/** A brand has a chip of its own beside that of all: both show its goods. */
const BRAND = -1

/** Goods of one category, brand or store, or those that a word finds. */
export function useChannel() {
  const { query } = usePage()
  const isBrowser = query.mode === 'category'
  const storeId = query.store_id ?? ''
  const brandId = Number(query.b_id) || 0
  const brandName = decodedText(query.brand_name ?? '')
  const keyword = decodedText(query.keyword ?? '')
  const start = brandId ? (brandName ? BRAND : 0) : Number(query.gc_id) || 0

  const tree = shallowRef<readonly GoodsCategory[]>([])
  const chips = shallowRef<readonly { key: string; name: string }[]>([])
  const root = ref(0)

  const feed = useTabbedFeed<number, MallGoodsCard>({
    first: start,
    keyOf: goodsKey,
    load: async (category, page) =>
      pageOfGoods(
        await fetchGoodsList({
          page,
          limit: GOODS_PAGE,
          storeId,
          keyword,
          gcId: category > 0 ? category : '',
          brandId: brandId || '',
        }),
        page,
      ),
    onError: (failure) => toast(failureText(failure, 'message') || text('loadFailed')),
  })

  const all = (id = 0) => ({ key: String(id), name: text('allCategories') })
  const chipOf = ({ id, name }: { id: number; name: string }) => ({
    key: String(id),
    name: name || text('categoryFallback'),
  })
  const secondChips = (id: number) => {
    const own = tree.value.find((each) => each.id === id)
    return own ? [all(id), ...own.children.map(chipOf)] : [all()]
  }
  /** A category of the third level has no chip: that of its parent stands for it. */
  const chosen = computed(() => {
    const { name } = feed.current.value
    const { second } = placeInTree(tree.value, name)
    return String(isBrowser ? second : name)
  })

  /** Without them all goods show; a pull tries again. */
  async function loadCategories() {
    if (chips.value.length) return
    if (isBrowser) {
      const { categories } = await fetchGoodsCategoryTree()
      tree.value = categories
      const place = placeInTree(categories, start)
      root.value = place.root
      chips.value = secondChips(place.root)
      if (place.category !== start) feed.open(place.category)
    } else if (brandId) {
      chips.value = [all(), { key: String(BRAND), name: brandName || text('defaultTitle') }]
    } else {
      const { categories } = await fetchMallHome({ page: 1, limit: 8 })
      chips.value = [all(), ...categories.map(chipOf)]
    }
  }

  const page = useTabPage({ feed, names: () => chips.value.map(({ key }) => Number(key)) })

  onPageLoad(() => {
    feed.open(start)
    void loadCategories().catch(() => {})
  })
  const refresh = () => Promise.all([feed.refresh(), loadCategories().catch(() => {})])

  const title =
    (isBrowser && t('mall.main.categoriesTitle')) ||
    keyword ||
    brandName ||
    text(storeId ? 'storeTitle' : 'searchTitle')

  return {
    feed,
    page,
    refresh,
    isBrowser,
    title,
    chips,
    chosen,
    root,
    roots: computed(() => [all(), ...tree.value.map(chipOf)]),
    /** What these goods have in common. */
    summary: computed(() => {
      if (keyword) return text('searchResult', { keyword })
      const name = chips.value.find(({ key }) => key === chosen.value)?.name
      return (storeId && text('storeTitle')) || brandName || name || text('defaultTitle')
    }),
    chooseRoot(id: number) {
      root.value = id
      chips.value = secondChips(id)
      page.switchTab(id)
    },
    hearts: useGoodsHearts(feed.change, '/pages/mall/channel/channel'),
  }
}
