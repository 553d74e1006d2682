/*
 * Runs `useTradeChat` against a test platform that records the service's calls and what the member
 * would see. Each test opens a page, may put another item into `shown` or queue replies with
 * `phone.service.next`, then compares `calls()` and `phone.seen`. The order in both lists matters,
 * because it shows which steps were skipped.
 */
import { beforeEach, expect, test } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../tests/support/platform'
import { ensureApiKey } from '~/common/memberSession'
import type { TradeItem } from './tradeChat'
import { useTradeChat, type TradeChatOptions } from './useTradeChat'

const PREPARE = 'member_chat/prepare_trade_chat'
const BRIDGE = 'qm-auth-co/ensureMemberChatUser'

const sofa: TradeItem = {
  id: 1002,
  commonId: 0,
  title: '沙发 & 垫子',
  price: 0,
  cover: '',
  status: 'available',
  statusLabel: '',
  saleScene: 'personal_used',
  seller: { memberId: 103, uniUid: '', name: '-', avatar: '' },
  pickup: { enabled: false, status: '', chatAllowed: true },
}

let phone: TestPlatform
beforeEach(async () => {
  phone = createTestPlatform()
  await phone.login('xiaomei')
  await ensureApiKey()
  // Forgets whatever the login and the key asked for, so that the tests count only the chat's own
  // calls.
  phone.service.calls.length = 0
})

function openPage(options: Partial<TradeChatOptions> = {}) {
  // The getter reads `shown.item` anew each time, so a test can change the item after the page has
  // opened.
  const shown = { item: sofa }
  const { page, cover, state } = openTestPage(() =>
    useTradeChat(() => shown.item, { pageUrl: () => '/pages/sofa?id=1', ...options }),
  )
  return { page, cover, shown, ...state }
}
const calls = () => phone.service.calls.map(({ action }) => action)
const queryOf = (opened = '') => Object.fromEntries(new URLSearchParams(opened.split('?')[1]))

test('a chat opens with the seller and a summary of the item, and again without a call', async () => {
  const { openTradeChat } = openPage()
  await Promise.all([openTradeChat(), openTradeChat()])
  await openTradeChat()

  // Three openings make one pair of calls and two pages: the simultaneous two count as one, and
  // the last takes the chat kept under the item's id.
  expect(calls()).toEqual([PREPARE, BRIDGE])
  const opened = phone.seen.filter((each) => each.startsWith('open '))
  expect(opened).toHaveLength(2)
  expect(opened[0]).toBe(opened[1])
  // Only empty strings are left out, so a price of 0 stays while the common id of 0, turned into
  // '', goes. The seller's name '-' counts as none, and the name found instead is masked.
  expect(queryOf(opened[0])).toEqual({
    user_id: 'u-13800001234',
    conversation_id: 'chat-2',
    chat_title: '138*****234',
    trade_item_id: '1002',
    trade_item_title: '沙发 & 垫子',
    trade_item_price: '0',
    trade_item_status: 'available',
    trade_item_pickup_service_enabled: '0',
    trade_item_pickup_service_chat_allowed: '1',
    trade_item_seller_member_id: '103',
    trade_item_seller_uni_uid: 'u-13800001234',
    trade_item_seller_name: '138*****234',
    trade_item_sale_scene: 'personal_used',
  })
})

