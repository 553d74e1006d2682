/*
 * Plays whole shop scenarios through the service's actions, with calls made as named members or as
 * a guest. Each test builds its own caller, so what one buys, pays or takes down isn't meant to
 * reach the next. The tests lean on the sample data for their ids and sums. Within a test the
 * order of calls matters: refused attempts come first, and the later figures show that they left
 * nothing behind.
 */
import { expect, test } from 'vitest'
import { column, createCaller } from '../../tests/support/service'
import type { LocalService } from '..'
import { paymentMethods } from './payments'

/**
 * Taken from what createCaller's as resolves to, so it follows the test helper when that changes.
 */
type Caller = Awaited<ReturnType<ReturnType<typeof createCaller>['as']>>

const account = async (member: Caller) => (await member('member_index/index')).data.member_info

async function stockOf(member: Caller, id: number) {
  const { data } = await member('items/items_detail', { items_id: id })
  return (data.items_info as Record<string, unknown>).items_storage
}

const fromCart = { ifcart: 1, cart_id: '1|3,2|1', address_id: 1 }

/** Looks at the order and sends back what was seen, as the checkout does. */
async function preview(member: Caller, wanted: object = fromCart) {
  const { data } = await member('member_buy/buy_step1', wanted)
  const offpay = data.address_api as object
  // Repeats the request along with the hashes that the preview returned, so a test can change one
  // field and leave the rest as they were shown.
  return { ...wanted, vat_hash: data.vat_hash, ...offpay, pay_name: 'online', voucher: '1|301|8' }
}

/** For two orders that were placed together. */
const pay = ({ world }: LocalService, total_fee: number) =>
  paymentMethods['payment/pay']({
    world,
    fields: { out_trade_no: 'mall866001', total_fee, provider: 'wxpay' },
    token: '',
    lang: 'zh',
    origin: '',
  })

test('a purchase moves goods, money and voucher, and only as it was shown', async () => {
  const { as } = createCaller()
  const buyer = await as('xiaomei')
  const before = await account(buyer)
  // Three towels at 19 less a voucher of 8, and a box of biscuits at 42.
  const seen = await preview(buyer)
  const buy = (change: object) => buyer('member_buy/buy_step2', { ...seen, ...change })

  // Each entry departs from the preview in one way, or pays from the balance with a wrong
  // password. The account must look the same afterwards.
  for (const change of [
    { cart_id: '1|4,2|1' },
    { address_id: 2 },
    { voucher: '' },
    { offpay_hash: '' },
    { pd_pay: 1, password: '654321' },
  ]) {
    expect(await buy(change)).toMatchObject({ code: 1 })
  }
  expect(await account(buyer)).toEqual(before)

  const bought = await buy({ pd_pay: 1, password: '123456' })
  // 3 × 19 − 8 is 49, and 42 for the box makes 91. The balance of 50 covers the 49 and puts 1
  // towards the box, which leaves 41 to pay.
  expect(bought.data).toMatchObject({ order_amount: 91, pd_amount: 50, api_pay_amount: 41 })
  // The balance covers the towels, so they are through; the box waits for the rest.
  expect(await account(buyer)).toMatchObject({
    available_predeposit: '0.00',
    voucher: 0,
    order_nopay_count: 3,
    order_noship_count: 2,
  })
  expect(await stockOf(buyer, 5002)).toBe(157)
  expect((await buyer('member_cart/cart_list')).data).toMatchObject({ cnt: 0, sum: '0.00' })
  // The same request fails a second time: the purchase has emptied the cart that it names.
  expect(await buy({})).toMatchObject({ code: 1 })
})

