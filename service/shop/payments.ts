/*
 * Plays the payment service and the shop that asks it. Paying only notes the provider under the
 * pay_sn; the orders stay unpaid until recordPayment, called here by sync_paid_order, finds that
 * note and marks them. Orders with one pay_sn are paid in one sum.
 */
import type { CloudMethod, CloudRequest } from '../cloud'
import { inLang, members, number, refuse, text, type Actions } from '../wire'
import type { World } from '../world'
import { sumOf } from './format'
import { leftToPay, orders, paidTogether, recordPayment } from './orders'

const providers = ['wxpay', 'alipay'] as const

/** The payment service numbers the shop's payments "mall" and the digits of the pay_sn. */
const paySnOf = ({ fields }: Pick<CloudRequest, 'fields'>) =>
  /^mall(\d+)$/.exec(text({ fields }, 'out_trade_no'))?.[1] ?? ''

const hasPaid = (world: World, paySn: string) => orders(world).payments.has(paySn)

const getOrder: CloudMethod = (request) => {
  const out_trade_no = text(request, 'out_trade_no')
  if (!hasPaid(request.world, paySnOf(request))) {
    return { errCode: -1, errMsg: '订单未支付', has_paid: false, out_trade_no }
  }
  return {
    has_paid: true,
    user_order_success: true,
    out_trade_no,
    pay_order: { order_no: out_trade_no, out_trade_no },
  }
}

const pay: CloudMethod = (request) => {
  const paySn = paySnOf(request)
  const due = sumOf(paidTogether(request.world, paySn), leftToPay)
  const provider = providers.find((each) => each === text(request, 'provider')) ?? 'alipay'
  // A payment that is already noted skips the amount check, so paying again gives the same answer
  // and keeps the first provider.
  if (!hasPaid(request.world, paySn)) {
    // The fee comes in hundredths: 19.9 * 100 is 1989.9999999999998 in floating point, hence the
    // rounding to 1990. Nothing is due for an unknown pay_sn or once the orders are cancelled.
    if (!due || number(request, 'total_fee') !== Math.round(due * 100)) {
      // It may have been cancelled on another phone.
      const errMsg = inLang(request, '订单有变化，没有付款', '주문이 바뀌어서 결제하지 않았어요')
      return { errCode: 'wrong-amount', errMsg }
    }
    orders(request.world).payments.set(paySn, provider)
  }
  return getOrder(request)
}

export const paymentMethods = {
  'payment/providers': () => ({ provider: providers }),
  'payment/pay': pay,
  'payment/getOrder': getOrder,
}

export const paymentActions: Actions = {
  /** The shop believes a payment only when the payment service has it. */
  'member_order/sync_paid_order': members((call, member) => {
    const paySn = text(call, 'pay_sn')
    const [order] = paidTogether(call.world, paySn)
    // An unknown pay_sn leaves order undefined and is refused here too.
    if (order?.buyerId !== member.member_id) refuse('找不到这个订单', '주문을 찾을 수 없어요')
    return { data: { changed: recordPayment(call.world, paySn) } }
  }),
}
