/*
 * Takes the purchase sheet of the goods page through choosing options, filling the cart and buying
 * at once, then checks the arithmetic of `directCosts` by itself. Most checks read what left the
 * phone: `sent` lists the fields of the calls to one backend action, and `phone.seen` ends with
 * the latest toast or page. Delayed answers and unawaited submits create the overlaps under test,
 * such as a sheet closed while its order is on the way.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../../tests/support/platform'
import { clearAllSessions } from '~/common/memberSession'
import { removeAddress } from '~/data/shop/account/addresses'
import { cartDraft, keepCheckoutDraft, readCheckoutDraft } from '~/data/shop/checkout/order'
import { directCosts } from './amounts'
import { useGoods } from './useGoods'
import { usePurchaseSheet } from './usePurchaseSheet'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

const SHIRT = '5005'
const [WHITE, BLUE, M, L] = ['9', '11', '10', '12']

async function open(id = SHIRT) {
  const { state, page, cover } = openTestPage(
    () => {
      // The sheet gets the same `goods` ref that is returned, so a test that assigns `goods.value`
      // changes what the sheet sells.
      const goods = useGoods()
      return { ...goods, sheet: usePurchaseSheet(goods.goods, goods.pageUrl) }
    },
    { id },
  )
  await vi.waitFor(() => expect(state.goods.value).toBeDefined())
  return {
    ...state,
    page,
    cover,
    choose: (color: string, size: string) => choose(state.sheet, color, size),
  }
}
/**
 * Group 1 holds the colours and group 2 the sizes; the ids above are values of these groups.
 */
function choose(sheet: ReturnType<typeof usePurchaseSheet>, color: string, size: string) {
  sheet.choose('1', color)
  sheet.choose('2', size)
}

const sent = (action: string) =>
  phone.service.calls.filter((call) => call.action === action).map(({ fields }) => fields)

describe('options', () => {
  // Each case asks for 5 pieces before choosing. Blue in M has 3 in stock, so the quantity drops
  // to 3. Blue in L matches no listed combination although both groups are answered, so the id is
  // 0 and not that of the opened item.
  it.each([
    ['white, M', WHITE, M, { itemsId: 5005, price: 59, stock: 14, quantity: 5 }],
    ['white, L', WHITE, L, { itemsId: 5101, price: 59, stock: 6, quantity: 5 }],
    ['blue, M: the last three', BLUE, M, { itemsId: 5102, price: 65, stock: 3, quantity: 3 }],
    ['blue, L isn’t sold', BLUE, L, { itemsId: 0 }],
  ])('%s', async (_name, color, size, found) => {
    const { sheet } = await open()
    sheet.setQuantity(5)
    choose(sheet, color, size)
    expect(sheet.choice).toMatchObject(found)
  })

  it('that are missing or aren’t sold together buy nothing', async () => {
    await phone.login()
    const { sheet, goods } = await open()
    await sheet.show('cart')
    choose(sheet, BLUE, L)
    await sheet.submit()
    expect(phone.seen.at(-1)).toBe('toast 没有这种组合，换一个试试吧')

    // Now the goods preselect a colour and no size, so the size group is still open and the toast
    // names it. The awaited empty promise gives the sheet a turn to take over the new goods before
    // the tap.
    goods.value = { ...goods.value!, selectedOptionMap: { 1: WHITE } }
    await Promise.resolve()
    await sheet.submit()
    expect(phone.seen.at(-1)).toBe('toast 请选择尺码规格')
    expect(sent('member_cart/cart_add')).toEqual([])

    sheet.choose('2', L)
    await sheet.submit()
    expect(phone.seen.at(-1)).toBe('toast 已加入购物车')
    expect(sheet.open).toBe(false)
    expect(sent('member_cart/cart_add')).toMatchObject([{ items_id: '5101', quantity: '1' }])
  })
})

