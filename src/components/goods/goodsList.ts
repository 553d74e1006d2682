import type { GoodsPage } from '~/data/shop/catalogue/calls'
import type { MallGoodsCard } from '~/data/shop/catalogue/card'

export const GOODS_PAGE = 10

/** Variants of one article share a card. */
export function goodsKey({ commonId, id, title, image, price }: MallGoodsCard): string {
  if (commonId > 0) return `common-${commonId}`
  return id > 0 ? `item-${id}` : `${title}|${image}|${price}`
}

/** A page for `usePagedList`. One that isn't full is the last, whatever the reply says. */
export const pageOfGoods = ({ products, pageTotal, hasmore }: GoodsPage, page: number) => ({
  list: products,
  hasmore: products.length >= GOODS_PAGE && (pageTotal > 0 ? page < pageTotal : hasmore),
})
