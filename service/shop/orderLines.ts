/*
 * Copies name, price, options and picture out of the goods when an order is made, so a later price
 * change leaves the order as it was.
 */
import type { Names } from '../wire'
import { coverOf, priceOf, specOf, type Goods } from './goods'

/** An article as it was when it was ordered. */
export interface OrderLine {
  id: number
  itemsId: number
  name: string
  spec: Names
  price: number
  quantity: number
  picture: string
  gift?: string
}

export const asOrderLines = (
  orderId: number,
  bought: readonly { goods: Goods; quantity: number }[],
): OrderLine[] =>
  bought.map(({ goods, quantity }, index) => ({
    id: orderId * 10 + index + 1,
    itemsId: goods.variant.id,
    name: goods.article.name,
    spec: specOf(goods),
    price: priceOf(goods),
    quantity,
    picture: coverOf(goods),
    gift: goods.article.gift,
  }))
