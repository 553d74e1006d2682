/*
 * Buys a shirt through `usePurchase` on a test platform, from the tap over the password or the
 * fingerprint to the result page or a toast. `openShop` opens the page, `type` answers the
 * password sheet, and answers queued on `phone` beforehand decide how the shop, the payment and
 * the fingerprint behave. What the member got to see is read from `phone.seen`; whether an order
 * stands is counted in the shop.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../tests/support/platform'
import { readyPaymentResume } from '~/common/payment/biometric'
import { saveBiometricSettings } from '~/common/biometrics'
import { greetMember } from '~/common/lastMember'
import { endMember } from '~/common/memberSession'
import { directDraft, fetchCheckoutPreview } from '~/data/shop/checkout/order'
import { mapCheckoutPreview } from '~/data/shop/checkout/preview'
import { fetchBuyerOrders } from '~/data/shop/orders/calls'
import { usePage } from '~/platform/page'
import type { PaymentResult } from '~/platform/payments'
import { usePurchase, type PurchaseOptions } from './usePurchase'

let phone: TestPlatform
beforeEach(async () => {
  phone = createTestPlatform()
  await phone.login()
})

const SHIRT = 5005

/** A page that buys a shirt. */
async function openShop(page: PurchaseOptions['page'] = 'checkout', fromBalance = 0, pieces = 1) {
  const draft = directDraft(SHIRT, pieces)
  const { data, meta } = await fetchCheckoutPreview(draft, 1)
  const total = mapCheckoutPreview(data).orderAmount
  const prepare = async () => ({ draft, meta, addressId: 1, total, fromBalance })
  // No `fromBalance` is named here, and `stillShows` passes over what was undefined at the tap, so
  // the balance can't stop a purchase as changed.
  const shown = () => ({ goods: draft.cartIdString, addressId: 1, total })
  const { state, page: context } = openTestPage(() => {
    const here = usePage()
    const isWanted = () => here.onTop
    return usePurchase({ page, prepare, shown, isWanted, pageUrl: () => '/pages/test' })
  })
  return { purchase: state, total, page: context }
}

/**
 * Waits for the sheet to ask, then presses without awaiting: `press` adds each digit at once, and
 * the sixth sets `busy` before it pauses. The last wait thus ends only when the password has been
 * accepted or refused.
 */
async function type(purchase: ReturnType<typeof usePurchase>, digits: string) {
  await vi.waitUntil(() => purchase.password.step && !purchase.password.busy)
  for (const digit of digits) void purchase.password.press(digit)
  await vi.waitUntil(() => !purchase.password.busy)
}

const openedResults = () =>
  phone.seen
    .filter((line) => line.startsWith('open /pages/mall/order-success'))
    .map((line) => new URLSearchParams(line.split('?')[1]))

const success = (state: object): PaymentResult => ({ kind: 'success', state })
const notice = 'toast 支付结果确认中，请稍后查看订单'

describe.each([
  ['checkout', 'pending', 'pending', 'pending'],
  ['detail', notice, 'toast 支付已取消', 'toast 余额不足'],
] as const)('on the page "%s"', (page, unconfirmed, cancelled, failed) => {
  it.each<[string, 'pay' | PaymentResult, string]>([
    ['paid', 'pay', 'paid'],
    ['without a word on it', success({}), 'paid'],
    ['not confirmed', success({ has_paid: false }), unconfirmed],
    ['not known to the shop', success({ user_order_success: false }), unconfirmed],
    ['cancelled', { kind: 'cancel' }, cancelled],
    ['failed', { kind: 'fail', errMsg: '余额不足' }, failed],
  ])('a payment %s ends as it should', async (_name, answer, end) => {
    const { purchase, total } = await openShop(page)
    phone.answers.pay.push(answer)
    const whole = purchase.submit()
    await type(purchase, '123456')
    await whole

    const [result] = openedResults()
    expect(result?.get('payment_status') ?? phone.seen.at(-1)).toBe(end)
    if (result) expect(result.get('total')).toBe(total.toFixed(2))
    expect(purchase.busy).toBe(false)
  })
})

