/*
 * Lists what a store has sold and lets the seller cancel, deliver, track or open an order.
 * Cancelling and delivering go through `change`, which runs the step, and only if that answers
 * true shows the success and has the centre load anew. Both get their text from the seller through
 * `ask`, where an empty answer counts as giving up. Tracking only reads, so it reloads nothing.
 */
import { useMemberAction } from '~/common/memberAction'
import { usePrompt } from '~/common/prompt'
import { orderPage, ordersPage } from '~/common/routes'
import {
  fetchExpressCompanies,
  fetchSellerDelivery,
  fetchSellerOrderDetail,
  fetchSellerOrders,
  sellerCancelOrder,
  sellerDeliverOrder,
  type SellerOrderRow,
} from '~/data/shop/seller/orders'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { t } from '~/texts/translate'
import { SELLER_ORDER_TABS } from '../orderTabs'
import { useOrderTabs } from '../useOrderTabs'
import type { SellerView } from './counts'
import { trackText } from './trackText'

const text = (name: string) => t(`mall.orders.${name}`)

/**
 * The number may be empty; the id then tells the rows apart.
 */
const keyOf = ({ orderSn, id }: SellerOrderRow) => orderSn || id

/** What others have bought in the store. */
export function useSellerOrders({ first, counted, changed }: SellerView) {
  const { run, isBusy } = useMemberAction(ordersPage({ scope: 'seller' }))
  const prompt = usePrompt()

  /** Sends what the seller writes about an order; answers whether there was anything. */
  const ask = (
    name: 'shippingCode' | 'sellerCancelReason',
    { id }: SellerOrderRow,
    send: (written: string) => Promise<unknown>,
  ) =>
    prompt(
      `${name} ${id}`,
      { title: text(`${name}Title`), placeholder: text(`${name}Placeholder`) },
      async (typed) => {
        // Spaces alone count as nothing written: no call goes out, and the `false` keeps `change`
        // from reporting a success.
        const written = typed.trim()
        if (written) await send(written)
        return written !== ''
      },
    )

  const tabs = useOrderTabs<SellerOrderRow>({
    tabs: SELLER_ORDER_TABS,
    texts: 'mall.orders.tabs.sellerOrder',
    first,
    keyOf,
    fetch: (stateType, page) => fetchSellerOrders({ stateType, page }),
    counted: (tab) =>
      ({
        pendingPayment: counted('newOrderCount'),
        pendingShipment: counted('deliveryCount'),
        shipping: counted('sendCount'),
      })[tab],
  })

  // `name` makes both the key and the texts: `cancel` on order 12 runs as `cancel 12` and ends
  // with `cancelSuccess` or `cancelFailed`.
  const change = (name: string, order: SellerOrderRow, send: () => Promise<boolean>) =>
    run(
      `${name} ${keyOf(order)}`,
      async () => {
        if (!(await send())) return
        toast(text(`${name}Success`))
        await changed()
      },
      { failed: text(`${name}Failed`), forGuests: true, renew: changed },
    )

  async function deliver(order: SellerOrderRow): Promise<boolean> {
    const { id } = order
    // Both are loaded before the seller is asked anything, so a failure here costs no typing. The
    // detail is sent along with the delivery.
    const [orderInfo, { list }] = await Promise.all([
      fetchSellerOrderDetail(id),
      fetchExpressCompanies(),
    ])
    if (!list.length) {
      toast(text('noExpress'))
      return false
    }
    // Each company keeps its place, even one without name or code, because the chosen index is
    // used on `list` itself.
    const names = list.map(({ name, code }) => name || code || text('expressFallback'))
    const company = list[await platform().feedback.actionSheet(names)]
    // An index outside the list, such as -1, finds no company and ends the delivery quietly.
    if (!company) return false
    return ask('shippingCode', order, (shippingCode) =>
      sellerDeliverOrder({
        orderId: id,
        orderInfo,
        shippingCode,
        shippingExpressId: company.id,
      }),
    )
  }

  return {
    tabs,
    // Takes the same name as the action, so cancelling an order doesn't show its delivery as busy.
    isBusy: (name: string, order: SellerOrderRow) => isBusy(`${name} ${keyOf(order)}`),
    cancel: (order: SellerOrderRow) =>
      change('cancel', order, () =>
        ask('sellerCancelReason', order, (reason) => sellerCancelOrder(order.id, reason)),
      ),
    deliver: (order: SellerOrderRow) => change('deliver', order, () => deliver(order)),
    track: (order: SellerOrderRow) =>
      run(
        `track ${keyOf(order)}`,
        async () => {
          const tracking = await fetchSellerDelivery(order.id)
          // Serves as a notice: there is nothing to cancel, and the answer isn't used.
          await platform().feedback.confirm({
            title: tracking.expressName || text('trackTitle'),
            text: trackText(tracking),
            cancelText: null,
          })
        },
        { failed: text('trackLoadFailed'), forGuests: true },
      ),
    open: ({ id }: SellerOrderRow) =>
      id &&
      void run(
        'open',
        () => platform().router.openPage(orderPage({ order_id: id, scope: 'seller' })),
        { forGuests: true },
      ),
  }
}
