/*
 * Runs useOrderResult against the test service and checks how its questions about a payment end:
 * with a yes, without one after the last pause, or early because the page was left. Timers stand
 * still until pass moves them, so each test decides how far the page gets through its PAUSES.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../../tests/support/platform'
import { buildMallPayOrder } from '~/common/payment/orders'
import { syncPaidOrder } from '~/data/shop/checkout/order'
import { fetchBuyerOrders, buyerCancelOrder } from '~/data/shop/orders/calls'
import { useOrderResult } from './useOrderResult'

let phone: TestPlatform
beforeEach(async () => {
  phone = createTestPlatform()
  await phone.login()
  // Only setTimeout is replaced: pass needs a real setImmediate to let the replies through.
  vi.useFakeTimers({ toFake: ['setTimeout'] })
})
afterEach(() => void vi.useRealTimers())

/** An order of the samples that waits for its money. */
const open = (payment_status = 'pending') =>
  openTestPage(useOrderResult, { pay_sn: '866001', total: '80.00', payment_status })

const asked = (action: string) =>
  phone.service.calls.filter((call) => call.action.includes(action)).length

/** Lets time pass, and the calls come through that it brings about. */
async function pass(ms: number) {
  // In small steps, since the next pause begins only when a reply is in.
  for (let passed = 0; passed < ms; passed += 100) {
    await vi.advanceTimersByTimeAsync(100)
    for (let turn = 0; turn < 20; turn += 1) await new Promise((done) => setImmediate(done))
  }
}

it('finds a payment at the second attempt, and has the shop record it twice', async () => {
  const { state } = open()
  await pass(500)
  expect([state.paid, state.asking]).toEqual([false, true])
  // The first question came at 0 ms. The next follows 800 ms later and takes this reply, and
  // recordAgain records once more 300 ms after that.
  phone.service.next({ action: 'payment/getOrder', data: { errCode: null, has_paid: true } })
  await pass(1500)
  expect([state.paid, state.asking, asked('sync_paid_order')]).toEqual([true, false, 2])
  await pass(3000)
  expect(asked('getOrder')).toBe(2)
})

it('asks nothing more once it is left, and five times at most', async () => {
  const { page } = open()
  await pass(500)
  page.run('unload')
  await pass(3000)
  expect(asked('getOrder')).toBe(1)

  const { state } = open()
  // The five pauses add up to 4400 ms, so 6000 outlast them: five questions here and one from the
  // page before make 6.
  await pass(6000)
  expect([state.paid, state.asking, asked('getOrder')]).toEqual([false, false, 6])
})

it.each([
  ['both cancelled', 2, false],
  ['both paid', 0, true],
  ['one cancelled, one paid', 1, true],
  ['one cancelled, one open', 1, false],
])('orders with one number, %s, read as paid or not', async (_fate, cancelled, isPaid) => {
  const waiting = async () => (await fetchBuyerOrders({ stateType: 1 })).list
  const together = await waiting()
  expect(together.map(({ paySn }) => paySn)).toEqual(['866001', '866001'])
  for (const { id } of together.slice(0, cancelled)) await buyerCancelOrder(id)
  if (isPaid) {
    const [{ payAmount: amount } = together[0]!] = await waiting()
    const { payments } = phone.platform
    phone.answers.pay.push('pay')
    await payments.pay(buildMallPayOrder({ paySn: '866001', amount }))
    await syncPaidOrder('866001')
    // With the payment service silent, only isPaidInShop can answer: nothing left to pay, and an
    // order that isn't cancelled.
    phone.service.next({ action: 'payment/getOrder', drop: true, times: 9 })
  }

  const { state } = open()
  await pass(6000)
  expect([state.paid, state.asking]).toEqual([isPaid, false])
})