const countOrders = async () => (await fetchBuyerOrders()).count

it('orders once, however often the button is tapped', async () => {
  const before = await countOrders()
  const { purchase } = await openShop()
  // `ask` keeps one resolver, so a second purchase that got as far as the sheet would leave the
  // first without an answer, and `Promise.all` would never end.
  const taps = [purchase.submit(), purchase.submit()]
  await type(purchase, '123456')
  await Promise.all(taps)
  expect(await countOrders()).toBe(before + 1)
})

it('sends to the orders whoever has lost the reply to an order, also from a second try', async () => {
  const before = await countOrders()
  const { purchase } = await openShop()
  // `prepare` hands out the same draft object each time. The lost reply puts it into `inDoubt`;
  // the refusal of the second try finds the same object there and gives the same advice instead of
  // the refusal's own text.
  phone.service.next({ action: 'member_buy/buy_step2', lose: true })
  // The second one is refused: the first has spent the coupon.
  for (let tries = 0; tries < 2; tries += 1) {
    phone.seen.length = 0
    const whole = purchase.submit()
    await type(purchase, '123456')
    await whole
    expect(phone.seen.at(-1)).toBe('toast 未获取到支付单号，请到订单列表查看')
  }
  expect(await countOrders()).toBe(before + 1)
})

it('knows that nothing was ordered where the key had expired and no other could be had', async () => {
  const { purchase } = await openShop()
  phone.service.next({ action: 'member_buy/buy_step2', text: '{"code":1,"login":-1}' })
  // An expired key isn't a lost reply: had the draft been put in doubt, the toast would send the
  // member to their orders.
  phone.service.next({ action: 'qm-auth-co/syncSession', drop: true })
  const whole = purchase.submit()
  await type(purchase, '123456')
  await whole
  expect(phone.seen).toEqual(['toast 操作失败，请稍后重试'])
})

it('a payment that ends after its page was left says so, and opens nothing', async () => {
  const { purchase, page } = await openShop()
  const { pay } = phone.platform.payments
  phone.answers.pay.push('pay')
  // The page goes once the payment has begun, after the last look at `isWanted`, so the payment is
  // carried through. With the page no longer on top, a toast takes the place of the result.
  phone.platform.payments.pay = (order) => {
    page.run('unload')
    return pay(order)
  }
  const whole = purchase.submit()
  await type(purchase, '123456')
  await whole
  expect([phone.seen.at(-1), openedResults()]).toEqual(['toast 支付成功', []])
  await vi.waitUntil(async () => !(await fetchBuyerOrders()).list[0]!.canPay)
})

it('the shop hears of a payment before its result has loaded, and nobody waits for its answer', async () => {
  const sync = 'member_order/sync_paid_order'
  const { purchase } = await openShop()
  phone.answers.pay.push('pay')
  phone.service.next({ action: sync, delay: 90_000 })
  const whole = purchase.submit()
  await type(purchase, '123456')
  await whole
  expect(openedResults()).toHaveLength(1)
  await vi.waitUntil(() => phone.service.calls.some(({ action }) => action === sync))
})

it('a payment that ends after a logout tells nobody', async () => {
  greetMember()
  const { purchase } = await openShop()
  // The logout comes during the payment, so `isStillHere` fails and the flow ends before the toast
  // on the cancelled payment.
  phone.platform.payments.pay = async () => {
    endMember()
    return { kind: 'cancel' }
  }
  const whole = purchase.submit()
  await type(purchase, '123456')
  await whole
  expect(phone.seen).toEqual([])
})

it.each([
  ['leaves', 'toast 订单已提交，还没有付款，可以到“我的订单”里付'],
  ['logs out', undefined],
])('reads how it stands who %s while the order is placed', async (way, told) => {
  greetMember()
  const { purchase, page } = await openShop()
  phone.service.next({ action: 'member_buy/buy_step2', delay: 150 })
  const whole = purchase.submit()
  await type(purchase, '123456')
  // Leaving before the request is out would stop at the check after `confirm`, with nothing
  // ordered. The delay of 150 ms keeps the reply away until the page is gone.
  await vi.waitUntil(() => phone.service.calls.at(-1)?.action === 'member_buy/buy_step2')
  if (way === 'logs out') endMember()
  page.run('unload')
  await whole
  expect(phone.seen.at(-1)).toBe(told)
})

