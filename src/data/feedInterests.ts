/*
 * Keeps a short list of what the member looked at, as JSON text in the platform's store. Each
 * record passes through the same normalizing step when it is saved and again when it is read, so
 * gaps in stored data are filled either way. A save reads the whole list, changes it and writes it
 * back.
 */
import { FEED_INTERESTS } from '~/common/lastMember'
import type { KindName } from '~/config/kinds'
import { readStored, writeStored } from '~/platform/store'
import { asRecord, numberOrDefault, parseJsonArray, textOf } from './values'

/** What the member looked at on the home feed. */
export interface FeedInterest {
  key: string
  feedType: string
  categoryId: number
  categoryName: string
  title: string
  tags: string[]
  weight: number
  /** In milliseconds. */
  viewedAt: number
}

/** What stored interests call the kinds. */
const types: Partial<Record<KindName, string>> = {
  usedThing: 'used',
  car: 'usedCar',
  flat: 'realEstate',
  restaurant: 'pension',
  produce: 'agriculture',
}
/**
 * A kind without an entry goes by its own name.
 */
export const interestType = (kind: KindName): string => types[kind] ?? kind

const MOST_INTERESTS = 36
const MOST_TAGS = 6

const trimmed = (value: unknown): string => textOf(value).trim()

/**
 * The key is built before the feed type gets its default: a record without key, type and category
 * has the key ":0" but the type "used".
 */
export function normalizeFeedInterest(value?: unknown): FeedInterest {
  const record = asRecord(value)
  const feedType = trimmed(record.feedType)
  const categoryId = numberOrDefault(record.categoryId)
  const tags = Array.isArray(record.tags) ? record.tags.map(trimmed).filter(Boolean) : []
  return {
    key: trimmed(record.key) || `${feedType}:${categoryId}`,
    feedType: feedType || 'used',
    categoryId,
    categoryName: trimmed(record.categoryName),
    title: trimmed(record.title),
    tags: tags.slice(0, MOST_TAGS),
    weight: Math.max(1, numberOrDefault(record.weight, 1)),
    viewedAt: numberOrDefault(record.viewedAt, Date.now()),
  }
}

/** The newest first. */
export const readFeedInterests = (): FeedInterest[] =>
  parseJsonArray(readStored(FEED_INTERESTS)).map(normalizeFeedInterest)

/** Puts what was just looked at in front; what was there under its key goes. */
export function saveFeedInterest(value: Partial<FeedInterest>) {
  const interest = normalizeFeedInterest(value)
  const others = readFeedInterests().filter(({ key }) => key !== interest.key)
  // The cut comes after the new one is put in front, so the oldest at the end falls out.
  writeStored(FEED_INTERESTS, JSON.stringify([interest, ...others].slice(0, MOST_INTERESTS)))
}
