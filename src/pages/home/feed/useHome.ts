/*
 * Joins search, settings, region, feed and card safety into the state of the home tab. A new word,
 * filter or region ends in resetFeeds, and the feed reads the keyword and region through functions
 * when it builds a query. Word from other pages comes in two ways: as notes taken when the page
 * shows, or as an event answered at once while it is on top.
 */
import { useCardSafety } from '~/components/cardSafety/useCardSafety'
import { sellerWords } from '~/components/cardSafety/words'
import { useTabPage } from '~/components/feed/useTabPage'
import { useFeedSettings } from '~/components/feedSettings/useFeedSettings'
import { useRegionChoice } from '~/components/region/useRegionChoice'
import { findKind } from '~/config/kinds'
import { events, notes } from '~/config/signals'
import { HOME_PLACES } from '~/data/recentPlaces'
import { onEvent, onPageLoad, onPageShow, usePage } from '~/platform/page'
import { takeNote } from '~/platform/store'
import type { FeedCard } from './feedCard'
import { homeTabs, type HomeTab } from './kinds'
import { getFeedSafetyTarget } from './openCard'
import { useHomeFeed } from './useHomeFeed'
import { useHomeSearch } from './useHomeSearch'

/** The home tab: what narrows its feed, and what makes it load anew. */
export function useHome() {
  const context = usePage()
  // resetFeeds is hoisted, so it can be passed on before `feed` exists. A call before `feed` is
  // assigned below would throw.
  const search = useHomeSearch(resetFeeds)
  const settings = useFeedSettings({
    viewModeKey: 'HOME_USED_VIEW_MODE',
    startPage: '/pages/home/index',
    // The arrow is needed because `region` is declared further down. With the `onOpen` there,
    // opening either sheet closes the other.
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
    filter: feed.refilter,
  })

  function resetFeeds(name?: HomeTab) {
    feed.resetAll(name)
  }

  const page = useTabPage({ feed, names: () => homeTabs, safety, settings })

  /** Other pages leave word that something was published, or which tab they lead to. */
  function followOtherPages() {
    // Both notes are taken whatever the other says, so neither is left over for the next show.
    const target = takeNote(notes.homeTab)
    if (!takeNote(notes.homeFeedChanged) && !target) return
    // Emptying asks for nothing by itself; the reset below does, so the feed isn't asked twice.
    search.empty()
    // A target that is no home tab leads to 'recommend'. Without a target, resetFeeds gets no
    // name.
    const kind = findKind(target)
    if (kind === 'usedThing') void feed.loadUsedHome()
    resetFeeds(target ? (homeTabs.find((name) => name === kind) ?? 'recommend') : undefined)
  }

  /** Who has come back before it was through goes on where they are, with what they have typed. */
  onEvent(events.homeFeedChanged, () => {
    // A page that isn't on top leaves the note alone for its next show. On top the note is taken
    // right here, or that show would empty the search and load again.
    if (!context.onTop) return
    takeNote(notes.homeFeedChanged)
    void feed.refreshAll()
  })

  onPageLoad(() => {
    feed.open('recommend')
    void feed.loadUsedHome()
  })

  onPageShow(() => {
    feed.refilter()
    followOtherPages()
  })

  return { page, search, settings, region, feed, safety }
}

export type Home = ReturnType<typeof useHome>
