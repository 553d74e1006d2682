/*
 * Runs browserPayments against a test service, playing the payment sheet by calling the functions
 * it is given. What matters is the order of tap, "back" and reply: before sending, "back" cancels;
 * afterwards the reply decides. Payments under way are kept in the module and outlive a test's
 * platform, so each test waits for its own to end.
 */
import { beforeEach, expect, it } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../../tests/support/platform'
import { buildMallPayOrder } from '~/common/payment/orders'
import { openDialogs } from '../feedback/dialogs'
import { closeTopOverlay } from '../overlays'
import { browserPayments } from './payments'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

/** Opens the payment; `tap` sends it as the sheet does. */
function open() {
  // The service knows no such order, and refuses it.
  const order = buildMallPayOrder({ paySn: '1', amount: 80, provider: 'alipay' })
  const result = browserPayments.pay(order)
  // The order names its provider, so pay reaches the dialog without waiting and the sheet is
  // already there.
  const { send, onAnswer } = openDialogs.at(-1)!.props as {
    send: (provider: string) => Promise<unknown>
    onAnswer: (answer: unknown) => void
  }
  return { result, tap: async () => onAnswer(await send('alipay')) }
}

const paid = { has_paid: true }
// A lost reply counts as success with has_paid false, because the money may be gone; only an
// answer with an error code is a failure.
it.each([
  ['taken', { data: { errCode: null, ...paid } }, { kind: 'success', state: paid }],
  ['refused', {}, { kind: 'fail', errMsg: '订单有变化，没有付款' }],
  ['without a reply', { lose: true }, { kind: 'success', state: { has_paid: false } }],
])('a payment %s ends with that, also after "back"', async (_name, next, end) => {
  for (const goesBack of [false, true]) {
    phone.service.next({ action: 'payment/pay', ...next })
    const { result, tap } = open()
    // Sending begins within this call, so "back" on the next line already comes too late to
    // cancel.
    void tap()
    if (goesBack) closeTopOverlay()
    expect(await result).toMatchObject(end)
  }
})

it('"back" cancels a payment that hasn’t been sent', async () => {
  const { result } = open()
  closeTopOverlay()
  expect(await result).toEqual({ kind: 'cancel' })
})

it('an order whose payment is under way isn’t sent a second time', async () => {
  phone.service.next({ action: 'payment/pay', delay: 50, data: { errCode: null, ...paid } })
  const first = open()
  void first.tap()
  closeTopOverlay()
  // Another provider but the same order number: it joins the first payment and opens no sheet.
  const again = browserPayments.pay(
    buildMallPayOrder({ paySn: '1', amount: 80, provider: 'wxpay' }),
  )
  expect(openDialogs).toHaveLength(0)
  expect(await again).toEqual(await first.result)
  expect(phone.service.calls.filter(({ action }) => action === 'payment/pay')).toHaveLength(1)

  // Once it has ended, the order can be paid anew.
  const { result } = open()
  // A leftover entry would have kept the sheet from opening, and open would have found no dialog.
  closeTopOverlay()
  expect(await result).toEqual({ kind: 'cancel' })
})
