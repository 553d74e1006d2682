/*
 * Joins the actions of selling, publishing, trading and pickup into one table and adds those for
 * browsing. For a list, `wanted` picks and sorts the goods, `paged` cuts out the page and
 * `showUsed` shapes its entries. The detail action also counts the look. The bare import of the
 * sample comments is there for its effect, which is to register them.
 */
import { newestFirst } from '../bump'
import { pictureUrl } from '../files'
import { memberById } from '../members'
import { pickupActions } from '../pickup'
import { liesIn } from '../regions'
import {
  flag,
  inLang,
  matchesContentLang,
  number,
  open,
  paged,
  refuse,
  text,
  type Actions,
  type Call,
} from '../wire'
import { isWithin, showCategories, showRootCategory } from './categories'
import { findUsedGoods, isListed, usedGoods, type UsedGoods } from './goods'
import { ownGoodsActions } from './own'
import { publishActions } from './publish'
import { showUsed, showUsedDetail } from './show'
import { tradeActions } from './trade'
import './samples/comments'

const showBanners = (call: Call) => [
  {
    id: 1,
    image: pictureUrl(call, 'banner-market-1'),
    title: inLang(call, '带车筐的自行车，等你来骑', '바구니 달린 자전거, 새 주인을 찾아요'),
    subtitle: inLang(call, '北大区 · 可以试骑', '북대구 · 시승 가능'),
    action_type: 'items',
    action_data: '1001',
  },
  {
    id: 2,
    image: pictureUrl(call, 'banner-food-1'),
    title: inLang(call, '今晚吃火锅', '오늘 저녁은 훠궈'),
    subtitle: inLang(call, '河南街 · 先订桌再出门', '하남가 · 자리부터 예약하세요'),
    action_type: 'keyword',
    action_data: '火锅',
  },
  {
    id: 3,
    image: pictureUrl(call, 'banner-cars-1'),
    title: inLang(call, '街坊的二手车', '이웃이 타던 중고차'),
    subtitle: inLang(call, '车况当面看', '직접 보고 고르세요'),
    action_type: 'url',
    action_data: '/pages/usedCar/list',
  },
]

/**
 * A condition whose field is empty or 0 lets everything through. Available and reserved goods pass
 * by status, completed ones only with include_completed, and paused ones not at all. The line
 * break between title and body keeps the end of one and the start of the other from matching as
 * one word.
 */
function wanted(call: Call): UsedGoods[] {
  const keyword = text(call, 'keyword').toLowerCase()
  const category = number(call, 'gc_id')
  const scene = text(call, 'sale_scene')
  const tradeKind = text(call, 'estate_trade_kind')
  const store = number(call, 'store_id')
  const region = text(call, 'region_text')
  const completed = flag(call, 'include_completed')
  // `filter` makes a new array, so sorting it in place leaves the stored order alone.
  return usedGoods(call.world)
    .list.filter(
      (goods) =>
        (isListed(goods) || (completed && goods.status === 'completed')) &&
        `${goods.title}\n${goods.body}`.toLowerCase().includes(keyword) &&
        (!category || isWithin(goods.categoryId, category)) &&
        (!scene || goods.scene === scene) &&
        (!tradeKind || goods.facts?.estate_trade_kind === tradeKind) &&
        (!store || memberById(call.world, goods.sellerId)?.store_id === store) &&
        liesIn(goods.region, region) &&
        matchesContentLang(call, goods.title),
    )
    .sort(newestFirst)
}

export const usedGoodsActions: Actions = {
  ...ownGoodsActions,
  ...pickupActions,
  ...publishActions,
  ...tradeActions,

  'used_home/index': open((call) => ({
    data: {
      root_category: showRootCategory(),
      category_list: showCategories(0),
      banner_list: showBanners(call),
      special_list: [],
    },
  })),

  'used_home/items_list': open((call) => {
    // With 0, `wanted` skips the category test and `showCategories` returns the top level.
    const category = number(call, 'gc_id')
    return paged(call, 'items_list', wanted(call), (goods) => showUsed(call, goods), {
      beside: {
        root_category: showRootCategory(),
        category_list: showCategories(category),
        current_category_id: category,
      },
    })
  }),

  'used_home/items_detail': open((call) => {
    // `as const` makes this a pair, which can be spread into the two id parameters.
    const ids = [number(call, 'items_id'), number(call, 'items_commonid')] as const
    const goods =
      findUsedGoods(call.world, ...ids) ?? refuse('商品不存在或已删除', '없거나 삭제된 상품이에요')
    // Counted before showing, so the reply includes this look.
    goods.views += 1
    const data = showUsedDetail(call, goods)
    // Lowered after showing: with 2 waits, the first two replies say processing and the third has
    // the video.
    if (goods.videoWaits) goods.videoWaits -= 1
    return { data }
  }),
}
