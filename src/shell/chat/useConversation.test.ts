/*
 * Runs an open chat against a test platform: the way through the login, looking for new messages
 * while the page shows, the item being traded, and lines that wait to be sent. A test logs in
 * before it opens the page unless it is about guests, and sets a fault with `service.next` before
 * the send that should meet it. Unsent lines outlive the page that wrote them, so several tests
 * open the chat a second time.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../tests/support/platform'
import { events } from '~/config/signals'
import { listen } from '~/platform/bus'
import { useConversation } from './useConversation'
import { useOutbox } from './useOutbox'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
  // `vi.waitFor` moves faked timers on with each try, so the chat's own timers also run while a
  // test waits.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'Date'] })
})
afterEach(() => vi.useRealTimers())

/**
 * Values are encoded as they stand in an address: "1%2C280.00" is 1,280.00 and is later shown as
 * "1,280元".
 */
const aboutSofa = {
  user_id: 'u-haneul',
  chat_title: '%ED%95%98%EB%8A%98',
  trade_item_id: '1002',
  trade_item_title: '%E6%B2%99%E5%8F%91',
  trade_item_price: '1%2C280.00',
}

function open(query: Record<string, string>) {
  const { page, state: talk } = openTestPage(useConversation, query, 'pages/chat/chat')
  return { page, talk, texts: () => talk.messages.value.map(({ text }) => text) }
}

const looks = () => phone.service.calls.filter(({ action }) => action === 'chat/messages').length

it('sends a guest to the login once, and comes back to this talk', async () => {
  const { page, talk } = open(aboutSofa)
  // The values are already encoded and are joined as they are; the whole address is then encoded
  // once more, so that its "&" doesn't end `returnUrl`.
  const query = Object.entries(aboutSofa).map((field) => field.join('='))
  const here = encodeURIComponent(`/pages/chat/chat?${query.join('&')}`)
  expect(phone.seen).toEqual(['title 하늘', `open /pages/account/login?returnUrl=${here}`])

  // Coming back from the login page without a login: the chat stays with the guest, and neither
  // opens the login again nor asks for messages.
  page.run('hide')
  page.run('show')
  expect([phone.seen.length, talk.state.value, looks()]).toEqual([2, 'guest', 0])
  page.run('hide')
  await phone.login()
  page.run('show')
  await vi.waitFor(() => expect(talk.state.value).toBe('done'))
})

it('shows what comes in, and asks for nothing while it is covered or closed', async () => {
  await phone.login()
  const { page, talk, texts } = open(aboutSofa)
  await talk.send('还在吗')
  await vi.waitFor(() => expect(texts()[1]).toContain('아직'), 5000)

  // The badge counts unread lines: it hears that these are read.
  await vi.waitFor(() =>
    expect(phone.service.calls.map(({ action }) => action)).toContain(
      'member_message_center/summary',
    ),
  )

  const before = looks()
  page.run('hide')
  await vi.advanceTimersByTimeAsync(60_000)
  expect(looks()).toBe(before)
  page.run('show')
  // Showing the page again looks at once, and just once; the unload below then ends the looks for
  // good.
  await vi.waitFor(() => expect(looks()).toBe(before + 1))
  page.run('unload')
  await vi.advanceTimersByTimeAsync(60_000)
  expect(looks()).toBe(before + 1)
})

it('keeps the item with the conversation', async () => {
  await phone.login()
  const item = {
    title: expect.stringContaining('沙发'),
    price: '1,280元',
    url: expect.stringContaining('id=1002'),
  }
  const { talk } = open(aboutSofa)
  // Read without waiting for an answer, so the item comes from the address alone.
  expect(talk.item.value).toMatchObject(item)
  await talk.send('你好')

  // This address has neither item nor title: both must come from what was kept with the
  // conversation by the send above.
  const { talk: again } = open({ conversation_id: 'chat-4' })
  await vi.waitFor(() => expect(again.item.value).toMatchObject(item))
  expect(again.title.value).toBe('하늘')
})

it('tells the pages below once how the thing stands now', async () => {
  await phone.login()
  const told = vi.fn()
  listen(events.tradeStatus, told)
  // The address says 'reserved' while the pages are told 'completed': the news is what the service
  // answers, not what the link claimed. `retry` loads the talk again and must not repeat it.
  const { talk } = open({ ...aboutSofa, trade_item_id: '1006', trade_item_status: 'reserved' })
  await vi.waitFor(() => expect(talk.state.value).toBe('done'))
  talk.retry()
  await vi.waitFor(() => expect(talk.state.value).toBe('done'))
  expect(told).toHaveBeenCalledExactlyOnceWith({
    itemsId: 1006,
    commonId: 41006,
    tradeStatus: 'completed',
    tradeStatusLabel: '交易完成',
  })
})

