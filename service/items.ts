import type { Call } from './wire'
import type { World } from './world'

export type ItemKind =
  | 'personal_used'
  | 'used_car'
  | 'real_estate'
  | 'pension'
  | 'agriculture'
  | 'lesson'
  | 'mall'
  | 'community'

/** What favourites, member homes and comments need to know of an item, whatever its kind. */
export interface Item {
  kind: ItemKind
  /** The items_id or post_id: one number space for all kinds but community entries. */
  id: number
  commonId: number
  title: string
  desc: string
  /** Name of the picture, as `pictureUrl` takes it. */
  cover: string
  price: number
  memberId: number
  region: string
  status: string
  /** Whether everybody sees it. Paused and hidden ones are left to their owner. */
  listed: boolean
  views: number
  sortTime: number
  /** Shop goods belong to a shop, all others to the member's own store. */
  store?: { id: number; name: string }
  /** In both languages, where the kind has categories. */
  category?: string
  /** What kind of community entry it is. */
  identity?: string
  postType?: string
  /** All that the lists of its kind say of it. */
  showRow?(call: Call): Record<string, unknown>
}

type Rows = (world: World) => readonly Item[]

const domains = new Map<string, Rows>()

/**
 * Each domain calls this once in its own file: `registerItems('pension', (world) => rows)`.
 * The rows are made afresh for each question; what has been deleted is left out.
 */
export function registerItems(domain: string, rows: Rows) {
  domains.set(domain, rows)
}

export const allItems = (world: World): Item[] =>
  [...domains.values()].flatMap((rows) => rows(world))

/** By the id; the common id serves only where no id is known. */
export const findItem = (world: World, id: number, commonId = 0): Item | undefined =>
  allItems(world)
    .filter((item) => item.kind !== 'community')
    .find((item) => (id ? item.id === id : commonId > 0 && item.commonId === commonId))
