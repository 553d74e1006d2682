/*
 * Fetches one item and flattens the backend's nested reply into the record that the goods page
 * shows. The mapper reads the item, store and evaluation parts, and leaves options, reviews,
 * description and recommended cards to their own modules. Values with several possible names go
 * through a first-present lookup, so the order of the names is their precedence. Missing data
 * gives defaults instead of an error, and the requested id stands in when the reply has none.
 */
import { getApiKey } from '~/common/memberSession'
import { t } from '~/texts/translate'
import { pickLocalizedText } from '~/data/bilingual'
import { resolveSiteUrl, resolveUploadUrl } from '~/data/media'
import { maskAccountLikeName, pickUniUid } from '~/data/names'
import {
  asRecord,
  fields,
  firstPresent,
  firstText,
  isRecord,
  listFromText,
  numberIn,
  numberOrDefault,
  parseAmount,
  recordIn,
  textIn,
  toBool,
  toValueList,
  type LooseRecord,
} from '~/data/values'
import { itemShippingFee, mapMallGoodsCard, type MallGoodsCard } from '../catalogue/card'
import { requestMallApi } from '../request'
import { goodsBodyText, sanitizeGoodsBodyHtml } from './body'
import { mapGoodsOptions, resolveSkuItemsId, type GoodsOptions } from './options'
import { buildReviewStats, mapGoodsReview, type GoodsReview, type ReviewStats } from './reviews'

export interface GoodsSeller {
  /** Of the store. */
  id: number
  name: string
  avatar: string
  /** 0 to 5. */
  score: number
  /**
   * The store's member name, masked where it looks like an account: 13800001234 becomes
   * 138*****234.
   */
  tagline: string
  favoriteCount: number
  memberId: number
  /** The seller's user at the chat service. */
  uniUid: string
  raw: LooseRecord
}

export interface MallGoodsDetail extends GoodsOptions {
  id: number
  /**
   * The mapper sets this to the same value as `id`; the item that fits the chosen options is
   * `selectedItemsId`.
   */
  skuId: number
  title: string
  subtitle: string
  price: number
  oldPrice: number
  shippingFee: number
  stock: number
  images: string[]
  /** The description as text and as HTML. */
  desc: string
  bodyHtml: string
  favorite: boolean
  storeFavorite: boolean
  /**
   * Found from the options marked as selected. It equals `id` when none is selected or the
   * combination isn't among those sold.
   */
  selectedItemsId: number
  serviceTags: string[]
  seller: GoodsSeller
  favoriteCount: number
  soldCount: number
  /**
   * The total from the stats, which can be larger than the number of `reviews` that came along.
   */
  reviewCount: number
  reviewStats: ReviewStats
  reviews: GoodsReview[]
  consultCount: number
  recommendList: MallGoodsCard[]
  raw: LooseRecord
}

/** A credit is a number, or a record that has it under one of several names. */
const creditOf = (credit: unknown): unknown =>
  isRecord(credit) ? firstPresent(...fields(credit, 'credit', 'score', 'value', 'text')) : credit

function mapSeller(data: LooseRecord): GoodsSeller {
  const store = recordIn(data, 'store_info')
  // In order of precedence: what is inside store_credit, then the same kind of value on the store
  // itself. Each may be a plain number or a record, so creditOf opens it first: {
  // store_desccredit: { credit: '4.8' } } gives 4.8. Next come the store's average and the item's
  // own stars, and 5 when nothing is found.
  const credits = [
    ...fields(store.store_credit, 'desccredit', 'store_desccredit'),
    ...fields(store, 'store_desccredit', 'desccredit', 'store_score', 'score', 'credit'),
  ]
  const score = firstPresent(
    ...credits.map(creditOf),
    store.store_credit_average,
    ...fields(data.items_evaluate_info, 'star_average', 'good_star'),
  )
  const favoriteCount = firstPresent(
    data.store_favorite_count,
    ...fields(store, 'favorite_count', 'store_collect'),
  )
  return {
    id: numberIn(store, 'store_id'),
    name: textIn(store, 'store_name'),
    avatar: resolveUploadUrl(textIn(store, 'store_avatar_url', 'store_logo', 'store_avatar')),
    score: numberOrDefault(score, 5),
    tagline: maskAccountLikeName(store.member_name),
    favoriteCount: numberOrDefault(favoriteCount),
    memberId: numberIn(store, 'member_id'),
    uniUid: pickUniUid(store) || pickUniUid(data),
    raw: store,
  }
}

