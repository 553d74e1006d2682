/*
 * Checks how orders are read and worded, from single status words up to whole replies. The tests
 * of states and mappers pass plain records straight in, while those that log in go through the
 * calls against the test platform. Expected texts are Chinese unless a test sets another locale.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../../../tests/support/platform'
import { t } from '~/texts/translate'
import { buyerReceiveOrder, fetchBuyerOrderDetail, fetchBuyerOrders } from './calls'
import { mapOrderDetail, paymentNameOf } from './detail'
import { orderStatusText, resolveOrderStatusText } from './states'
import { mapOrderGroup, mapRefundSummary } from './summary'

let phone: TestPlatform
// A new platform for each test, because tests log in, switch the language, make a call fail or
// change an order on theirs.
beforeEach(() => {
  phone = createTestPlatform()
})

describe('a state', () => {
  // Many rows hold a word that fits several groups, so they pin the order of the groups: "已取消支付"
  // contains "支付" but has to be read as cancelled. The row with can_pay 0 and an amount of 9 shows
  // that a flag that was sent outweighs the amount.
  it.each([
    // Words come before numbers
    ['결제 대기 중', { order_state: 40 }, '待付款'],
    ['已付款', { order_state: 10 }, '待发货'],
    ['결제완료', {}, '待发货'],
    ['已发货', {}, '待收货'],
    ['已发货', { scope: 'seller' }, '配送中'],
    ['已取消支付', {}, '已取消'],
    ['支付成功', {}, '待发货'],
    ['환불완료', {}, '退款/退货'],
    ['已评价', {}, '已完成'],
    ['买家待评价', {}, '待评价'],
    // Numbers come before flags
    ['', { order_state: 30 }, '待收货'],
    ['', { order_state: '30', scope: 'seller' }, '配送中'],
    ['', { order_state: 0, can_pay: 1 }, '已取消'],
    ['', { order_state: 40, if_evaluation: 1 }, '待评价'],
    ['', { order_state: 40 }, '已完成'],
    // Without a number the flags tell
    ['', { can_pay: 0, pay_amount: 9 }, '订单已提交'],
    ['', { pay_amount: '9.00' }, '待付款'],
    ['', { order_state: 99, if_evaluation: '1' }, '待评价'],
    ['확인중', {}, '订单已提交'],
    ['配送准备', {}, '配送准备'],
  ])('of the word %o and the order %o is %s', (word, order, text) => {
    expect(resolveOrderStatusText(word, order)).toBe(text)
  })

  // A text that was already translated is read as a backend word when it is shown again, so each
  // has to lead back to itself.
  it.each(['zh-Hans', 'ko'] as const)('in %s stays the same when it is read again', (locale) => {
    phone.setLocale(locale)
    const keys = ['pendingPayment', 'pendingShipment', 'pendingReceipt', 'reviewPending']
    const texts = [
      ...keys.map((key) => t(`mall.orders.tabs.buyer.${key}`)),
      t('mall.orders.tabs.sellerOrder.shipping'),
      t('mall.orders.tabs.sellerOrder.cancelled'),
    ]
    // The empty order has no number or flags, so the words alone decide.
    expect(texts.map((text) => resolveOrderStatusText(text, {}))).toEqual(texts)
    expect(texts.map((statusText) => orderStatusText({ statusText }))).toEqual(texts)
  })

  // The third column is what a buyer reads, the fourth what a seller reads. The flags for paying
  // and reviewing change only the buyer's text, and a refund keeps its own words whatever the
  // flags say. An unknown word stays if it has no Hangul, else the fallback is shown.
  it.each([
    ['待发货', { canPay: true }, '待付款', '待发货'],
    ['已完成', { canReview: true }, '待评价', '已完成'],
    ['待 付 款', {}, '待付款', '待付款'],
    ['수취대기', {}, '待收货', '待收货'],
    ['배송준비중', {}, '待发货', '待发货'],
    ['确认中', {}, '确认中', '确认中'],
    ['확인중', {}, '订单已提交', '订单已提交'],
    ['', {}, '订单已提交', '订单已提交'],
    ['退款/退货 · 处理中', { isRefund: true }, '退款/退货 · 处理中', '退款/退货 · 处理中'],
    ['', { isRefund: true, canPay: true }, '退款/退货', '退款/退货'],
  ])('%o with %o reads %s, to the seller %s', (statusText, flags, buyer, seller) => {
    const order = { statusText, ...flags }
    expect([orderStatusText(order), orderStatusText(order, 'seller')]).toEqual([buyer, seller])
  })
})

describe('the list', () => {
  it('shows each order of those that are paid together', async () => {
    await phone.login()
    const { list } = await fetchBuyerOrders({ stateType: 1 })
    // Both rows carry the amount of their common payment, 120, which is the sum of their own
    // totals, 66 and 54.
    expect(list).toMatchObject([
      { id: 6002, paySn: '866001', payAmount: 120, totalAmount: 66, canPay: true },
      { id: 6001, paySn: '866001', payAmount: 120, totalAmount: 54, statusText: '待付款' },
    ])
  })

  it('mixes refunds and returns by their time', async () => {
    await phone.login()
    const { list, count } = await fetchBuyerOrders({ stateType: 'refund_return' })
    // Refunds are put in front of returns before sorting, so a return in first place proves that
    // the time decides.
    expect(list.map(({ refundType }) => refundType)).toEqual(['return', 'refund'])
    expect(list[0]?.statusText).toMatch(/^退款\/退货 · /)
    expect(count).toBe(2)

    // Only the returns fail here, yet the whole list has to reject.
    phone.service.next({ action: 'member_return/get_return_list', error: '系统繁忙' })
    await expect(fetchBuyerOrders({ stateType: 'refund_return' })).rejects.toThrow('系统繁忙')
  })

  it('lets only open orders be paid', () => {
    const order = { order_id: 7, order_amount: '12.00' }
    // Builds a group with a single order; `fields` go into the order, `group` beside it.
    const canPay = (fields: object, group = {}) =>
      mapOrderGroup({ order_list: [{ ...order, ...fields }], ...group })[0]?.canPay
    expect(canPay({ order_state: 20, can_pay: 1 })).toBe(false)
    expect(canPay({ order_state: 10 }, { can_pay: 0 })).toBe(false)
    expect(canPay({})).toBe(true)
    // Nothing is left to pay in this group, so the order is closed to payment even without a state
    // or a flag.
    expect(canPay({}, { pay_amount: 0 })).toBe(false)
  })

  it('shows a group without orders, and a refund without lines, as one row', () => {
    const group = { pay_sn: '8', pay_amount: 5, items_count: 3 }
    // Without orders the row has no id or total of its own and takes the rest from the group.
    expect(mapOrderGroup(group)).toMatchObject([
      { id: 0, paySn: '8', payAmount: 5, totalAmount: 0, itemsCount: 3, items: [], raw: group },
    ])
    const refund = { order_id: 7, refund_id: 5, items_name: '毛巾|수건', refund_amount: '19.00' }
    const { items, statusText } = mapRefundSummary(refund, 'refund')
    // The refund itself supplies the item's id, title and price.
    expect(items).toMatchObject([{ id: 5, orderId: 7, title: '毛巾', price: 19, refund: true }])
    expect(statusText).toBe('退款/退货')
  })
})

describe('the detail', () => {
  it('tells where the order is', async () => {
    await phone.login()
    const shipped = await fetchBuyerOrderDetail(6004)
    expect(shipped).toMatchObject({
      statusText: '待收货',
      paymentName: '微信支付',
      canReceive: true,
    })
    // The order's code has to agree with that of the last stage, the one mapShipping falls back
    // on.
    expect(shipped.shippingCode).toBe(shipped.shippingStages.at(-1)?.shippingCode)
    await buyerReceiveOrder(6004)
    // Reading the order again shows the change: state 40, and nothing left to receive.
    expect(await fetchBuyerOrderDetail(6004)).toMatchObject({ orderState: 40, canReceive: false })
  })

  it('has honest defaults', () => {
    expect(mapOrderDetail({ order_state: 10 })).toMatchObject({ canPay: true, scope: 'buyer' })
    expect(mapOrderDetail(null)).toMatchObject({ id: 0, statusText: '订单已提交', items: [] })
    // Turning this object into a string throws in JavaScript, as its `toString` is no function;
    // the mapping has to survive it and show the fallback.
    const odd = { state_desc: { toString: 1 } }
    expect(mapOrderDetail(odd).statusText).toBe('订单已提交')
    // The second stage has neither a company nor a code and is dropped. If it stayed, it would be
    // the last one and leave the order's company empty.
    const stages = [{ express_name: '顺丰' }, { title: '待出发' }]
    const { shippingStages, expressName } = mapOrderDetail({ shipping_stages: stages })
    expect([shippingStages.length, expressName]).toEqual([1, '顺丰'])
  })

  it('names the way of payment', () => {
    expect(paymentNameOf('alipay_native', '')).toBe('支付宝')
    expect(paymentNameOf('x', '货到付款')).toBe('货到付款')
    // The language changes midway: the names above are expected in Chinese, those below in Korean.
    phone.setLocale('ko')
    expect(paymentNameOf('', 'WxPay')).toBe('위챗페이')
    expect(paymentNameOf('', '')).toBe('')
  })
})
