import { computed } from 'vue'
import { mallAmountText } from '~/common/amount'
import { addressOf } from '~/common/loginGuard'
import { useMemberData } from '~/common/memberData'
import { hasMemberSession } from '~/common/memberSession'
import { asRecord, failureText } from '~/common/records'
import { ordersPage } from '~/common/routes'
import { fetchBuyerOrderDetail } from '~/data/shop/orders/calls'
import type { OrderDetail } from '~/data/shop/orders/detail'
import { trackLine } from '~/data/shop/orders/stages'
import { orderStatusText } from '~/data/shop/orders/states'
import { fetchSellerOrderDetail } from '~/data/shop/seller/orders'
import { hasSellerSession } from '~/data/shop/seller/session'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { onPageLoad, usePage } from '~/platform/page'
import { localizeErrorMessage } from '~/texts/errors'
import { t } from '~/texts/translate'

const SHIPPED = 30
const STORE = ordersPage({ scope: 'seller' })

/** Why the backend has refused: in our words where its own are in another language. */
function refusalOf(failure: unknown): string {
  const { isApiError, payload, message } = asRecord(failure)
  if (!isApiError) return ''
  const said = payload ? asRecord(asRecord(payload).data).error : message
  return localizeErrorMessage(said, 'mall.orderDetail.empty')
}

/** The newest report on the way: companies begin with the first or with the last. */
function whereNow({ orderState, shippingStages }: OrderDetail): string {
  if (orderState !== SHIPPED) return ''
  const reports = shippingStages.at(-1)?.list.map(trackLine) ?? []
  return reports.sort().at(-1) ?? ''
}

/** One order, for its buyer or its seller. */
export function useOrder() {
  const page = usePage()
  const { query } = page
  const id = Number(query.order_id) || 0
  const scope = query.scope === 'seller' ? 'seller' : 'buyer'
  /** Their own login serves here, also once it has run out: the member's wouldn't help them. */
  const isMerchant = scope === 'seller' && hasSellerSession()
  const fetchOrder = scope === 'seller' ? fetchSellerOrderDetail : fetchBuyerOrderDetail
  const { data, state, error, isGuest, reload } = useMemberData(
    async () => (id ? fetchOrder(id) : undefined),
    // A refusal stands on the page.
    (failure) =>
      refusalOf(failure) ||
      toast(failureText(failure, 'message') || t('mall.orderDetail.loadFailed')),
    () => isMerchant || hasMemberSession(),
  )
  onPageLoad(() => void reload())

  const refusal = computed(() => refusalOf(error.value))
  const order = computed(() => (data.value?.id ? data.value : undefined))

  /** The rows of these fields that have something to say. */
  const rowsOf = (fields: Readonly<Record<string, string | undefined>>) =>
    Object.entries(fields).flatMap(([name, text]) =>
      text ? [{ name: t(`mall.orderDetail.${name}`), text }] : [],
    )

  return {
    scope,
    order,
    isGuest,
    /** Trying again helps only where nobody has answered. */
    state: computed(() => (state.value === 'error' && refusal.value ? 'done' : state.value)),
    refusal,
    load: reload,
    /** It may lie below already. */
    openStore() {
      const { router } = platform()
      const below = router.pageStack().at(-2)
      return below && addressOf(below).startsWith(STORE) ? page.leave() : router.replacePage(STORE)
    },
    rowsOf,
    status: computed(() =>
      order.value
        ? orderStatusText({ ...order.value, canReview: order.value.canEvaluate }, scope)
        : '',
    ),
    whereNow: computed(() => (order.value ? whereNow(order.value) : '')),
    amounts: computed(() =>
      rowsOf({
        itemsAmount: mallAmountText(order.value?.orderAmount),
        shippingFee: mallAmountText(order.value?.shippingFee),
        realPay: mallAmountText(order.value?.realPayAmount),
      }),
    ),
  }
}
