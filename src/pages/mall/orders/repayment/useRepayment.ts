import { computed, reactive, ref, shallowRef } from 'vue'
import { mallAmountText } from '~/common/amount'
import { useMemberAction } from '~/common/memberAction'
import {
  authenticatePaymentBiometric,
  offerBiometricPayment,
  takePaymentResume,
} from '~/common/payment/biometric'
import type { PayCode } from '~/common/payment/methods'
import { runPayFlow } from '~/components/pay/payFlow'
import { usePayMethods } from '~/components/pay/usePayMethods'
import type { OrderSummary } from '~/data/shop/orders/summary'
import { toast } from '~/platform/feedback'
import { usePage } from '~/platform/page'
import { t } from '~/texts/translate'
import { wordsOf } from '~/texts/words'
import { recordIfPaid } from './usePaidElsewhere'

const word = wordsOf({
  paid: ['这笔订单已经付过了，不用再付', '이미 결제된 주문이에요. 다시 결제하지 않아도 돼요'],
})

/**
 * Pays an order that stands. `RepaymentSheet` draws it; the page calls `onOrders` each time it shows,
 * once its first page of orders is there.
 */
export function useRepayment(reload: () => Promise<unknown>) {
  const page = usePage()
  const { run, isBusy } = useMemberAction('/pages/mall/orders/orders')
  const methods = usePayMethods('alipay', { wechatFirst: false })
  const order = shallowRef<OrderSummary>()
  const open = ref(false)
  /** Counts the sheets that were closed: what was under way there holds up no other. */
  const closed = ref(0)
  const key = () => `pay ${closed.value}`
  const failed = t('mall.orders.paymentRequestFailed')
  let wanted = ''

  function close() {
    open.value = false
    closed.value += 1
  }

  const choose = (next: OrderSummary) =>
    run(
      key(),
      async () => {
        if (!next.paySn) return toast(failed)
        order.value = next
        methods.choose(next.paymentCode || methods.chosen)
        await methods.load()
        open.value = true
      },
      { failed },
    )

  async function confirm(paySn: string): Promise<'' | undefined> {
    const answer = await authenticatePaymentBiometric()
    if (answer === 'passed') return ''
    if (answer !== 'disabled') return void toast(t('mall.checkout.biometricFailed'))
    const payload = { paySn, payment: methods.chosen }
    if (!(await offerBiometricPayment({ action: 'orders', payload }))) return ''
    open.value = false
    return undefined
  }

  async function payOrder(unpaid: OrderSummary) {
    const { paySn, payAmount } = unpaid
    const mine = key()
    const isWanted = () => page.onTop && mine === key()

    // The money may have gone while the app heard nothing of it.
    if (await recordIfPaid(unpaid)) {
      if (isWanted()) {
        open.value = false
        toast(word('paid'))
      }
      await reload()
      return
    }
    if (!isWanted()) return

    const outcome = await runPayFlow(page, {
      page: 'orders',
      isWanted,
      confirm: () => confirm(paySn),
      async place() {
        open.value = false
        return { paySn, due: payAmount }
      },
      provider: () => methods.chosen,
      total: payAmount,
      // The shop may take its time to hear of it: another order can be paid meanwhile.
      leaving: (outcome) => outcome === 'paid' && close(),
    })
    if (outcome === 'unconfirmed' && (await recordIfPaid(unpaid))) {
      toast(t('mall.success.titlePaid'))
    }
    if (outcome && outcome !== 'cancelled') await reload()
  }

  const pay = () => run(key(), async () => order.value && payOrder(order.value), { failed })

  /** Whether the member has begun to pay an order, be it another one. */
  const isTaken = () => open.value || isBusy(key())

  function goOn(orders: readonly OrderSummary[]): boolean {
    const waiting = takePaymentResume('orders')
    if (!waiting || isTaken()) return false
    const { value: known } = order
    // The order on the sheet may stand further down than these.
    const isFurther = known && !orders.some(({ id }) => id === known.id)
    const next = [...orders, ...(isFurther ? [known] : [])].find(
      ({ canPay, paySn }) => canPay && paySn === waiting.paySn,
    )
    if (!next) return false
    order.value = next
    methods.choose(waiting.payment || next.paymentCode)
    setTimeout(() => page.onTop && !isTaken() && void pay(), 120)
    return true
  }

  return reactive({
    methods,
    open,
    amount: computed(() => mallAmountText(order.value?.payAmount)),
    /** Orders of several stores that were placed together are paid together. */
    isShared: computed(() => !!order.value && order.value.payAmount > order.value.totalAmount),
    busy: computed(() => isBusy(key())),
    isTaken,
    /** Also after its sheet has gone: what has been sent goes on without it. */
    isPaying: ({ paySn }: OrderSummary) => isBusy(key()) && order.value?.paySn === paySn,
    /** Asks how to pay this order. */
    choose,
    pay,
    /** What is being paid, and how, holds still. */
    chooseMethod(code: PayCode) {
      if (!isBusy(key())) methods.choose(code)
    },
    close,
    /** The page was opened to pay this one: it is asked for as soon as it is in the list. */
    expect(paySn: string) {
      wanted = paySn
    },
    /** Goes on with a payment that has waited for the settings, or for this page. */
    async onOrders(orders: readonly OrderSummary[]) {
      if (goOn(orders) || isTaken()) return
      const next = orders.find(
        ({ canPay, paySn, orderSn }) => canPay && (paySn || orderSn) === wanted,
      )
      if (!wanted || !next) return
      wanted = ''
      await choose(next)
    },
  })
}
