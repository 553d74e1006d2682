/*
 * Runs the buyer's order page and the seller centre against one test service, from the page state
 * down to the calls that reach it. What the user will reply is queued in phone.answers before the
 * action that asks; phone.service.next prepares an odd reply for a coming call, and phone.seen
 * collects toasts, questions and opened pages in their order. Through as, another member calls the
 * same service, which shows what the other side sees or changes things behind the page's back.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { createTestPlatform, openTestPage } from '../../../../tests/support/platform'
import { createCaller } from '../../../../tests/support/service'
import { buildMallPayOrder } from '~/common/payment/orders'
import type { ShippingStage } from '~/data/shop/orders/stages'
import { loginSeller } from '~/data/shop/seller/login'
import { hasSellerSession } from '~/data/shop/seller/session'
import { platform } from '~/platform/current'
import { useBuyerOrders } from './buyer/useBuyerOrders'
import { trackText } from './seller/trackText'
import { useSellerCentre } from './seller/useSellerCentre'

let phone: ReturnType<typeof createTestPlatform>
/**
 * This first caller only gives the variables their types; beforeEach makes a new one for each
 * test. The phone and as have to share its service, or the seller wouldn't see what the buyer's
 * page has sent.
 */
let { service, as } = createCaller()
beforeEach(() => {
  ;({ service, as } = createCaller())
  phone = createTestPlatform(service)
})

