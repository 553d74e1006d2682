import {
  fetchCreatedGroups,
  fetchJoinedCafes,
  fetchMyPosts,
} from '~/data/community/memberships/lists'
import { fetchLessonHostPosts } from '~/data/lessons/calls'
import { fetchMyUsedCars, fetchMyUsedItems } from '~/data/myListings'
import { fetchAgricultureHostListings } from '~/data/produce/calls'
import { fetchPensionHostListings } from '~/data/restaurants/calls'
import { hasOwnKey } from '~/data/values'
import {
  cardOfCafe,
  cardOfCar,
  cardOfLesson,
  cardOfPost,
  cardOfProduce,
  cardOfRestaurant,
  cardOfUsed,
  type ContentCard,
} from './cards'

const cardsOf =
  <Row>(fetch: () => Promise<{ list: readonly Row[] }>, toCard: (row: Row) => ContentCard) =>
  async (): Promise<ContentCard[]> =>
    (await fetch()).list.map(toCard)

const all = { limit: 80 }

/** What the member has published or joined, list by list. A failed one rejects. */
export const ownLists = {
  /** Used things and flats. */
  used: cardsOf(fetchMyUsedItems, cardOfUsed),
  car: cardsOf(fetchMyUsedCars, cardOfCar),
  community: cardsOf(() => fetchMyPosts(all), cardOfPost),
  lesson: cardsOf(fetchLessonHostPosts, cardOfLesson),
  agriculture: cardsOf(fetchAgricultureHostListings, cardOfProduce),
  pension: cardsOf(fetchPensionHostListings, cardOfRestaurant),
  joinedCafes: cardsOf(() => fetchJoinedCafes(all), cardOfCafe('joinedCafes')),
  createdGroups: cardsOf(() => fetchCreatedGroups(all), cardOfCafe('createdGroups')),
} as const

export type OwnListName = keyof typeof ownLists

/** My content shows one of these at a time. */
export type ContentMode = Exclude<OwnListName, 'car'>

export const isContentMode = (name: string): name is ContentMode =>
  hasOwnKey(ownLists, name) && name !== 'car'

async function loadUsed(): Promise<ContentCard[]> {
  const lists = await Promise.all([ownLists.used(), ownLists.car()])
  return lists.flat().sort((one, other) => other.sortTime - one.sortTime)
}

/** Cars stand among the used things. So does everything that an unknown mode asks for. */
export const loadMode = (mode: string): Promise<ContentCard[]> =>
  isContentMode(mode) && mode !== 'used' ? ownLists[mode]() : loadUsed()
