/*
 * Feeds the mall's main page, or the page of a single store when the link names one, with goods in
 * one list per category. The first page of all goods in the mall comes from the home call, which
 * also fills the banners and the category chips; other pages come from the goods list. When the
 * page opens on a category, the home call is therefore made separately. A watcher moves to all
 * goods once the opened category proves unknown and empty.
 */
import { computed, shallowRef, watch } from 'vue'
import { failureText } from '~/common/records'
import { decodedText } from '~/common/text'
import { useTabbedFeed } from '~/components/feed/useTabbedFeed'
import { useTabPage } from '~/components/feed/useTabPage'
import { GOODS_PAGE, goodsKey, pageOfGoods } from '~/components/goods/goodsList'
import { useGoodsHearts } from '~/components/goods/useGoodsHearts'
import {
  fetchGoodsList,
  fetchMallHome,
  fetchRecommendedBrands,
  type MallBrand,
  type MallHomeCategory,
} from '~/data/shop/catalogue/calls'
import type { MallBanner } from '~/data/shop/catalogue/banners'
import type { MallGoodsCard } from '~/data/shop/catalogue/card'
import { toast } from '~/platform/feedback'
import { onPageLoad, onPageShow, usePage } from '~/platform/page'
import { t } from '~/texts/translate'

/** All goods, rather than those of one category. */
export const ALL = 0

/** Some servers answer with goods of all categories. Where they don't say which, they are believed. */
export function filterCategoryProducts(
  goods: readonly MallGoodsCard[],
  category: number,
): readonly MallGoodsCard[] {
  // `ALL` is 0, so it passes unfiltered.
  if (!category) return goods
  const levels = ({ gcId1, gcId2, gcId3 }: MallGoodsCard) => [gcId1, gcId2, gcId3]
  const own = goods.filter((each) => [each.gcId, ...levels(each)].includes(category))
  // Only the three levels count as telling, not `gcId`. For category 12, goods without a match and
  // with all levels at 0 are returned as they came; if one of them has `gcId1` 3, the result is
  // empty.
  const isTold = goods.some((each) => levels(each).some((level) => level > 0))
  return own.length || isTold ? own : goods
}

/** Goods with a picture stand in for banners. */
const bannerOf = ({ id, image, title, brand }: MallGoodsCard): MallBanner => ({
  id: String(id),
  image,
  title,
  subtitle: brand,
  count: '',
  actionType: 'items',
  actionData: String(id),
  raw: {},
})

export function useShop() {
  const { query } = usePage()
  const storeId = query.store_id ?? ''
  const keyword = decodedText(query.keyword ?? '')
  // Undefined until the home call has answered or failed. `isNowhere` uses that to know whether
  // the chips can be judged yet.
  const banners = shallowRef<readonly MallBanner[]>()
  const brands = shallowRef<readonly MallBrand[]>([])
  const categories = shallowRef<readonly MallHomeCategory[]>([])

  async function loadHome() {
    // The failure is thrown on, so that the feed can show it when this call was loading its first
    // page. Banners from an earlier answer stay.
    const home = await fetchMallHome({ page: 1, limit: GOODS_PAGE, keyword }).catch((failure) => {
      // Nothing is on its way any more.
      banners.value ??= []
      throw failure
    })
    const pictured = home.products.find(({ image }) => image)
    banners.value = home.banners.length ? home.banners : pictured ? [bannerOf(pictured)] : []
    categories.value = home.categories
    return home
  }

  const feed = useTabbedFeed<number, MallGoodsCard>({
    first: Number(query.gc_id) || ALL,
    keyOf: goodsKey,
    async load(category, page) {
      if (page === 1 && category === ALL && !storeId) return pageOfGoods(await loadHome(), page)
      const goods = await fetchGoodsList({
        page,
        limit: GOODS_PAGE,
        storeId,
        keyword,
        gcId: category || '',
      })
      // `hasmore` is taken from the answer before filtering, so a page whose goods are mostly
      // filtered out doesn't end the list early.
      const { list, hasmore } = pageOfGoods(goods, page)
      return { list: storeId ? list : filterCategoryProducts(list, category), hasmore }
    },
    onError: (failure) => toast(failureText(failure, 'message') || t('mall.main.loadFailed')),
  })

  // Chip keys are strings while the feed names its tabs by number, hence the conversions here, in
  // `useTabPage` and in `isNowhere`.
  const chips = computed(() => [
    { key: String(ALL), name: t('mall.main.allCategories') },
    ...categories.value.map(({ id, name, image }) => ({
      key: String(id),
      image,
      name: name || t('mall.main.categoryFallback'),
    })),
  ])
  const page = useTabPage({ feed, names: () => chips.value.map(({ key }) => Number(key)) })

  /** Neither goods nor a chip: a link has named a category that is no more. */
  const isNowhere = computed(() => {
    const { name, state, items } = feed.current.value
    const isKnown = chips.value.some(({ key }) => key === String(name))
    // A shop's own page has one chip, and no banners to come with others.
    const hasChips = Boolean(storeId || banners.value)
    // A link to category 99 that ends empty, with no chip 99 after the home call, counts as
    // nowhere. An empty category that does have a chip stays open.
    return hasChips && state === 'done' && !items.length && !isKnown
  })
  watch(isNowhere, (is) => is && feed.open(ALL))

  async function loadBrands() {
    if (storeId) return
    const answer = await fetchRecommendedBrands({ limit: 12, all: true }).catch(() => undefined)
    // A failed call leaves the brands that were there.
    if (answer) brands.value = answer.brands.slice(0, 12)
  }

  onPageLoad(() => {
    const { name } = feed.current.value
    feed.open(name)
    void loadBrands()
    // The tab of all goods makes this call itself. Failing here costs only banners and chips, so
    // the goods of the category still show.
    if (name !== ALL && !storeId) void loadHome().catch(() => {})
  })
  onPageShow(() => {
    const { current } = feed
    // Coming back to the page retries a list that failed before it had any goods. One that has
    // goods is left as it is.
    if (current.value.state === 'error' && !current.value.items.length) void feed.loadMore()
  })

  return {
    feed,
    page,
    banners,
    brands,
    chips,
    isStore: storeId !== '',
    hearts: useGoodsHearts(feed.change, '/pages/mall/mall'),
    refresh: () => Promise.all([feed.refresh(), loadBrands()]),
  }
}
