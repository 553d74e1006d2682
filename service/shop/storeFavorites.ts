/*
 * Keeps the stores that members have saved, separately for each world, and answers the calls that
 * check, add, remove and list them. The inner maps are changed in place, so counts and lists
 * follow at once. A member without a map has saved nothing; the first add creates it.
 */
import { days, dayText } from '../days'
import { pictureUrl } from '../files'
import type { Member } from '../members'
import { members, number, ok, paged, refuse, text, texts, type Actions, type Call } from '../wire'
import { now, stateOf, type World } from '../world'
import { shop } from './goods'
import { storeById, type Store } from './stores'

/** By member: store id to the time when it was saved. */
const favorites = stateOf(
  ({ startedAt }) =>
    new Map([
      [101, new Map([[202, startedAt - 6 * days]])],
      [103, new Map([[202, startedAt - 30 * days]])],
      [104, new Map([[301, startedAt - 12 * days]])],
    ]),
)

/**
 * Spreading the map into an array lets sort put the latest first without touching the stored
 * order.
 */
const savedBy = (world: World, member: Member) =>
  [...(favorites(world).get(member.member_id) ?? [])]
    .flatMap(([id, time]) => {
      // An id without a store is skipped here, so the list and favoriteStoreCount leave it out
      // alike.
      const store = storeById(id)
      return store ? [{ store, time }] : []
    })
    .sort((one, other) => other.time - one.time)

export const favoriteStoreCount = (world: World, member: Member) => savedBy(world, member).length

/**
 * `store_collect` counts members, not visits: with the starting data store 202 gets 2. Articles
 * are matched by identity, so they must hold the same Store object that storeById returns.
 */
const show = (call: Call, { store, time }: { store: Store; time: number }) => ({
  store_id: store.id,
  store_name: store.name,
  store_avatar_url: pictureUrl(call, store.picture),
  store_collect: [...favorites(call.world).values()].filter((saved) => saved.has(store.id)).length,
  items_count: shop(call.world).articles.filter(
    (article) => article.store === store && article.state === 'online',
  ).length,
  fav_time: time,
  fav_time_text: dayText(time),
})

export const storeFavoriteActions: Actions = {
  'member_favorites_store/favorites_check': members((call, member) => {
    const saved = favorites(call.world).get(member.member_id)
    // The map's keys are numbers, and `has` would not find "202" as text.
    const ids = texts(call, 'store_ids').map(Number)
    return { data: { favorite_ids: ids.filter((id) => saved?.has(id)) } }
  }),

  'member_favorites_store/favorites_add': members((call, member) => {
    const id = number(call, 'store_id')
    if (!storeById(id)) refuse('店铺不存在', '없는 상점이에요')
    const saved = favorites(call.world).get(member.member_id) ?? new Map<number, number>()
    if (saved.has(id)) refuse('已收藏', '이미 찜한 상점입니다')
    // `set` on the inner map returns that map, so one line saves the store and also files a new
    // member's map.
    favorites(call.world).set(member.member_id, saved.set(id, now()))
    return ok
  }),

  'member_favorites_store/favorites_del': members((call, member) => {
    // `delete` is true only if the store was saved; a member without a map gives undefined and is
    // refused as well.
    const removed = favorites(call.world).get(member.member_id)?.delete(number(call, 'store_id'))
    return removed ? ok : refuse('取消失败', '취소 실패')
  }),

  'member_favorites_store/favorites_list': members((call, member) => {
    const keyword = text(call, 'keyword')
    // An empty keyword is part of any name, so it filters nothing. `count` below is the number of
    // matches, not the size of the page.
    const rows = savedBy(call.world, member).filter(({ store }) => store.name.includes(keyword))
    return {
      ...paged(call, 'favorites_list', rows, (row) => show(call, row)),
      count: rows.length,
    }
  }),
}