describe('the buyer', () => {
  async function open(query = {}) {
    const { state, page } = openTestPage(useBuyerOrders, query)
    const { current } = state.tabs.feed
    // Enough for a list with orders or an empty one. A first load that fails ends as error without
    // items, and the wait would run out, so failures of the list are prepared after open.
    await vi.waitUntil(() => current.value.items.length || current.value.state === 'done')
    return { ...state, page, rows: () => current.value.items }
  }

  // The values are those of BUYER_ORDER_TABS; 9 belongs to none of them and falls back to all.
  it.each([
    ['5', 'reviewPending'],
    ['4', 'completed'],
    ['refund_return', 'refundReturn'],
    ['9', 'all'],
  ])('opens for the state %s the tab %s', async (state_type, tab) => {
    await phone.login()
    expect((await open({ state_type })).tabs.feed.current.value.name).toBe(tab)
  })

  it('shows both the refund and the return of one order', async () => {
    await phone.login()
    const { rows } = await open({ state_type: 'refund_return' })
    // Both rows belong to order 765902. The refund type in orderKey gives them two keys; the order
    // number alone would give them one.
    expect(rows().map(({ refundType, orderSn }) => [refundType, orderSn])).toEqual([
      ['return', '765902'],
      ['refund', '765902'],
    ])
  })

  it('shows guests nothing, and asks nobody', async () => {
    const { state, page } = openTestPage(useBuyerOrders)
    const { current, open } = state.tabs.feed
    await vi.waitFor(() => expect(phone.seen).toEqual(['toast 登录后可查看订单']))
    // The list fails before it asks, and loadSummary takes undefined for a guest, so neither call
    // goes out.
    expect(phone.service.calls).toEqual([])

    // After the login each tab has its orders, also where the guest has been.
    open('completed')
    await phone.login()
    page.run('show')
    open('all')
    await vi.waitFor(() => expect(current.value.items).not.toEqual([]))
  })

  it('cancels an order once, after a yes, and the seller hears of it', async () => {
    await phone.login()
    const { rows, cancel, tabs } = await open({ state_type: '1' })
    const order = rows()[0]!
    const sent = () => phone.service.calls.filter(({ action }) => action.endsWith('order_cancel'))

    phone.answers.confirm.push(false)
    await cancel(order)
    expect(sent()).toHaveLength(0)

    phone.answers.confirm.push(true, true)
    // Both run at once under the same key, made of cancel and the order's id, and only one is let
    // through. The second yes is queued so that a second cancellation would really be sent if run
    // allowed it.
    await Promise.all([cancel(order), cancel(order)])
    expect(sent()).toHaveLength(1)
    expect(rows().map(({ id }) => id)).not.toContain(order.id)
    expect(tabs.choices.value.find(({ key }) => key === 'pendingPayment')?.count).toBe('1')

    const seller = await as('haneul')
    const { data } = await seller('seller_order/order_list', { state_type: 'state_cancel' })
    expect(data.order_list).toMatchObject([{ order_id: order.id }])
  })

  it('counts no parcel that was received from another tab', async () => {
    await phone.login()
    const { rows, receive, tabs } = await open({ state_type: '3' })
    const badge = () => tabs.choices.value.find(({ key }) => key === 'pendingReceipt')?.count
    // Taken before the tab changes, since rows follows the tab that is open.
    const parcels = rows()
    expect(badge()).toBe(String(parcels.length))
    tabs.open('all')
    for (const parcel of parcels) {
      phone.answers.confirm.push(true)
      await receive(parcel)
    }
    // Not 0: an empty tab has no badge. The number has gone down although the parcels were
    // received in the tab all, as changed loads the summary too.
    expect(badge()).toBe('')
  })

  it('counts anew what a tab holds when it opens, and keeps the numbers when the line is lost', async () => {
    await phone.login()
    const { rows, tabs } = await open({ state_type: '3' })
    const badge = () => tabs.choices.value.find(({ key }) => key === 'reviewPending')?.count
    await vi.waitFor(() => expect(badge()).toBe('1'))
    const otherPhone = await as('xiaomei')
    // The page hears nothing of this. Opening the tab sets off the watch on the tab's name, which
    // asks for the summary again: one order to review becomes two.
    await otherPhone('member_order/order_receive', { order_id: rows()[0]!.id })
    tabs.open('reviewPending')
    await vi.waitFor(() => expect(badge()).toBe('2'))

    const before = tabs.choices.value
    // Both the list and the summary fail now. In that case loadSummary puts back the old numbers
    // instead of clearing them.
    phone.service.next({ action: '*', drop: true, times: 20 })
    tabs.open('completed')
    await vi.waitFor(() => expect(tabs.feed.current.value.state).toBe('error'))
    await new Promise((done) => setTimeout(done, 50))
    expect(tabs.choices.value).toEqual(before)
  })

  it.each([
    ['member_index/index', { member_info: { order_nopay_count: 7 } }],
    ['member_order/order_list', { count: 7 }],
  ])('takes no old number from a late answer of %s', async (action, data) => {
    await phone.login()
    const { page, tabs } = await open({ state_type: '4' })
    const counts = () => tabs.choices.value.map(({ count }) => count)
    await vi.waitUntil(() => counts()[1])
    const before = counts()
    // The first show gets this answer with the number 7, 50 ms late; the second gets the true one
    // at once. After 100 ms both are in, and the 7 must have been dropped.
    phone.service.next({ action, data, delay: 50 })
    page.run('show')
    page.run('show')
    await new Promise((done) => setTimeout(done, 100))
    expect(counts()).toEqual(before)
  })

  it('shows what has become of an order whose cancellation had lost its reply', async () => {
    await phone.login()
    const { rows, cancel } = await open({ state_type: '1' })
    const [order] = rows()
    phone.service.next({ action: 'member_order/order_cancel', lose: true })
    phone.answers.confirm.push(true, true)
    await cancel(order!)
    expect(rows()).toContain(order)
    await cancel(order!)
    expect(rows().map(({ id }) => id)).not.toContain(order!.id)
  })

  it('cancels nothing whose money has gone, or may have', async () => {
    await phone.login()
    const { payments } = phone.platform
    const { getOrder } = payments
    // The payment can't be looked up, so recordPayment brings no answer and isPaid throws the
    // words of unsure, although the money has gone.
    payments.getOrder = async () => {
      throw { errMsg: 'request:fail' }
    }
    const { rows, cancel } = await open({ state_type: '1' })
    const [order] = rows()
    const { paySn, payAmount } = order!
    phone.answers.pay.push('pay')
    await payments.pay(buildMallPayOrder({ paySn, amount: payAmount }))

    phone.answers.confirm.push(true, true)
    await cancel(order!)
    expect(phone.seen.at(-1)).toBe('toast 现在查不到这笔订单付没付款，请稍后再取消')
    payments.getOrder = getOrder
    await cancel(order!)
    expect(phone.seen.at(-1)).toBe('toast 这笔订单已经付过了，没有取消')
    // By payment number, not by id: orders that are paid together share it, so each of them has to
    // leave the list.
    expect(rows().map((each) => each.paySn)).not.toContain(paySn)
  })

  it('cancels nothing while a payment is under way', async () => {
    await phone.login()
    const { rows, cancel, repayment } = await open({ state_type: '1' })
    const [order] = rows()
    // A payment that never ends keeps isTaken true. The lookup finds no money yet, so it is the
    // second half of the condition in isPaid that stops the cancellation.
    const pay = vi.fn(() => new Promise<never>(() => {}))
    phone.platform.payments.pay = pay
    await repayment.choose(order!)
    void repayment.pay()
    await vi.waitUntil(() => pay.mock.calls.length)
    phone.answers.confirm.push(true)
    await cancel(order!)
    expect(phone.seen.at(-1)).toBe('toast 现在查不到这笔订单付没付款，请稍后再取消')
    expect(rows()).toContain(order)
  })

  it('keeps the orders that are there when the next answer fails', async () => {
    await phone.login()
    const { rows, page } = await open()
    const before = rows().length
    phone.service.next({ action: 'member_order/order_list', error: '系统繁忙' })
    page.run('show')
    // The toast is the sign that the second load has ended; before it, the rows would be unchanged
    // anyway.
    await vi.waitUntil(() => phone.seen.includes('toast 系统繁忙'))
    expect(rows()).toHaveLength(before)
  })
})