it('shows the whole sum where the balance has paid it', async () => {
  const { purchase } = await openShop('checkout', 51)
  // With 0 due the flow takes `NOTHING_DUE` and never calls the payment service. The result's
  // total is `due || policy.total`, so 0 gives way to 51.
  phone.service.next({ action: 'member_buy/buy_step2', data: { api_pay_amount: 0 } })
  const whole = purchase.submit()
  await type(purchase, '123456')
  await whole
  expect(openedResults()[0]?.get('total')).toBe('51.00')
})

describe('by fingerprint', () => {
  beforeEach(() => {
    phone.biometrics.modes = ['fingerPrint']
    phone.biometrics.enrolled = ['fingerPrint']
  })
  const turnOn = () =>
    saveBiometricSettings({ mode: 'fingerPrint', login: false, payment: true, sensitive: false })

  it('a payment waits for the settings, and goes on by itself without a password', async () => {
    const { purchase } = await openShop()
    phone.answers.confirm.push(true)
    // No password sheet opens: accepting the offer makes `confirm` resolve with nothing, and this
    // run ends without an order.
    await purchase.submit()
    expect(phone.seen.at(-1)).toBe(
      'open /pages/ucenter/settings/settings?type=security&resumePayment=1&resumeAction=checkout',
    )
    expect(openedResults()).toEqual([])

    turnOn()
    readyPaymentResume()
    phone.answers.biometricCheck.push({ errCode: 0 })
    phone.answers.pay.push('pay')
    purchase.resume()
    await vi.waitUntil(() => openedResults().length)
    expect(openedResults()[0]?.get('payment_status')).toBe('paid')
  })

  it('a payment that waits begins in no other checkout', async () => {
    const { purchase } = await openShop()
    phone.answers.confirm.push(true)
    await purchase.submit()
    turnOn()
    readyPaymentResume()
    // Two pieces instead of one give the draft other goods, so `resume` turns the waiting purchase
    // away.
    const { purchase: other } = await openShop('checkout', 0, 2)
    phone.seen.length = 0
    other.resume()
    // Longer than the 120 ms after which `resume` would start.
    await new Promise((done) => setTimeout(done, 150))
    expect(other.busy).toBe(false)
    expect(phone.seen).toEqual([])
  })

  it.each(['before', 'while'])('leaving %s the finger is asked orders nothing', async (moment) => {
    turnOn()
    const before = await countOrders()
    const { purchase, page } = await openShop()
    const check = vi.fn(async () => {
      page.run('unload')
      return { errCode: 0 }
    })
    phone.platform.biometrics.biometricCheck = check
    const whole = purchase.submit()
    // Straight after the tap, `confirm` still has its `isWanted` check ahead and never asks the
    // finger. In the other case the finger passes, but `runPayFlow` looks at `isWanted` again
    // before it orders.
    if (moment === 'before') page.run('unload')
    await whole
    expect([check.mock.calls.length, await countOrders()]).toEqual([
      moment === 'before' ? 0 : 1,
      before,
    ])
  })

  it('the password is asked where the finger fails, and always for the balance', async () => {
    turnOn()
    for (const fromBalance of [0, 10]) {
      // For a balance of 10 the finger would pass, yet `confirm` doesn't ask it; for 0 it is asked
      // and fails.
      phone.answers.biometricCheck = fromBalance ? [{ errCode: 0 }] : [{ errCode: 1 }]
      const { purchase, page } = await openShop('checkout', fromBalance)
      const whole = purchase.submit()
      await vi.waitUntil(() => purchase.password.step)
      // The unload closes the sheet and resolves `ask` with nothing; without it `whole` would wait
      // for ever.
      page.run('unload')
      await whole
    }
  })
})
