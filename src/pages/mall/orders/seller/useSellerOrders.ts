import { useMemberAction } from '~/common/memberAction'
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

async function ask(title: string, placeholder: string): Promise<string> {
  const question = { title: text(title), placeholder: text(placeholder) }
  return (await platform().feedback.prompt(question))?.trim() ?? ''
}

const keyOf = ({ orderSn, id }: SellerOrderRow) => orderSn || id

/** What others have bought in the store. */
export function useSellerOrders({ first, counted, reload }: SellerView) {
  const { run, isBusy } = useMemberAction(ordersPage({ scope: 'seller' }))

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

  const change = (name: string, order: SellerOrderRow, send: () => Promise<boolean>) =>
    run(
      `${name} ${keyOf(order)}`,
      async () => {
        if (!(await send())) return
        toast(text(`${name}Success`))
        await reload()
      },
      { failed: text(`${name}Failed`), forGuests: true, renew: reload },
    )

  async function deliver({ id }: SellerOrderRow): Promise<boolean> {
    const [orderInfo, { list }] = await Promise.all([
      fetchSellerOrderDetail(id),
      fetchExpressCompanies(),
    ])
    if (!list.length) {
      toast(text('noExpress'))
      return false
    }
    const names = list.map(({ name, code }) => name || code || text('expressFallback'))
    const company = list[await platform().feedback.actionSheet(names)]
    const shippingCode = company && (await ask('shippingCodeTitle', 'shippingCodePlaceholder'))
    if (!shippingCode) return false
    await sellerDeliverOrder({
      orderId: id,
      orderInfo,
      shippingCode,
      shippingExpressId: company.id,
    })
    return true
  }

  return {
    tabs,
    isBusy: (name: string, order: SellerOrderRow) => isBusy(`${name} ${keyOf(order)}`),
    cancel: (order: SellerOrderRow) =>
      change('cancel', order, async () => {
        const reason = await ask('sellerCancelReasonTitle', 'sellerCancelReasonPlaceholder')
        if (reason) await sellerCancelOrder(order.id, reason)
        return reason !== ''
      }),
    deliver: (order: SellerOrderRow) => change('deliver', order, () => deliver(order)),
    track: (order: SellerOrderRow) =>
      run(
        `track ${keyOf(order)}`,
        async () => {
          const tracking = await fetchSellerDelivery(order.id)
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
