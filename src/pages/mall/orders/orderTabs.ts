/** Which orders or goods a tab asks for; an empty value asks for all. */
export interface OrderTab {
  key: string
  value: string
}

const tabsOf = (values: Readonly<Record<string, string>>): readonly OrderTab[] =>
  Object.entries(values).map(([key, value]) => ({ key, value }))

/** In the order of the screen; each key is that of its text, too. */
export const BUYER_ORDER_TABS = tabsOf({
  all: '',
  pendingPayment: '1',
  pendingShipment: '2',
  pendingReceipt: '3',
  reviewPending: '5',
  completed: '4',
  refundReturn: 'refund_return',
})

export const SELLER_ORDER_TABS = tabsOf({
  all: '',
  pendingPayment: 'state_new',
  pendingShipment: 'state_pay',
  shipping: 'state_send',
  completed: 'state_success',
  cancelled: 'state_cancel',
})

export const SELLER_ITEM_TABS = tabsOf({
  all: '',
  onSale: 'online',
  hidden: 'offline',
  violation: 'lockup',
  pendingReview: 'wait_verify',
})

export interface RowsPage<Row> {
  list: readonly Row[]
  hasmore: boolean
  pageTotal: number
  count?: number
}

const FULL_PAGE = 10

/** Whether another page follows. Some replies say so, some count pages, and some do neither. */
export function hasMoreRows({ list, hasmore, pageTotal }: RowsPage<unknown>, page: number) {
  if (hasmore) return true
  return pageTotal > 0 ? page < pageTotal : list.length >= FULL_PAGE
}
