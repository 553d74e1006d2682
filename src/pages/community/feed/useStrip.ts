/*
 * Fills the strip with the newest cards, or with featured cafes when there are none to show.
 * `load` tries the two in that order; a source that fails is logged and counts as empty. `reset`
 * and `refilter` work on the same `cards`, the one by loading anew, the other without a request.
 */
import { shallowRef } from 'vue'
import { useTurns } from '~/common/loader'
import type { RegionChoice } from '~/components/region/useRegionChoice'
import { enrichCommunityAuthors } from '~/data/community/authors'
import type { NeighborhoodFeedItem } from '~/data/community/feed/item'
import { fetchNeighborhoodSection } from '~/data/community/feed/sections'
import { filterBlockedContent } from '~/data/safety/matching'
import { logger } from '~/platform/log'
import { mapCommunityCard, type CommunityCard } from './card'
import type { FetchFront } from './front'

const MOST = 12

interface StripOptions {
  region: RegionChoice
  fetchFront: FetchFront
}

/** The low row above every list: what is new anywhere, else the cafes that the region is proud of. */
export function useStrip({ region, fetchFront }: StripOptions) {
  const turns = useTurns()
  const cards = shallowRef<readonly CommunityCard[]>([])

  const shown = (items: readonly NeighborhoodFeedItem[]) =>
    filterBlockedContent(items.map((item) => mapCommunityCard(item, region.compactLabel)))

  // No region is passed, so the posts come from everywhere. Blocked ones are gone before the cut
  // and take up none of the twelve places.
  const fetchNewest = async () => shown((await fetchFront()).list).slice(0, MOST)

  async function fetchCafes() {
    const { list } = await fetchNeighborhoodSection('cafe', {
      category: 'featured',
      regionText: region.queryText(),
      withoutCounts: true,
    })
    const cafes = list.filter(({ identity }) => identity === 'community_cafe')
    return shown(await enrichCommunityAuthors(cafes))
  }

  const orNone =
    (tag: string) =>
    (failure: unknown): CommunityCard[] => {
      logger.error(`[community:${tag}]`, failure)
      return []
    }

  /** Where nothing comes, what was there stays. */
  async function load() {
    // The turn is taken before anything is awaited, so that an earlier, slower load finds itself
    // overtaken and leaves `cards` alone.
    const isNewest = turns.next()
    const newest = await fetchNewest().catch(orNone('loadLatestStrip'))
    const found = newest.length ? newest : await fetchCafes().catch(orNone('loadFeaturedCafes'))
    if (isNewest() && found.length) cards.value = found
  }

  return {
    cards,
    load,
    reset() {
      // `load` keeps the old cards when it finds nothing, so those of the former region have to go
      // first.
      cards.value = []
      return load()
    },
    refilter() {
      cards.value = filterBlockedContent([...cards.value])
    },
  }
}
