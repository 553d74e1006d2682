/*
 * Serves the shop's first page, the goods search, the page of one article and the member's
 * browsing history. The first page and the search share one path: wanted filters and sorts the
 * articles, firstOf turns them into goods, and paged cuts out the page. Opening an article as a
 * signed-in member writes to the history, which the history list and the counter on the account
 * page then read.
 */
import { hours, timeText } from '../days'
import { pictureUrl } from '../files'
import type { Member } from '../members'
import {
  inLang,
  members,
  number,
  ok,
  open,
  paged,
  refuse,
  text,
  type Actions,
  type Call,
} from '../wire'
import { now, stateOf, type World } from '../world'
import { categoryPath, showRoots } from './categories'
import { findGoods, shop, type Article } from './goods'
import { firstOf, showGoods, showGoodsDetail } from './show'

/** By member: what they looked at and when, the latest last. */
const visits = stateOf(
  ({ startedAt }) =>
    new Map([
      [
        101,
        new Map([
          [5005, startedAt - 50 * hours],
          [5007, startedAt - 26 * hours],
          [5001, startedAt - 25 * hours],
          [5009, startedAt - 2 * hours],
        ]),
      ],
    ]),
)

/**
 * A Map runs in the order of insertion, so reversing a copy of it puts the latest visit first: the
 * entries above come out as 5009, 5001, 5007, 5005. Goods that can no longer be found are left
 * out, and visitCount does not count them either.
 */
const visitsOf = (world: World, member: Member) =>
  [...(visits(world).get(member.member_id) ?? [])].reverse().flatMap(([id, time]) => {
    const goods = findGoods(world, id)
    return goods ? [{ goods, time }] : []
  })

export const visitCount = (world: World, member: Member) => visitsOf(world, member).length

function remember(world: World, member: Member, id: number) {
  const seen = visits(world).get(member.member_id) ?? new Map<number, number>()
  // Setting a key that is already there would keep its old place in the Map. Deleting it first
  // moves the article to the end: after another look at 5005, it is the latest visit and not the
  // oldest.
  seen.delete(id)
  visits(world).set(member.member_id, seen.set(id, now()))
}

/** Clients suggest the names of categories as words to search for. */
const searchText = ({ name, jingle, categoryId }: Article) =>
  [name, jingle, ...categoryPath(categoryId).map((category) => category.name)]
    .join('\n')
    .toLowerCase()

/**
 * A filter that reads as 0 is switched off, and an empty keyword is contained in every text, so a
 * call without parameters gets everything online. A category also matches what lies below it:
 * gc_id 1 finds an article in 111, whose path is 1, 11, 111. The filter makes a new array, so the
 * sort, newest first, leaves the shop's own order alone.
 */
function wanted(call: Call): Article[] {
  const keyword = text(call, 'keyword').toLowerCase()
  const category = number(call, 'gc_id')
  const brand = number(call, 'b_id')
  const store = number(call, 'store_id')
  return shop(call.world)
    .articles.filter(
      (article) =>
        article.state === 'online' &&
        searchText(article).includes(keyword) &&
        (!category || categoryPath(article.categoryId).some(({ id }) => id === category)) &&
        (!brand || article.brandId === brand) &&
        (!store || article.store.id === store),
    )
    .sort((one, other) => other.addedAt - one.addedAt)
}

/**
 * The type decides how data is read: a word to search for, or the id of goods as text. The word
 * used here is also the name of category 33, which searchText includes.
 */
const showBanners = (call: Call) => [
  {
    image: pictureUrl(call, 'banner-food-1'),
    title: inLang(call, '延边的味道', '연변의 맛'),
    desc: inLang(call, '大米、蜂蜜、辣白菜', '쌀, 꿀, 김치'),
    type: 'keyword',
    data: inLang(call, '特产', '특산물'),
  },
  {
    image: pictureUrl(call, 'tea-set-1'),
    title: inLang(call, '手工青瓷，一个月两窑', '한 달에 두 번 굽는 청자'),
    desc: inLang(call, '看看这套茶具', '다기 세트 보러 가기'),
    type: 'items',
    data: '5007',
  },
  {
    image: pictureUrl(call, 'snack-box-1'),
    title: inLang(call, '走亲戚带点什么', '선물로 무엇이 좋을까요'),
    desc: inLang(call, '饼干礼盒四十二元', '과자 선물세트 42원'),
    type: 'items',
    data: '5009',
  },
]

const showGoodsList = (call: Call, beside = {}) =>
  paged(call, 'items_list', wanted(call).flatMap(firstOf), (goods) => showGoods(call, goods), {
    beside,
  })

/**
 * On the first page, total counts the matching articles before paging, and the same filters apply
 * to it as to the list.
 */
export const browseActions: Actions = {
  'index/index': open((call) => ({
    ...showGoodsList(call, {
      banner_list: showBanners(call),
      category_list: showRoots(call),
      special_list: [],
    }),
    total: wanted(call).length,
  })),

  'items/items_list': open((call) => showGoodsList(call)),

  'items/items_detail': open((call) => {
    const goods = findGoods(call.world, number(call, 'items_id'))
    if (goods?.article.state !== 'online') {
      return refuse('商品已下架或不存在', '판매가 끝났거나 없는 상품이에요')
    }
    // Comes after the check above, so a refused page leaves no visit. Guests see the article too,
    // but nothing is remembered for them.
    if (call.member) remember(call.world, call.member, goods.variant.id)
    return { data: showGoodsDetail(call, goods) }
  }),

  'member_itemsbrowse/browse_list': members((call, member) =>
    paged(call, 'itemsbrowse_list', visitsOf(call.world, member), ({ goods, time }) => ({
      ...showGoods(call, goods),
      browsetime: time,
      browsetime_text: timeText(time),
    })),
  ),

  'member_itemsbrowse/browse_clearall': members((call, member) => {
    // Drops the member's whole entry; remember starts a new Map at the next visit.
    visits(call.world).delete(member.member_id)
    return ok
  }),
}