test('a cancelled order gives back all that it took', async () => {
  const { as } = createCaller()
  const buyer = await as('xiaomei')
  // Done before the snapshot, so whatever this changes in the account stands on both sides of the
  // comparison at the end.
  await buyer('member_cart/cart_add', { items_id: 5014, quantity: 2 })
  const before = await account(buyer)
  const seen = await preview(buyer, { ifcart: 0, cart_id: '5014|2' })
  const payment = { pd_pay: 1, password: '123456' }
  const { data } = await buyer('member_buy/buy_step2', { ...seen, ...payment })
  // The balance of 50 covers only part of the 94, so the order stays unpaid and can still be
  // cancelled, with money already taken from the balance.
  expect(data).toMatchObject({ pd_amount: 50, api_pay_amount: 44 })
  expect(await stockOf(buyer, 5014)).toBe(28)

  const list = await buyer('member_order/order_list', { state_type: 1, page: 1 })
  const [group] = column(list, 'order_group_list', 'order_list') as { order_id: number }[][]
  const order = { order_id: group?.[0]?.order_id }
  const info = async () => (await buyer('member_order/order_info', order)).data.order_info
  expect(await info()).toMatchObject({ order_amount: '94.00', real_pay_amount: '50.00' })
  expect(await buyer('member_order/order_cancel', order)).toMatchObject({ code: 0 })
  // The order keeps its amount, but nothing counts as paid any more.
  expect(await info()).toMatchObject({ order_amount: '94.00', real_pay_amount: '0.00' })
  // A second cancelling must fail, or the two jars would go back twice and the stock would be 32
  // instead of 30.
  expect(await buyer('member_order/order_cancel', order)).toMatchObject({ code: 1 })
  expect(await stockOf(buyer, 5014)).toBe(30)
  // Compared as a whole, so any other field that wasn't restored shows up. Only browser_count gets
  // a value of its own.
  expect(await account(buyer)).toEqual({ ...(before as object), browser_count: 5 })
})

test.each([
  ['buyer', 'xiaomei', 'member_order'],
  ['seller', 'haneul', 'seller_order'],
])('no %s cancels what is paid, not even unheard of', async (_who, name, scope) => {
  // The payment goes through, but no sync is asked for, so the shop hasn't noted it when the
  // cancelling arrives.
  const { as, service } = createCaller()
  const member = await as(name)
  const order = { order_id: 6002 }
  expect(pay(service, 12_000)).toMatchObject({ has_paid: true })
  expect(await member(`${scope}/order_cancel`, order)).toMatchObject({ code: 1 })
  const { data } = await (await as('xiaomei'))('member_order/order_info', order)
  // The refused cancelling has itself brought the payment to light. Merely reading the order
  // wouldn't: in the next test it still shows 10 after paying, until the sync.
  expect(data.order_info).toMatchObject({ order_state: 20 })
})

test('an order goes from payment to receipt, one step after the other', async () => {
  const { as, service } = createCaller()
  const [buyer, seller] = [await as('xiaomei'), await as('haneul')]
  const order = { order_id: 6002 }
  const state = async () => {
    const { data } = await buyer('member_order/order_info', order)
    return (data.order_info as Record<string, unknown>).order_state
  }
  const sync = () => buyer('member_order/sync_paid_order', { pay_sn: '866001' })
  // Lengths count bytes: three for each of these two characters.
  const parcel = (length: number) => ({
    ...order,
    shipping_express_id: 1,
    shipping_code: 'JP1',
    reciver_info: `a:1:{s:7:"address";s:${length}:"延吉";}`,
  })
  const deliver = (length: number) => seller('seller_order/order_deliver_send', parcel(length))

  expect((await sync()).data).toEqual({ changed: false })
  // The payment covers two orders, so it has to match their joint total of 12,000.
  expect(await pay(service, 6600)).toMatchObject({ errCode: 'wrong-amount' })
  expect(await pay(service, 12_000)).toMatchObject({ has_paid: true })
  // Paid, but not yet noted by the shop: the order is still at 10 and can't be sent.
  expect(await deliver(6)).toMatchObject({ code: 1 })
  expect(await state()).toBe(10)
  expect((await sync()).data).toEqual({ changed: true })
  expect(await state()).toBe(20)

  expect(await buyer('member_order/order_receive', order)).toMatchObject({ code: 1 })
  // 2 counts characters where 6 bytes are needed. The refusal leaves the order at 20, so the next
  // attempt can succeed.
  expect(await deliver(2)).toMatchObject({ code: 1 })
  expect(await deliver(6)).toMatchObject({ code: 0 })
  expect(await state()).toBe(30)
  expect(await buyer('member_order/order_receive', order)).toMatchObject({ code: 0 })
  expect(await state()).toBe(40)
})

