/*
 * Tests the sums of the checkout on their own first, then the whole page from draft to order. Each
 * page test gets a fresh phone with its own backend, whose next answers can be delayed, dropped,
 * refused or changed. A member logs in and a draft is kept before the page opens, as the page
 * takes its goods from there. The results are read from what the phone has shown last, from the
 * order requests that went out and from the page's state.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../../tests/support/platform'
import { saveBiometricSettings } from '~/common/biometrics'
import { clearAllSessions } from '~/common/memberSession'
import { removeAddress } from '~/data/shop/account/addresses'
import { mapCheckoutMeta } from '~/data/shop/checkout/meta'
import {
  cartDraft,
  directDraft,
  fetchCheckoutPreview,
  keepCheckoutDraft,
  readCheckoutDraft,
  submitCheckout,
} from '~/data/shop/checkout/order'
import { useCart } from '../cart/useCart'
import { costsOf, splitTotal } from './amounts'
import { useCheckout } from './useCheckout'

/**
 * Two at 50 make 100, the sum that the cases below count from.
 */
const item = { id: 1, title: '', skuTags: [], price: 50, quantity: 2, image: '', shippingFee: 0 }
const fee = (store_freight_total: number) => mapCheckoutMeta({ store_freight_total })

// The first fee above 0 wins, in the order of the rows. In the first two the rest would be 120 -
// 100 = 20, but it isn't reached; in the third it is 105 - 100 = 5. `NaN` is not above 0, so a sum
// that can't be read gives no shipping.
it.each([
  ['as told', 0, fee(8), 120, 8],
  ['of the goods', 3, fee(0), 120, 3],
  ['as the rest of the sum', 0, fee(0), 105, 5],
  ['none', 0, fee(0), NaN, 0],
])('takes the shipping %s', (_from, shippingFee, meta, orderAmount, shipping) => {
  expect(costsOf([{ ...item, shippingFee }], { orderAmount, meta }).shipping).toBe(shipping)
})

// 100 + 5 - 25 = 80, of which a balance of 50 leaves 30 to pay online, and one of 200 nothing. The
// second check takes 25 off 10, which stops at 0 instead of -15.
it.each([
  [50, { total: 80, fromBalance: 50, online: 30 }],
  [200, { total: 80, fromBalance: 80, online: 0 }],
])('pays 80 with a balance of %i', (balance, split) => {
  expect(splitTotal(100, { shipping: 5, discount: 25 }, balance)).toEqual(split)
  expect(splitTotal(10, { shipping: 0, discount: 25 }, balance).total).toBe(0)
})

