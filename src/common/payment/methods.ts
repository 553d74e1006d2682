import { platform } from '~/platform/current'
import { t } from '~/texts/translate'

export type PayCode = 'wxpay' | 'alipay'

/** Pay codes have many spellings; compare them only after this. */
export const normalizePayProvider = (code: unknown): PayCode =>
  String(code ?? '')
    .trim()
    .toLowerCase() === 'wxpay'
    ? 'wxpay'
    : 'alipay'

export const payMethodLabel = (code: PayCode): string => t(`mall.paymentMethods.${code}`)

/** What the member may choose from; both methods when the payment service doesn't tell. */
export async function loadPayMethods(): Promise<PayCode[]> {
  const told: unknown = await platform()
    .payments.providers()
    .catch(() => [])
  const codes = Array.isArray(told) && told.length ? told : ['wxpay', 'alipay']
  return [...new Set(codes.map(normalizePayProvider))]
}
