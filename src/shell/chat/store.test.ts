/*
 * Checks the conversation list that all followers share: its rhythm of looks, its reactivity and
 * its tie to one member. `talks` lives as long as the module, so what one test has loaded is still
 * there in the next, hidden only when another member is logged in.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { computed } from 'vue'
import { createTestPlatform, type TestPlatform } from '../../../tests/support/platform'
import { talks } from './store'

let phone: TestPlatform
beforeEach(async () => {
  phone = createTestPlatform()
  await phone.login()
  // `setImmediate` stays real, because `pass` waits with it.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
})
afterEach(() => vi.useRealTimers())

const looks = () =>
  phone.service.calls.filter(({ action }) => action.endsWith('/conversations')).length
/** The answer of each look must be there before the next can be due. */
async function pass(seconds: number) {
  // A look sets the timer for the next only after its answer, so one jump of ten seconds could
  // fire a single look. Hence steps of a second, with real turns of the event loop between them.
  for (let second = 0; second < seconds; second++) {
    await vi.advanceTimersByTimeAsync(1000)
    await new Promise((resolve) => setImmediate(resolve))
    await new Promise((resolve) => setImmediate(resolve))
  }
}

it('looks every three seconds for as long as somebody follows, and less often in vain', async () => {
  const rests = [talks.follow(), talks.follow()]
  await pass(10)
  // Two followers share one timer: looks at 3, 6 and 9 seconds.
  await vi.waitFor(() => expect(looks()).toBe(3))
  rests[0]?.()
  // Stopping twice must count once, or the second follower would lose its looks.
  rests[0]?.()
  phone.service.next({ action: 'chat/conversations', error: 'busy', times: 99 })
  await pass(30)
  // Each failure doubles the pause: looks at about 12, 18 and 30 seconds, where a steady rhythm
  // would bring ten.
  expect(looks()).toBeLessThan(3 + 6)
  rests[1]?.()
  const before = looks()
  await pass(60)
  expect(looks()).toBe(before)
})

it('tells those who looked before the first answer', async () => {
  // Not the member of the test before, whose list would still show.
  await phone.login('haneul')
  const titles = computed(() => talks.list.map(({ title }) => title))
  expect(titles.value).toEqual([])
  await talks.loadMore()
  expect(titles.value).toEqual(['小梅'])
})

it("shows nobody another member's talks", async () => {
  await talks.loadMore()
  expect(talks.list.map(({ title }) => title)).toEqual(['하늘', '138*****234', '王师傅'])
  await phone.login('sora')
  expect(talks.list).toEqual([])
  await talks.loadMore()
  expect(talks.list).toEqual([])
})

it('has no words for what the service sends as null', async () => {
  const conversations = [{ id: 'chat-9', title: null, note: null, time: null }]
  phone.service.next({ action: 'chat/conversations', data: { conversations } })
  await talks.loadMore()
  expect(talks.list).toMatchObject([{ title: '', note: '', time: 0 }])
})
