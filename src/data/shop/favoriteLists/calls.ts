/*
 * Loads the member's favourites and the counts for the tabs over them. Goods, liked community
 * entries and stores each have a backend action of their own, and rows are turned into list items
 * before a page is returned. The first page of goods is merged with the snapshots on this phone,
 * which also stand in when the request fails. The counts run the goods and community requests side
 * by side, and each of these falls back to reading lists when its counting action fails. Nothing
 * is stored here: snapshots are read afresh on each call.
 */
import { resolveUploadUrl } from '~/data/media'
import { asRecord, numberIn, numberOrDefault, textIn, toBool, toValueList } from '~/data/values'
import { normalizeUsedSubtype, usedSubtypeOf } from '../favorites/kinds'
import { listFavoriteSnapshots, mergeWithFavoriteSnapshots } from '../favorites/snapshots'
import { requestMallApi } from '../request'
import { countIn, rowsIn } from '../rows'
import { favoriteScopeCounts, noFavorites, sumSubtypes, type FavoriteScopeCounts } from './counts'
import { mapCommunityLikedRow, mapFavoriteGoodsRow, type FavoriteListItem } from './items'

/**
 * Passed with each request below, since favourites belong to a signed-in member.
 */
const member = { auth: true }

export interface FavoritePage {
  list: FavoriteListItem[]
  count: number
  /**
   * False for a page made of snapshots alone, as there is no backend page to go on to.
   */
  hasmore: boolean
}

export interface FavoriteQuery {
  page?: number
  limit?: number
  keyword?: string
  /** One of the used-side kinds; for the scope "used" alone. */
  subtype?: string
}

/** Shop goods, what members offer, or both. */
export type FavoriteScope = 'all' | 'mall' | 'used'

/**
 * A page of favourite items. The first one also holds those that only this phone knows, and consists
 * of them when the backend can't be reached.
 */
export async function fetchFavoriteList(
  query: FavoriteQuery = {},
  scope: FavoriteScope = 'mall',
): Promise<FavoritePage & { scopeCounts: FavoriteScopeCounts }> {
  // Zero counts as missing too, so page 0 is read as the first page, and only the first page gets
  // the phone's snapshots.
  const page = query.page || 1
  // A subtype that isn't known normalises to empty, and an empty subtype filters nothing.
  const subtype = scope === 'used' ? normalizeUsedSubtype(query.subtype) : ''
  // Applied to backend rows and snapshots alike, so a row of another channel is dropped even when
  // the backend sends it.
  const isWanted = (item: { channel: string }) =>
    (scope === 'all' || item.channel === scope) && (!subtype || usedSubtypeOf(item) === subtype)

  const params = {
    curpage: page,
    page,
    scope,
    subtype,
    limit: query.limit || 10,
    keyword: query.keyword ?? '',
  }
  try {
    const reply = await requestMallApi('member_favorites', 'favorites_list', params, member)
    const hasmore = toBool(reply.hasmore)
    const rows = rowsIn(reply.data, 'favorites_list', 'list')
      .map(mapFavoriteGoodsRow)
      .filter((item) => item.id > 0 && isWanted(item))
    // With more pages to come, what is older than this one stands on them.
    const oldest =
      hasmore && rows.length ? Math.min(...rows.map(({ favoriteTime }) => favoriteTime)) : 0
    // Example: with more pages to come and rows favourited at 300 and 200, `oldest` is 200. A
    // snapshot from 250 joins this page, while one from 150 is held back because rows between the
    // two may still follow. On the last page, or without rows, `oldest` is 0 and holds nothing
    // back.
    const list =
      page > 1
        ? rows
        : mergeWithFavoriteSnapshots(rows).filter(
            (item) => isWanted(item) && item.favoriteTime >= oldest,
          )
    // The count is kept from falling below what is shown: a backend count of 2 with 3 merged items
    // gives 3.
    return {
      list,
      count: Math.max(countIn(reply, ['count'], list.length), list.length),
      hasmore,
      scopeCounts: favoriteScopeCounts(reply.data, list),
    }
  } catch (error) {
    // Only the first page can be replaced by snapshots. With none to show, the error goes on to
    // the caller, who can so tell a failure from a member without favourites.
    const list = page > 1 ? [] : mergeWithFavoriteSnapshots([]).filter(isWanted)
    if (!list.length) throw error
    const scopeCounts = favoriteScopeCounts({}, list)
    return { list, count: list.length, hasmore: false, scopeCounts }
  }
}

export const fetchMallFavorites = (query: FavoriteQuery = {}) => fetchFavoriteList(query, 'mall')

