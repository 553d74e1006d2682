import { toCents } from '~/common/amount'
import { pickLocalizedText } from '~/data/bilingual'
import { resolveSiteUrl } from '~/data/media'
import {
  asRecord,
  fields,
  firstPresent,
  numberIn,
  parseAmount,
  textIn,
  toValueList,
} from '~/data/values'
import { itemShippingFee } from '../catalogue/card'
import { pickItemSpec, specTags } from '../chosenOptions'
import { storeLines } from './meta'
import type { CheckoutDraft } from './order'

/** A line of an order that is being priced. */
export interface CheckoutItem {
  /** Of the goods. */
  id: number
  title: string
  /** The chosen options. */
  skuTags: string[]
  price: number
  quantity: number
  image: string
  shippingFee: number
}

export interface DeliveryAddress {
  id: number
  name: string
  phone: string
  address: string
}

export const goodsSum = (items: readonly Pick<CheckoutItem, 'price' | 'quantity'>[]): number =>
  toCents(items.reduce((sum, { price, quantity }) => sum + price * quantity, 0))

/** What the backend's preview of an order shows; what has to go back with the order is its meta. */
export interface CheckoutPreview {
  items: CheckoutItem[]
  /** NaN when it wasn't sent. */
  orderAmount: number
  /** What the member could pay from the balance. */
  balance: number
  /** Where the backend would send it. */
  address?: DeliveryAddress
}

const amountIn = (row: unknown, names: readonly string[], fallback = 0) =>
  parseAmount(firstPresent(...fields(row, ...names)), fallback)

/** Of the preview, or as the cart has stored it. */
function mapCheckoutItem(row: unknown): CheckoutItem {
  return {
    id: amountIn(row, ['items_id', 'goods_id', 'id', 'itemsId']),
    title: pickLocalizedText(firstPresent(...fields(row, 'items_name', 'goods_name', 'title'))),
    skuTags: specTags(pickItemSpec(row)),
    price: amountIn(row, ['items_price', 'goods_price', 'price']),
    quantity: amountIn(row, ['items_num', 'goods_num', 'quantity'], 1),
    image: resolveSiteUrl(textIn(row, 'items_image_url', 'goods_image_url', 'image')),
    shippingFee: parseAmount(asRecord(row).shippingFee, itemShippingFee(row)),
  }
}

function mapDeliveryAddress(info: unknown): DeliveryAddress | undefined {
  const id = numberIn(info, 'address_id')
  if (!id) return undefined
  return {
    id,
    name: textIn(info, 'true_name'),
    phone: textIn(info, 'mob_phone', 'tel_phone'),
    address: [textIn(info, 'area_info'), textIn(info, 'address')].join(' ').trim(),
  }
}

export function mapCheckoutPreview(data: unknown): CheckoutPreview {
  const { store_cart_list, order_amount, address_info } = asRecord(data)
  return {
    items: toValueList(store_cart_list).flatMap(storeLines).map(mapCheckoutItem),
    orderAmount: parseAmount(order_amount, NaN),
    balance: amountIn(data, ['available_predeposit', 'availablePredeposit']),
    address: mapDeliveryAddress(address_info),
  }
}

/** The lines as the cart has left them, for as long as there is no preview. */
export const draftItems = ({ items }: CheckoutDraft): CheckoutItem[] =>
  items.map(mapCheckoutItem).filter(({ id, title }) => id || title)
