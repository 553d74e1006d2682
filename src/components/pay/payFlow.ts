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
 * 1. The page says what is bought, at its present price. If the member saw something else when they
 *    tapped, nothing is ordered.
 * 2. `confirm`: fingerprint, face or pay password. If the member has left the page by then, nothing is
 *    ordered either.
 * 3. `place`: the shop takes the order. If its answer gets lost, nobody knows whether the order stands:
 *    the member is asked to look among their orders.
 * 4. The payment service takes the money, unless nothing is due. If the member has left the page by
 *    then, nothing is paid, and the order waits among their orders.
 * 5. The page with the result opens, or a toast tells how it ended.
 *
 * The money can be paid while the shop hasn't heard of it: `usePaidElsewhere` looks for such orders.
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
  /** Whether the member still wants to pay. Leaving the page before the payment calls it off. */
  isWanted: () => boolean
  /** The pay password, empty where none is needed. Resolves with nothing when the member stops. */
  confirm: () => Promise<string | undefined>
  /** Submits the order. One that stands already is only handed over. */
  place: (password: string) => Promise<PlacedOrder>
  provider: () => PayCode
  /** The price of the whole order. The result shows it when the balance has paid everything. */
  total: number
  /** Closes the sheets above the page: found open later, they would invite to buy again. */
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

/** Resolves with how the payment ended; with nothing when none was begun. */
export async function runPayFlow(
  page: PageContext,
  policy: PayPolicy,
): Promise<PayOutcome | undefined> {
  const password = await policy.confirm()
  if (password === undefined || !policy.isWanted()) return undefined
  const { paySn, due } = await policy.place(password)
  // Only a new order can be free. One that already waits for its money has to be paid, even if
  // nobody names the sum.
  const isSettled = due <= 0 && policy.page !== 'orders'
  if (!policy.isWanted() && !isSettled) {
    // The member has left and stays where they are, but must know that there is a new order.
    if (policy.page !== 'orders') toast(word('unpaid'))
    return undefined
  }

  const isStillHere = followLastMember()
  const payment = buildMallPayOrder({ paySn, amount: due, provider: policy.provider() })
  const result = isSettled ? NOTHING_DUE : await platform().payments.pay(payment)
  if (!isStillHere()) return undefined
  const outcome = outcomeOf(result)
  if (outcome === 'paid' || outcome === 'unconfirmed') policy.leaving?.(outcome)
  // Once its order stands, a checkout has nothing more to offer: the result opens even if nothing
  // was paid. The other pages stay open then.
  const opensResult = outcome === 'paid' || policy.page === 'checkout'
  // The page with the result tells the shop, too, but whoever goes back may leave before it is there.
  const told = outcome === 'paid' && syncPaidOrder(paySn).catch(() => {})
  if (page.onTop && opensResult) {
    await platform().router.openPage(
      orderResultPage({
        pay_sn: paySn,
        total: formatMoney(due || policy.total),
        payment_status: outcome === 'paid' ? 'paid' : 'pending',
        out_trade_no: resolveOutTradeNo(
          result.kind === 'success' ? result.state : undefined,
          paySn,
        ),
      }),
    )
  } else toast(outcome === 'paid' ? t('mall.success.titlePaid') : unpaidText(policy.page, result))
  // The list of orders below loads anew after this, so the shop has to know of the money by then.
  if (policy.page === 'orders') await told
  return outcome
}
