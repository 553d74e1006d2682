/*
 * Works out how many favourites there are per scope and per used subtype. Counts sent by the
 * backend are compared with a tally of the rows at hand, and the larger number stands, so a tab
 * doesn't show fewer than its list. When no scope count was sent, the tally alone decides the
 * scopes. The functions keep no state and build a new result each time.
 */
import { asRecord, fields, firstPresent, numberOrDefault, recordIn } from '~/data/values'
import {
  normalizeUsedSubtype,
  USED_FAVORITE_SUBTYPES,
  usedSubtypeOf,
  type UsedSubtype,
} from '../favorites/kinds'

export type UsedSubtypeCounts = Record<UsedSubtype, number>

/** How many favourites there are, for the tabs over them. */
export interface FavoriteScopeCounts {
  all: number
  mall: number
  used: number
  usedSubtypes: UsedSubtypeCounts
}

/**
 * A function rather than a shared constant, because `countUsedSubtypes` adds to the object it
 * gets.
 */
const noSubtypes = (): UsedSubtypeCounts => ({
  personal_used: 0,
  pension: 0,
  used_car: 0,
  real_estate: 0,
  agriculture: 0,
  lesson: 0,
})

export const noFavorites = (): FavoriteScopeCounts => ({
  all: 0,
  mall: 0,
  used: 0,
  usedSubtypes: noSubtypes(),
})

export const sumSubtypes = (counts: UsedSubtypeCounts): number =>
  USED_FAVORITE_SUBTYPES.reduce((sum, subtype) => sum + counts[subtype], 0)

type Listed = { channel: string }

const isUsed = ({ channel }: Listed) => channel === 'used'

function countUsedSubtypes(sent: unknown, list: readonly Listed[]): UsedSubtypeCounts {
  const counts = noSubtypes()
  for (const item of list.filter(isUsed)) counts[usedSubtypeOf(item)] += 1
  // Sent names are normalised first and unknown ones skipped. Two names of the same kind don't add
  // up, the larger stands: "dining" belongs to "pension", so 2 and 3 sent under these names give
  // 3.
  for (const [name, count] of Object.entries(asRecord(sent))) {
    const subtype = normalizeUsedSubtype(name)
    if (subtype) counts[subtype] = Math.max(counts[subtype], numberOrDefault(count))
  }
  return counts
}

const SUBTYPE_COUNTS = [
  'subtype_counts',
  'subtypeCounts',
  'used_subtype_counts',
  'usedSubtypeCounts',
]

/** The backend's counts, or those of the rows at hand where they are more. */
export function favoriteScopeCounts(data: unknown, list: readonly Listed[]): FavoriteScopeCounts {
  const used = list.filter(isUsed).length
  // Whatever is neither "community" nor "used" counts as mall: 5 rows with 1 community and 2 used
  // ones give 2.
  const mall = list.filter(({ channel }) => channel !== 'community').length - used
  const usedSubtypes = countUsedSubtypes(recordIn(data, ...SUBTYPE_COUNTS), list)

  const scopes = recordIn(data, 'scope_counts', 'scopeCounts')
  // NaN marks a count that wasn't sent, which keeps it apart from a zero that was.
  const sent = (scope: string, ...names: string[]) =>
    numberOrDefault(firstPresent(scopes[scope], ...fields(data, ...names)), NaN)
  const sentMall = sent('mall', 'mall_count')
  const sentUsed = sent('used', 'used_count')
  const sentAll = sent('all', 'all_count', 'count')
  if ([sentMall, sentUsed, sentAll].every(Number.isNaN)) {
    return { all: list.length, mall, used, usedSubtypes }
  }
  // `|| 0` turns NaN into 0, since `Math.max` would otherwise return NaN. With only a used count
  // of 2 sent and 3 mall rows at hand, the result is 3 mall, 2 used and 5 in all.
  const allMall = Math.max(sentMall || 0, mall)
  const allUsed = Math.max(sentUsed || 0, used)
  const all = Math.max(sentAll || 0, allMall + allUsed, list.length)
  return { all, mall: allMall, used: allUsed, usedSubtypes }
}
