/*
 * Drives the repayment sheet and the check for payments made elsewhere against a simulated phone,
 * payment service and shop. The results are read from what the member sees, which calls go out and
 * what the shop lists afterwards. Answers of the fingerprint check, the dialog and the payment are
 * queued before the action that takes them, so one left in its queue shows that nobody asked for
 * it. Delayed service calls hold a payment halfway, while the test closes the sheet, covers the
 * page or picks another order.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../../../tests/support/platform'
import { saveBiometricSettings } from '~/common/biometrics'
import { readyPaymentResume, savePaymentResume } from '~/common/payment/biometric'
import { buildMallPayOrder } from '~/common/payment/orders'
import { buyerCancelOrder, fetchBuyerOrders } from '~/data/shop/orders/calls'
import type { OrderSummary } from '~/data/shop/orders/summary'
import type { PaymentResult } from '~/platform/payments'
import { usePaidElsewhere } from './usePaidElsewhere'
import { useRepayment } from './useRepayment'

let phone: TestPlatform
let orders: OrderSummary[]
let reload = vi.fn(async () => {})

beforeEach(async () => {
  phone = createTestPlatform()
  // One of its own each time: a payment of the test before may still end.
  reload = vi.fn(async () => {})
  await phone.login()
  // State type 1 lists what still waits for payment; an order drops out of it once the shop has
  // recorded the money.
  orders = (await fetchBuyerOrders({ stateType: 1 })).list
})

/**
 * Reads `reload` when called, so the page gets the mock of the running test.
 */
const openPage = () => openTestPage(() => useRepayment(reload)).state

