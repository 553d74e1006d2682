import type { SellerStatistics } from '~/data/shop/seller/statistics'

export type SellerCount = {
  [Name in keyof SellerStatistics]: SellerStatistics[Name] extends number ? Name : never
}[keyof SellerStatistics]

/** The four numbers that a seller looks at first. */
export const SUMMARY = {
  orders: {
    pendingPayment: 'newOrderCount',
    pendingShipment: 'deliveryCount',
    shipping: 'sendCount',
    reviewPending: 'evalCount',
  },
  items: {
    onSale: 'onlineCount',
    hidden: 'offlineCount',
    violation: 'lockupCount',
    pendingReview: 'waitVerifyCount',
  },
} as const satisfies Record<string, Readonly<Record<string, SellerCount>>>

/** What orders and goods take from the centre that they stand in. */
export interface SellerView {
  /** The value of the tab that shows first. */
  first: string
  counted: (name: SellerCount) => number | undefined
  /** Something has changed: loads anew what shows, and forgets the rest. */
  changed: () => Promise<unknown>
}