test('a store opens to its own seller alone', async () => {
  const { as, guest, service } = createCaller()
  const login = { seller_name: 'songjiang', password: 'kelmo123' }
  // The password as typed is refused; 64 hex digits, the form that a hash has, are let in.
  expect(await guest('seller_login/index', login)).toMatchObject({ code: 1 })
  const { data } = await guest('seller_login/index', { ...login, password: 'a'.repeat(64) })
  const merchant = (action: string, fields = {}) => guest(action, { key: data.key, ...fields })
  const [personal, buyer] = [await as('haneul'), await as('xiaomei')]

  const orders = await merchant('seller_order/order_list', { page: 50 })
  // Also proves that the list isn't empty, since an empty set would differ from one holding 301.
  expect(new Set(column(orders, 'order_list', 'store_id'))).toEqual(new Set([301]))
  // Two sellers ask for an order and an article that aren't theirs, and a buyer without a store
  // asks too.
  for (const [caller, fields] of [
    [merchant, { order_id: 6003, commonids: '45009' }],
    [personal, { order_id: 6008, commonids: '45001' }],
    [buyer, { order_id: 6003, commonids: '45009' }],
  ] as const) {
    expect(await caller('seller_order/order_info', fields)).toMatchObject({ code: 1 })
    expect(await caller('seller_items/items_unshow', fields)).toMatchObject({ code: 1 })
  }
  // A seller key is nobody's member key.
  expect(await merchant('member_index/index')).toMatchObject({ login: -1 })

  // Ends the member keys. The seller key has its record among them, so the store closes although
  // the session map isn't cleared.
  service.expire()
  expect(await merchant('seller_center/statistics')).toMatchObject({ code: 1 })
})

test('a review is written once, by the buyer, and stands under every variant', async () => {
  const { as, guest } = createCaller()
  const [buyer, other] = [await as('xiaomei'), await as('haneul')]
  const write = (caller: Caller, order_id: number, score = 4) =>
    caller('member_evaluate/save', {
      order_id,
      items: JSON.stringify({ [order_id * 10 + 1]: { score, comment: '合身', anony: 1 } }),
    })
  const seen = async (items_id: number) => (await guest('items/items_evaluate', { items_id })).data

  // One on its way, and one that isn't his.
  expect(await write(buyer, 6004)).toMatchObject({ code: 1 })
  // The refused attempts come before the one that counts, so the count of 1 below also shows that
  // none of them was saved.
  expect(await write(other, 6005)).toMatchObject({ code: 1 })
  expect(await write(buyer, 6005, 0)).toMatchObject({ code: 1 })
  expect(await write(buyer, 6005)).toMatchObject({ code: 0 })
  expect(await write(buyer, 6005)).toMatchObject({ code: 1 })
  // The samples hold no review of 5010, so this one stands alone. It was sent as anonymous, hence
  // the empty name.
  expect(await seen(5010)).toMatchObject({
    count: 1,
    list: [{ geval_scores: 4, geval_content: '合身', geval_frommembername: '' }],
  })
  // 5102 is the third variant of the article whose first is 5005.
  expect(await seen(5102)).toEqual(await seen(5005))
})

test('what a seller takes down leaves the shop and the carts', async () => {
  const { as, guest } = createCaller()
  const [seller, buyer] = [await as('haneul'), await as('xiaomei')]
  const box = { commonids: '45009' }
  const shown = async () => [
    column(await guest('items/items_list', { limit: 50 }), 'items_list', 'items_id').includes(5009),
    (await guest('items/items_detail', { items_id: 5009 })).code,
    (await buyer('member_cart/cart_list')).data.sum,
  ]
  // The cart holds towels for 38 and the box for 42. Taking the box down leaves 38, and putting it
  // back restores 80 without adding it again, so its cart row must outlast the time off sale.
  expect(await shown()).toEqual([true, 0, '80.00'])
  await seller('seller_items/items_unshow', box)
  expect(await shown()).toEqual([false, 1, '38.00'])
  await seller('seller_items/items_show', box)
  expect(await shown()).toEqual([true, 0, '80.00'])
})
