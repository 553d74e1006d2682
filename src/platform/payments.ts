export interface PaymentOrder {
  out_trade_no: string
  /** In fen. */
  total_fee: number
  provider?: string
  [field: string]: unknown
}

export interface PaymentState {
  has_paid?: boolean
  user_order_success?: boolean
  out_trade_no?: string
  pay_order?: { order_no?: string; out_trade_no?: string }
}

export type PaymentResult =
  { kind: 'success'; state: PaymentState } | { kind: 'cancel' } | { kind: 'fail'; errMsg: string }

export interface Payments {
  /** Name of the payment service's cloud object. */
  serviceName: string
  /** Pay codes; without an answer both methods are offered. */
  providers(): Promise<readonly string[]>
  /** Rejects for an order that isn't paid yet: `has_paid` false, or code -1 with a text that says so. */
  getOrder(query: { out_trade_no: string; await_notify?: boolean }): Promise<PaymentState>
  /**
   * Shows the payment above the page. It always ends, and never rejects: with "cancel" when the
   * member is back without a result. It has no success page of its own. While an order's payment is
   * under way, another call for it shows nothing and ends with the same result.
   */
  pay(order: PaymentOrder): Promise<PaymentResult>
}
