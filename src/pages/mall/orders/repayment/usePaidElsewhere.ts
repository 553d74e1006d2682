import { queryPayOrder, toMallOutTradeNo } from '~/common/payment/orders'
import { syncPaidOrder } from '~/data/shop/checkout/order'
import type { OrderSummary } from '~/data/shop/orders/summary'
import { usePage } from '~/platform/page'

const AT_ONCE = 3
const TRIES = 2

async function hasBeenPaid({ paySn, orderSn }: OrderSummary): Promise<boolean> {
  for (const number of new Set([paySn, orderSn].filter(Boolean).map(toMallOutTradeNo))) {
    const isPaid = await queryPayOrder(number, { awaitNotify: false }).catch(() => false)
    if (isPaid) return true
  }
  return false
}

/** Has the shop record an order whose money the payment service has. One that can't tell has none. */
export async function recordIfPaid(order: OrderSummary): Promise<boolean> {
  const isPaid = await hasBeenPaid(order)
  if (isPaid) await syncPaidOrder(order.paySn).catch(() => {})
  return isPaid
}

/**
 * Finds orders that were paid while the shop didn't hear of it, and has it record them. To be called
 * with every first page of the buyer's orders; it asks for each a few times and no more.
 */
export function usePaidElsewhere(reload: () => Promise<unknown>) {
  const page = usePage()
  const tries = new Map<string, number>()

  return async function reconcile(orders: readonly OrderSummary[]) {
    const open = orders.filter(
      ({ canPay, paySn }) => canPay && paySn && (tries.get(paySn) ?? 0) < TRIES,
    )
    // Orders that are paid together need one question.
    const asked = [...new Map(open.map((order) => [order.paySn, order])).values()].slice(0, AT_ONCE)
    for (const { paySn } of asked) tries.set(paySn, (tries.get(paySn) ?? 0) + 1)

    const answers = await Promise.all(asked.map(recordIfPaid))
    if (answers.includes(true)) setTimeout(() => page.closed || void reload(), 500)
  }
}
