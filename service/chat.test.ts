/*
 * Drives the chat calls through a test platform, the way a phone makes them, against a service
 * that lives as long as one test. Several phones can share one service, which is how two members
 * get to write to each other. Only `Date` is faked, since the arrival of messages depends on
 * nothing but the clock, while promises and real timers keep running.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { createTestPlatform } from '../tests/support/platform'
import { createCaller } from '../tests/support/service'
import { createService } from '.'

// A faked clock would otherwise leak into the next test.
afterEach(() => vi.useRealTimers())

async function phoneOf(username: string, service = createService()) {
  const phone = createTestPlatform(service)
  await phone.login(username)
  const chat = phone.platform.cloud.cloudObject?.('chat')
  return { service, call: (method: string, fields = {}) => chat?.[method]?.(fields) }
}

test('a sample member answers a little later, in their own language', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const sora = await phoneOf('sora')
  const talk = { user_id: 'u-haneul', source: { trade_item_id: '1002' } }
  // The text has 9 characters, so the answer is due after 900 + 9 * 100 = 1800 ms and can't be
  // seen yet.
  await sora.call('send', { ...talk, text: '你好，最低多少钱？' })
  expect(await sora.call('messages', talk)).toMatchObject({ messages: [{ mine: true }] })

  vi.advanceTimersByTime(2000)
  expect(await sora.call('messages', talk)).toMatchObject({
    conversation: { title: '하늘', source: talk.source, unread: 1 },
    messages: [{ mine: true }, { mine: false, text: expect.stringContaining('최저가') }],
  })
  await sora.call('read', talk)
  // Without a source this is a talk of its own, apart from the one about item 1002. It was written
  // last and so comes first.
  await sora.call('send', { user_id: 'u-haneul', text: '另外一件事' })
  expect(await sora.call('conversations')).toMatchObject({
    conversations: [{ source: {} }, { source: talk.source, unread: 0 }],
  })
})

test('a talk shows its thing as it stands now, and no state once that is gone', async () => {
  const sora = await phoneOf('sora')
  const seller = await createCaller(sora.service).as('xiaomei')
  const asked = { trade_item_id: 1012, trade_item_title: '旧标题', trade_item_status: 'reserved' }
  const talk = { user_id: 'u-xiaomei', source: asked }
  const now = {
    trade_item_title: expect.stringContaining('办公椅'),
    trade_item_status: 'available',
  }
  // The client's old title and status give way to those of the item.
  expect(await sora.call('messages', talk)).toMatchObject({ conversation: { source: now } })

  // With the item gone, the client's title stays and only the status is emptied.
  await seller('member_personal_store/delete_items', { items_id: 1012 })
  const left = { ...asked, trade_item_status: '' }
  expect(await sora.call('messages', talk)).toMatchObject({ conversation: { source: left } })
})

test('two members who are both here write for themselves, and nobody else reads along', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const xiaomei = await phoneOf('xiaomei')
  const sora = await phoneOf('sora', xiaomei.service)
  const stranger = await phoneOf('13900005678', xiaomei.service)
  await xiaomei.call('send', { user_id: 'u-sora', text: '在吗' })
  vi.advanceTimersByTime(5000)

  const { conversations } = (await sora.call('conversations')) as {
    conversations: { id: string }[]
  }
  // Five seconds are enough for any sample answer. The note is still the member's own text,
  // because an account that has logged in gets no answer written for it.
  expect(conversations).toMatchObject([{ title: '小梅', note: '在吗', unread: 1 }])
  const talk = { conversation_id: conversations[0]?.id }
  expect(await stranger.call('messages', talk)).toHaveProperty('errCode')
  expect(await stranger.call('conversations')).toEqual({ conversations: [] })
})
