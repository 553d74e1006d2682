import { firstMediaRef } from '../media'
import {
  asRecord,
  fields,
  firstPresent,
  firstText,
  isRecord,
  numberIn,
  parseJson,
  priceIn,
  type LooseRecord,
} from '../values'

/** The thing that a buyer and a seller talk about. */
export interface ConversationTradeItem {
  id: number
  commonId: number
  title: string
  /** As sent. */
  cover: string
  /** 0 for a thing without a price. */
  price: number
  currency: string
  saleScene: string
  status: string
  /** The seller's id at the chat service; empty when the talk doesn't name it. */
  sellerUid: string
  sellerAvatar: string
}

const SELLER_UIDS = ['sellerUniUid', 'seller_uni_uid']
const SELLER_AVATARS = [
  ...['sellerAvatar', 'seller_avatar'],
  ...['member_avatar_url', 'memberAvatarUrl', 'avatar_file', 'avatar'],
]

/** Of a list of pictures, the first one is taken. */
const pictureIn = (record: unknown, ...names: string[]): string =>
  firstMediaRef(
    ...fields(record, ...names).map((value) => (Array.isArray(value) ? value[0] : value)),
  )

/** Some talks keep the record as JSON text, or in another record under "value". */
function openSource(source: unknown): LooseRecord {
  const value = parseJson(source)
  const inner = isRecord(value) && 'value' in value ? parseJson(value.value) : value
  return asRecord(inner)
}

function findItem(source: LooseRecord, names: readonly string[]): LooseRecord | undefined {
  const item = firstPresent(...fields(source, ...names))
  if (isRecord(item)) return item
  return source.type === 'personal_trade_item' ? source : undefined
}

/** The thing in a talk's `source`. Only the chat module's own list also wants shop `goods`. */
export function readConversationItem(
  value: unknown,
  { goods = false } = {},
): ConversationTradeItem | undefined {
  const source = openSource(value)
  const names = ['trade_item', 'tradeItem', 'item', ...(goods ? ['goods'] : [])]
  const item = findItem(source, names)
  if (!item) return undefined
  const text = (...wanted: string[]) => firstText(...fields(item, ...wanted))
  return {
    id: numberIn(item, 'items_id', 'itemsId', 'trade_item_id', 'id'),
    commonId: numberIn(item, 'items_commonid', 'itemsCommonId', 'trade_item_commonid'),
    title: text('title', 'items_name', 'item_title', 'goods_name', 'trade_item_title'),
    cover: pictureIn(
      item,
      ...['cover', 'image', 'thumb', 'items_image', 'items_image_url'],
      ...['trade_item_cover', 'pic'],
    ),
    price: priceIn(item, 'price', 'items_price', 'goods_price', 'trade_item_price'),
    currency: text('currency', 'trade_item_currency'),
    saleScene: text('saleScene', 'sale_scene', 'trade_item_sale_scene'),
    status: text('trade_item_status', 'status'),
    sellerUid:
      text(...SELLER_UIDS, 'trade_item_seller_uni_uid') ||
      firstText(...fields(source, ...SELLER_UIDS)),
    sellerAvatar:
      pictureIn(item, 'sellerAvatar', 'seller_avatar', 'trade_item_seller_avatar') ||
      pictureIn(item, ...SELLER_AVATARS) ||
      pictureIn(source, ...SELLER_AVATARS),
  }
}
