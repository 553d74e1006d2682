import { computed } from 'vue'
import { useLatest } from '~/common/loader'
import { useTabbedFeed, type FeedTab } from '~/components/feed/useTabbedFeed'
import { events } from '~/config/signals'
import { filterBlockedContent } from '~/data/safety/matching'
import { fetchUsedHome } from '~/data/usedGoods/calls'
import { onEvent } from '~/platform/page'
import type { FeedCard, ShortPlace } from './feedCard'
import { fetchFeedPage } from './fetchFeedPage'
import { subFilters, type HomeTab } from './kinds'
import { applyTradeStatus } from './tradeStatus'
import { useSubcategories, type HomeSubcategoryTab } from './useSubcategories'

const PAGE_SIZE = 10

export interface HomeFeedOptions {
  keyword: () => string
  /** The Chinese name of a city or district. */
  region: () => string
  shortPlace: ShortPlace
}

/** What neighbours offer: one mixed list, and one for each kind. */
export function useHomeFeed({ keyword, region, shortPlace }: HomeFeedOptions) {
  const usedHome = useLatest(fetchUsedHome)
  const hasFailed = computed(() => usedHome.state.value === 'error')
  const subcategories = useSubcategories(() => usedHome.data.value?.categories ?? [])
  const feed = useTabbedFeed({
    first: 'recommend' as HomeTab,
    renews: 'empty',
    keyOf: ({ cardId }: FeedCard) => cardId,
    filter: filterBlockedContent,
    query: (tab) => ({
      ...subcategories.chosenIn(tab),
      keyword: keyword(),
      region: region(),
      shortPlace,
    }),
    load: (tab, page, query) => fetchFeedPage(tab, { ...query, page, limit: PAGE_SIZE }),
  })

  onEvent(events.tradeStatus, (change) => feed.change((cards) => applyTradeStatus(cards, change)))

  return {
    ...feed,
    subcategories,
    /** Nothing until they have come. */
    banners: computed(() => usedHome.data.value?.banners ?? (hasFailed.value ? [] : undefined)),
    /** Banners and categories. */
    loadUsedHome: () => usedHome.load(),
    refresh: () => Promise.all([usedHome.load(), feed.refresh()]),
    refreshAll: () => feed.refresh(...feed.tabs.keys()),
    /** Whoever tries again where nothing has loaded wants banners and categories back, too. */
    loadMore() {
      if (hasFailed.value && !feed.current.value.items.length) void usedHome.load()
      return feed.loadMore()
    },

    /** What is left of a tab's cards after sales, the typed word and the choice under the tabs. */
    getVisibleTabData({ name, items }: FeedTab<HomeTab, FeedCard>): FeedCard[] {
      const word = keyword().toLowerCase()
      const { matches } = subFilters[name] ?? {}
      const wanted = subcategories.chosenIn(name)?.filterValue
      return items.filter(
        (card) =>
          card.statusTone !== 'completed' &&
          card.searchText.toLowerCase().includes(word) &&
          (!wanted || !matches || matches(card, wanted)),
      )
    },

    selectSubcategory(choice: HomeSubcategoryTab) {
      const { name } = feed.current.value
      if (choice.key === subcategories.chosenKey(name)) return
      subcategories.choose(name, choice)
      feed.reset()
    },
  }
}
