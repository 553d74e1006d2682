import { fetchLessonListings } from '~/data/lessons/calls'
import { fetchAgricultureListings } from '~/data/produce/calls'
import type { ListPage } from '~/data/request'
import { fetchPensionListings } from '~/data/restaurants/calls'
import { fetchUsedItems, type UsedItemsQuery } from '~/data/usedGoods/calls'
import {
  mapAgricultureFeedCard,
  mapLessonFeedCard,
  mapPensionFeedCard,
  mapUsedFeedCard,
  type FeedCard,
  type ShortPlace,
} from './feedCard'
import { feedKinds, type FeedKind, type HomeTab } from './kinds'

export interface FeedRequest {
  page: number
  limit: number
  keyword: string
  /** The Chinese name of a city or district. */
  region: string
  shortPlace: ShortPlace
  /** Narrows down used things. */
  categoryId?: number
  /** Narrows down flats and lessons. */
  filterValue?: string
}

interface HomePage {
  list: FeedCard[]
  hasmore: boolean
}

async function toPage<Row>(
  rows: Promise<ListPage<Row>>,
  mapCard: (row: Row, shortPlace: ShortPlace) => FeedCard,
  { shortPlace }: FeedRequest,
): Promise<HomePage> {
  const { list, hasmore } = await rows
  return { list: list.map((row) => mapCard(row, shortPlace)), hasmore }
}

const usedPage = (request: FeedRequest, scene: UsedItemsQuery) =>
  toPage(
    fetchUsedItems({ ...request, regionText: request.region, ...scene }),
    mapUsedFeedCard,
    request,
  )

const fetchers: Readonly<Record<FeedKind, (request: FeedRequest) => Promise<HomePage>>> = {
  usedThing: (request) => usedPage(request, { saleScene: 'personal_used' }),
  car: (request) => usedPage(request, { saleScene: 'used_car' }),
  flat: (request) =>
    usedPage(request, { saleScene: 'real_estate', estateTradeKind: request.filterValue }),
  restaurant: (request) => toPage(fetchPensionListings(request), mapPensionFeedCard, request),
  produce: (request) => toPage(fetchAgricultureListings(request), mapAgricultureFeedCard, request),
  lesson: (request) =>
    toPage(
      fetchLessonListings({ ...request, salaryMode: request.filterValue }),
      mapLessonFeedCard,
      request,
    ),
}

/** Pages of several kinds at once, in their order. A kind that fails is left out. */
async function fetchKinds(kinds: readonly FeedKind[], request: FeedRequest) {
  const asked = kinds.map(async (kind) => ({ kind, ...(await fetchers[kind](request)) }))
  const answers = await Promise.allSettled(asked)
  return answers.flatMap((answer) => (answer.status === 'fulfilled' ? [answer.value] : []))
}

/** Of each kind a few. Where that makes too short a page, the kinds that have more fill it. */
async function fetchRecommendedFeedPage(request: FeedRequest): Promise<HomePage> {
  const { limit } = request
  const share = Math.max(2, Math.ceil(limit / 4))
  const pages = await fetchKinds(feedKinds, { ...request, limit: share })
  if (!pages.length) throw new Error('None of the feeds has answered')

  const withMore = pages.filter(({ hasmore }) => hasmore)
  const isShort = pages.flatMap(({ list }) => list).length < limit
  if (isShort) {
    const kinds = withMore.map(({ kind }) => kind)
    pages.push(...(await fetchKinds(kinds, request)))
  }
  const cards = pages
    .flatMap(({ list }) => list)
    .sort((one, other) => other.sortTime - one.sortTime)
  // The place of the first and the content of the last that came.
  const byId = new Map(cards.map((card) => [card.cardId, card]))
  return { list: [...byId.values()], hasmore: withMore.length > 0 }
}

export const fetchFeedPage = (tab: HomeTab, request: FeedRequest): Promise<HomePage> =>
  tab === 'recommend' ? fetchRecommendedFeedPage(request) : fetchers[tab](request)
