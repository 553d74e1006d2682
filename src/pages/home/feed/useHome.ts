import { ref, watch } from 'vue'
import { getNavBarHeight } from '~/common/metrics'
import { useCardSafety } from '~/components/cardSafety/useCardSafety'
import { sellerWords } from '~/components/cardSafety/words'
import { useFeedSettings } from '~/components/feedSettings/useFeedSettings'
import { useRegionChoice } from '~/components/region/useRegionChoice'
import { swipeStep, type Travel } from '~/components/touch'
import { events, notes } from '~/config/signals'
import { HOME_PLACES } from '~/data/recentPlaces'
import { onPageLoad, onPageShow } from '~/platform/page'
import { takeNote } from '~/platform/store'
import type { FeedCard } from './feedCard'
import { homeTabs, type HomeTab } from './kinds'
import { getFeedSafetyTarget } from './openCard'
import { useHomeFeed } from './useHomeFeed'
import { useHomeSearch } from './useHomeSearch'

/** The home tab: what narrows its feed, and what makes it load anew. */
export function useHome() {
  const statusBarHeight = ref(0)
  /** In points of the list's own scrolling, the search row goes and comes back. */
  const isSearchCollapsed = ref(false)

  const search = useHomeSearch(resetFeeds)
  const settings = useFeedSettings({
    viewModeKey: 'HOME_USED_VIEW_MODE',
    startPage: '/pages/home/index',
    onOpen: () => region.closeSheet(),
    onFilterChange: resetFeeds,
  })
  const region = useRegionChoice({
    storage: 'HOME_FEED_LOCATION',
    event: events.homePlace,
    texts: 'homeUI',
    recentPlaces: HOME_PLACES,
    onOpen: settings.close,
    onChange: resetFeeds,
  })
  const feed = useHomeFeed({
    keyword: () => search.keyword,
    region: region.queryText,
    shortPlace: region.compactLabel,
  })
  const safety = useCardSafety<FeedCard>({
    keyOf: ({ cardId }) => cardId,
    targetOf: getFeedSafetyTarget,
    words: sellerWords,
    filter: feed.hideBlocked,
  })

  function resetFeeds(name?: HomeTab) {
    feed.resetAll(name)
  }

  // Another list: it may be too short to scroll the search row back, and no card of it is held.
  watch(feed.current, () => {
    isSearchCollapsed.value = false
    safety.close()
  })

  function switchTab(name: HomeTab) {
    settings.close()
    isSearchCollapsed.value = false
    if (name !== feed.current.value.name) feed.open(name)
  }

  /** Other pages leave word that something was published, or which tab they lead to. */
  function followOtherPages() {
    const target = takeNote(notes.homeTab)
    if (!takeNote(notes.homeFeedChanged) && !target) return
    search.empty()
    if (target === 'used') void feed.loadUsedHome()
    resetFeeds(target ? (homeTabs.find((name) => name === target) ?? 'recommend') : undefined)
  }

  onPageLoad(() => {
    settings.load()
    feed.open('recommend')
    void feed.loadUsedHome()
  })

  onPageShow(() => {
    statusBarHeight.value = getNavBarHeight(statusBarHeight.value)
    settings.show()
    feed.hideBlocked()
    followOtherPages()
  })

  return {
    search,
    settings,
    region,
    feed,
    safety,
    statusBarHeight,
    isSearchCollapsed,
    switchTab,

    onSwipe(travel: Travel) {
      const step = swipeStep(travel)
      const target = homeTabs[homeTabs.indexOf(feed.current.value.name) + step]
      if (step && target && !safety.openKey) switchTab(target)
    },

    onScroll(top: number) {
      safety.close()
      feed.onScroll()
      if (top <= 8) isSearchCollapsed.value = false
      else if (top >= 56) isSearchCollapsed.value = true
    },
  }
}

export type Home = ReturnType<typeof useHome>