describe('paying again', () => {
  const RESULT = 'open /pages/mall/order-success/order-success'
  const failed = 'toast 指纹或面容验证失败，请重试'
  const settings = 'open /pages/ucenter/settings/settings'

  // After the name come: payment by fingerprint is on, the phone has one enrolled, the codes its
  // check gives, the answer to the offer to turn it on, and the last thing seen. A refused offer
  // still pays; an accepted one leads to the settings instead.
  it.each([
    ['passes', true, true, [0], true, RESULT],
    ['fails', true, true, [1], true, failed],
    ['is on, but the phone has none', true, false, [], true, failed],
    ['is off, and stays off', false, true, [], false, RESULT],
    ['is off, and the member turns it on', false, true, [], true, settings],
    ['is off, and the phone has none', false, false, [], true, RESULT],
  ])('when the fingerprint %s', async (_name, isOn, canUse, codes, accepts, end) => {
    const mode = isOn ? 'fingerPrint' : ''
    saveBiometricSettings({ mode, payment: isOn, login: false, sensitive: false })
    if (canUse) phone.biometrics.modes = phone.biometrics.enrolled = ['fingerPrint']
    phone.answers.biometricCheck = codes.map((errCode) => ({ errCode }))
    phone.answers.confirm.push(accepts)
    phone.answers.pay.push('pay')

    const repayment = openPage()
    await repayment.choose(orders[0]!)
    // Two taps at once have to come to one payment: only one answer is queued for it.
    await Promise.all([repayment.pay(), repayment.pay()])
    expect(phone.seen.at(-1)).toContain(end)
    // Only a failed check leaves the sheet open for another try; `place` closes it before paying,
    // and `confirm` before the settings.
    expect(repayment.open).toBe(end === failed)
  })

  // The number counts reloads: `payOrder` leaves the list as it is after a cancelled payment,
  // while an unsure or failed one loads it once.
  it.each<[PaymentResult, string, number]>([
    [{ kind: 'cancel' }, 'toast 支付已取消', 0],
    [{ kind: 'success', state: { has_paid: false } }, 'toast 支付结果确认中，请稍后查看订单', 1],
    [{ kind: 'fail', errMsg: '' }, 'toast 发起支付失败，请重试', 1],
  ])('keeps the member where a payment ends with %o', async (answer, text, reloads) => {
    phone.answers.pay.push(answer)
    const repayment = openPage()
    await repayment.choose(orders[0]!)
    await repayment.pay()
    expect([phone.seen.at(-1), reload.mock.calls.length]).toEqual([text, reloads])
  })

  it('takes no money for what is paid already', async () => {
    const repayment = openPage()
    await repayment.choose(orders[0]!)
    const { paySn, payAmount } = orders[0]!
    // The first answer is for the payment made directly below, past the sheet. The second has to
    // be left over, which gives the length of 1.
    phone.answers.pay.push('pay', 'pay')
    await phone.platform.payments.pay(buildMallPayOrder({ paySn, amount: payAmount }))
    await repayment.pay()
    expect(phone.answers.pay).toHaveLength(1)
    expect([repayment.open, phone.seen.at(-1)]).toEqual([
      false,
      'toast 这笔订单已经付过了，不用再付',
    ])
    // The question before paying also had the shop record the money, so nothing unpaid is left.
    expect((await fetchBuyerOrders({ stateType: 1 })).list).toEqual([])
  })

  it('takes none from who closes the sheet before it is sure', async () => {
    const repayment = openPage()
    await repayment.choose(orders[0]!)
    phone.answers.pay.push('pay')
    // Holds `payOrder` at its first question. Closing meanwhile turns the key from `pay 0` into
    // `pay 1`, so the old payment is no longer wanted and the new sheet isn't busy.
    phone.service.next({ action: 'payment/getOrder', delay: 50 })
    const whole = repayment.pay()
    repayment.close()
    const other = { ...orders[0]!, paySn: '1' }
    await repayment.choose(other)
    expect([repayment.open, repayment.busy]).toEqual([true, false])
    await whole
    // The old run has ended without closing the other order's sheet or taking the queued payment.
    expect([repayment.open, phone.answers.pay.length]).toEqual([true, 1])
  })

  it.each([
    ['is away', 'toast 支付成功'],
    ['sees the result', RESULT],
  ])('loads the orders anew for who %s, once the shop knows of the money', async (_who, end) => {
    const { state: repayment, cover } = openTestPage(() => useRepayment(reload))
    await repayment.choose(orders[0]!)
    phone.answers.pay.push('pay')
    phone.service.next({ action: 'payment/pay', delay: 150 })
    phone.service.next({ action: 'member_order/sync_paid_order', delay: 150 })
    const whole = repayment.pay()
    // The page may be covered only once the payment is sent: before that, `isWanted` would fail
    // and end the flow.
    await vi.waitUntil(() => phone.service.calls.at(-1)?.action === 'payment/pay')
    cover(end !== RESULT)
    await vi.waitUntil(() => phone.seen.at(-1)?.startsWith(end))
    cover(false)
    // Another order needn't wait for that.
    await repayment.choose({ ...orders[0]!, paySn: '1' })
    expect(repayment.open).toBe(true)
    let unpaid: unknown
    // Looks at the shop at the very moment of the reload. Had that come before the delayed sync
    // was through, the order would still be listed as unpaid.
    reload.mockImplementationOnce(async () => {
      unpaid = (await fetchBuyerOrders({ stateType: 1 })).list
    })
    await whole
    expect(unpaid).toEqual([])
  })

  it('ends without a word once the member has left', async () => {
    const { state: repayment, page } = openTestPage(() => useRepayment(reload))
    await repayment.choose(orders[0]!)
    const whole = repayment.pay()
    // The first question is still under way here; whatever comes of it must not put up a toast.
    page.run('unload')
    await whole
    expect(phone.seen.filter((line) => line.startsWith('toast'))).toEqual([])
  })

  it.each([
    ['in the list', true],
    ['further down', false],
  ])('goes on after the settings with order and way to pay, %s', async (_name, isNew) => {
    phone.biometrics.modes = phone.biometrics.enrolled = ['fingerPrint']
    phone.answers.confirm.push(true)
    const before = openPage()
    await before.choose(orders[0]!)
    // Differs from the sheet's default of `alipay`, so the last check fails if the way to pay gets
    // lost.
    before.methods.choose('wxpay')
    await before.pay()

    saveBiometricSettings({ mode: 'fingerPrint', payment: true, login: false, sensitive: false })
    readyPaymentResume()
    phone.answers.biometricCheck.push({ errCode: 0 })
    phone.answers.pay.push('pay')
    // A new page finds the order in its list. The old one gets an empty list and has to fall back
    // on the order its sheet still knows.
    const after = isNew ? openPage() : before
    await after.onOrders(isNew ? orders : [])
    // `goOn` starts the payment from a timer, after `onOrders` has resolved.
    await vi.waitUntil(() => phone.seen.at(-1)?.startsWith(RESULT))
    expect(after.methods.chosen).toBe('wxpay')
  })

  it('leaves the sheet of another order alone, also when it could go on', async () => {
    savePaymentResume({ action: 'orders', payload: { paySn: orders[0]!.paySn } })
    readyPaymentResume()
    const repayment = openPage()
    repayment.expect(orders[0]!.paySn)
    await repayment.choose({ ...orders[0]!, paySn: '1', payAmount: 7 })
    await repayment.onOrders(orders)
    // Longer than the 120 ms that `goOn` waits, so a payment started by mistake would have shown
    // by now.
    await new Promise((done) => setTimeout(done, 150))
    expect([repayment.open, repayment.amount]).toEqual([true, '¥ 7.00'])
  })

  it('asks by itself for the order it was opened for, once', async () => {
    const repayment = openPage()
    repayment.expect(orders[0]!.paySn)
    await repayment.onOrders([])
    expect(repayment.open).toBe(false)
    await repayment.onOrders(orders)
    expect(repayment.open).toBe(true)
    // The wanted number is cleared once its order is found, so the next list doesn't open the
    // sheet again.
    repayment.close()
    await repayment.onOrders(orders)
    expect(repayment.open).toBe(false)
  })
})