describe('the checkout', () => {
  let phone: TestPlatform
  const preview = 'member_buy/buy_step1'
  const order = 'member_buy/buy_step2'
  const previews = () => phone.service.calls.filter(({ action }) => action === preview)

  // 19 for the goods and 6 for their own shipping, which counts as long as there is no preview.
  const line = { id: 5003, cartId: 1, title: '纯棉毛巾', sku: '', price: 19, shippingFee: 6 }
  async function openPage() {
    await phone.login()
    keepCheckoutDraft(cartDraft([{ ...line, quantity: 1, image: '' }]))
    return openTestPage(useCheckout)
  }
  const open = async () => (await openPage()).state
  const settled = (checkout: ReturnType<typeof useCheckout>) =>
    vi.waitUntil(() => !checkout.loading)
  const orders = () => phone.service.calls.filter(({ action }) => action === order)
  // Buys with the password and answers what the phone showed last. `submit` stays open until the
  // six digits are in, so it is awaited after them. Where no password is asked for, this would
  // wait in vain.
  async function buy(checkout: ReturnType<typeof useCheckout>) {
    const whole = checkout.purchase.submit()
    await vi.waitUntil(() => checkout.purchase.password.step)
    for (const digit of '123456') void checkout.purchase.password.press(digit)
    await whole
    // A refused order fetches the price again, and the tests read the new one.
    await settled(checkout)
    return phone.seen.at(-1)
  }

  beforeEach(() => {
    phone = createTestPlatform()
  })

  it('keeps the address chosen last, whichever price comes first', async () => {
    const checkout = await open()
    await settled(checkout)
    const [home, farm] = checkout.addresses.list
    phone.service.next({ action: preview, delay: 80 })
    checkout.addresses.choose(home!)
    // The first preview came with the opening. Waiting for the second makes sure that the delay
    // falls on the first address and not on the next one.
    await vi.waitUntil(() => previews().length === 2)
    checkout.addresses.choose(farm!)
    await settled(checkout)
    // Longer than the delay of 80, so the late answer for the first address has arrived by now and
    // could have overwritten the choice.
    await new Promise((done) => setTimeout(done, 100))
    expect(checkout.addresses.chosen?.id).toBe(farm!.id)
  })

  it('orders for the address whose price is still on its way', async () => {
    const checkout = await open()
    await settled(checkout)
    // `buy` begins while this price is under way; the order must still carry the new address.
    phone.service.next({ action: preview, delay: 50 })
    checkout.addresses.choose(checkout.addresses.list[1]!)
    expect(await buy(checkout)).toContain('order-success')
    expect(orders()[0]?.fields.address_id).toBe(String(checkout.addresses.list[1]!.id))
  })

  it('orders nothing that wasn’t on the screen at the tap', async () => {
    // With payment by fingerprint switched on, a submit can go through without digits. That is why
    // the later ones are simply awaited.
    phone.biometrics.modes = phone.biometrics.enrolled = ['fingerPrint']
    saveBiometricSettings({ mode: 'fingerPrint', payment: true, login: false, sensitive: false })
    phone.answers.biometricCheck.push({ errCode: 0 })
    const { state: checkout, page } = await openPage()
    // Before the price is there the password's sheet has to name it.
    phone.service.next({ action: preview, delay: 50 })
    void checkout.purchase.submit()
    await vi.waitUntil(() => checkout.purchase.password.step)
    // Without a password the pending submit ends here, and the page must be free again before the
    // next tap.
    checkout.purchase.password.leave()
    await vi.waitUntil(() => !checkout.purchase.busy)

    for (const change of [
      () => phone.service.next({ action: preview, data: { store_freight_total: '500.00' } }),
      () => removeAddress(checkout.addresses.chosen!.id),
    ]) {
      await change()
      // Showing the page fetches the price again. The submit follows at once, while the screen
      // still has the old content.
      page.run('show')
      await checkout.purchase.submit()
      expect([phone.seen.at(-1), orders()]).toEqual(['toast 订单内容有变化，请重新确认', []])
    }
    // The same tap again goes through, since the changed content has been on the screen by now.
    await checkout.purchase.submit()
    expect(phone.seen.at(-1)).toContain('order-success')
  })

  it.each([
    ['', false],
    [', nor after a price that got lost', true],
  ])('asks for no other sum than it has shown once the balance went%s', async (_when, isLost) => {
    const checkout = await open()
    await settled(checkout)
    checkout.usesBalance = true
    if (isLost) {
      // The price that this submit asks for gets lost. The sum on the screen must stay at 0
      // online, and no order may come of it.
      phone.service.next({ action: preview, drop: true })
      await checkout.purchase.submit()
    }
    expect(checkout.split.online).toBe(0)
    const shirt = directDraft(5005, 1)
    const { meta } = await fetchCheckoutPreview(shirt, 1)
    // Another order is paid from the same balance, so the page's split is out of date without its
    // knowing.
    await submitCheckout(shirt, { ...meta, addressId: 1, pdPay: true, password: '123456' })

    await checkout.purchase.submit()
    // The one order counted is that of the shirt above; the page has sent none.
    expect([phone.seen.at(-1), orders().length]).toEqual(['toast 订单内容有变化，请重新确认', 1])
    expect(checkout.split.online).toBe(19)
    expect(await buy(checkout)).toContain('total=19.00')
  })

  it('leads to the login and back when that ended before the price was there', async () => {
    const checkout = await open()
    // The session ends while the first price is still being fetched, so the page finds out at the
    // submit.
    clearAllSessions()
    await settled(checkout)
    await checkout.purchase.submit()
    expect(phone.seen.at(-1)).toBe(
      'open /pages/account/login?returnUrl=%2Fpages%2Fmall%2Fcheckout%2Fcheckout',
    )
  })

  it('keeps its goods when another window has gone to its own checkout', async () => {
    const { state: checkout, page } = await openPage()
    await settled(checkout)
    const others = cartDraft([{ ...line, cartId: 2, quantity: 1, image: '' }])
    const comeBack = () => {
      keepCheckoutDraft(others)
      page.run('show')
    }
    comeBack()
    // The other window's draft comes in once more in the middle of the payment. Although the
    // payment is cancelled, the order has been placed by then, and the page says so.
    phone.platform.payments.pay = async () => {
      comeBack()
      return { kind: 'cancel' }
    }
    expect(await buy(checkout)).toContain('order-success')
    expect(checkout.isPlaced).toBe(true)
    expect(orders()[0]?.fields.cart_id).toBe('1|1')
    // Placing the order must not clear a draft that belongs to another checkout.
    expect(readCheckoutDraft()).toEqual(others)
  })

  it('what is ordered leaves a cart that stands open again', async () => {
    const checkout = await open()
    const { state: cart } = openTestPage(useCart)
    const lines = () => cart.stores.flatMap(({ items }) => items.map(({ cartId }) => cartId))
    await vi.waitUntil(() => lines().length === 2)
    await buy(checkout)
    await vi.waitUntil(() => lines().join() === '2')
  })

  it('names goods that are ordered already as gone from the cart', async () => {
    const checkout = await open()
    // The order arrives but its answer is lost, unlike with `drop`, where the request itself
    // doesn't get there.
    phone.service.next({ action: order, lose: true })
    await buy(checkout)
    await checkout.load()
    expect(checkout.problem).toBe('购物车里没有这件商品')
  })

  it.each([
    ['', 'toast 订单内容有变化，请重新确认'],
    [', also after a try that never arrived', 'toast 未获取到支付单号，请到订单列表查看'],
  ])('shows the new price when the old one is refused, then orders%s', async (lost, refusal) => {
    await phone.login()
    const shirt = directDraft(5005, 1)
    keepCheckoutDraft(shirt)
    const { state: checkout } = openTestPage(useCheckout)
    await settled(checkout)
    expect(checkout.split.total).toBe(51)
    if (lost) {
      // This try leaves no order behind, yet the page can't know that, so the next refusal reads
      // differently.
      phone.service.next({ action: order, drop: true })
      await buy(checkout)
    }

    // On another phone she has spent the coupon.
    const { meta } = await fetchCheckoutPreview(shirt, 1)
    await submitCheckout(shirt, { ...meta, addressId: 1 })
    expect(await buy(checkout)).toBe(refusal)
    // 8 more than before, as the coupon no longer counts. Once 59 has been shown, the next
    // purchase goes through.
    expect(checkout.split.total).toBe(59)
    expect(await buy(checkout)).toContain('order-success')
  })

  it('says why there is no price, keeps the goods, and asks for no password', async () => {
    // Two refusals: one for the opening and one for the submit. The load at the end gets a real
    // price.
    phone.service.next({ action: preview, error: '库存不足', times: 2 })
    const checkout = await open()
    await settled(checkout)
    // Without a preview the total is made of the goods' own figures: 19 + 6 = 25.
    expect([checkout.problem, checkout.items.length, checkout.split.total]).toEqual([
      '库存不足',
      1,
      25,
    ])
    // Awaited without any digits: a password sheet would keep it from ending.
    await checkout.purchase.submit()
    expect(phone.seen.at(-1)).toBe('toast 库存不足')
    await checkout.load()
    expect([checkout.problem, checkout.sum]).toEqual([undefined, 19])
  })
})
