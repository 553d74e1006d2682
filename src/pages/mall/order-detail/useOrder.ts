import { computed } from 'vue'
import { mallAmountText } from '~/common/amount'
import { useMemberData } from '~/common/memberData'
import { hasMemberSession } from '~/common/memberSession'
import { asRecord, failureText } from '~/common/records'
import { fetchBuyerOrderDetail } from '~/data/shop/orders/calls'
import type { OrderDetail } from '~/data/shop/orders/detail'
import { trackLine } from '~/data/shop/orders/stages'
import { orderStatusText } from '~/data/shop/orders/states'
import { fetchSellerOrderDetail } from '~/data/shop/seller/orders'
import { hasSellerSession } from '~/data/shop/seller/session'
import { toast } from '~/platform/feedback'
import { onPageLoad, usePage } from '~/platform/page'
import { t } from '~/texts/translate'

const SHIPPED = 30

/** The newest report on the way: companies begin with the first or with the last. */
function whereNow({ orderState, shippingStages }: OrderDetail): string {
  if (orderState !== SHIPPED) return ''
  const reports = shippingStages.at(-1)?.list.map(trackLine) ?? []
  return reports.sort().at(-1) ?? ''
}

/** One order, for its buyer or its seller. */
export function useOrder() {
  const { query } = usePage()
  const id = Number(query.order_id) || 0
  const scope = query.scope === 'seller' ? 'seller' : 'buyer'
  const fetchOrder = scope === 'seller' ? fetchSellerOrderDetail : fetchBuyerOrderDetail
  const { data, state, error, isGuest, reload } = useMemberData(
    async () => (id ? fetchOrder(id) : undefined),
    (failure) => toast(failureText(failure, 'message') || t('mall.orderDetail.loadFailed')),
    // A merchant has a login of their own.
    () => hasMemberSession() || (scope === 'seller' && hasSellerSession()),
  )
  onPageLoad(() => void reload())

  const isRefused = computed(
    () => state.value === 'error' && asRecord(error.value).isApiError === true,
  )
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
    state: computed(() => (isRefused.value ? 'done' : state.value)),
    load: reload,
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
