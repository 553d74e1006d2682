import { computed, reactive, ref, watchEffect } from 'vue'
import { mallAmountText } from '~/common/amount'
import { useMemberAction } from '~/common/memberAction'
import { queryPayOrder, toMallOutTradeNo } from '~/common/payment/orders'
import { ordersPage } from '~/common/routes'
import { decodedText } from '~/common/text'
import { syncPaidOrder } from '~/data/shop/checkout/order'
import { fetchBuyerOrders } from '~/data/shop/orders/calls'
import { orderStateKey } from '~/data/shop/orders/states'
import { parseAmount } from '~/data/values'
import { platform } from '~/platform/current'
import { onPageLoad, usePage } from '~/platform/page'
import { t } from '~/texts/translate'

/** Before each question, in milliseconds: payment service and shop hear of a payment a little late. */
const PAUSES = [0, 800, 1200, 1200, 1200]
const CANCELLED = 'mall.orders.tabs.sellerOrder.cancelled'

const wait = (ms: number) => new Promise((done) => setTimeout(done, ms))

/**
 * The shop's own word, where the payment service has none. Orders that are paid together have one
 * number, and who has cancelled one of them can't pay that either.
 */
async function isPaidInShop(paySn: string): Promise<boolean> {
  const { list } = await fetchBuyerOrders()
  const orders = list.filter((each) => each.paySn === paySn)
  return (
    !orders.some(({ canPay }) => canPay) &&
    orders.some(({ statusText }) => orderStateKey(statusText) !== CANCELLED)
  )
}

/** How a payment ended. One that isn't sure yet is asked after for some seconds. */
export function useOrderResult() {
  const page = usePage()
  const { run } = useMemberAction('/pages/mall/mall')
  const paySn = ref('')
  const amount = ref('')
  const paid = ref(false)
  const asking = ref(false)

  const no = () => false
  const record = () => syncPaidOrder(paySn.value)

  async function recordAgain(outTradeNo: string) {
    await wait(300)
    if (!page.closed) await record().catch(() => queryPayOrder(outTradeNo).catch(no))
  }

  /** Whether it is settled: then nothing more is asked. */
  async function ask(outTradeNo: string): Promise<boolean> {
    if (await queryPayOrder(outTradeNo, { awaitNotify: false }).catch(no)) {
      await record().catch(no)
      void recordAgain(outTradeNo)
      return true
    }
    return !page.closed && isPaidInShop(paySn.value).catch(no)
  }

  async function confirm(outTradeNo: string) {
    asking.value = true
    for (const pause of PAUSES) {
      await wait(pause)
      if (page.closed) return
      if (await ask(outTradeNo)) {
        paid.value = true
        break
      }
    }
    asking.value = false
  }

  const { router } = platform()
  const openMall = () => router.switchTab('/pages/mall/mall')

  onPageLoad((query) => {
    // Whoever comes back to another member's result.
    if (!query.pay_sn && !query.total) return void openMall()
    const field = (name: string) => decodedText(query[name] ?? '')
    paySn.value = field('pay_sn')
    amount.value = field('total')
    paid.value = (field('payment_status') || 'paid') === 'paid'
    if (paySn.value) void confirm(field('out_trade_no') || toMallOutTradeNo(paySn.value))
  })
  watchEffect(() => page.bars.setTitle(t(`mall.success.${paid.value ? 'navPaid' : 'navPending'}`)))

  const go = (leave: () => Promise<void>) => () => run('leave', leave, { forGuests: true })

  return reactive({
    paySn,
    paid,
    asking,
    amount: computed(() => mallAmountText(parseAmount(amount.value))),
    goMall: go(openMall),
    goOrders: go(() => router.openPage(ordersPage({}))),
    retryPayment: go(() =>
      paySn.value
        ? router.replacePage(ordersPage({ state_type: '1', auto_pay: 1, pay_sn: paySn.value }))
        : router.openPage(ordersPage({})),
    ),
  })
}