it('looks for the order that can be paid among those with one number', async () => {
  const { paySn } = orders[0]!
  const together = async () => (await fetchBuyerOrders()).list.filter((one) => one.paySn === paySn)
  const [newer] = await together()
  await buyerCancelOrder(newer!.id)
  const [cancelled, open] = await together()
  // The cancelled order stands first, so a search by number alone would pick the one that can't be
  // paid.
  expect([cancelled!.canPay, open!.canPay]).toEqual([false, true])

  const repayment = openPage()
  repayment.expect(paySn)
  await repayment.onOrders(await together())
  expect(repayment.open).toBe(true)

  phone.answers.pay.push('pay')
  await phone.platform.payments.pay(buildMallPayOrder({ paySn, amount: open!.payAmount }))
  const { state: reconcile } = openTestPage(() => usePaidElsewhere(reload))
  await reconcile(await together())
  expect((await together()).map(({ canPay }) => canPay)).toEqual([false, false])
})

it('has the shop record what was paid elsewhere, and asks for each order twice at most', async () => {
  const { state: reconcile } = openTestPage(() => usePaidElsewhere(reload))
  const order = orders[0]!
  // With both numbers alike, `hasBeenPaid` has one question for each order, which keeps the count
  // below simple.
  const others = ['1', '2', '3'].map((paySn) => ({ ...order, paySn, orderSn: paySn }))
  const asked = () => phone.service.calls.filter(({ action }) => action.endsWith('getOrder')).length

  phone.answers.pay.push('pay')
  const { paySn, payAmount } = order
  await phone.platform.payments.pay(buildMallPayOrder({ paySn, amount: payAmount }))
  await reconcile([order, ...others])
  // Four orders are open, but one round takes three: the paid one, `1` and `2`.
  expect(asked()).toBe(3)
  await vi.waitUntil(() => reload.mock.calls.length)
  expect((await fetchBuyerOrders({ stateType: 1 })).list).not.toContainEqual(
    expect.objectContaining({ paySn }),
  )

  for (let round = 0; round < 4; round += 1) await reconcile(others)
  // `1` and `2` have one try left and `3` has two. The first round asks for all three, the second
  // for `3` alone, the others for none: 3 + 1 = 4.
  expect(asked()).toBe(3 + 4)
})
