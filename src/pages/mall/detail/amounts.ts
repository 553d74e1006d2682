import { toCents } from '~/common/amount'
import type { CheckoutMeta } from '~/data/shop/checkout/meta'
import { goodsSum, type CheckoutItem } from '~/data/shop/checkout/preview'

interface Answered {
  items: readonly Pick<CheckoutItem, 'price' | 'quantity'>[]
  /** NaN when it wasn't sent. */
  orderAmount: number
}

export interface DirectCosts {
  sum: number
  shipping: number
  discount: number
  total: number
}

/** What one article costs when it is bought at once. The order's sum tells what the rest leaves out. */
export function directCosts(
  { items, orderAmount }: Answered,
  { shippingFee, discountAmount }: Pick<CheckoutMeta, 'shippingFee' | 'discountAmount'>,
): DirectCosts {
  const sum = goodsSum(items)
  const above = Number.isNaN(orderAmount) ? 0 : Math.max(0, toCents(orderAmount - sum))
  const shipping = shippingFee > 0 ? shippingFee : above
  const rest = above ? Math.max(0, toCents(shipping - above)) : 0
  const discount = discountAmount > 0 ? discountAmount : rest
  return { sum, shipping, discount, total: toCents(Math.max(0, sum + shipping - discount)) }
}
