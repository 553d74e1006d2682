/*
 * Tests how pushes and polls become counts, banners and opened pages, on a test phone with a faked
 * clock. The overlay is replaced by one that records what it was asked to show, so `banner`,
 * `banners` and `texts` tell what a member would see. Tests of polling queue an answer of the
 * backend first and then poll; those of `startNotices` move the clock and count the calls the
 * service received. What was opened is read from `phone.seen`.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../../tests/support/platform'
import { currentMessageBadgeCount, refreshMessageSummary } from '~/data/messages/summary'
import { emitEvent } from '~/platform/bus'
import type { OverlayOptions } from '~/platform/push'
import { showInAppNotice } from './banner'
import { pollMessageCenter } from './poll'
import { handlePushMessage } from './push'
import { clipNoticeText, normalizePushMessage, noticeImage, resolveNoticeRoute } from './pushNotice'
import { startNotices } from './start'

let phone: TestPlatform
/** The banner that shows now. */
let banner: OverlayOptions | undefined
let banners = 0

beforeEach(() => {
  // Timers and the date move by hand, while promises settle as usual. `vi.waitFor` also pushes
  // faked timers on a little with every check.
  vi.useFakeTimers({
    toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'],
  })
  phone = createTestPlatform()
  banner = undefined
  banners = 0
  phone.platform.push.overlay = (options) => ({
    show() {
      banner = options
      // Counts up on every show, so a test can tell a banner that came and went from one that
      // never came.
      banners += 1
    },
    close() {
      // Closing an older banner must not wipe out the one that replaced it.
      if (banner === options) banner = undefined
    },
  })
})
// Real timers come back, so that the faked clock doesn't outlive its test.
afterEach(() => vi.useRealTimers())

/**
 * The letter on the tile comes first when the notice has no picture, hence the `K` in the expected
 * texts.
 */
const texts = () =>
  banner?.items.flatMap((item) => (item.kind === 'text' ? item.text : [])).join(' / ')

const summaryCalls = () =>
  phone.service.calls.filter(({ action }) => action.endsWith('/summary')).length

/**
 * One category as the backend spells it; a count alone is enough.
 */
interface Waiting {
  count: number
  sort_time?: number
  preview?: string
  title?: string
  url?: string
}

async function poll(categories: Record<string, Waiting>, allowBanner = true) {
  // Holds for the next summary request, so it has to be queued before the poll that should get it.
  phone.service.next({ action: 'member_message_center/summary', data: { categories } })
  await pollMessageCenter({ allowBanner })
}

// A blank `action_url` is passed over for the next field, a payload can be JSON text, and broken
// or empty ones lead to the messages tab.
test.each<[payload: object | string | undefined, route: string]>([
  [{ route: 'pages/mall/mall' }, '/pages/mall/mall'],
  [{ action_url: ' ', url: '/pages/message/list?type=system' }, '/pages/message/list?type=system'],
  ['{"path":"/pages/home/index"}', '/pages/home/index'],
  [{ tpl_code: 'lesson_author_application_new', post_id: '15' }, '/pages/lesson/manage?post_id=15'],
  [{ tplCode: 'lesson_selected' }, '/pages/lesson/manage?tab=guest'],
  ['null', '/pages/message/message'],
  ['{', '/pages/message/message'],
  [undefined, '/pages/message/message'],
])('the payload %j opens %s', (payload, route) => {
  const notice = normalizePushMessage({ payload: payload as string })
  expect(resolveNoticeRoute(notice.payload)).toBe(route)
  expect(notice.title).toBe('通知消息')
})

test('pictures come from the web or from the uploads, and long texts are cut', () => {
  // An address without a protocol gets https.
  expect(noticeImage({ image: { path: '//a.cn/b.png' } })).toBe('https://a.cn/b.png')
  // `odd` is no usable picture, so the search goes on to `cover`, whose path is completed to a web
  // address.
  expect(noticeImage({ image: 'odd', cover: 'data/upload/c.png' })).toMatch(
    /^http.*[^/]\/data\/upload\/c\.png$/,
  )
  // The ellipsis counts towards the limit: 27 characters and the mark make 28.
  expect(clipNoticeText('长'.repeat(40), '', 28)).toBe(`${'长'.repeat(27)}…`)
  expect(clipNoticeText(' a \n b ', '', 28)).toBe('a b')
})

test('a push counts once, shows its banner, and opens its page by a tap', async () => {
  await phone.login()
  const push = {
    title: '하늘',
    content: '还在吗',
    payload: { push_id: 7, route: '/pages/chat/chat' },
  }
  await handlePushMessage(push)
  // The clock hasn't moved, so this is the same push delivered twice, and the count stays at 1.
  await handlePushMessage(push)
  expect([currentMessageBadgeCount(), texts()]).toEqual([1, 'K / 하늘 / 还在吗'])
  // Longer than the 1500 ms in which a repeat is dropped, so the same push counts again.
  vi.setSystemTime(Date.now() + 2000)
  await handlePushMessage(push)
  expect(currentMessageBadgeCount()).toBe(2)

  // Without a number of its own, a push is known by what it says.
  for (const content of ['在', '在吗']) {
    // The id 0 counts as none. The texts differ, so both pushes count although no time passes
    // between them: 2 becomes 4.
    await handlePushMessage({ ...push, content, payload: { ...push.payload, push_id: 0 } })
  }
  expect(currentMessageBadgeCount()).toBe(4)

  banner?.onTap()
  expect([phone.seen.at(-1), banner]).toEqual(['open /pages/chat/chat', undefined])

  // A notice the phone itself listed was counted when its push came; the tap opens the page and
  // leaves the count at 4.
  const local = { payload: { __local_notice: true, route: '/pages/mall/mall' } }
  await handlePushMessage(local, { openDirectly: true })
  expect([phone.seen.at(-1), currentMessageBadgeCount()]).toEqual(['tab /pages/mall/mall', 4])
})

