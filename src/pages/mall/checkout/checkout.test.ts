import { beforeEach, describe, expect, it, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../../tests/support/platform'
import { mapCheckoutMeta } from '~/data/shop/checkout/meta'
import {
  cartDraft,
  directDraft,
  fetchCheckoutPreview,
  keepCheckoutDraft,
  submitCheckout,
} from '~/data/shop/checkout/order'
import { costsOf, splitTotal } from './amounts'
import { useCheckout } from './useCheckout'

const item = { id: 1, title: '', skuTags: [], price: 50, quantity: 2, image: '', shippingFee: 0 }
const fee = (store_freight_total: number) => mapCheckoutMeta({ store_freight_total })

it.each([
  ['as told', 0, fee(8), 120, 8],
  ['of the goods', 3, fee(0), 120, 3],
  ['as the rest of the sum', 0, fee(0), 105, 5],
  ['none', 0, fee(0), NaN, 0],
])('takes the shipping %s', (_from, shippingFee, meta, orderAmount, shipping) => {
  expect(costsOf([{ ...item, shippingFee }], { orderAmount, meta }).shipping).toBe(shipping)
})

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
  const previews = () => phone.service.calls.filter(({ action }) => action === preview)

  async function open() {
    await phone.login()
    const line = { id: 5003, cartId: 1, title: '纯棉毛巾', sku: '', price: 19, shippingFee: 6 }
    keepCheckoutDraft(cartDraft([{ ...line, quantity: 1, image: '' }]))
    const { state } = openTestPage(useCheckout)
    return state
  }
  const settled = (checkout: ReturnType<typeof useCheckout>) =>
    vi.waitUntil(() => !checkout.loading)

  beforeEach(() => {
    phone = createTestPlatform()
  })

  it('keeps the address chosen last, whichever price comes first', async () => {
    const checkout = await open()
    await settled(checkout)
    const [home, farm] = checkout.addresses.list
    phone.service.next({ action: preview, delay: 80 })
    checkout.addresses.choose(home!)
    await vi.waitUntil(() => previews().length === 2)
    checkout.addresses.choose(farm!)
    await settled(checkout)
    await new Promise((done) => setTimeout(done, 100))
    expect(checkout.addresses.chosen?.id).toBe(farm!.id)
  })

  it('orders for the address whose price is still on its way', async () => {
    const checkout = await open()
    await settled(checkout)
    phone.service.next({ action: preview, delay: 50 })
    checkout.addresses.choose(checkout.addresses.list[1]!)
    const whole = checkout.purchase.submit()
    await vi.waitUntil(() => checkout.purchase.password.step)
    for (const digit of '123456') void checkout.purchase.password.press(digit)
    await whole
    const order = phone.service.calls.find(({ action }) => action === 'member_buy/buy_step2')
    expect(order?.fields.address_id).toBe(String(checkout.addresses.list[1]!.id))
    expect(phone.seen.at(-1)).toContain('order-success')
  })

  it('waits for another address chosen while a missing price is asked for again', async () => {
    phone.service.next({ action: preview, error: '库存不足' })
    const checkout = await open()
    await settled(checkout)
    phone.service.next({ action: preview, delay: 120 })
    phone.service.next({ action: preview, delay: 240 })
    void checkout.purchase.submit()
    await vi.waitUntil(() => previews().length === 2)
    checkout.addresses.choose(checkout.addresses.list[1]!)
    await vi.waitUntil(() => checkout.purchase.password.step)
    expect(checkout.addresses.chosen?.id).toBe(checkout.addresses.list[1]!.id)
  })

  it('shows the new price when the backend refuses the old one, and then orders', async () => {
    await phone.login()
    const shirt = directDraft(5005, 1)
    keepCheckoutDraft(shirt)
    const { state: checkout } = openTestPage(useCheckout)
    await settled(checkout)
    expect(checkout.split.total).toBe(51)

    // On another phone she has spent the coupon.
    const { meta } = await fetchCheckoutPreview(shirt, 1)
    await submitCheckout(shirt, { ...meta, addressId: 1 })
    const submit = async () => {
      const whole = checkout.purchase.submit()
      await vi.waitUntil(() => checkout.purchase.password.step)
      for (const digit of '123456') void checkout.purchase.password.press(digit)
      await whole
      await settled(checkout)
      return phone.seen.at(-1)
    }
    expect(await submit()).toBe('toast 订单内容有变化，请重新确认')
    expect(checkout.split.total).toBe(59)
    expect(await submit()).toContain('order-success')
  })

  it('says why there is no price, keeps the goods, and asks for no password', async () => {
    phone.service.next({ action: preview, error: '库存不足', times: 2 })
    const checkout = await open()
    await settled(checkout)
    expect([checkout.problem, checkout.items.length, checkout.split.total]).toEqual([
      '库存不足',
      1,
      25,
    ])
    await checkout.purchase.submit()
    expect(phone.seen.at(-1)).toBe('toast 库存不足')
    await checkout.load()
    expect([checkout.problem, checkout.sum]).toEqual([undefined, 19])
  })
})
