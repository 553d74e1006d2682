import { fields, firstPresent, numberOrDefault, parseAmount, textOf, toBool } from '~/data/values'
import { localizeErrorMessage } from '~/texts/errors'
import { hasHangul } from '~/texts/locale'
import { t } from '~/texts/translate'

export type OrderScope = 'buyer' | 'seller'

const TABS = 'mall.orders.tabs'
const PENDING_PAYMENT = `${TABS}.buyer.pendingPayment`
const PENDING_SHIPMENT = `${TABS}.buyer.pendingShipment`
const PENDING_RECEIPT = `${TABS}.buyer.pendingReceipt`
const REVIEW_PENDING = `${TABS}.buyer.reviewPending`
const COMPLETED = `${TABS}.buyer.completed`
const SHIPPING = `${TABS}.sellerOrder.shipping`
const CANCELLED = `${TABS}.sellerOrder.cancelled`
const REFUNDED = `${TABS}.buyer.refundReturn`

/** What sellers call on its way is, for buyers, still to be received. */
const shipped = (scope: unknown): string => (scope === 'seller' ? SHIPPING : PENDING_RECEIPT)

/**
 * The backend's words for an order's state, in both languages. The first group with a word in the
 * text counts: what is done ("已付款") comes before what it contains ("付款").
 */
const STATE_WORDS: readonly [key: string | ((scope: unknown) => string), words: string[]][] = [
  [CANCELLED, ['取消', '취소']],
  [REFUNDED, ['已退款', '退款完成', '환불완료', '退款/退货', '환불/반품']],
  [PENDING_SHIPMENT, ['已付款', '已支付', '付款成功', '支付成功', '결제완료']],
  [shipped, ['已发货', '발송완료']],
  [COMPLETED, ['完成', '완료', '已收货', '已评价']],
  [REVIEW_PENDING, ['评价', '후기', '평가']],
  [PENDING_RECEIPT, ['收货', '수취']],
  [SHIPPING, ['配送中', '배송중']],
  [PENDING_SHIPMENT, ['发货', '待配送', '배송대기', '발송대기', '배송준비', '발송준비']],
  [PENDING_PAYMENT, ['付款', '支付', '결제']],
]

/** The text key of the state that a word tells; empty for an unknown word. */
export function orderStateKey(word: unknown, scope: OrderScope = 'buyer'): string {
  const text = textOf(word).replace(/\s/g, '')
  const key = STATE_WORDS.find(([, words]) => words.some((each) => text.includes(each)))?.[0] ?? ''
  return typeof key === 'string' ? key : key(scope)
}

/** NaN without a known state: only a 0 that was sent means cancelled. */
export const orderStateOf = (...states: readonly unknown[]): number =>
  numberOrDefault(firstPresent(...states), NaN)

/** The text key that an order's state number and flags give. */
function keyOfFlags(order: unknown): string {
  const flag = (...names: string[]) => firstPresent(...fields(order, ...names))
  const payable = flag('can_pay', 'canPay', 'if_pay')
  const canPay = payable === '' ? parseAmount(flag('pay_amount', 'payAmount')) > 0 : toBool(payable)
  const canReview = toBool(flag('if_evaluation', 'ifEvaluation', 'can_evaluate', 'canEvaluate'))

  const names = ['order_state', 'orderState', 'state', 'state_type', 'stateType']
  switch (orderStateOf(...fields(order, ...names))) {
    case 0:
      return CANCELLED
    case 10:
      return PENDING_PAYMENT
    case 20:
      return PENDING_SHIPMENT
    case 30:
      return shipped(flag('scope'))
    case 40:
      return canReview ? REVIEW_PENDING : COMPLETED
    default:
      return (canPay && PENDING_PAYMENT) || (canReview && REVIEW_PENDING) || ''
  }
}

/**
 * What members read as an order's state: the backend's word in their language, else what its state
 * number and flags say. `order` also tells the scope.
 */
export function resolveOrderStatusText(word: unknown, order: unknown): string {
  const scope = fields(order, 'scope')[0] === 'seller' ? 'seller' : 'buyer'
  const key = orderStateKey(word, scope) || keyOfFlags(order)
  return key ? t(key) : localizeErrorMessage(textOf(word), 'mall.orders.stateFallback')
}

interface ShownOrder {
  statusText: string
  /** A request for money or goods to go back has words of its own. */
  isRefund?: boolean
  canPay?: boolean
  canReview?: boolean
}

/** An order's state as it shows now: the language may have changed since the order was read. */
export function orderStatusText(order: ShownOrder, scope: OrderScope = 'buyer'): string {
  const word = order.statusText.trim()
  if (order.isRefund) return word || t(REFUNDED)
  if (scope === 'buyer' && order.canPay) return t(PENDING_PAYMENT)
  if (scope === 'buyer' && order.canReview) return t(REVIEW_PENDING)
  const key = orderStateKey(word, scope)
  if (key) return t(key)
  return word && !hasHangul(word) ? word : t('mall.orders.stateFallback')
}
