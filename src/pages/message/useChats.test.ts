import { reactive, ref } from 'vue'
import { beforeEach, expect, test } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../tests/support/platform'
import type { ChatConversation } from '~/platform/chat'
import { useChats } from './useChats'

let phone: TestPlatform
// The login comes first, because showing the page loads nothing without one.
beforeEach(async () => {
  phone = createTestPlatform()
  await phone.login()
})

/** A chat module with as many pages as a test wants. */
function useModule(pages: number) {
  const seen: string[] = []
  // Reactive, so that new talks and changed unread counts reach the computed list and its watcher.
  const list: ChatConversation[] = reactive([])
  phone.platform.chat.conversations = {
    list,
    get hasMore() {
      // Every loaded page counts as one `more`, so with `pages` at 1 the first load is also the
      // last.
      return seen.filter((each) => each === 'more').length < pages
    },
    reset: () => void seen.push('reset'),
    async loadMore() {
      seen.push('more')
      list.push({ id: `own-${list.length}`, title: 'x', note: 'y', time: 1, unread_count: 1 })
    },
    clearUnread: async () => list.forEach((talk) => (talk.unread_count = 0)),
    follow: () => {
      seen.push('follow')
      return () => void seen.push('rest')
    },
  }
  return { seen, list }
}

const open = () => openTestPage(() => useChats(ref('')), {}, 'pages/message/message')

test('both sides fill the list, and one look goes back four pages more at most', async () => {
  const { seen } = useModule(9)
  const { page, state: talks } = open()
  await expect.poll(() => talks.state.value).toBe('done')
  // Three talks come from the backend. The module gives one per page: the first page and four
  // more, though it has nine.
  expect(talks.chats.value).toHaveLength(3 + 5)
  page.run('hide')
  expect(seen).toEqual(['follow', 'reset', ...Array(5).fill('more'), 'rest'])
})

test('"all read" clears the marks of both sides', async () => {
  useModule(1)
  const { state: talks } = open()
  await expect.poll(() => talks.state.value).toBe('done')
  const unread = () => talks.chats.value.reduce((sum, chat) => sum + chat.unread, 0)
  // The one talk of the module adds 1, the backend's talks the other 2.
  expect(unread()).toBe(3)
  await talks.clearUnread()
  expect(unread()).toBe(0)
})

test('a new line on the open tab moves the badge too', async () => {
  const { list } = useModule(1)
  const { state: talks } = open()
  await expect.poll(() => talks.state.value).toBe('done')
  const summaries = () =>
    phone.service.calls.filter(({ action }) => action.endsWith('/summary')).length
  const before = summaries()
  // The total goes from 3 to 4. The badge is renewed only because the page is on top and both
  // sides have finished loading.
  list[0]!.unread_count = 2
  await expect.poll(summaries).toBeGreaterThan(before)
})

test('what failed says so, and what was there stays', async () => {
  phone.service.next({ action: 'member_message_center/chat_conversations', error: '系统繁忙' })
  const { state: talks } = open()
  await expect.poll(() => talks.state.value).toBe('error')
  await talks.reload()
  expect(talks.chats.value).toHaveLength(3)
  // The queued error meets the next call alone: the reload before it succeeded, and this one fails
  // without emptying the list.
  phone.service.next({ action: 'member_message_center/chat_conversations', error: '系统繁忙' })
  await talks.reload()
  expect([talks.state.value, talks.chats.value.length]).toEqual(['error', 3])
})
