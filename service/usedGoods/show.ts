/*
 * Turns a record of used goods into the fields clients read. `showUsed` makes the entry of a list,
 * and `showUsedDetail` builds on that entry, so list and detail agree on pictures, pickup and
 * counts. The seller is looked up on each call, so a changed name or picture shows without
 * touching the goods. Views and video waits are counted by the caller.
 */
import { sortTime } from '../bump'
import { timeText } from '../days'
import { favoriteCount, isFavorite } from '../favorites'
import { pictureUrl, videoUrl } from '../files'
import { creditOf } from '../memberHome'
import { memberById } from '../members'
import { person } from '../people'
import { showPickup } from '../pickup'
import { commentsOn } from '../reviews'
import { inLang, type Call, type Names } from '../wire'
import { categoryOf, summary, type TradeStatus, type UsedGoods } from './goods'

/**
 * The type asks for a label for each status, so adding a status without one doesn't compile.
 */
const statusLabels: Record<TradeStatus, Names> = {
  available: ['在售', '판매중'],
  reserved: ['预约中', '예약중'],
  paused: ['已下架', '판매중지'],
  completed: ['交易完成', '거래완료'],
}

/**
 * Only an available flat for monthly rent gets the wording of rentals; once reserved, paused or
 * completed it shares the common labels.
 */
export function statusLabel(call: Call, { status, facts }: UsedGoods): string {
  const isForRent = facts?.estate_trade_kind === 'monthly_rent'
  if (isForRent && status === 'available') return inLang(call, '出租中', '임대중')
  return inLang(call, ...statusLabels[status])
}

/**
 * Pairs each status with its label in the caller's language, in the order of the table above.
 */
export const showStatusLabels = (call: Call) =>
  Object.fromEntries(
    Object.entries(statusLabels).map(([status, texts]) => [status, inLang(call, ...texts)]),
  )

/**
 * While waits remain, the file name is held back and processing is 1. At 0 or undefined the
 * address appears, and a thing without a video gets an empty list.
 */
const videosOf = (call: Call, goods: UsedGoods) => ({
  video_sources: goods.video && !goods.videoWaits ? [videoUrl(call, goods.video)] : [],
  video_processing: Number(Boolean(goods.videoWaits)),
})

/**
 * If no member is found, the fields are still there, with 0 and empty strings.
 */
function showStore(call: Call, goods: UsedGoods) {
  const seller = memberById(call.world, goods.sellerId)
  return {
    store_id: seller?.store_id ?? 0,
    store_name: seller?.store_name ?? '',
    store_avatar_url: pictureUrl(call, seller?.avatar ?? ''),
  }
}

/** A thing in a list. */
export function showUsed(call: Call, goods: UsedGoods) {
  const seller = memberById(call.world, goods.sellerId)
  // The price goes out as typed, commas included. The facts are spread last and would win over a
  // field of the same name; the car_ and estate_ prefixes keep them apart.
  return {
    items_id: goods.id,
    items_commonid: goods.commonId,
    items_name: goods.title,
    items_jingle: summary(goods),
    items_body: goods.body,
    items_price: goods.price,
    items_image_url: pictureUrl(call, goods.pictures[0] ?? ''),
    items_addtime: goods.addedAt,
    items_edittime: goods.editedAt ?? goods.addedAt,
    image_list: goods.pictures.map((name) => pictureUrl(call, name)),
    ...videosOf(call, goods),
    gc_id: goods.categoryId,
    category_name: categoryOf(goods),
    click_count: goods.views,
    consult_count: commentsOn(call.world, goods.id).length,
    // Clients show it as the number of those who saved the thing.
    evaluation_count: favoriteCount(call.world, goods.id),
    favorite_count: favoriteCount(call.world, goods.id),
    is_favorite: Number(isFavorite(call.world, call.member, goods.id)),
    ...showStore(call, goods),
    member_id: goods.sellerId,
    member_name: seller?.member_name ?? '',
    nickname: seller?.nickname ?? '',
    seller_uni_uid: seller?.uni_uid ?? '',
    personal_region_text: goods.region,
    personal_sale_scene: goods.scene,
    personal_trade_status: goods.status,
    personal_trade_status_label: statusLabel(call, goods),
    personal_is_free: Number(Boolean(goods.free)),
    personal_bump_time: goods.bumpedAt ?? 0,
    sort_time: sortTime(goods),
    pickup_service: showPickup(call, goods.id, goods.pickup),
    ...goods.facts,
  }
}

function showSeller(call: Call, goods: UsedGoods) {
  const seller = memberById(call.world, goods.sellerId)
  // Without a seller the whole store_info is an empty object, unlike the store fields of a list
  // entry.
  if (!seller) return {}
  return {
    ...person(call, seller),
    ...showStore(call, goods),
    area_info: seller.region,
    last_logintime: timeText(seller.lastSeen),
    store_credit: { desccredit: { credit: creditOf(call.world, seller) } },
  }
}

/** The whole thing, with what its owner's form needs to fill itself. */
export function showUsedDetail(call: Call, goods: UsedGoods) {
  const used = showUsed(call, goods)
  // Pictures, pickup, consult count and favourite mark appear twice: inside items_info through the
  // spread, and again beside it.
  return {
    items_info: {
      ...used,
      items_click: goods.views,
      items_marketprice: goods.marketPrice ?? goods.price,
      items_video: goods.video ?? '',
      gc_name: used.category_name,
      // In the order of the image_list: the form pairs names and addresses.
      image_all: goods.pictures.map((name) => `${name}.jpg`),
      personal_allow_offer: Number(Boolean(goods.allowOffer)),
      personal_trade_type: goods.free ? 'free' : 'sale',
      personal_address_id: goods.addressId ?? 0,
    },
    image_list: used.image_list,
    ...videosOf(call, goods),
    pickup_service: used.pickup_service,
    consult_count: used.consult_count,
    is_favorite: used.is_favorite,
    store_info: showSeller(call, goods),
  }
}
