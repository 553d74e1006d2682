/*
 * Remembers which items each member saved and when, and answers the calls that check, add, remove,
 * list and count them. The state holds only item numbers and times; savedBy looks up the items
 * when a list or a count is needed. Adding and removing go through save and unsave, which refuse a
 * change that would have no effect.
 */
import { days, dayText } from './days'
import { pictureUrl } from './files'
import { findItem, type Item } from './items'
import { memberById, type Member } from './members'
import { members, number, ok, paged, refuse, text, texts, type Actions, type Call } from './wire'
import { now, stateOf, type World } from './world'

/** By member: item id to the time when it was saved. */
const favorites = stateOf(({ startedAt }) => {
  // The place in the list sets the age: for member 101, item 1007 was saved one day before the
  // start and 5014 five days before. The newest therefore comes first.
  const samples: [memberId: number, ids: number[]][] = [
    [101, [1007, 5005, 2002, 5002, 5014]],
    [102, [1001, 1109, 2002, 3001, 4002]],
    [103, [1102, 1201, 2001, 2002, 3004, 5003]],
    [104, [1001, 1007, 2001, 3001, 4001]],
    [105, [1001, 1203, 2005, 4002, 5001]],
  ]
  return new Map(
    samples.map(([memberId, ids]) => [
      memberId,
      new Map(ids.map((id, index) => [id, startedAt - (index + 1) * days])),
    ]),
  )
})

/**
 * False without a member, so callers need not check for one.
 */
export const isFavorite = (world: World, member: Member | undefined, id: number): boolean =>
  Boolean(member && favorites(world).get(member.member_id)?.has(id))

/** How many members saved the item. */
export const favoriteCount = (world: World, id: number): number =>
  [...favorites(world).values()].filter((saved) => saved.has(id)).length

export function save(world: World, member: Member, id: number) {
  // Refusing here also protects the time of the first save, which would otherwise be overwritten.
  if (isFavorite(world, member, id)) refuse('已收藏', '이미 찜한 상품입니다')
  const saved = favorites(world).get(member.member_id) ?? new Map<number, number>()
  // Map.set returns the map itself, so this adds the item and stores the map in one go. Storing it
  // matters for a member's first favourite, when the map was only just made.
  favorites(world).set(member.member_id, saved.set(id, now()))
}

export function unsave(world: World, member: Member, id: number) {
  // Gives undefined if the member has no map and false if the item is not in it. Both are refused.
  if (!favorites(world).get(member.member_id)?.delete(id)) refuse('取消失败', '취소 실패')
}

/** Those among the ids that the member has saved. */
export const savedAmong = (call: Call, member: Member, field: string) => ({
  data: {
    favorite_ids: texts(call, field)
      .map(Number)
      .filter((id) => isFavorite(call.world, member, id)),
  },
})

interface Saved {
  item: Item
  time: number
}

const savedBy = (world: World, member: Member): Saved[] =>
  [...(favorites(world).get(member.member_id) ?? [])]
    .flatMap(([id, time]) => {
      // A saved item that cannot be found drops out of lists and tab counts, though its number
      // stays in the state. favoriteCount does not look items up and still includes it.
      const item = findItem(world, id)
      return item ? [{ item, time }] : []
    })
    .sort((one, other) => other.time - one.time)

/**
 * Whatever is not from the mall counts as used, including kinds that have no subtype of their own.
 */
const scopeOf = (item: Item) => (item.kind === 'mall' ? 'mall' : 'used')

/** For the tabs over the favourites and for the personal centre. */
export function favoriteCounts(world: World, member: Member) {
  // Counts what savedBy finds, so the tabs agree with the unfiltered list. With 5 items of which 3
  // are used, the mall gets 5 - 3 = 2.
  const items = savedBy(world, member).map(({ item }) => item)
  const used = items.filter((item) => scopeOf(item) === 'used')
  // An item of a kind that is not named here still counts under used, so the subtypes may add up
  // to less.
  const subtypes = ['personal_used', 'pension', 'used_car', 'real_estate', 'agriculture', 'lesson']
  return {
    scope_counts: { all: items.length, mall: items.length - used.length, used: used.length },
    subtype_counts: Object.fromEntries(
      subtypes.map((subtype) => [subtype, used.filter((item) => item.kind === subtype).length]),
    ),
  }
}

const scenes = ['personal_used', 'used_car', 'real_estate']

/**
 * The item's own row comes first, so the fields below win where names are the same. Prices are
 * added only for items without such a row.
 */
function show(call: Call, { item, time }: Saved) {
  // The item's own store goes before the seller's; if neither is there, the store is 0 with an
  // empty name.
  const seller = memberById(call.world, item.memberId)
  return {
    ...item.showRow?.(call),
    favorite_id: item.id,
    favorite_scope: scopeOf(item),
    fav_time: time,
    fav_time_text: dayText(time),
    items_id: item.id,
    items_commonid: item.commonId,
    items_name: item.title,
    ...(!item.showRow && { items_price: item.price, items_marketprice: item.price }),
    items_image_url: pictureUrl(call, item.cover),
    store_id: item.store?.id ?? seller?.store_id ?? 0,
    store_name: item.store?.name ?? seller?.store_name ?? '',
    seller_member_id: item.memberId,
    seller_uni_uid: seller?.uni_uid ?? '',
    personal_sale_scene: scenes.includes(item.kind) ? item.kind : '',
    personal_trade_type: scopeOf(item) === 'used' ? item.kind : '',
    personal_region_text: item.region,
    gc_name: item.category ?? '',
  }
}

export const favoriteActions: Actions = {
  'member_favorites/favorites_check': members((call, member) =>
    savedAmong(call, member, 'items_ids'),
  ),

  'member_favorites/favorites_add': members((call, member) => {
    const id = number(call, 'items_id')
    // Has to be checked here, because save takes any number without looking it up.
    if (!findItem(call.world, id)) refuse('商品不存在或已删除', '없거나 삭제된 상품이에요')
    save(call.world, member, id)
    return ok
  }),

  'member_favorites/favorites_del': members((call, member) => {
    unsave(call.world, member, number(call, 'items_id'))
    return ok
  }),

  'member_flea/favorites_del_json': members((call, member) => {
    // Does the same as favorites_del under another field name. A favourite has no number of its
    // own: show sends the item's number as favorite_id.
    unsave(call.world, member, number(call, 'fav_id'))
    return ok
  }),

  'member_favorites/favorites_list': members((call, member) => {
    const scope = text(call, 'scope') || 'all'
    const subtype = text(call, 'subtype')
    const keyword = text(call, 'keyword').toLowerCase()
    // An empty subtype or keyword lets everything through, since each title includes the empty
    // string.
    const rows = savedBy(call.world, member).filter(
      ({ item }) =>
        (scope === 'all' || scopeOf(item) === scope) &&
        (!subtype || item.kind === subtype) &&
        item.title.toLowerCase().includes(keyword),
    )
    // The count is that of the filtered rows, while the counts for the tabs ignore the filters.
    return paged(call, 'favorites_list', rows, (row) => show(call, row), {
      beside: { count: rows.length, ...favoriteCounts(call.world, member) },
    })
  }),

  'member_favorites/favorites_counts': members((call, member) => ({
    data: favoriteCounts(call.world, member),
  })),
}
