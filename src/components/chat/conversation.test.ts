/*
 * Pins down how a talk turns into the parts of a list row: price, red note, name, time text and
 * picture. Each test starts with a fresh test platform, and some replace one of its `chat` methods
 * with their own answer. The last test drives `useFileUrls` through an effect to show that late
 * answers land under the right file.
 */
import { ref, watchEffect } from 'vue'
import { beforeEach, expect, test } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../../tests/support/platform'
import {
  conversationAvatar,
  conversationName,
  conversationRedNote,
  conversationTime,
  conversationTrade,
} from './conversation'
import { useFileUrls } from './useFileUrls'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

// 25000 takes the 万 form, which drops the ¥. An unreadable price leaves an empty text, while a
// source with neither title nor cover is no trade at all, hence undefined.
test.each<[source: unknown, price: string | undefined]>([
  [JSON.stringify({ trade_item: { title: '车', cover: ['/c.jpg'], price: '1,200' } }), '¥1,200'],
  [{ goods: { goods_name: '车', goods_price: 25000 } }, '2.5万'],
  [{ type: 'personal_trade_item', title: '车', price: 'x' }, ''],
  [{ item: { price: 5 } }, undefined],
])('the thing of %j costs %s', (source, price) => {
  expect(conversationTrade({ id: '1', source })?.price).toBe(price)
})

// The rows walk down the ranking: a draft beats a mention, a mention beats a notice, and an empty
// mention list counts as none.
test.each<[talk: object, note: string]>([
  [{ hasDraft: true, remind_msg_ids: [1] }, '[草稿]'],
  [{ remind_msg_ids: [1], unread_group_notice_id: 3 }, '[有人@我]'],
  [{ unread_group_notice_id: 3 }, '[群公告]'],
  [{ remind_msg_ids: [] }, ''],
  [{}, ''],
])('%j begins with "%s"', (talk, note) => {
  expect(conversationRedNote({ id: '1', ...talk })).toBe(note)
})

test('names follow the rules, and long time texts keep their day', () => {
  expect(conversationName({ id: '1', title: '13800001234' })).toBe('138*****234')
  expect(conversationName({ id: '1', title: 'a', user_info: { nickname: '하늘' } })).toBe('하늘')
  const shown = (text: string) => {
    phone.platform.chat.friendlyTime = () => text
    // `time` must not be 0 here, or the platform's text would not be asked for.
    return conversationTime({ id: '1', time: 1 })
  }
  expect(['2026/12/30 周三 15:20', '昨天 15:20'].map(shown)).toEqual(['2026/12/30', '昨天 15:20'])
})

test('the seller lends a picture only as the partner', () => {
  const source = { item: { title: '车', seller_uni_uid: 'u-1', seller_avatar: '/s.jpg' } }
  const avatars = ['u-1', 'u-2'].map((friend_uid) =>
    conversationAvatar({ id: '1', friend_uid, source }),
  )
  expect(avatars).toEqual(['/s.jpg', ''])
})

test('a picture that comes late stays with its own talk, and is asked for once', async () => {
  const answers = new Map<string, (url: string) => void>()
  let asked = 0
  phone.platform.chat.fileUrl = (file) => {
    asked += 1
    // Left open on purpose, so that the test can answer the files in the wrong order.
    return new Promise((resolve) => answers.set(file, resolve))
  }
  const urlOf = useFileUrls()
  const file = ref('old')
  let shown = ''
  const stop = watchEffect(() => (shown = urlOf(file.value)), { flush: 'sync' })
  file.value = 'new'
  answers.get('new')?.('/new.jpg')
  await expect.poll(() => shown).toBe('/new.jpg')
  // The answer for the first file comes while the second one shows, and must not replace it.
  answers.get('old')?.('/old.jpg')
  await expect.poll(() => urlOf('old')).toBe('/old.jpg')
  expect([shown, asked, urlOf('/direct.jpg')]).toEqual(['/new.jpg', 2, '/direct.jpg'])
  stop()
})
