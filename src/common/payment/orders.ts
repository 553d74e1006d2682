import { parseAmountText, toCents } from '~/common/amount'
import { asRecord, firstFilledField, type LooseRecord } from '~/common/records'
import { platform } from '~/platform/current'
import type { PaymentOrder, PaymentState } from '~/platform/payments'
import { normalizePayProvider } from './methods'

/** The payment service knows the shop's payments by this number. */
export const toMallOutTradeNo = (paySn: unknown): string =>
  `mall${String(paySn ?? '').replace(/\D/g, '')}`

export function yuanToFen(amount: unknown): number {
  const yuan = parseAmountText(amount)
  return yuan > 0 ? Math.round(toCents(yuan) * 100) : 0
}

export interface MallPayment {
  paySn: string
  /** In yuan. */
  amount: number
  /** Without one the member chooses while paying. */
  provider?: string
}

export function buildMallPayOrder({ paySn, amount, provider }: MallPayment): PaymentOrder {
  const number = toMallOutTradeNo(paySn)
  return {
    total_fee: yuanToFen(amount),
    order_no: number,
    out_trade_no: number,
    description: `Mall order ${paySn}`,
    type: 'goods',
    custom: { source: 'mall', pay_sn: paySn },
    other: {},
    ...(provider && { provider: normalizePayProvider(provider) }),
  }
}

/** The number that an answer names, else that of the order. */
export const resolveOutTradeNo = (state: PaymentState | undefined, paySn: string): string =>
  state?.out_trade_no || state?.pay_order?.out_trade_no || toMallOutTradeNo(paySn)

function firstIn(records: readonly LooseRecord[], names: readonly string[]): unknown {
  return records.map((record) => firstFilledField(record, names)).find((value) => value !== '')
}

/** Asked about a payment that is still open, the payment service answers with a failure. */
export function isUnpaidFailure(failure: unknown): boolean {
  const error = asRecord(failure)
  const told = [error, asRecord(error.detail)]
  if (firstIn(told, ['has_paid']) === false) return true
  const text = String(firstIn(told, ['errMsg', 'message', 'errorMessage']) ?? '')
  return (
    Number(firstIn(told, ['errCode', 'code'])) === -1 &&
    /未支付|未付款|nopay|not paid|unpaid/i.test(text)
  )
}

/** Whether the money has come; rejects when the payment service can't tell. */
export async function queryPayOrder(
  outTradeNo: string,
  { awaitNotify = true } = {},
): Promise<boolean> {
  try {
    const { getOrder } = platform().payments
    const state = await getOrder({ out_trade_no: outTradeNo, await_notify: awaitNotify })
    return state.has_paid === true
  } catch (failure) {
    if (isUnpaidFailure(failure)) return false
    throw failure
  }
}
