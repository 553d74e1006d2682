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
  const subcategories = useSubcategories(() => usedHome.data.value?.categories ?? [])
  const feed = useTabbedFeed<HomeTab, FeedCard>({
    first: 'recommend',
    keyOf: ({ cardId }) => cardId,
    filter: filterBlockedContent,
    fetchPage: (tab, page) =>
      fetchFeedPage(tab, {
        ...subcategories.chosenIn(tab),
        page,
        limit: PAGE_SIZE,
        keyword: keyword(),
        region: region(),
        shortPlace,
      }),
  })

  onEvent(events.tradeStatus, (change) => feed.change((cards) => applyTradeStatus(cards, change)))

  return {
    ...feed,
    subcategories,
    banners: computed(() => usedHome.data.value?.banners ?? []),
    /** Banners and categories. */
    loadUsedHome: () => usedHome.load(),
    refresh: () => Promise.all([usedHome.load(), feed.refresh()]),

    /** What is left of a tab's cards after sales, the typed word and the choice under the tabs. */
    getVisibleTabData({ name, cards }: FeedTab<HomeTab, FeedCard>): FeedCard[] {
      const word = keyword().toLowerCase()
      const { matches } = subFilters[name] ?? {}
      const wanted = subcategories.chosenIn(name)?.filterValue
      return cards.filter(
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

    /** Cards of blocked authors and reported cards go. */
    hideBlocked() {
      feed.change((cards) => {
        const left = filterBlockedContent(cards)
        return left.length < cards.length ? left : cards
      })
    },
  }
}