describe('the seller centre', () => {
  async function open(query = {}) {
    const { state } = openTestPage(useSellerCentre, { scope: 'seller', ...query })
    await vi.waitUntil(() => !state.starting.value)
    return state
  }

  const songjiang = ['songjiang', 'secret']

  // The columns are the member, whether a merchant's login is kept, the answers to the prompts,
  // and then the expected mode and name. A null is a prompt that was closed. Where no store opens,
  // the name is the centre's own title.
  it.each([
    ['a personal store', 'haneul', false, [], 'member', '하늘상점'],
    ['a login that is kept', 'wangshifu', true, [], 'token', '松江街百货'],
    ['a login', 'wangshifu', false, songjiang, 'token', '松江街百货'],
    ['a password that was not typed', 'wangshifu', false, ['songjiang', null], 'none', '卖家中心'],
    ['an unknown seller', 'wangshifu', false, ['nobody', 'x'], 'none', '卖家中心'],
  ])('opens by way of %s', async (_way, member, isKept, prompts, mode, name) => {
    await phone.login(member)
    if (isKept) await loginSeller('songjiang', 'secret')
    phone.answers.prompt.push(...prompts)
    phone.answers.confirm.push(prompts.length > 0)
    // Not every shop names the store with its numbers.
    const data = { store_name: null, seller_name: null }
    phone.service.next({ action: 'seller_center/statistics', data })
    const { session, summary, orders } = await open()
    expect([session.mode.value, session.name.value]).toEqual([mode, name])
    expect(summary.value.length).toBe(mode === 'none' ? 0 : 4)
    expect(orders.tabs.feed.current.value.items.length > 0).toBe(mode !== 'none')
  })

  it('closes for a merchant whose login has run out, and for nothing else', async () => {
    await phone.login('wangshifu')
    await loginSeller('songjiang', 'secret')
    const { session, orders, start } = await open()
    const [order] = orders.tabs.feed.current.value.items
    // An ordinary error reply must not end the login; the same call after expire does.
    phone.service.next({ action: 'seller_order/order_deliver', error: '系统繁忙' })
    await orders.track(order!)
    expect([session.mode.value, hasSellerSession()]).toEqual(['token', true])

    phone.service.expire()
    phone.seen.length = 0
    await orders.track(order!)
    expect([session.mode.value, hasSellerSession()]).toEqual(['none', false])
    expect(phone.seen).toEqual(['toast 卖家账号已退出，请重新进入'])

    // Another store, whose orders don't come.
    phone.answers.prompt.push('kelmo', 'secret')
    phone.service.next({ action: 'seller_order/order_list', drop: true })
    await start(true)
    expect([session.mode.value, session.name.value]).toEqual(['token', 'Kelmo 自营'])
    expect(orders.tabs.feed.current.value.items).toEqual([])
  })

  it('shows a merchant no number of the store before', async () => {
    await phone.login('wangshifu')
    await loginSeller('songjiang', 'secret')
    const { session, summary, refresh, start } = await open()
    const late = { code: 0, data: { payment: 77 } }
    // Asked for by the first store and answered 50 ms later, when the second is open. The 77 would
    // turn up in the summary if the reply weren't dropped.
    phone.service.next({
      action: 'seller_center/statistics',
      delay: 50,
      text: JSON.stringify(late),
    })
    void refresh()
    session.logOut()
    phone.answers.prompt.push('kelmo', 'secret')
    await start(true)
    const own = summary.value
    await new Promise((done) => setTimeout(done, 100))
    expect(summary.value).toEqual(own)
  })

  it('asks an owner whose own login has ended for that one, then for a merchant’s', async () => {
    await phone.login('haneul')
    const { start } = await open()
    phone.service.expire()
    phone.service.next({ action: 'qm-auth-co/syncSession', error: 'token expired' })
    phone.seen.length = 0
    await start()
    await start()
    expect(phone.seen).toEqual([
      expect.stringContaining('open /pages/account/login'),
      expect.stringContaining('confirm 卖家登录'),
    ])
  })

  it('blames a lost answer on the network, and asks again with the account that was typed', async () => {
    await phone.login('wangshifu')
    const prompt = vi.spyOn(platform().feedback, 'prompt')
    phone.answers.confirm.push(true)
    // Account and password serve the first attempt, whose reply is lost; null closes the prompt of
    // the second, so the last prompt is the one for the account.
    phone.answers.prompt.push(...songjiang, null)
    phone.service.next({ action: 'seller_login/index', drop: true })
    const { start } = await open()
    expect(phone.seen.at(-1)).toBe('toast 操作失败，请稍后重试')
    await start(true)
    expect(prompt).toHaveBeenLastCalledWith(expect.objectContaining({ initial: 'songjiang' }))
  })

  it('asks nobody for a login while the shop can’t tell whether they have a store', async () => {
    await phone.login('haneul')
    const silence = { action: 'member_index/index', error: '系统繁忙' }
    // An error isn't taken for a member without a store: failed is set and no question appears.
    // Only one such reply is prepared, so the next start gets a true answer.
    phone.service.next(silence)
    const { session, failed, start, orders } = await open()
    expect([phone.seen, failed.value]).toEqual([['toast 系统繁忙'], true])
    await start()
    expect([session.mode.value, failed.value]).toEqual(['member', false])

    // An open store stays open.
    phone.service.next(silence)
    await start()
    expect(session.mode.value).toBe('member')
    expect(orders.tabs.feed.current.value.items).not.toEqual([])
  })

  it('asks for the login once, though the phone was away while it was open', async () => {
    await phone.login('wangshifu')
    // Not by open, which would wait for the start to end: this show has to come while the question
    // is still there.
    const { page } = openTestPage(useSellerCentre, { scope: 'seller' })
    page.run('show')
    await vi.waitUntil(() => phone.seen.length)
    await new Promise((done) => setTimeout(done, 50))
    expect(phone.seen.filter((line) => line.startsWith('confirm'))).toHaveLength(1)
  })

  it('sends an order, and the buyer sees the parcel', async () => {
    await phone.login('haneul')
    const { orders, summary } = await open({ state_type: 'state_pay' })
    const { current } = orders.tabs.feed
    const [order] = current.value.items

    // Without a number nothing is sent
    phone.answers.actionSheet.push(0, 1)
    phone.answers.prompt.push(' ', 'LL900')
    await orders.deliver(order!)
    expect(current.value.items).toHaveLength(1)
    await orders.deliver(order!)
    expect(current.value.items).toHaveLength(0)
    expect(summary.value.map(({ count }) => count)).toEqual([2, 0, 1, 0])

    const buyer = await as('xiaomei')
    const { data } = await buyer('member_order/order_info', { order_id: order!.id })
    expect(data.order_info).toMatchObject({ order_state: 30, shipping_code: 'LL900' })
  })

  it('counts the tabs itself where the shop has no numbers', async () => {
    await phone.login('haneul')
    phone.service.next({ action: 'seller_center/statistics', error: '系统繁忙' })
    const { orders } = await open()
    // In the order of SELLER_ORDER_TABS: two orders wait for payment, one for shipment, four are
    // completed. The tab all and the empty ones have no badge.
    expect(orders.tabs.choices.value.map(({ count }) => count)).toEqual(['', '2', '1', '', '4', ''])
  })

  it('tells where a parcel is by its stages, else by the latest reports', () => {
    const stage = { title: '배송', titleZh: '配送', expressName: '邻里', shippingCode: 'L1' }
    // Reports come in several forms: an object gives its time and remark, a text stands as it is,
    // and null is left out.
    const list = [{ AcceptTime: '9:00', remark: '已取件' }, '已寄出', null]
    const tracking = {
      expressName: '',
      shippingCode: 'L1',
      list: Array(8).fill('在途'),
      stages: [],
    }
    expect(
      trackText({ ...tracking, stages: [{ ...stage, list } as unknown as ShippingStage] }),
    ).toBe('配送\n邻里 L1\n9:00 已取件\n已寄出')
    // Without stages the tracking's own list is used, and six of its eight reports are shown. The
    // first line does without the company, whose name is empty.
    expect(trackText(tracking).split('\n')).toEqual(['运单 L1', ...Array(6).fill('在途')])
  })
})
