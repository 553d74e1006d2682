/*
 * Reads the member's cart from the mall backend and sends changes to it. A reply is mapped from
 * the outside in: store rows become CartStores, their lines CartItems, and the items are then also
 * gathered in one flat list. Changes return the backend's reply and leave a cart read earlier as
 * it was, so a caller must fetch again to see their effect.
 */
import { pickLocalizedText } from '~/data/bilingual'
import { resolveSiteUrl } from '~/data/media'
import {
  asRecord,
  numberIn,
  numberOrDefault,
  parseAmount,
  textIn,
  toValueList,
  type LooseRecord,
} from '~/data/values'
import { itemShippingFee } from '../catalogue/card'
import { requestMallApi } from '../request'
import { formatSpecText, pickItemSpec } from '../chosenOptions'

export interface CartItem {
  id: number
  cartId: number
  /**
   * The goods' number; `id` and `cartId` both hold the number of the cart line.
   */
  itemsId: number
  storeId: number
  storeName: string
  title: string
  /** The chosen options. */
  service: string
  sku: string
  price: number
  oldPrice: number
  shippingFee: number
  quantity: number
  selected: boolean
  images: string[]
  stock: number
  raw: LooseRecord
}

export interface CartStore {
  id: number
  storeId: number
  storeName: string
  items: CartItem[]
  voucher: unknown[]
  /** What the store takes off from some amount on; null when nothing. */
  mansong: unknown
  /**
   * Null also when the backend sends 0, false or an empty text.
   */
  freeFreight: unknown
  raw: LooseRecord
}

/**
 * A line's own store fields win; `store` fills in where the id is 0 or the name empty.
 */
function mapCartItem(row: unknown, store: { storeId: number; storeName: string }): CartItem {
  const line = asRecord(row)
  const id = numberIn(line, 'cart_id')
  const spec = formatSpecText(pickItemSpec(line))
  // Read ahead of the result because it is also the fallback for the old price: 20 without a
  // market price gives 20 for both.
  const price = parseAmount(line.items_price)
  const image = resolveSiteUrl(textIn(line, 'items_image_url'))
  return {
    id,
    cartId: id,
    itemsId: numberIn(line, 'items_id'),
    storeId: numberIn(line, 'store_id') || store.storeId,
    storeName: textIn(line, 'store_name') || store.storeName,
    title: pickLocalizedText(line.items_name),
    service: spec,
    sku: spec,
    price,
    oldPrice: parseAmount(line.items_marketprice, price),
    shippingFee: itemShippingFee(line),
    quantity: numberOrDefault(line.items_num, 1),
    selected: true,
    images: image ? [image] : [],
    stock: numberIn(line, 'items_storage'),
    raw: line,
  }
}

function mapCartStore(row: unknown): CartStore {
  const raw = asRecord(row)
  const storeId = numberIn(raw, 'store_id')
  const storeName = textIn(raw, 'store_name')
  return {
    id: storeId,
    storeId,
    storeName,
    items: toValueList(raw.items).map((line) => mapCartItem(line, { storeId, storeName })),
    voucher: toValueList(raw.voucher),
    mansong: raw.mansong || null,
    freeFreight: raw.free_freight || null,
    raw,
  }
}

export interface Cart {
  stores: CartStore[]
  items: CartItem[]
  /**
   * Taken from the backend, not added up from the items.
   */
  sum: number
  count: number
}

export async function fetchCart(): Promise<Cart> {
  const { data } = await requestMallApi('member_cart', 'cart_list', {}, { auth: true })
  const { cart_list, sum, cnt } = asRecord(data)
  const stores = toValueList(cart_list).map(mapCartStore)
  // These are the same objects as in the stores, so changing one here changes it there too.
  const items = stores.flatMap((store) => store.items)
  return {
    stores,
    items,
    sum: parseAmount(sum),
    count: numberOrDefault(cnt, items.length),
  }
}

const change = (action: string, params: LooseRecord) =>
  requestMallApi('member_cart', action, params, { post: true, auth: true })

export const addToCart = (itemsId: number, quantity: number) =>
  change('cart_add', { items_id: itemsId, quantity })

/**
 * Wants the number of the cart line, whereas adding wants that of the goods.
 */
export const changeCartQuantity = (cartId: number, quantity: number) =>
  change('cart_edit_quantity', { cart_id: cartId, quantity })

export const removeCartLine = (cartId: number) => change('cart_del', { cart_id: cartId })
