/*
 * Holds the call behind each part of the tab and reads the results together. Small wrappers reduce
 * a fetched list to its count and its newest entries. Each result is stored by useMine.ts under
 * its loader's name, so the type of the parts follows from the loaders and a new loader needs no
 * second declaration. An absent name means not known yet, which differs from a list with count 0.
 */
import { fetchMyLessonApplications } from '~/data/lessons/calls'
import { fetchPickupSummary } from '~/data/pickup'
import { fetchMyAgricultureReservations } from '~/data/produce/calls'
import { fetchMyPensionReservations } from '~/data/restaurants/calls'
import type { fetchMemberCenterSummary } from '~/data/shop/account/summary'
import type { ContentCard } from '../my-content/cards'
import { ownLists } from '../my-content/modes'
import {
  applicationEntry,
  newest,
  orderEntry,
  publishedEntry,
  tableEntry,
  type MinePublishedEntry,
} from './activity'

interface OwnPart {
  count: number
  /** The newest of them; none of a list that is no activity. */
  latest: MinePublishedEntry[]
}

/**
 * Wrapping starts no call; the returned function does. The count is taken before the cut: 25 cards
 * give a count of 25 and ten entries.
 */
const published = (fetch: () => Promise<ContentCard[]>) => async (): Promise<OwnPart> => {
  const cards = await fetch()
  return { count: cards.length, latest: newest(cards.map(publishedEntry)) }
}

const counted = (fetch: () => Promise<ContentCard[]>) => async (): Promise<OwnPart> => ({
  count: (await fetch()).length,
  latest: [],
})

const booked =
  <Row>(fetch: () => Promise<{ list: Row[] }>, toEntry: (row: Row) => MinePublishedEntry) =>
  async (): Promise<OwnPart> => {
    const { list } = await fetch()
    return { count: list.length, latest: newest(list.map(toEntry)) }
  }

/** What the tab shows beside the summary, each from a call of its own. */
export const partLoaders = {
  used: published(ownLists.used),
  car: published(ownLists.car),
  community: published(ownLists.community),
  lesson: published(ownLists.lesson),
  agriculture: published(ownLists.agriculture),
  pension: published(ownLists.pension),
  joinedCafes: counted(ownLists.joinedCafes),
  createdGroups: counted(ownLists.createdGroups),
  tables: booked(fetchMyPensionReservations, tableEntry),
  orders: booked(fetchMyAgricultureReservations, orderEntry),
  applications: booked(fetchMyLessonApplications, applicationEntry),
  pickup: fetchPickupSummary,
}

/**
 * The summary stays out of the loaders because useMine.ts awaits it before it starts them
 * together. So knowsAll doesn't wait for it either.
 */
type Loaders = typeof partLoaders & { summary: typeof fetchMemberCenterSummary }

/** What isn't known is absent. */
export type MineParts = { [Name in keyof Loaders]?: Awaited<ReturnType<Loaders[Name]>> }

/**
 * Parts without a latest, such as counts of another shape, are passed over.
 */
export const latestPublished = (parts: MineParts): MinePublishedEntry[] =>
  newest(Object.values(parts).flatMap((part) => ('latest' in part ? part.latest : [])))

/** Whether nothing newer can come: only then is an empty list an answer. */
export const knowsAll = (parts: MineParts): boolean =>
  Object.keys(partLoaders).every((name) => name in parts)
