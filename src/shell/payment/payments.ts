import { asRecord } from '~/common/records'
import type { PaymentOrder, PaymentResult, Payments, PaymentState } from '~/platform/payments'
import { openDialog } from '../feedback/dialogs'
import { callCloud } from '../http/callCloud'
import PaymentSheet from './PaymentSheet.vue'

const SERVICE = 'payment'

async function send(order: PaymentOrder, provider: string): Promise<PaymentResult> {
  try {
    const state: PaymentState = await callCloud(SERVICE, 'pay', { ...order, provider })
    return { kind: 'success', state }
  } catch (failure) {
    const { errCode, errMsg } = asRecord(failure)
    // Without an answer the money may be gone all the same.
    if (!errCode) return { kind: 'success', state: { has_paid: false } }
    return { kind: 'fail', errMsg: String(errMsg ?? '') }
  }
}

async function providers(): Promise<string[]> {
  const { provider } = await callCloud(SERVICE, 'providers')
  return Array.isArray(provider) ? provider.map(String) : []
}

/** By order: none is sent a second time before its payment has ended. */
const underWay = new Map<string, Promise<PaymentResult>>()

export const browserPayments: Payments = {
  serviceName: SERVICE,
  providers,
  getOrder: (query) => callCloud(SERVICE, 'getOrder', query),
  async pay(order) {
    const { out_trade_no } = order
    const earlier = underWay.get(out_trade_no)
    if (earlier) return earlier

    const offered = order.provider ? [order.provider] : await providers().catch(() => [])
    let sent = undefined as Promise<PaymentResult> | undefined
    const answer = await openDialog<PaymentResult>(
      PaymentSheet,
      {
        fen: order.total_fee,
        providers: offered.length ? offered : ['wxpay', 'alipay'],
        send(provider: string) {
          sent = send(order, provider).finally(() => underWay.delete(out_trade_no))
          underWay.set(out_trade_no, sent)
          return sent
        },
      },
      { kind: 'cancel' },
    )
    // What has been sent can't be called off: "back" only takes the sheet away.
    return sent ?? answer
  },
}
