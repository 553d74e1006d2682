/*
 * Checks the message center as a member sees it: the counts per category, what marking as read
 * does to them, and which chats are listed.
 */
import { expect, test } from 'vitest'
import { createCaller } from '../tests/support/service'

const center = 'member_message_center'

/**
 * What the tests read of a category; only the count is sure to be there.
 */
interface Category {
  count: number
  preview?: string
  url?: string
}

test('the summary counts notices and unread lines, and only "all read" clears both', async () => {
  const { as } = createCaller()
  const xiaomei = await as('xiaomei')
  // Makes lines such as 'chat 2', so one comparison covers names, counts and their order.
  const counts = (data: unknown) => {
    const { categories } = data as { categories: Record<string, Category> }
    return Object.entries(categories).map(([name, { count }]) => `${name} ${count}`)
  }
  const { data } = await xiaomei(`${center}/summary`)
  // A phone number used as a name appears masked: 13900005678 becomes 139*****678.
  expect(counts(data)).toEqual(['system 1', 'interaction 2', 'chat 2'])
  expect(data).toMatchObject({
    categories: {
      interaction: { preview: expect.stringMatching(/^139\*{5}678: 고양이/) },
      chat: { title: '하늘', url: '/pages/chat/chat?conversation_id=chat-1' },
    },
  })
  // Marking one category clears only that one, and the reply already carries the new summary.
  const read = await xiaomei(`${center}/mark_read`, { type: 'interaction' })
  expect(counts(read.data.summary)).toEqual(['system 1', 'interaction 0', 'chat 2'])
  const allRead = await xiaomei(`${center}/mark_all_read`)
  expect(counts(allRead.data.summary)).toEqual(['system 0', 'interaction 0', 'chat 0'])
})

test('a chat that somebody only opened is in no list', async () => {
  const { as } = createCaller()
  const [sora, xiaomei] = [await as('sora'), await as('xiaomei')]
  const chats = async () => (await xiaomei(`${center}/chat_conversations`)).data.items
  const before = await chats()
  // Opens a chat without writing a line, so the other member's list must stay exactly the same.
  await sora('member_chat/prepare_trade_chat', { items_id: 1001 })
  expect(await chats()).toEqual(before)
  expect(before).toMatchObject([
    { title: '하늘', unread_count: 2, item: { title: expect.stringContaining('自行车') } },
    { title: '138*****234', member_id: 103 },
    { title: '王师傅' },
  ])
})
