import { hasMemberSession } from '~/common/memberSession'
import { fields, firstPresent, hasOwnKey, idKey, toBool } from '~/data/values'
import { favoriteOwners } from '~/data/viewer'
import { events } from '~/config/signals'
import { emitEvent } from '~/platform/bus'
import { perPhone } from '~/platform/current'
import { checkGoodsFavorites } from './changes'
import { dropFavoriteSnapshot, keepFavoriteSnapshot, readFavoriteSnapshots } from './snapshots'

/*
 * Whether an item is a favourite: what the member last set since the app's start, else a snapshot of
 * the item on this phone, else what the backend says.
 */

/** States by id, for each member on their own: the next one on the phone has other favourites. */
function createOverrides(): () => Map<string, boolean> {
  const owned = perPhone(() => new Map<string, Map<string, boolean>>())
  return () => {
    const owner = favoriteOwners()[0] ?? ''
    const overrides = owned().get(owner) ?? new Map<string, boolean>()
    owned().set(owner, overrides)
    return overrides
  }
}

const goodsOverrides = createOverrides()
const storeOverrides = createOverrides()

/** What the phone itself knows; undefined for an item that it doesn't. */
function localFavoriteStates(): (id: unknown) => boolean | undefined {
  const overrides = goodsOverrides()
  const snapshots = readFavoriteSnapshots()
  return (id) => {
    const key = idKey(id)
    return overrides.get(key) ?? (hasOwnKey(snapshots, key) || undefined)
  }
}

export const resolveGoodsFavorite = (itemsId: unknown, fallback: unknown = false): boolean =>
  localFavoriteStates()(itemsId) ?? toBool(fallback)

/** To be called once the backend has taken the change. `record` is the item as the page shows it. */
export function setGoodsFavoriteState(itemsId: unknown, liked: boolean, record?: unknown): boolean {
  const key = idKey(itemsId)
  if (!key) return false
  goodsOverrides().set(key, liked)
  if (liked) keepFavoriteSnapshot(itemsId, record)
  else dropFavoriteSnapshot(itemsId)
  emitEvent(events.favorite, { itemsId: key, liked })
  return liked
}

export const resolveStoreFavorite = (storeId: unknown, fallback: unknown = false): boolean =>
  storeOverrides().get(idKey(storeId)) ?? toBool(fallback)

export function setStoreFavoriteState(storeId: unknown, liked: boolean): boolean {
  const key = idKey(storeId)
  if (!key) return false
  storeOverrides().set(key, liked)
  return liked
}

interface Likeable {
  id?: unknown
  liked?: boolean
}

export function applyLocalFavoriteFlags<Row extends Likeable>(rows: readonly Row[]): Row[] {
  const stateOf = localFavoriteStates()
  return rows.map((row) => {
    const id = firstPresent(...fields(row, 'id', 'itemsId', 'items_id'))
    return idKey(id) ? { ...row, liked: stateOf(id) ?? toBool(row.liked) } : row
  })
}

/** Marks the member's favourites in a list of goods. Never fails. */
export async function markGoodsFavorites<Row extends Likeable>(
  rows: readonly Row[],
): Promise<Row[]> {
  if (!hasMemberSession() || !rows.length) return applyLocalFavoriteFlags(rows)
  try {
    const favorites = await checkGoodsFavorites(rows.map((row) => row.id))
    const marked = rows.map((row) => ({ ...row, liked: favorites.includes(Number(row.id)) }))
    return applyLocalFavoriteFlags(marked)
  } catch {
    return applyLocalFavoriteFlags(rows)
  }
}
