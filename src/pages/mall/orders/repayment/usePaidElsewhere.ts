import { isLostCall } from '~/common/accountBridge'
import { queryPayOrder, toMallOutTradeNo } from '~/common/payment/orders'
import { syncPaidOrder } from '~/data/shop/checkout/order'
import type { OrderSummary } from '~/data/shop/orders/summary'
import { usePage } from '~/platform/page'

const AT_ONCE = 3
const TRIES = 2

/** Rejects when the payment service is silent about one number and knows no payment for the other. */
async function hasBeenPaid({ paySn, orderSn }: OrderSummary): Promise<boolean> {
  let silence: unknown
  for (const number of new Set([paySn, orderSn].filter(Boolean).map(toMallOutTradeNo))) {
    const isPaid = await queryPayOrder(number, { awaitNotify: false }).catch((failure: unknown) => {
      if (isLostCall(failure)) silence = failure
      return false
    })
    if (isPaid) return true
  }
  if (silence) throw silence
  return false
}

/** Has the shop record an order whose money the payment service has. Rejects when nobody can tell. */
export async function recordPayment(order: OrderSummary): Promise<boolean> {
  const isPaid = await hasBeenPaid(order)
  if (isPaid) await syncPaidOrder(order.paySn).catch(() => {})
  return isPaid
}

/** The same, where an order of which nobody can tell counts as unpaid. */
export const recordIfPaid = (order: OrderSummary): Promise<boolean> =>
  recordPayment(order).catch(() => false)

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
