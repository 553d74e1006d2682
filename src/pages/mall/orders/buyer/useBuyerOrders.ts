/*
 * Joins the buyer's order tabs, the numbers above them and the actions on an order into one page
 * state. Showing the page loads summary and orders together; loaded orders go on to reconcile and
 * repayment, which deal with their payments. An action that has changed an order ends in changed,
 * which forgets the other tabs and loads anew. The badges share one summary, and only its newest
 * request may write it.
 */
import { shallowRef, watch } from 'vue'
import { useTurns } from '~/common/loader'
import { useMemberAction } from '~/common/memberAction'
import { hasMemberSession } from '~/common/memberSession'
import { ordersPage, orderPage, shopReviewsPage } from '~/common/routes'
import { decodedText } from '~/common/text'
import { fetchMemberCenterSummary, type MemberCenterSummary } from '~/data/shop/account/summary'
import { buyerCancelOrder, buyerReceiveOrder, fetchBuyerOrders } from '~/data/shop/orders/calls'
import type { OrderSummary } from '~/data/shop/orders/summary'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { onPageShow, usePage } from '~/platform/page'
import { t } from '~/texts/translate'
import { wordsOf } from '~/texts/words'
import { BUYER_ORDER_TABS } from '../orderTabs'
import { recordPayment, usePaidElsewhere } from '../repayment/usePaidElsewhere'
import { useRepayment } from '../repayment/useRepayment'
import { useOrderTabs } from '../useOrderTabs'

type Count = Exclude<keyof MemberCenterSummary, 'raw'>

/**
 * By tab key. The tabs all and completed have no number in the summary, so counted gives NaN for
 * them, as it does before the summary is there.
 */
const COUNTS: Readonly<Record<string, Count>> = {
  pendingPayment: 'orderNoPayCount',
  pendingShipment: 'orderNoShipmentCount',
  pendingReceipt: 'orderNoReceiptCount',
  reviewPending: 'orderNoEvalCount',
  refundReturn: 'returnCount',
}

const text = (name: string) => t(`mall.orders.${name}`)
const word = wordsOf({
  paid: ['这笔订单已经付过了，没有取消', '이미 결제된 주문이라 취소하지 않았어요'],
  unsure: [
    '现在查不到这笔订单付没付款，请稍后再取消',
    '결제됐는지 지금은 확인할 수 없어요. 잠시 후 다시 취소해 주세요',
  ],
})

/** One order can have both a refund and a return. */
const orderKey = ({ refundType, paySn, orderSn, id }: OrderSummary): string | number =>
  refundType ? paySn && `${refundType} ${paySn}` : orderSn || id || paySn

/** What the member has bought, and what there is to do about it. */
export function useBuyerOrders() {
  const page = usePage()
  const { query } = page
  const { run, isBusy } = useMemberAction(ordersPage({}))
  const summary = shallowRef<MemberCenterSummary>()

  const tabs = useOrderTabs<OrderSummary>({
    tabs: BUYER_ORDER_TABS,
    texts: 'mall.orders.tabs.buyer',
    first: decodedText(query.state_type ?? query.stateType ?? ''),
    keyOf: orderKey,
    counted: (tab) => Number(summary.value?.[COUNTS[tab]!]),
    async fetch(stateType, page) {
      // As a failure, it is asked for again after the login.
      if (!hasMemberSession()) throw new Error(text('loginRequired'))
      return fetchBuyerOrders({ stateType, page })
    },
    // Both reconcile and repayment are constants from further down, so this must not be called
    // before useBuyerOrders has run past them.
    loaded(orders) {
      void reconcile(orders)
      void repayment.onOrders(orders)
    },
  })

  const turns = useTurns()
  // A failed request keeps the numbers that are there; a guest has none. Of two overlapping calls
  // only the later may write, even if the earlier one answers last.
  async function loadSummary() {
    const isNewest = turns.next()
    const answer = hasMemberSession()
      ? await fetchMemberCenterSummary().catch(() => summary.value)
      : undefined
    if (isNewest()) summary.value = answer
  }
  // The list that opens is asked for anew: the number above it has to agree.
  watch(
    () => tabs.feed.current.value.name,
    () => void loadSummary(),
  )

  const reload = () => Promise.all([loadSummary(), tabs.reload()])
  async function changed() {
    tabs.forgetOthers()
    // Below another page the orders load when it closes.
    if (page.onTop) await reload()
  }
  const reconcile = usePaidElsewhere(changed)
  const repayment = useRepayment(changed)
  // The retryPayment of useOrderResult leads here with auto_pay and the payment's number. It is
  // noted before the page's show loads the orders that onOrders gets.
  if ((query.auto_pay ?? query.autoPay) === '1') {
    repayment.expect(decodedText(query.pay_sn ?? query.paySn ?? ''))
  }

  onPageShow(() => void reload())

  /** The money may have gone while the shop heard nothing of it, or be on its way. */
  async function isPaid(order: OrderSummary) {
    // Here false lets the cancellation go on, true stops it as paid, and undefined means that the
    // lookup failed. An order that can't be paid skips the lookup, but a payment under way still
    // stops it.
    const answer = order.canPay && (await recordPayment(order).catch(() => undefined))
    if (answer === undefined || (!answer && repayment.isTaken())) throw new Error(word('unsure'))
    return answer
  }

  /** Asks first: neither can be taken back. */
  const change = (
    name: 'cancel' | 'receive',
    id: number,
    send: (id: number) => Promise<unknown>,
    isTooLate = async () => false,
  ) =>
    run(
      `${name} ${id}`,
      async () => {
        const question = { title: text(`${name}Title`), text: text(`${name}Content`) }
        if (!id || !(await platform().feedback.confirm(question))) return
        // Checked after the yes, right before sending, as a payment may arrive while the question
        // is open. Both ways end in changed, so a paid order leaves the unpaid ones.
        if (await isTooLate()) toast(word('paid'))
        else {
          await send(id)
          toast(text(`${name}Success`))
        }
        await changed()
      },
      { failed: text(`${name}Failed`), renew: changed },
    )

  const open = (url: string) => run('open', () => platform().router.openPage(url))

  return {
    tabs,
    repayment,
    refresh: () => Promise.all([loadSummary(), tabs.feed.refresh()]),
    isBusy,
    cancel: (order: OrderSummary) =>
      change('cancel', order.cancelOrderId, buyerCancelOrder, () => isPaid(order)),
    receive: ({ receiveOrderId }: OrderSummary) =>
      change('receive', receiveOrderId, buyerReceiveOrder),
    async review({ evaluateOrderId }: OrderSummary) {
      await open(shopReviewsPage({ order_id: evaluateOrderId }))
      tabs.forgetOthers()
    },
    open: ({ id }: OrderSummary) => id && void open(orderPage({ order_id: id })),
  }
}
