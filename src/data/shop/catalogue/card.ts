import { t } from '~/texts/translate'
import { pickLocalizedText } from '~/data/bilingual'
import { resolveSiteUrl } from '~/data/media'
import { pickUniUid } from '~/data/names'
import {
  asRecord,
  fields,
  firstPresent,
  firstSet,
  numberIn,
  parseAmount,
  textIn,
  toBool,
  type LooseRecord,
} from '~/data/values'

/** Goods of the shop as every list shows them. */
export interface MallGoodsCard {
  id: number
  itemsId: number
  commonId: number
  contentType: 'mall'
  brand: string
  storeName: string
  authorName: string
  storeId: number
  sellerMemberId: number
  memberId: number
  /** The seller's user at the chat service. */
  sellerUniUid: string
  authorId: number | string
  title: string
  price: number
  marketPrice: number
  shippingFee: number
  sold: number
  image: string
  badge: string
  coupon: string
  liked: boolean
  gcId: number
  gcId1: number
  gcId2: number
  gcId3: number
  evaluationCount: number
  raw: LooseRecord
}

const FREIGHT = [
  'items_freight',
  'goods_freight',
  'item_freight',
  'freight_fee',
  'shipping_fee',
  'freight',
  'transport_fee',
]

export const itemShippingFee = (row: unknown): number =>
  parseAmount(firstPresent(...fields(row, ...FREIGHT)))

const BADGES = {
  sole_flag: 'mall.api.mobileSpecial',
  group_flag: 'mall.api.groupBuy',
  xianshi_flag: 'mall.api.limitedSale',
}

function badgeOf(row: LooseRecord): string {
  const badge = Object.entries(BADGES).find(([flag]) => toBool(row[flag]))
  return badge ? t(badge[1]) : ''
}

export function mapMallGoodsCard(source: unknown): MallGoodsCard {
  const row = asRecord(source)
  const amount = (names: string[], known?: number) =>
    parseAmount(firstSet(...fields(row, ...names)), known)
  const id = numberIn(row, 'items_id')
  const storeId = numberIn(row, 'store_id')
  const storeName = textIn(row, 'store_name')
  const memberId = numberIn(row, 'seller_member_id', 'member_id')
  const sellerUniUid = pickUniUid(row)
  const price = amount(['items_price_raw', 'items_price'])
  return {
    id,
    itemsId: id,
    commonId: numberIn(row, 'items_commonid'),
    contentType: 'mall',
    brand: pickLocalizedText(textIn(row, 'brand_name', 'store_name')),
    storeName,
    authorName: storeName,
    storeId,
    sellerMemberId: memberId,
    memberId,
    sellerUniUid,
    authorId: memberId || sellerUniUid || storeId,
    title: pickLocalizedText(row.items_name),
    price,
    marketPrice: amount(['items_marketprice_raw', 'items_marketprice'], price),
    shippingFee: itemShippingFee(row),
    sold: numberIn(row, 'items_salenum', 'sale_count'),
    image: resolveSiteUrl(textIn(row, 'items_image_url', 'items_thumb')),
    badge: badgeOf(row),
    coupon: toBool(row.have_gift) ? t('mall.api.gift') : '',
    liked: false,
    gcId: numberIn(row, 'gc_id'),
    gcId1: numberIn(row, 'gc_id_1'),
    gcId2: numberIn(row, 'gc_id_2'),
    gcId3: numberIn(row, 'gc_id_3'),
    evaluationCount: numberIn(row, 'evaluation_count'),
    raw: row,
  }
}
