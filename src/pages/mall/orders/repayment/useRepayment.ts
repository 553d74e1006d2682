import { computed, reactive, ref, shallowRef } from 'vue'
import { mallAmountText } from '~/common/amount'
import { useMemberAction } from '~/common/memberAction'
import {
  authenticatePaymentBiometric,
  offerBiometricPayment,
  takePaymentResume,
} from '~/common/payment/biometric'
import { runPayFlow } from '~/components/pay/payFlow'
import { usePayMethods } from '~/components/pay/usePayMethods'
import type { OrderSummary } from '~/data/shop/orders/summary'
import { toast } from '~/platform/feedback'
import { usePage } from '~/platform/page'
import { t } from '~/texts/translate'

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
  const failed = t('mall.orders.paymentRequestFailed')
  let wanted = ''

  const choose = (next: OrderSummary) =>
    run(
      'pay',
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

  async function payOrder({ paySn, payAmount }: OrderSummary) {
    const outcome = await runPayFlow(page, {
      page: 'orders',
      confirm: () => confirm(paySn),
      async place() {
        open.value = false
        return { paySn, due: payAmount }
      },
      provider: () => methods.chosen,
      total: payAmount,
    })
    if (outcome === 'failed') await reload()
  }

  const pay = () => run('pay', async () => order.value && payOrder(order.value), { failed })

  function goOn(orders: readonly OrderSummary[]): boolean {
    const waiting = takePaymentResume('orders')
    const next = waiting && orders.find(({ paySn }) => paySn === waiting.paySn)
    if (!next?.canPay) return false
    order.value = next
    methods.choose(waiting?.payment || next.paymentCode)
    setTimeout(() => page.onTop && void pay(), 120)
    return true
  }

  return reactive({
    methods,
    open,
    amount: computed(() => mallAmountText(order.value?.payAmount)),
    /** Orders of several stores that were placed together are paid together. */
    isShared: computed(() => !!order.value && order.value.payAmount > order.value.totalAmount),
    busy: computed(() => isBusy('pay')),
    /** Asks how to pay this order. */
    choose,
    pay,
    close() {
      open.value = false
    },
    /** The page was opened to pay this one: it is asked for as soon as it is in the list. */
    expect(paySn: string) {
      wanted = paySn
    },
    /** Goes on with a payment that has waited for the settings, or for this page. */
    async onOrders(orders: readonly OrderSummary[]) {
      if (goOn(orders)) return
      const next = orders.find(({ paySn, orderSn }) => (paySn || orderSn) === wanted)
      if (!wanted || !next?.canPay) return
      wanted = ''
      await choose(next)
    },
  })
}
