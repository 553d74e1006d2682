/*
 * Follows a purchase from the cart to the placed order, then checks the helpers on that path with
 * small tables of input and expected result. The first test and the one for a valid pay password
 * sign in and talk to the test platform's service. Others check that bad input is refused before
 * any request, by looking at the recorded calls. The platform is made anew for each test, so those
 * calls start empty.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../../../tests/support/platform'
import { formatSpecText } from '../chosenOptions'
import { fetchBuyerOrders } from '../orders/calls'
import { fetchCart } from './cart'
import { mapCheckoutMeta } from './meta'
import {
  buildCartIdString,
  fetchCheckoutPreview,
  normalizeCheckoutPayCode,
  submitCheckout,
  syncPaidOrder,
} from './order'
import { readPlacedOrder } from './placed'
import { setPayPassword, verifyPayPassword } from './payPassword'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

it('brings the cart to an order', async () => {
  await phone.login()
  const { items, sum, count } = await fetchCart()
  expect([items.length, sum, count]).toEqual([2, 80, 2])

  // With an empty cartIdString the lines can only come from `items`.
  const draft = { ifcart: 1, items, cartIdString: '' }
  const { meta } = await fetchCheckoutPreview(draft, 1)
  // The hashes, voucher texts and red packet of the preview go back with the order. 'cash' is not
  // among the known pay names, so it is sent as 'online'.
  const reply = await submitCheckout(draft, { ...meta, addressId: 1, payName: 'cash' })
  const { pay_sn } = reply.data as { pay_sn: string }
  const { list } = await fetchBuyerOrders({ stateType: 1 })
  // One pay number covers two orders here, so paying has to go by that number and not by an
  // order's.
  expect(list.filter(({ paySn }) => paySn === String(pay_sn))).toHaveLength(2)
  expect((await fetchCart()).items).toEqual([])
})

// With ifcart 0 the text passes unchanged. For a cart the items win over the text '9': 3 keeps its
// quantity 2, 4 gets 1, and the line with id 0 is dropped. Where no item has an id, the text is
// used, and '12' becomes '12|1'.
it.each([
  [0, [{ cartId: 3 }], '5005|2', '5005|2'],
  [1, [{ cartId: 3, quantity: 2 }, { id: 4 }, { cartId: 0 }], '9', '3|2,4|1'],
  [1, [{ quantity: 2 }], '12, 13|2,', '12|1,13|2'],
])('names the lines of a draft with ifcart %i and the items %o', (ifcart, items, text, lines) => {
  expect(buildCartIdString({ ifcart, items, cartIdString: text })).toBe(lines)
})

const store = (fields: object) => ({ store_cart_list: { 7: fields } })
const lines = [{ items_freight: '6.00' }, { items_freight: 4 }]

// A store's own fee of 8 beats both its lines and shipping_fee; without one the lines add up, 6 +
// 4 = 10. Next, '0.00' is passed over for the fees by store, 5 + 7 = 12. An address fee of 3 comes
// before the order's freight_total of 2, and an empty text counts as no fee.
it.each([
  [{ ...store({ store_freight_fee: '8.00', items_list: lines }), shipping_fee: 3 }, 8],
  [store({ store_freight_fee: 0, items_list: [], goods_list: lines }), 10],
  [{ store_freight_total: '0.00', address_api: { content: { 7: '5.00', 8: 7 } } }, 12],
  [{ freight_total: 2, address_api: { freight_fee: 3 } }, 3],
  [{ shipping_fee: '' }, 0],
])('finds the shipping fee in %o', (data, fee) => {
  expect(mapCheckoutMeta(data).shippingFee).toBe(fee)
})

it('adds up the vouchers of all stores', () => {
  const voucher = (id: number, price: string) => ({
    store_voucher_info: { voucher_t_id: id, voucher_price: price },
  })
  // The discount is 5 + 3.5 + 10 = 18.5. Store ids come from the keys, and the voucher with id 0
  // yields no text. Prices lose the currency sign but keep their digits as sent, hence '5.00' and
  // not '5'.
  const data = {
    store_cart_list: { 7: voucher(1, '¥5.00'), 8: voucher(2, '3.5'), 9: voucher(0, '') },
    rpt_info: { rpacket_t_id: 4, rpacket_price: 10 },
  }
  expect(mapCheckoutMeta(data)).toMatchObject({
    discountAmount: 18.5,
    voucher: ['1|7|5.00', '2|8|3.5'],
    rpt: '4|10',
  })
})

// An amount of '0.00' counts as told, so 0 is due and not the expected 51. Otherwise the balances
// come off the order: 100 - 30 - 80 is below zero and becomes 0, while 100 - 30 leaves 70. An
// empty amount is skipped in favour of the 12.5 in payInfo.
it.each([
  [
    { pay_sn: 86, api_pay_amount: '0.00' },
    { paySn: '86', due: 0 },
  ],
  [
    { pay_sn: ' 86 ', order_amount: 100, pd_amount: 30, rcb_amount: 80 },
    { paySn: '86', due: 0 },
  ],
  [
    { order_amount: '100', pay_info: { paySn: '86', pdAmount: 30 } },
    { paySn: '86', due: 70 },
  ],
  [
    { paymentSn: '86', api_pay_amount: '', payInfo: { pay_amount: 12.5 } },
    { paySn: '86', due: 12.5 },
  ],
  [{}, { paySn: '', due: 51 }],
])('reads what is left to pay in %o', (data, placed) => {
  expect(readPlacedOrder(data, 51)).toEqual(placed)
})

describe('a pay password', () => {
  it('that has not six digits goes nowhere', async () => {
    await expect(setPayPassword('12345')).rejects.toThrow('支付密码必须是 6 位数字。')
    await expect(verifyPayPassword('12345a')).rejects.toThrow('请输入 6 位支付密码。')
    expect(phone.service.calls).toEqual([])
  })

  it('is sent without the blanks around it', async () => {
    await phone.login()
    await setPayPassword(' 246810 ')
    await verifyPayPassword('246810')
    // Has the right form, so the refusal comes from the backend.
    await expect(verifyPayPassword('000000')).rejects.toMatchObject({ isApiError: true })
  })
})

it('asks for no order without a number', async () => {
  expect(await syncPaidOrder('mall')).toEqual({ changed: false, reason: 'missing_pay_sn' })
  expect(phone.service.calls).toEqual([])
})

it('knows one pay code beside the usual one', () => {
  expect([' WXPAY', '', 'alipay'].map(normalizeCheckoutPayCode)).toEqual([
    'wxpay',
    'alipay_native',
    'alipay_native',
  ])
})

// Equal tags appear once, so the second 尺码：L vanishes; the tag with the narrow colon differs and
// stays. A numeric key such as 9 is left out and only its value shown.
it.each([
  [
    [
      { name: '颜色|색상', value: '米白|아이보리' },
      { spec_name: '尺码', spec_value: 'L' },
      '颜色:&nbsp;红<br>',
      { label: '尺码', text: 'L' },
    ],
    '颜色：米白，尺码：L，颜色:红',
    '색상：아이보리，尺码：L，颜色:红',
  ],
  [{ 9: '白色|흰색', 尺码: 'M' }, '白色，尺码：M', '흰색，尺码：M'],
  ['白色；M\nL', '白色，M，L', '白色，M，L'],
  [null, '', ''],
])('writes the options %o in one line', (spec, chinese, korean) => {
  expect(formatSpecText(spec)).toBe(chinese)
  // The language is looked up on each call, so the same options now read in Korean.
  phone.setLocale('ko')
  expect(formatSpecText(spec)).toBe(korean)
})