/** The posts, meetings and cafes that the member likes. */
export async function fetchCommunityLikedList({
  page = 1,
  limit = 10,
} = {}): Promise<FavoritePage> {
  const params = { curpage: page, page, limit }
  const reply = await requestMallApi('member_neighborhood_hub', 'liked_list', params, member)
  const rows = rowsIn(reply.data, 'lists', 'list').map(mapCommunityLikedRow)
  // Entries without a usable id can't be opened, so they are left out. Snapshots play no part
  // here, and a failed request rejects.
  const list = rows.filter(({ id }) => id > 0)
  return { list, count: countIn(reply, ['count'], list.length), hasmore: toBool(reply.hasmore) }
}

export interface FavoriteStoreRow {
  storeId: number
  storeName: string
  avatar: string
  itemsCount: number
  favoriteCount: number
  /** In seconds. */
  favoriteTime: number
  favoriteTimeText: string
}

export async function fetchFavoriteStores({ page = 1, keyword = '' } = {}): Promise<{
  list: FavoriteStoreRow[]
  count: number
  hasmore: boolean
}> {
  const params = { page, keyword }
  const reply = await requestMallApi('member_favorites_store', 'favorites_list', params, member)
  // No copy of the stores is consulted, so a failed request reaches the caller as an error.
  const list = toValueList(asRecord(reply.data).favorites_list).map((row) => ({
    storeId: numberIn(row, 'store_id'),
    storeName: textIn(row, 'store_name'),
    avatar: resolveUploadUrl(textIn(row, 'store_avatar_url', 'store_avatar')),
    itemsCount: numberIn(row, 'items_count'),
    favoriteCount: numberIn(row, 'store_collect'),
    favoriteTime: numberIn(row, 'fav_time'),
    favoriteTimeText: textIn(row, 'fav_time_text'),
  }))
  return { list, count: countIn(reply, ['count'], list.length), hasmore: toBool(reply.hasmore) }
}

export interface FavoriteCounts extends FavoriteScopeCounts {
  community: number
}

/** The counts of the lists themselves, for a backend without an action for them. */
async function countLists(): Promise<FavoriteScopeCounts> {
  // Stands in for a list that failed, so that one failure doesn't reject the pair and lose the
  // other result.
  const nothing = () => ({ list: [], count: 0, scopeCounts: noFavorites() })
  // The first call is made for its `scopeCounts`, hence a single row. The second asks for 50,
  // because its rows can be sorted into subtypes when the backend sends no subtype counts.
  const [all, used] = await Promise.all([
    fetchFavoriteList({ limit: 1 }, 'all').catch(nothing),
    fetchFavoriteList({ limit: 50 }, 'used').catch(nothing),
  ])
  const counts = all.scopeCounts
  const usedSubtypes = sumSubtypes(counts.usedSubtypes)
    ? counts.usedSubtypes
    : used.scopeCounts.usedSubtypes
  // Each kind takes whichever is more, so their sum can be too high.
  const usedCount = Math.max(counts.used, used.count) || sumSubtypes(usedSubtypes)
  // Example: `all` 5, `mall` 4 and a used count of 3 give 7, so the total is not below its parts.
  return {
    all: Math.max(counts.all, counts.mall + usedCount),
    mall: counts.mall,
    used: usedCount,
    usedSubtypes,
  }
}

async function countGoods(): Promise<FavoriteScopeCounts> {
  try {
    // The snapshots go along so that the counts are not lower than what the phone itself knows.
    const { data } = await requestMallApi('member_favorites', 'favorites_counts', {}, member)
    return favoriteScopeCounts(data, listFavoriteSnapshots())
  } catch {
    return countLists()
  }
}

async function countCommunity(): Promise<number> {
  try {
    const { data } = await requestMallApi('member_neighborhood_hub', 'liked_count', {}, member)
    return numberOrDefault(asRecord(data).count)
  } catch {
    // The list is asked for one row, as only its count matters. If that fails too, the count is 0
    // rather than an error.
    return fetchCommunityLikedList({ limit: 1 }).then(
      ({ count }) => count,
      () => 0,
    )
  }
}

/** For the tabs over the favourites. Never fails. */
export async function fetchFavoriteCounts(): Promise<FavoriteCounts> {
  const [goods, community] = await Promise.all([countGoods(), countCommunity()])
  // `all` has to come after the spread, which brings an `all` without the community likes. With
  // `all` 6, `mall` 4, `used` 3 and `community` 2 the result is 7 + 2 = 9.
  return { ...goods, community, all: Math.max(goods.all, goods.mall + goods.used) + community }
}
