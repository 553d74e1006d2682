import type { ApiReply } from '~/common/v1Api'
import { notes } from '~/config/signals'
import {
  fields,
  firstSet,
  firstText,
  isRecord,
  listFromText,
  numberOrDefault,
  textOf,
  toValueList,
  type LooseRecord,
} from '~/data/values'
import { leaveNote, readNote, removeStored } from '~/platform/store'
import { requestMallApi } from '../request'
import { mapCheckoutMeta, type CheckoutMeta } from './meta'

/** A line of the cart on its way to the checkout. */
export interface DraftItem {
  /** Of the goods. */
  id: number
  cartId: number
  title: string
  /** The chosen options. */
  sku: string
  price: number
  shippingFee: number
  quantity: number
  image: string
}

/** What is to be bought: lines of the cart, or one item at once. */
export interface CheckoutDraft {
  source: 'cart' | 'direct'
  /** 1 for lines of the cart, 0 for one item. */
  ifcart: 0 | 1
  items: readonly DraftItem[]
  /** Ids and quantities as in "12|1,13|2"; for one item its own id. */
  cartIdString: string
  selectedPayment: 'wxpay' | 'alipay_native'
}

/** What the backend needs to know of it. */
type BoughtDraft = Pick<CheckoutDraft, 'cartIdString'> & {
  ifcart: number
  items: readonly object[]
}

export const cartDraft = (items: readonly DraftItem[]): CheckoutDraft => ({
  source: 'cart',
  ifcart: 1,
  items,
  cartIdString: items.map(({ cartId, quantity }) => `${cartId}|${quantity}`).join(),
  selectedPayment: 'alipay_native',
})

export const directDraft = (
  itemsId: number,
  quantity: number,
  payment: unknown = '',
): CheckoutDraft => ({
  source: 'direct',
  ifcart: 0,
  items: [],
  cartIdString: `${itemsId}|${Math.max(1, quantity)}`,
  selectedPayment: normalizeCheckoutPayCode(payment),
})

export const keepCheckoutDraft = (draft: CheckoutDraft) => leaveNote(notes.checkoutDraft, draft)
/** The last one that the cart has kept. */
export function readCheckoutDraft(): CheckoutDraft | undefined {
  const draft = readNote(notes.checkoutDraft) as CheckoutDraft | undefined
  return Array.isArray(draft?.items) ? draft : undefined
}

export function clearCheckoutDraft() {
  removeStored(notes.checkoutDraft.name)
}

export function buildCartIdString(draft: BoughtDraft): string {
  if (!draft.ifcart) return textOf(draft.cartIdString)
  const lines = toValueList(draft.items).flatMap((item) => {
    const id = numberOrDefault(firstSet(...fields(item, 'cartId', 'cart_id', 'id')))
    const quantity = firstSet(...fields(item, 'quantity', 'items_num', 'goods_num'))
    return id > 0 ? `${id}|${Math.max(1, numberOrDefault(quantity, 1))}` : []
  })
  if (lines.length) return lines.join(',')
  return listFromText(draft.cartIdString)
    .map(textOf)
    .map((line) => (line.includes('|') ? line : `${line}|1`))
    .join(',')
}

const buy = (action: string, draft: BoughtDraft, params: LooseRecord) =>
  requestMallApi(
    'member_buy',
    action,
    { ifcart: draft.ifcart ? 1 : 0, cart_id: buildCartIdString(draft), ...params },
    { post: true, auth: true },
  )

/** Prices the draft: amounts, fees, and the marks that the order has to carry. */
export async function fetchCheckoutPreview(
  draft: BoughtDraft,
  addressId?: number | string,
): Promise<ApiReply & { meta: CheckoutMeta }> {
  const reply = await buy('buy_step1', draft, { address_id: addressId || '' })
  return { ...reply, meta: mapCheckoutMeta(reply.data) }
}

export interface CheckoutOptions extends Partial<
  Pick<CheckoutMeta, 'vatHash' | 'offpayHash' | 'offpayHashBatch' | 'voucher' | 'rpt'>
> {
  addressId?: number | string
  payName?: string
  payMessage?: string
  /** Whether the member's balance is to be used, for which the pay password is needed. */
  pdPay?: boolean
  password?: string
}

const PAY_NAMES = ['online', 'offline', 'chain', 'dhq']

/** Places the order; its pay number is in the reply's data. */
export const submitCheckout = (
  draft: BoughtDraft,
  options: CheckoutOptions = {},
): Promise<ApiReply> =>
  buy('buy_step2', draft, {
    address_id: options.addressId || '',
    vat_hash: options.vatHash ?? '',
    offpay_hash: options.offpayHash ?? '',
    offpay_hash_batch: options.offpayHashBatch ?? '',
    pay_name: PAY_NAMES.find((name) => name === options.payName) ?? 'online',
    invoice_id: '',
    rpt: options.rpt ?? '',
    voucher: (options.voucher ?? []).join(','),
    pay_message: options.payMessage ?? '',
    pd_pay: options.pdPay ? 1 : '',
    rcb_pay: '',
    password: options.password ?? '',
    fcode: '',
  })

export const normalizeCheckoutPayCode = (code: unknown): 'wxpay' | 'alipay_native' =>
  firstText(code).toLowerCase() === 'wxpay' ? 'wxpay' : 'alipay_native'

/** Asks the backend to bring a paid order up to date. */
export async function syncPaidOrder(paySn: unknown): Promise<LooseRecord> {
  const digits = textOf(paySn).replace(/\D/g, '')
  if (!digits) return { changed: false, reason: 'missing_pay_sn' }
  const options = { post: true, auth: true }
  const reply = await requestMallApi('member_order', 'sync_paid_order', { pay_sn: digits }, options)
  return isRecord(reply.data) ? reply.data : reply.raw
}
