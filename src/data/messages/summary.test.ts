/*
 * Checks how unread numbers turn into the badge, and what becomes of them after failures, a logout
 * or answers that come out of order. Each test starts on a new platform, which has its own
 * summary, count and request turns. The tests of overlapping requests start one without awaiting
 * it, act in the meantime, and only then look at the numbers.
 */
import { beforeEach, expect, test } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../../tests/support/platform'
import type { ChatConversations } from '~/platform/chat'
import {
  applySummaryBadge,
  currentMessageBadgeCount,
  forgetSummary,
  messageSummary,
  readCategory,
  readEverything,
  refreshMessageSummary,
  setMessageBadgeCount,
  toSummary,
} from './summary'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

const asked = () => phone.service.calls.filter(({ action }) => action.endsWith('/summary')).length

// Fractions are cut off, and negative or unusable values become 0, which clears the badge text.
// Above 99 only the text is capped, while the count stays exact.
test.each([
  ['3.7', 3, '3'],
  [99, 99, '99'],
  [100, 100, '99+'],
  [-2, 0, ''],
  ['abc', 0, ''],
  [Infinity, 0, ''],
  [undefined, 0, ''],
])('%s unread notices count as %i and show "%s"', (value, count, text) => {
  expect(setMessageBadgeCount(value)).toBe(count)
  expect(phone.seen).toEqual([`badge 3 ${text}`])
})

test('every category counts, whether or not a page shows it', () => {
  const categories = { system: { count: 2 }, mall: { count: '5' }, community: null }
  // 2 and the text '5' add up to 7, and the null category adds 0.
  expect(applySummaryBadge(toSummary({ categories }))).toBe(7)
  expect(applySummaryBadge(toSummary({}))).toBe(0)
})

test('unread lines of chats count once, whoever knows of them', () => {
  const list = [
    { id: 'c1', unread_count: 2 },
    { id: 'c2', unread_count: 4, hidden: true },
  ]
  phone.platform.chat.conversations = { list } as unknown as ChatConversations
  const categories = { system: { count: 1 } }
  // 1 for the system notices plus 2 for c1; the 4 lines of the hidden chat don't count.
  expect(applySummaryBadge(toSummary({ categories }))).toBe(3)
  // Once the backend sends a chat category, the list on the phone is ignored. Adding both would
  // give 5.
  expect(applySummaryBadge(toSummary({ categories: { ...categories, chat: { count: 2 } } }))).toBe(
    3,
  )
  forgetSummary()
  expect(currentMessageBadgeCount()).toBe(0)
})

test('nobody asks for a guest, nor twice at once, and a failure keeps the badge', async () => {
  setMessageBadgeCount(4)
  expect(await refreshMessageSummary()).toMatchObject({ count: 0, skipped: false })
  expect(asked()).toBe(0)

  await phone.login()
  // Not awaited, so that the next call finds this one under way. It is skipped and reports the
  // count so far, still 0.
  const first = refreshMessageSummary()
  expect(await refreshMessageSummary()).toEqual({ count: 0, skipped: true })
  expect(await first).toMatchObject({ count: 5, skipped: false })

  phone.service.next({ action: 'member_message_center/summary', error: '系统繁忙' })
  // Without clearOnError the failure leaves the 5 in place.
  expect(await refreshMessageSummary({ force: true })).toMatchObject({ count: 5 })
  phone.service.next({ action: 'member_message_center/summary', error: '系统繁忙' })
  expect(await refreshMessageSummary({ clearOnError: true })).toMatchObject({ count: 0 })
})

test('an answer for the last member reaches nobody', async () => {
  await phone.login()
  const late = refreshMessageSummary()
  // Cancels the turn of the request under way, so its answer is dropped instead of filling the
  // summary again.
  forgetSummary()
  await late
  expect([currentMessageBadgeCount(), messageSummary().value]).toEqual([0, { categories: {} }])
})

test('a category is read at once, and stands there again when that failed', async () => {
  await phone.login()
  await refreshMessageSummary()
  const unread = () => messageSummary().value.categories.interaction?.count
  phone.service.next({ action: 'member_message_center/mark_read', error: '系统繁忙' })
  const reading = readCategory('interaction')
  // The category is set to 0 before readCategory first waits, so this holds before any answer.
  expect(unread()).toBe(0)
  await expect(reading).rejects.toThrow()
  // Polled, because the refresh that brings the 2 back is started but not awaited by readCategory.
  await expect.poll(unread).toBe(2)

  await readCategory('interaction')
  // The badge had 5, and the 2 just read are gone.
  expect([unread(), currentMessageBadgeCount()]).toEqual([0, 3])
})

test('a poll that comes in between leaves nothing unread after all was read', async () => {
  await phone.login()
  const data = { categories: { system: { count: 2 } } }
  phone.service.next({ action: 'member_message_center/summary', data })
  // The forced refresh takes a newer turn than readEverything, which therefore can't trust its own
  // answer and asks for the summary again. That last request replaces the 2 from the poll.
  await Promise.all([readEverything(), refreshMessageSummary({ force: true })])
  expect(messageSummary().value.categories.system?.count).toBe(0)
})
