import { formatMoney } from '~/common/amount'
import { followLastMember } from '~/common/lastMember'
import type { WaitingPage } from '~/common/payment/biometric'
import type { PayCode } from '~/common/payment/methods'
import { buildMallPayOrder, resolveOutTradeNo } from '~/common/payment/orders'
import { orderResultPage } from '~/common/routes'
import { syncPaidOrder } from '~/data/shop/checkout/order'
import type { PlacedOrder } from '~/data/shop/checkout/placed'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import type { PageContext } from '~/platform/page'
import type { PaymentResult } from '~/platform/payments'
import { localizeErrorMessage } from '~/texts/errors'
import { t } from '~/texts/translate'
import { wordsOf } from '~/texts/words'

/*
 * From the tap to the money. `usePurchase` buys what a page shows, `useRepayment` pays an order that
 * stands. Both take the same way, from the second step on as `runPayFlow`:
 *
 * 1. The page says what is bought, at its present price. If that isn't what showed at the tap, it ends.
 * 2. `confirm`: fingerprint, face or pay password. Whoever has left the page by then orders nothing.
 * 3. `place`: the shop takes the order. Without an answer it may stand: the member is sent to look.
 * 4. The payment service takes the money, unless none is due. Whoever has left the page by then finds
 *    the order among their own, still to be paid.
 * 5. The result opens, or a toast tells how it ended.
 *
 * Money can go without the shop hearing of it: `usePaidElsewhere` looks for such orders.
 */

const word = wordsOf({
  unpaid: [
    '订单已提交，还没有付款，可以到“我的订单”里付',
    '주문은 접수됐고 아직 결제 전이에요. ‘내 주문’에서 결제할 수 있어요',
  ],
})

/** What differs from page to page on the way to the money. */
export interface PayPolicy {
  page: WaitingPage
  /** Who has gone away from it before the payment begins has called it off. */
  isWanted: () => boolean
  /** The pay password, empty where none is needed; nothing when the member doesn't pay now. */
  confirm: () => Promise<string | undefined>
  /** Submits the order, unless it stands already. */
  place: (password: string) => Promise<PlacedOrder>
  provider: () => PayCode
  /** What the order costs: what the result shows when nothing was left to pay. */
  total: number
  /** Closes what the next page must not find open, and what invites to buy again. */
  leaving?: (outcome: PayOutcome) => void
}

export type PayOutcome = 'paid' | 'unconfirmed' | 'cancelled' | 'failed'

function outcomeOf(result: PaymentResult): PayOutcome {
  if (result.kind === 'cancel') return 'cancelled'
  if (result.kind === 'fail') return 'failed'
  const { has_paid, user_order_success } = result.state
  if (has_paid) return 'paid'
  return has_paid === false || user_order_success === false ? 'unconfirmed' : 'paid'
}

function unpaidText(page: WaitingPage, result: PaymentResult): string {
  const section = page === 'orders' ? 'mall.orders' : 'mall.checkout'
  if (result.kind === 'cancel') return t('mall.checkout.paymentCanceled')
  if (result.kind === 'success') return t(`${section}.paymentPendingNotice`)
  return localizeErrorMessage(result.errMsg, `${section}.paymentRequestFailed`)
}

const NOTHING_DUE: PaymentResult = { kind: 'success', state: { has_paid: true } }

/** Resolves with how it ended; with nothing when it came to no payment. */
export async function runPayFlow(
  page: PageContext,
  policy: PayPolicy,
): Promise<PayOutcome | undefined> {
  const password = await policy.confirm()
  if (password === undefined || !policy.isWanted()) return undefined
  const { paySn, due } = await policy.place(password)
  // An order that waits for its money isn't paid because nobody names the sum.
  const isSettled = due <= 0 && policy.page !== 'orders'
  if (!policy.isWanted() && !isSettled) {
    // Nobody is called back, but must know that there is a new order.
    if (policy.page !== 'orders') toast(word('unpaid'))
    return undefined
  }

  const isStillHere = followLastMember()
  const payment = buildMallPayOrder({ paySn, amount: due, provider: policy.provider() })
  const result = isSettled ? NOTHING_DUE : await platform().payments.pay(payment)
  if (!isStillHere()) return undefined
  const outcome = outcomeOf(result)
  if (outcome === 'paid' || outcome === 'unconfirmed') policy.leaving?.(outcome)
  // A checkout has nothing more to offer once its order stands; the other pages keep the member.
  const opensResult = outcome === 'paid' || policy.page === 'checkout'
  if (!page.onTop || !opensResult) {
    toast(outcome === 'paid' ? t('mall.success.titlePaid') : unpaidText(policy.page, result))
    // Without a result page nobody else tells the shop.
    if (outcome === 'paid') await syncPaidOrder(paySn).catch(() => {})
    return outcome
  }
  await platform().router.openPage(
    orderResultPage({
      pay_sn: paySn,
      total: formatMoney(due || policy.total),
      payment_status: outcome === 'paid' ? 'paid' : 'pending',
      out_trade_no: resolveOutTradeNo(result.kind === 'success' ? result.state : undefined, paySn),
    }),
  )
  // The orders below load anew after this: the shop has to know by then.
  if (policy.page === 'orders') await syncPaidOrder(paySn).catch(() => {})
  return outcome
}
