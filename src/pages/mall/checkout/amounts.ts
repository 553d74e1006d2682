import { toCents } from '~/common/amount'
import type { CheckoutMeta } from '~/data/shop/checkout/meta'
import { goodsSum, type CheckoutItem } from '~/data/shop/checkout/preview'

export interface Costs {
  shipping: number
  discount: number
}

/** Before there is a preview, shipping is what the goods say of it themselves. */
export function costsOf(
  items: readonly CheckoutItem[],
  preview?: { orderAmount: number; meta: CheckoutMeta },
): Costs {
  const own = toCents(items.reduce((sum, { shippingFee }) => sum + shippingFee, 0))
  if (!preview) return { shipping: own, discount: 0 }
  const { shippingFee, discountAmount } = preview.meta
  const rest = toCents(preview.orderAmount - goodsSum(items))
  const shipping = [shippingFee, own, rest].find((fee) => fee > 0) ?? 0
  return { shipping, discount: Math.max(0, discountAmount) }
}

/** What is paid, and from where. A discount can be larger than the order. */
export function splitTotal(sum: number, { shipping, discount }: Costs, balance: number) {
  const total = toCents(Math.max(0, sum + shipping - discount))
  const fromBalance = Math.min(balance, total)
  return { total, fromBalance, online: toCents(total - fromBalance) }
}
