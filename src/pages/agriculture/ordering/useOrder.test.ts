/*
 * Runs the order form together with the real produce page state against the test service. It
 * covers what is sent, what is asked for first, and how the form follows a reloaded listing or
 * address book. Answers queued with phone.service.next must be in place before the step that
 * fetches them, and cover() followed by cover(false) stands for leaving the page and coming back.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../../tests/support/platform'
import { greetMember } from '~/common/lastMember'
import { clearAllSessions } from '~/common/memberSession'
import { notes } from '~/config/signals'
import { leaveNote } from '~/platform/store'
import { useProduce } from '../useProduce'
import { useOrder } from './useOrder'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

/**
 * Opens the page and waits until the produce is there. Addresses are loaded for members only, so a
 * guest must not wait for them. item() reads the current detail at each call, so after a reload it
 * gives the new item.
 */
async function openProduce(id: number) {
  const opened = openTestPage(
    () => {
      const produce = useProduce()
      return { produce, order: useOrder(produce) }
    },
    { items_id: String(id) },
  )
  const { produce, order } = opened.state
  await vi.waitFor(() => expect(produce.detail.value).toBeDefined())
  if (phone.stored.get('account_token')) {
    await vi.waitFor(() => expect(order.addresses.value).not.toEqual([]))
  }
  const item = (place: number) => produce.detail.value!.produceItems[place]!
  return { ...opened, produce, order, item }
}

/**
 * The orders that reached the service, whatever else was called.
 */
const sent = () =>
  phone.service.calls.filter(({ action }) => action === 'member_agriculture/reserve')

test.each([
  ['pickup', 0],
  ['delivery', 2],
] as const)('an order for %s names the place %i', async (mode, address_id) => {
  await phone.login()
  const { order, item, cover } = await openProduce(3001)
  // The note is left while the page is covered and is taken when it shows again, as if address 2
  // had been picked in the address book. A pickup sends 0 all the same.
  cover()
  leaveNote(notes.addressChosen, { id: 2 })
  cover(false)
  // Place 2 ends at 1, place 0 at 2, and place 1 goes up and back to 0, which keeps it out of the
  // order. The items are sent in the order of the listing, not of the taps.
  for (const [place, step] of [
    [2, 1],
    [0, 1],
    [0, 1],
    [1, 1],
    [1, -1],
  ] as const) {
    order.adjustQuantity(item(place), step)
  }
  Object.assign(order.form, { mode, contactName: '小梅', contactMobile: '137' })
  expect([order.totalQuantity.value, order.totalAmount.value]).toEqual([3, 118])
  // The second call finds the first still busy and returns at once, so one order goes out.
  await Promise.all([order.submit(), order.submit()])
  expect(sent().map(({ fields }) => fields)).toEqual([
    expect.objectContaining({
      ...{ items_id: 3001, delivery_mode: mode, address_id, schedule_date: '' },
      selected_items: [
        { item_id: 30011, quantity: 2 },
        { item_id: 30013, quantity: 1 },
      ],
    }),
  ])
  expect(phone.seen.at(-1)).toBe('open /pages/agriculture/manage?tab=buyer')
})

test('the first thing that is missing is asked for, and a guest reads why nothing is sent', async () => {
  const { order, item } = await openProduce(3001)
  // Each step closes one gap and so uncovers the next. A guest has no address, which is why
  // delivery stops there; going back to pickup drops that check. An empty date passes, a past one
  // does not.
  const gaps = [await order.submit()]
  order.adjustQuantity(item(0), 1)
  order.form.mode = 'delivery'
  gaps.push(await order.submit())
  Object.assign(order.form, { mode: 'pickup', date: '2020-05-01' })
  gaps.push(await order.submit())
  order.form.date = ''
  gaps.push(await order.submit())
  Object.assign(order.form, { contactName: '小梅', contactMobile: '137' })
  gaps.push(await order.submit())
  expect(gaps).toEqual(['items', 'address', 'date', 'contact', undefined])
  expect(phone.seen.filter((line) => line.startsWith('toast'))).toEqual([
    'toast 请选择农产品数量',
    'toast 请选择收货地址',
    'toast 这一天已经过了',
    'toast 请填写所有必填项',
    'toast 请先登录商城后再使用',
  ])
  expect(sent()).toEqual([])
})

