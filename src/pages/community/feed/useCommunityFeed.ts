/*
 * Loads the tabs of the community page and decides which of their cards are seen. `useTabbedFeed`
 * calls `load` for a tab and page; `fetchItems` gets the entries, which then receive comment
 * counts, texts and likes. The region goes into the request, but the keyword never does:
 * `visibleCards` applies it, and the city once more, to what is loaded.
 */
import { useTabbedFeed, type FeedTab } from '~/components/feed/useTabbedFeed'
import { findRegion } from '~/components/region/regionNames'
import type { RegionChoice } from '~/components/region/useRegionChoice'
import { enrichCommunityAuthors } from '~/data/community/authors'
import { attachCommentCounts } from '~/data/community/feed/commentCounts'
import { fetchNeighborhoodSection } from '~/data/community/feed/sections'
import { likesAsked } from '~/data/community/likes'
import { filterBlockedContent } from '~/data/safety/matching'
import { logger } from '~/platform/log'
import { mapCommunityCard, type CommunityCard } from './card'
import type { FetchFront } from './front'
import { isPinned } from './pinned'

export const communityTabs = ['latest', 'life', 'meeting', 'cafe'] as const
export type CommunityTab = (typeof communityTabs)[number]

interface FeedOptions {
  keyword: () => string
  region: RegionChoice
  fetchFront: FetchFront
}

/** What neighbours write: the newest of everything, and a list for each kind. */
export function useCommunityFeed({ keyword, region, fetchFront }: FeedOptions) {
  async function fetchItems(tab: CommunityTab, page: number, regionText: string) {
    // Only this page has the pinned posts in front and can be shared with the strip; later pages
    // are fetched like those of other tabs.
    if (tab === 'latest' && page === 1) return fetchFront(regionText)
    const { list, hasmore } = await fetchNeighborhoodSection(tab, {
      page,
      regionText,
      category: tab === 'cafe' ? 'community' : '',
      withoutCounts: true,
    })
    return { list: await enrichCommunityAuthors(list), hasmore }
  }

  async function load(tab: CommunityTab, page: number, regionText: string) {
    // Set up before the request but applied last, so that what it returns wins over the like
    // fields of the freshly mapped card.
    const likes = likesAsked(false)
    const { list, hasmore } = await fetchItems(tab, page, regionText)
    const cards = (await attachCommentCounts(list)).map((item) => {
      const card = mapCommunityCard(item, region.compactLabel)
      return { ...card, ...likes(card.target, card) }
    })
    return { list: cards, hasmore }
  }

  const feed = useTabbedFeed<CommunityTab, CommunityCard, string>({
    first: 'latest',
    renews: 'empty',
    keyOf: ({ cardId }) => cardId,
    filter: filterBlockedContent,
    query: region.queryText,
    load,
    onError: (failure) => logger.error('[community:getList]', failure),
  })

  return {
    ...feed,
    /** What is left of a tab's cards at the chosen place and after the typed word. */
    visibleCards({ items }: FeedTab<CommunityTab, CommunityCard>): readonly CommunityCard[] {
      // `searchText` is in lower case, so the word has to be as well: 'BBQ' is looked up as 'bbq'.
      // An empty word is part of every text and hides nothing.
      const word = keyword().toLowerCase()
      // Without a city every place passes. With one, a card that isn't pinned has to name it in
      // its place, title or description.
      const { city } = region.region
      return items.filter(
        (card) =>
          card.searchText.includes(word) &&
          (!city || isPinned(card) || findRegion(card.placeWords, [city]).city),
      )
    },
  }
}
