/*
 * Checks how talks listed by the backend and by the chat module become rows, merge into one row
 * per talk, and are searched and named. Most tests build raw talks, pass them through
 * `toBackendChat` or `toModuleChat`, then through `mergeChats` or `findChats`, and compare only
 * the fields in question. Two-sided cases also swap the order or the times, because the result
 * must not depend on which list comes first.
 */
import { beforeEach, expect, test } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../../tests/support/platform'
import { findChats, mergeChats, toBackendChat, toModuleChat } from './chats'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

/**
 * In milliseconds. Divided by 1000 it is below 1e11, so `timeIn` takes it for seconds and
 * multiplies it back.
 */
const NOW = 1_800_000_000_000
/**
 * These two name the partner differently, 102 and "u-haneul", so their trade keys differ; the
 * shared id "c1" is what joins them.
 */
const backend = { conversation_id: 'c1', member_id: 102, items_commonid: 41001, title: '하늘' }
const own = { id: 'c1', friend_uid: 'u-haneul', source: { items_commonid: 41001 }, title: '하늘' }
const bicycle = { item: { title: '自行车', cover: '/data/upload/b.jpg' } }

// In the first case the newer line has no time text, and "昨天" must not stick to it; name and thing
// still come from the older side. In the second the empty note hands over the whole older line,
// time included: 90 seconds back is NOW - 90,000. In the third both sides counted the same lines,
// so 2 and 3 give 3, not 5.
test.each<[what: string, older: object, newer: object, row: object]>([
  [
    'the newer line without the older time text',
    { ...backend, ...bicycle, note: '你好', time: NOW / 1000 - 90_000, display_time: '昨天' },
    { ...own, title: '', note: '在吗', time: NOW },
    {
      name: '하늘',
      line: { text: '在吗', time: NOW, timeText: '' },
      item: { title: '自行车', cover: expect.stringMatching(/^http.*\/data\/upload\/b\.jpg$/) },
    },
  ],
  [
    'the older line with its time where the newer one is empty',
    { ...backend, note: '你好', time: NOW / 1000 - 90, display_time: '1分钟前' },
    { ...own, note: '', time: NOW },
    { line: { text: '你好', time: NOW - 90_000, timeText: '1分钟前' } },
  ],
  [
    'the larger of two counts of the same lines',
    { ...backend, unread_count: 2 },
    { ...own, unread_count: 3 },
    { unread: 3 },
  ],
])('one talk from two sides shows %s', (_what, older, newer, row) => {
  const sides = [toBackendChat(older), toModuleChat(newer as typeof own, {})]
  // The newer side is chosen by time, not by place, so both orders must give the same row.
  for (const rows of [sides, [...sides].reverse()]) {
    expect(mergeChats(rows)).toMatchObject([row])
  }
})

test('a trade is one talk by its partner and thing, and its lines add up', () => {
  const talk = (id: string, unread_count: number, items_commonid = 41001) =>
    toModuleChat({ ...own, id, unread_count, source: { items_commonid } }, {})
  // The ids differ, so the first two talks meet only in the key "trade_chat_u-haneul_41001". Both
  // were counted by the module, which makes their unread lines separate ones: 2 + 3 = 5. The third
  // is about another thing and stays apart.
  const rows = mergeChats([talk('c1', 2), talk('c2', 3), talk('c3', 1, 41002)])
  expect(rows.map(({ unread }) => unread)).toEqual([5, 1])
})

// Were 0 taken for an id, each pair would share a key and merge. The ids that follow a 0 in the
// order of names are used instead, and a talk without a partner gets no trade key at all.
test.each([
  [
    { conversation_id: 0, id: 'c1' },
    { conversation_id: '0', id: 'c2' },
  ],
  [
    { id: 'c1', member_id: 102, items_commonid: 0, items_id: 1001 },
    { id: 'c2', member_id: 102, items_commonid: 0, items_id: 1007 },
  ],
  [
    { id: 'c1', member_id: 0, items_id: 1001 },
    { id: 'c2', member_id: 0, items_id: 1001 },
  ],
])('%j and %j are two talks: 0 is nobody and nothing', (...talks) => {
  // The "0" is passed over, so the time comes from `sort_time`, turned from seconds into NOW.
  const times = { time: '0', sort_time: NOW / 1000, display_time: 0 }
  const rows = mergeChats(talks.map((talk) => toBackendChat({ ...talk, ...times })))
  expect(rows).toMatchObject([
    { id: 'c1', line: { time: NOW, timeText: '' } },
    { id: 'c2', line: { time: NOW, timeText: '' } },
  ])
})

