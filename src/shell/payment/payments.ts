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
    return { kind: 'fail', errMsg: String(asRecord(failure).errMsg ?? '') }
  }
}

async function providers(): Promise<string[]> {
  const { provider } = await callCloud(SERVICE, 'providers')
  return Array.isArray(provider) ? provider.map(String) : []
}

export const browserPayments: Payments = {
  serviceName: SERVICE,
  providers,
  getOrder: (query) => callCloud(SERVICE, 'getOrder', query),
  async pay(order) {
    const offered = order.provider ? [order.provider] : await providers().catch(() => [])
    return openDialog<PaymentResult>(
      PaymentSheet,
      {
        fen: order.total_fee,
        providers: offered.length ? offered : ['wxpay', 'alipay'],
        send: (provider: string) => send(order, provider),
      },
      { kind: 'cancel' },
    )
  },
}