test.each<[why: string, item: Partial<TradeItem>, text: string]>([
  ['own member id', { seller: { ...sofa.seller, memberId: 101 } }, '不能和自己聊天'],
  ['own chat user', { seller: { ...sofa.seller, uniUid: 'u-xiaomei' } }, '不能和自己聊天'],
  [
    'being fetched',
    { pickup: { enabled: true, status: 'picking', chatAllowed: false } },
    '该商品正在取件中，取件完成后可咨询。',
  ],
  [
    'with a runner',
    { pickup: { enabled: true, status: 'applied', chatAllowed: false } },
    '该商品暂不可咨询。',
  ],
])('%s: no chat, and nobody is asked', async (_why, item, text) => {
  const { openTradeChat, prefetchTradeChat, shown } = openPage()
  shown.item = { ...sofa, ...item }
  await openTradeChat()
  // The refusal comes before the loading sign, so the toast is all that is seen.
  expect(phone.seen).toEqual([`toast ${text}`])
  // Prefetching stops at the member's own item but doesn't look at the pickup, so only the first
  // two cases can expect no call from it.
  if (text === '不能和自己聊天') await prefetchTradeChat()
  expect(calls()).toEqual([])
})

test('the bridge names the seller when the backend does not', async () => {
  const { openTradeChat, shown } = openPage()
  phone.service.next({ action: PREPARE, data: { seller_uni_uid: null, conversation_id: null } })
  await openTradeChat()
  phone.service.next({ action: PREPARE, error: '系统繁忙' })
  // Another id, because the first chat is kept under 1002 and would open without asking anybody.
  shown.item = { ...sofa, id: 1005 }
  await openTradeChat()
  for (const opened of phone.seen.filter((each) => each.startsWith('open '))) {
    expect(queryOf(opened)).toMatchObject({ user_id: 'u-13800001234' })
    expect(queryOf(opened)).not.toHaveProperty('conversation_id')
  }
  // The bridge is asked after an answer without a user and after a failure alike.
  expect(calls()).toEqual([PREPARE, BRIDGE, PREPARE, BRIDGE])
})

// A failure that speaks of 自己 is thrown on before the bridge is asked. After any other the bridge
// gets its try, and when that fails too, the backend's first message is shown, not the bridge's.
test.each([
  { error: '不能和自己聊天', asked: [PREPARE], seen: 'toast 不能和自己聊天' },
  { error: '系统繁忙', asked: [PREPARE, BRIDGE], seen: 'toast 系统繁忙' },
])('a refusal "$error" is said as it is', async ({ error, asked, seen }) => {
  phone.service.next({ action: PREPARE, error })
  phone.service.next({ action: BRIDGE, error: 'no such member' })
  await openPage().openTradeChat()
  expect(calls()).toEqual(asked)
  expect(phone.seen.slice(-2)).toEqual(['loading ends', seen])
})

test('a guest logs in first and comes back', async () => {
  // A new platform without a login takes the place of the one from `beforeEach`.
  phone = createTestPlatform()
  await openPage().openTradeChat()
  expect(phone.seen).toEqual(['open /pages/account/login?returnUrl=%2Fpages%2Fsofa%3Fid%3D1'])
  expect(calls()).toEqual([])
})

test('the shop names its currency, and asks the bridge only for sellers without a user', async () => {
  const { openTradeChat, shown } = openPage({ bridge: 'missing' })
  shown.item = { ...sofa, currency: '¥' }
  await openTradeChat()
  expect(queryOf(phone.seen.at(-1))).toMatchObject({ trade_item_currency: '¥' })
  // The backend has named the seller's user, which is enough for 'missing'; by default the bridge
  // would follow.
  expect(calls()).toEqual([PREPARE])
})

test.each<[how: string, leave: (opened: ReturnType<typeof openPage>) => void]>([
  ['the page is left', ({ page }) => void page.run('unload')],
  ['another page lies above', ({ cover }) => cover()],
  ['another item shows', ({ shown }) => void (shown.item = { ...sofa, id: 1005 })],
])('a slow chat opens nothing once %s', async (_how, leave) => {
  const opened = openPage()
  // Not awaited yet, so that `leave` comes while the chat is still being prepared.
  const opening = opened.openTradeChat()
  leave(opened)
  await opening
  // The loading sign ends once even when the page unloads, as `indicate` ignores a state that it
  // already has.
  expect(phone.seen).toEqual(['loading 正在打开聊天', 'loading ends'])
})