test('whoever wants a delivery after their login has ended is led to it: the addresses come with it', async () => {
  await phone.login()
  greetMember()
  clearAllSessions()
  const { order, item } = await openProduce(3001)
  order.adjustQuantity(item(0), 1)
  order.form.mode = 'delivery'
  // The ended login is checked ahead of the gaps. Otherwise the missing address would be asked
  // for, which cannot be chosen without a login.
  await order.submit()
  expect(phone.seen).toEqual([expect.stringMatching(/^open .*login/)])
})

test('what has left the listing or the address book leaves the order, too', async () => {
  await phone.login()
  const { order, item, produce, cover } = await openProduce(3001)
  const [first, second, third] = [item(0), item(1), item(2)]
  // Quantities are now 2, 1 and 2. After the reload the second item is gone and counts as 0, and
  // the third is cut to its stock of 1, which makes 3 in all.
  for (const each of [first, first, second, third, third]) order.adjustQuantity(each, 1)
  order.form.addressId = 2

  const left = [first.raw, { ...third.raw, stock: 1 }]
  const listing_info = { ...produce.detail.value!.raw, items_id: 3001, produce_items: left }
  phone.service.next({ action: 'member_agriculture/detail', data: { listing_info } })
  const address_list = [{ address_id: 7, area_info: '延吉' }]
  phone.service.next({ action: 'member_agriculture/publish_meta', data: { address_list } })
  cover()
  cover(false)
  // Address 2 is not in the new list, so the form falls back to the first one known, 7.
  await vi.waitFor(() => expect(order.form.addressId).toBe(7))
  await vi.waitFor(() => expect(order.totalQuantity.value).toBe(3))
  expect([first, second, third].map(order.quantityOf)).toEqual([2, 0, 1])
})

test('an order whose price has changed, or whose answer was lost, is not sent without a word', async () => {
  await phone.login()
  const { order, item } = await openProduce(3001)
  Object.assign(order.form, { contactName: '小梅', contactMobile: '137' })
  const { stock, raw } = item(0)
  for (let count = 0; count < stock; count++) order.adjustQuantity(item(0), 1)
  const listing_info = { items_id: 3001, produce_items: [{ ...raw, price: 999 }] }
  // Two answers carry the new price: the first submit meets a change and stops, the second finds
  // the same price again and may send.
  phone.service.next({ action: 'member_agriculture/detail', data: { listing_info }, times: 2 })
  expect(await order.submit()).toBe('items')
  expect([order.totalAmount.value, sent()]).toEqual([stock * 999, []])

  phone.service.next({ action: 'member_agriculture/reserve', lose: true })
  await order.submit()
  // This submit looks again, finds a change while the last order is still unanswered, and raises
  // that earlier failure instead of sending. So both confirms are alike and one order went out.
  await order.submit()
  const looks = expect.stringMatching(/^confirm .*先到/)
  expect(phone.seen).toEqual([expect.stringMatching(/^toast .*价格/), looks, looks])
  expect(sent()).toHaveLength(1)
})

test.each([
  [3001, 'delivery', 'delivery'],
  [3003, 'delivery', 'pickup'],
  [3006, 'pickup', 'delivery'],
] as const)('produce %i turns %s into %s', async (id, wanted, way) => {
  const { order, produce, cover } = await openProduce(id)
  // Set after the first load, so only the reload on return can correct it. A way that the listing
  // offers is kept, another gives way to the first one offered.
  order.form.mode = wanted
  const before = produce.detail.value
  cover()
  cover(false)
  // A reload puts a new object in place even if its content is equal, so identity tells that it
  // has arrived.
  await vi.waitFor(() => expect(produce.detail.value).not.toBe(before))
  expect(order.form.mode).toBe(way)
})