test('nobody reads the pushes of a member who has logged out, but a tap opens its page', async () => {
  const push = { title: '订单', payload: { route: '/pages/mall/mall' } }
  await handlePushMessage(push)
  expect([banners, currentMessageBadgeCount()]).toEqual([0, 0])
  await handlePushMessage(push, { openDirectly: true })
  expect(phone.seen).toEqual(['tab /pages/mall/mall'])
})

test('the first banner takes nothing from the second', async () => {
  const notice = (title: string) => ({ title, content: '', payload: {} })
  showInAppNotice(notice('一'))
  await vi.advanceTimersByTimeAsync(2000)
  showInAppNotice(notice('二'))
  // Now 5500 ms after the first banner and 3500 after the second: a timer left over from the first
  // would have closed the second by now.
  await vi.advanceTimersByTimeAsync(3500)
  expect(texts()).toContain('二')
  // Brings the second to its full 5000 ms.
  await vi.advanceTimersByTimeAsync(1500)
  expect(banner).toBeUndefined()
})

test('polls tell of what has grown, once', async () => {
  await phone.login()
  const system = { count: 2, sort_time: 100 }
  // The first poll stays silent, although two notices wait: it has nothing to compare with.
  await poll({ system })
  expect(banners).toBe(0)

  // More waits than before, but the newest category is still `system`, 100 against 90. It has
  // neither title nor preview, so the standard words show, and without a button the height is 76.
  await poll({ system, interaction: { count: 3, sort_time: 90 } })
  expect([texts(), banner?.height]).toEqual(['K / 通知消息 / 你有新的通知消息。', 76])
  // Three polls without a banner: nothing has grown, then the count falls, then it grows while
  // banners aren't allowed.
  await poll({ system, interaction: { count: 3, sort_time: 90 } })
  await poll({ system: { count: 1, sort_time: 120 } })
  await poll({ system: { count: 4, sort_time: 130 } }, false)
  expect(banners).toBe(1)

  const url = '/pages/chat/chat?conversation_id=chat-1'
  const chat = { count: 1, sort_time: 200, title: '하늘', preview: '还在吗', url }
  // The chat is newest, and its own title, preview and address go into the banner.
  await poll({ system: { count: 4, sort_time: 130 }, chat })
  expect(texts()).toBe('K / 하늘 / 还在吗')
  banner?.onTap()
  expect(phone.seen.at(-1)).toBe(`open ${url}`)
})

test('a phone that can’t show the banner is told of the next notice all the same', async () => {
  await phone.login()
  const { overlay } = phone.platform.push
  // Stands for a platform that has an overlay but fails to open it.
  phone.platform.push.overlay = () => {
    throw new Error('no window')
  }
  await poll({})
  // The count grows, the banner fails, and the poll still resolves; a stuck polling flag would
  // silence the next one.
  await poll({ system: { count: 1 } })
  phone.platform.push.overlay = overlay
  await poll({ system: { count: 2 } })
  expect([banners, currentMessageBadgeCount()]).toEqual([1, 2])
})

test('an idle app asks three times a minute, and not at all while it is away', async () => {
  await phone.login()
  startNotices()
  await vi.waitFor(() => expect(summaryCalls()).toBe(1))
  for (const polls of [2, 3]) {
    // Just short of the next poll; the wait below covers the rest, so an interval much longer than
    // 20 seconds would fail here.
    await vi.advanceTimersByTimeAsync(19_000)
    await vi.waitFor(() => expect(summaryCalls()).toBe(polls), 5000)
  }
  await vi.advanceTimersByTimeAsync(10_000)
  expect(summaryCalls()).toBe(3)
  emitEvent('app-hide')
  // Five minutes would bring many polls if the timer still ran.
  await vi.advanceTimersByTimeAsync(300_000)
  expect(summaryCalls()).toBe(3)
  // Coming back asks soon, without waiting for a full interval.
  emitEvent('app-show')
  await vi.waitFor(() => expect(summaryCalls()).toBe(4))
})

test('a login binds the pushes of this phone anew, however fresh the last binding is', async () => {
  phone.platform.push.pushClientId = async () => ({ cid: 'cid-1' })
  const bound = () =>
    phone.service.calls.filter(({ action }) => action.endsWith('/syncPushCid')).length
  await phone.login()
  startNotices()
  // The binding follows the start with a delay, which this outlasts.
  await vi.advanceTimersByTimeAsync(1200)
  await vi.waitFor(() => expect(bound()).toBe(1))
  // The phone's id is the same, but the member is another, so the recent binding must not hold
  // back a new one.
  await phone.login('sora')
  emitEvent(phone.platform.account.loginEvent)
  await vi.advanceTimersByTimeAsync(1200)
  await vi.waitFor(() => expect(bound()).toBe(2))
})

// A login in another window sends no login event here; the change is noticed when the app shows
// again.
test.each([
  ['here', () => phone.platform.account.loginEvent],
  ['in another window', () => 'app-show'],
])('nothing of one member waits for the next who logs in %s', async (_where, event) => {
  await phone.login()
  startNotices()
  await vi.waitFor(() => expect(currentMessageBadgeCount()).toBe(5))
  await phone.login('sora')
  emitEvent(event())
  // Checked right after the event with nothing awaited: the count has to drop at once, not with
  // the next answer.
  expect(currentMessageBadgeCount()).toBe(0)
  expect(await refreshMessageSummary({ force: true })).toMatchObject({ count: 0 })
})