/**
 * Gives two or three tags, as only the gift is optional. The empty key is filtered out before
 * translation. An empty record counts as a physical product that can only be bought at once.
 */
const serviceTagsOf = (info: LooseRecord): string[] =>
  [
    toBool(info.is_virtual) ? 'mall.api.virtualProduct' : 'mall.api.physicalProduct',
    toBool(info.have_gift) ? 'mall.api.gift' : '',
    toBool(info.cart) ? 'mall.api.cartAvailable' : 'mall.api.buyNowOnly',
  ]
    .filter(Boolean)
    .map((key) => t(key))

/**
 * The backend's misspelling has to stay, as both keys are looked up, on the item as well as on the
 * store.
 */
const FAVORITE = ['is_favorate', 'is_favorite']

export function mapGoodsDetail(source: unknown, itemsId: number | string): MallGoodsDetail {
  const data = asRecord(source)
  const info = recordIn(data, 'items_info')
  const store = recordIn(data, 'store_info')
  const number = (...values: unknown[]) => numberOrDefault(firstPresent(...values))
  const flag = (...values: unknown[]) => toBool(firstPresent(...values))

  const id = numberIn(info, 'items_id') || numberOrDefault(itemsId)
  // The regular price, which also backs up the other two. With items_price '1,280.00',
  // promotion_price '0.00' and no market price, the promotion parses to 0 and is passed over, so
  // price and oldPrice are both 1280.
  const price = parseAmount(info.items_price)
  // When this list is empty the item's single picture takes its place; paths that resolve to
  // nothing are dropped, so an item without pictures has an empty list.
  const images = listFromText(data.items_image)
  const options = mapGoodsOptions(data)
  const body = firstText(info.mobile_body, info.items_body)
  // Kept as sent, not localised: a name can hold several languages, such as "款式|스타일", and the
  // description code splits it at the bar to find option lines in each of them.
  const optionNames = toValueList(info.spec_name).map((group) => textIn(group, 'name'))
  // Mapped before the stats, which count these rows by score where the backend sends no counts.
  const reviews = toValueList(data.items_eval_list).map(mapGoodsReview)
  const reviewStats = buildReviewStats(data.items_evaluate_info, data, reviews)
  return {
    ...options,
    id,
    skuId: id,
    title: pickLocalizedText(info.items_name),
    subtitle: pickLocalizedText(info.items_jingle),
    price: parseAmount(info.promotion_price) || price,
    oldPrice: parseAmount(info.items_marketprice, price),
    shippingFee: itemShippingFee(info),
    stock: numberIn(info, 'items_storage'),
    images: (images.length ? images : [info.items_image_url]).map(resolveSiteUrl).filter(Boolean),
    desc: goodsBodyText(body, optionNames),
    bodyHtml: sanitizeGoodsBodyHtml(body, optionNames),
    favorite: flag(...fields(data, ...FAVORITE, 'favorite'), ...fields(info, ...FAVORITE)),
    storeFavorite: flag(
      ...fields(data, 'is_store_favorate', 'is_store_favorite', 'store_favorite'),
      ...fields(store, ...FAVORITE, 'is_collect', 'is_collected'),
    ),
    selectedItemsId: resolveSkuItemsId(options.specMap, options.selectedOptionMap, id),
    serviceTags: serviceTagsOf(info),
    seller: mapSeller(data),
    favoriteCount: number(data.favorite_count, ...fields(info, 'favorite_count', 'items_collect')),
    soldCount: number(...fields(info, 'items_salenum', 'sale_count'), data.sale_count),
    reviewCount: reviewStats.all,
    reviewStats,
    reviews,
    consultCount: number(
      ...fields(data, 'consult_count', 'consult_total', 'items_consult_count'),
      info.consult_count,
    ),
    recommendList: toValueList(data.items_commend_list).map(mapMallGoodsCard),
    raw: data,
  }
}

export async function fetchGoodsDetail(itemsId: number | string): Promise<MallGoodsDetail> {
  // With the key the backend remembers what the member has looked at.
  const params = { items_id: itemsId, key: getApiKey() }
  // The id goes along to the mapper, so that the detail keeps it even when the reply is empty.
  const { data } = await requestMallApi('items', 'items_detail', params)
  return mapGoodsDetail(data, itemsId)
}