it.each(['submit', 'chooseAddress'] as const)(
  '%s without a session leads to the login',
  async (tap) => {
    await phone.login()
    const { sheet } = await open()
    await sheet.show('buy')
    // The session ends after the sheet has opened, so the check has to happen at the tap itself
    // and not just in `show`.
    clearAllSessions()
    await phone.platform.account.logout()
    await sheet[tap]()
    expect(sheet.open).toBe(false)
    expect(phone.seen.at(-1)).toContain('login')
  },
)

describe('buying at once', () => {
  const type = async (sheet: ReturnType<typeof usePurchaseSheet>) => {
    await vi.waitUntil(() => sheet.purchase.password.step)
    for (const digit of '123456') void sheet.purchase.password.press(digit)
  }

  it('pays for what is chosen at the tap, whatever comes late', async () => {
    await phone.login()
    keepCheckoutDraft(cartDraft([]))
    const { sheet } = await open()
    // Holds back the price of `5005|1` so that it is still on its way when the choice becomes
    // three of 5102. The order must then carry `5102|3`, priced by a second call.
    phone.service.next({ action: 'member_buy/buy_step1', delay: 120 })
    await sheet.show('buy')
    await vi.waitUntil(() => sent('member_buy/buy_step1').length === 1)
    choose(sheet, BLUE, M)
    sheet.setQuantity(3)
    phone.answers.pay.push('pay')
    const bought = sheet.submit()
    await type(sheet)
    await bought

    expect(sent('member_buy/buy_step1').map(({ cart_id }) => cart_id)).toEqual(['5005|1', '5102|3'])
    expect(sent('member_buy/buy_step2')).toMatchObject([{ ifcart: '0', cart_id: '5102|3' }])
    const result = phone.seen.find((line) => line.includes('order-success'))
    expect(result).toContain('payment_status=paid')
    expect(readCheckoutDraft()).toBeUndefined()
    expect(sheet.open).toBe(false)
  })

  it('costs nothing when a voucher covers it all, and is called off by closing the sheet', async () => {
    await phone.login()
    const { sheet } = await open()
    // The voucher equals the price of one shirt, 59, which brings the total to 0.
    const store = { store_voucher_info: { voucher_price: '59.00' } }
    phone.service.next({ action: 'member_buy/buy_step1', data: { store_cart_list: [store] } })
    await sheet.show('buy')
    await vi.waitUntil(() => sheet.pricing.costs)
    expect(sheet.total).toBe(0)

    // Left unawaited so that `close` comes while the submit is still under way; no order may be
    // sent after that.
    const bought = sheet.submit()
    sheet.close()
    await bought
    expect(sent('member_buy/buy_step2')).toEqual([])
  })

  it('is called off by closing the sheet, also when it opens again before the answer', async () => {
    await phone.login()
    const { sheet } = await open()
    await sheet.show('buy')
    await vi.waitUntil(() => sheet.pricing.costs)
    // With this answer 50 ms late, the sheet is closed and open again before it comes. The
    // reopened sheet must not revive the earlier submit, so no password step appears.
    phone.service.next({ action: 'member_account/get_paypwd_info', delay: 50 })
    const bought = sheet.submit()
    sheet.close()
    await sheet.show('buy')
    await bought
    expect(sheet.purchase.password.step).toBeUndefined()

    phone.service.next({ action: 'member_buy/buy_step2', delay: 150 })
    phone.answers.pay.push('pay')
    const placed = sheet.submit()
    await type(sheet)
    // From here the order has been sent and closing can't take it back. The payment is still
    // skipped, which the queued `pay` answer shows by being left over, and the member is told
    // where to pay later.
    await vi.waitUntil(() => sent('member_buy/buy_step2').length)
    sheet.close()
    await sheet.show('buy')
    await placed
    expect(phone.seen.at(-1)).toBe('toast 订单已提交，还没有付款，可以到“我的订单”里付')
    expect(phone.answers.pay).toHaveLength(1)
  })

  it('shows the sum that is paid for as long as the payment is open, then the next one', async () => {
    await phone.login()
    const { sheet, page } = await open()
    await sheet.show('buy')
    await vi.waitUntil(() => sheet.pricing.costs)
    const sums: number[] = []
    // Replaces the payment to compare, while it is open, the sum charged with the sum on the
    // sheet. `total_fee` is in cents, so 5100 gives 51. Showing the page meanwhile must not bring
    // in a new price.
    phone.platform.payments.pay = async ({ total_fee }) => {
      // Back from the wallet's own app
      page.run('show')
      sums.push(total_fee / 100, sheet.total)
      return { kind: 'cancel' }
    }
    const bought = sheet.submit()
    await type(sheet)
    await bought
    expect(sums).toEqual([51, 51])
    // The order has taken the coupon.
    await vi.waitUntil(() => sheet.total === 59)
  })

  it('asks for an address first', async () => {
    await phone.login('sora')
    const { sheet } = await open()
    await sheet.show('buy')
    await sheet.submit()
    expect(phone.seen.at(-1)).toBe('toast 请选择收货地址')
  })

  it('prices once for quick taps, and anew for another address', async () => {
    await phone.login()
    const { sheet, page } = await open()
    await sheet.show('buy')
    await vi.waitUntil(() => sheet.pricing.costs)
    // Two changes in a row cost one request: with the one from opening the sheet that makes two.
    choose(sheet, WHITE, L)
    sheet.setQuantity(2)
    await vi.waitUntil(() => sheet.pricing.costs)
    expect(sent('member_buy/buy_step1')).toHaveLength(2)

    phone.platform.store.set('SELECTED_MALL_ADDRESS_KEY', { id: 2, name: '林建军' })
    page.run('show')
    await vi.waitUntil(() => sheet.pricing.costs)
    expect(sent('member_buy/buy_step1').at(-1)).toMatchObject({ address_id: '2' })
    expect(sheet.pricing.address?.id).toBe(2)
  })

  it('takes another address when the chosen one was removed on the page of addresses', async () => {
    await phone.login()
    phone.platform.store.set('SELECTED_MALL_ADDRESS_KEY', { id: 2 })
    const { sheet, cover } = await open()
    await sheet.show('buy')
    await vi.waitUntil(() => sheet.pricing.costs)
    expect(sheet.pricing.address?.id).toBe(2)

    // The address is removed while another page covers this one. The first submit after the return
    // finds other contents than those shown and asks for a new confirmation; the second one orders
    // with address 1.
    cover()
    await removeAddress(2)
    cover(false)
    await sheet.submit()
    expect(phone.seen.at(-1)).toBe('toast 订单内容有变化，请重新确认')
    const bought = sheet.submit()
    await type(sheet)
    await bought
    expect(sent('member_buy/buy_step2')).toMatchObject([{ address_id: '1' }])
    expect(phone.seen.at(-1)).toBe('toast 支付已取消')
  })
})

const NOTHING = { shippingFee: 0, discountAmount: 0 }
// The goods come to 2 × 50 = 100. At 112 the 12 above them count as shipping. At 105 with 10 for
// shipping, the missing 5 must be a discount. An order amount of 95 lies below the goods and tells
// nothing, so the total is 100 + 10. A discount of 120 stops at a total of 0.
it.each([
  [{ orderAmount: 112 }, NOTHING, { shipping: 12, discount: 0, total: 112 }],
  [
    { orderAmount: 105 },
    { ...NOTHING, shippingFee: 10 },
    { shipping: 10, discount: 5, total: 105 },
  ],
  [{ orderAmount: 95 }, { ...NOTHING, shippingFee: 10 }, { shipping: 10, discount: 0, total: 110 }],
  [{ orderAmount: NaN }, { ...NOTHING, discountAmount: 120 }, { discount: 120, total: 0 }],
])('an order of 100 with %o and %o costs %o', (preview, meta, costs) => {
  expect(directCosts({ items: [{ price: 50, quantity: 2 }], ...preview }, meta)).toMatchObject(
    costs,
  )
})