test('a word is found in names, lines and things, and thirty talks are enough', () => {
  const rows = Array.from({ length: 40 }, (_, index) =>
    toBackendChat({
      id: `c${index}`,
      title: `邻居${index}`,
      time: index + 1,
      ...(index === 7 && bicycle),
    }),
  )
  expect(findChats(rows, '')).toHaveLength(30)
  expect(findChats(rows, '')[0]?.id).toBe('c39')
  // Talk 7 isn't among the thirty newest, which are 10 to 39. It is found because the filter runs
  // before the cut.
  expect(findChats(rows, ' 自行车 ').map(({ id }) => id)).toEqual(['c7'])
  expect(findChats(rows, '邻居12').map(({ id }) => id)).toEqual(['c12'])
})

test('names are shown by the rules: runners in the language, numbers never whole', () => {
  const nameOf = (title: string) => findChats([toBackendChat({ id: 1, title })], '')[0]?.name
  expect(['平台代卖', '13800001234', ''].map(nameOf)).toEqual(['代卖服务', '138*****234', '会员'])
  phone.setLocale('ko')
  expect(nameOf('平台代卖')).toBe('픽업대행사')
})

const number = { title: '13900005678', member_name: '13900005678' }

// A masked name gives way to any unmasked one, whichever side knows it. Between two unmasked names
// the nickname chosen at the account service beats the talk's title, as with "旧名字". Only when both
// sides have nothing but the number does its masked form show.
test.each<[backend: object, own: object, nickname: string, name: string]>([
  [number, { ...number, user_info: { nickname: '하늘' } }, '', '하늘'],
  [number, { ...number, user_info: { nickname: '13900005678' } }, '하늘', '하늘'],
  [{ ...number, title: '하늘' }, number, '', '하늘'],
  [number, { title: '하늘' }, '', '하늘'],
  [{ title: '旧名字' }, { title: '旧名字', user_info: { nickname: '旧名字' } }, '하늘', '하늘'],
  [{ title: 'wx_8a7f3c', member_name: 'wx_8a7f3c' }, { title: 'wx_8a7f3c' }, '', 'wx***3c'],
  [number, number, '', '139*****678'],
])('of %j, %j and "%s" the name shows: %s', (told, known, nickname, name) => {
  const talk = toModuleChat({ ...own, ...known, time: NOW }, { 'u-haneul': { nickname } })
  // One millisecond earlier and later, so that each side is the newer one once.
  for (const time of [NOW - 1, NOW + 1]) {
    const rows = mergeChats([toBackendChat({ ...backend, ...told, time }), talk])
    expect(findChats(rows, '')).toMatchObject([{ name }])
  }
})

// Pictures are tried in order: the talk's own, the account service's, the one in `user_info`, the
// seller's, the last line's. The last two count only if they belong to the partner, so "u-me" as
// seller or sender leaves the picture empty.
test.each<[talk: object, avatar: string]>([
  [{ avatar_file: { value: { url: '/a.jpg' } }, user_info: { avatar_file: '/b.jpg' } }, '/a.jpg'],
  [{ source: { item: { title: 'x', seller_avatar: '/s.jpg' } } }, '/s.jpg'],
  [{ source: { item: { title: 'x', seller_avatar: '/s.jpg', seller_uni_uid: 'u-me' } } }, ''],
  [{ _last_visible_msg: { value: { from_uid: 'u-me', avatar_file: '/me.jpg' } } }, ''],
  [{ _last_visible_msg: { from_uid: 'u-haneul', avatar_file: '/h.jpg' } }, '/h.jpg'],
])('the picture of %j is "%s"', (talk, avatar) => {
  // The row keeps the reference as it was sent, without a host.
  expect(toModuleChat({ id: 'c1', friend_uid: 'u-haneul', ...talk }, {}).avatar).toBe(avatar)
})