it("leaves a talk that is somebody else's for the member's own messages", async () => {
  await phone.login('sora')
  open({ conversation_id: 'chat-1', chat_title: '%ED%95%98%EB%8A%98' })
  await vi.waitFor(() => expect(phone.seen).toContain('tab /pages/message/message'))
})

/** Opened from the item, or from the list, which knows the talk by its id alone. */
function chat(query: Record<string, string> = aboutSofa) {
  // Both hooks run in the setup of one page, as the outbox works on the very talk that the page
  // shows.
  const { page, state } = openTestPage(
    () => {
      const talk = useConversation()
      return { talk, ...useOutbox(talk) }
    },
    query,
    'pages/chat/chat',
  )
  // Only the member's own lines: replies may arrive in between and would upset the order.
  const texts = () => state.talk.messages.value.flatMap(({ text, mine }) => (mine ? [text] : []))
  const waiting = () => state.drafts.value.map((draft) => `${draft.text} ${draft.state}`)
  return { ...state, texts, waiting, leave: () => page.run('unload') }
}

it('sends one after the other, and again what has failed, also after leaving the chat', async () => {
  await phone.login()
  const first = chat()
  phone.service.next({ action: 'chat/send', drop: true })
  for (const text of ['一', '二', '三']) first.write(text)
  // A failed line doesn't hold up those behind it.
  await vi.waitFor(() => expect(first.texts()).toEqual(['二', '三']))
  expect(first.waiting()).toEqual(['一 failed'])
  first.leave()

  // Another page, opened by id instead of by partner and item, still finds the line that failed.
  const { waiting, drafts, texts, resend } = chat({ conversation_id: 'chat-4' })
  await vi.waitFor(() => expect(waiting()).toEqual(['一 failed']))
  resend(drafts.value[0]!)
  await vi.waitFor(() => expect(waiting()).toEqual([]))
  // The resent line stands last, where it was sent, not where it was first written.
  expect(texts()).toEqual(['二', '三', '一'])
})

it('knows a line whose reply got lost by its text: each takes away one', async () => {
  await phone.login()
  const { write, waiting, texts, drafts, resend } = chat()
  write('好')
  await vi.waitFor(() => expect(texts()).toEqual(['好']))
  // With `lose` the line reaches the service and only the reply is missing; with `drop` the line
  // itself never arrives. Both look the same to the member.
  phone.service.next({ action: 'chat/send', lose: true })
  phone.service.next({ action: 'chat/send', drop: true })
  write('好')
  write('好')
  await vi.waitFor(() => expect(waiting()).toEqual(['好 failed', '好 failed']))
  // The service holds two lines: the first write and the one whose reply got lost. The first has
  // already taken away its own draft, so only the second may clear one now. No third line appears,
  // and the dropped draft goes on waiting.
  resend(drafts.value[0]!)
  await vi.waitFor(() => expect(waiting()).toEqual(['好 failed']))
  expect(texts()).toEqual(['好', '好'])
})

it('shows a line once that the service has tidied up', async () => {
  await phone.login()
  const { write, waiting, texts } = chat()
  // The line comes back without its spaces; compared as typed, it would show once as sent and once
  // as waiting.
  write(' 好 ')
  await vi.waitFor(() => expect(texts()).toEqual(['好']))
  expect(waiting()).toEqual([])
})

it('keeps what waits for the same member, and for nobody else', async () => {
  await phone.login()
  // Three drops, so that the line the other member writes below fails too.
  phone.service.next({ action: 'chat/send', drop: true, times: 3 })
  const { write, waiting } = chat()
  write('只给你看')
  await vi.waitFor(() => expect(waiting()).toEqual(['只给你看 failed']))
  // The same member logging in anew keeps the line; only another one doesn't see it.
  await phone.login()
  expect(chat().waiting()).toEqual(['只给你看 failed'])
  await phone.login('sora')
  expect(chat().waiting()).toEqual([])

  const own = chat()
  own.write('我的')
  await vi.waitFor(() => expect(own.waiting()).toEqual(['我的 failed']))
  // Logging out empties the list of an open chat at once, without a reload.
  phone.platform.bus.emit(phone.platform.account.logoutEvent)
  expect(own.waiting()).toEqual([])
})
