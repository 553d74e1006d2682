/*
 * Checks how keys become texts: path lookup, filling of placeholders, the fallback from a missing
 * text to the key, and the difference between `t` and `translateText`. The last test searches the
 * configuration tables for keys that have no text.
 */
import { beforeEach, expect, test } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../tests/support/platform'
import { tabBar } from '~/config/app'
import { kinds } from '~/config/kinds'
import { pageTable } from '~/config/pages'
import { communityPublishMenu, homePublishMenu } from '~/config/publish'
import { t, translateText } from './translate'

/**
 * Made anew before each test, so a language set in one test doesn't reach the next.
 */
let phone: TestPlatform

beforeEach(() => {
  phone = createTestPlatform()
})

// Empty path parts are dropped, so stray dots do no harm. A placeholder without a parameter stays
// visible, a group counts as missing, and a missing key is itself filled: 'no {way}' becomes 'no
// text'.
test.each([
  ['pages.title.mall', undefined, '商城', '쇼핑'],
  ['..pages.title..mall.', undefined, '商城', '쇼핑'],
  ['homeUI.time.minutesAgo', { count: 5 }, '5分钟前', '5분 전'],
  ['homeUI.time.minutesAgo', { other: 5 }, '{count}分钟前', '{count}분 전'],
  ['im.msg.copied', undefined, 'im.msg.copied', '복사되었습니다'],
  ['pages.title', undefined, 'pages.title', 'pages.title'],
  ['no {way}', { way: 'text' }, 'no text', 'no text'],
])('%s reads %3$j in Chinese and %4$j in Korean', (key, params, zh, ko) => {
  // 'zh' and 'KO-kr' show that a locale is normalized before use: what starts with 'ko' in any
  // case is Korean, the rest Chinese.
  expect([translateText(key, params, 'zh'), translateText(key, params, 'KO-kr')]).toEqual([zh, ko])
  phone.setLocale('ko')
  // Without a locale both functions follow the language now set on the phone.
  expect([translateText(key, params), t(key, params)]).toEqual([ko, ko])
})

test('on a screen a text that is empty on purpose stays empty', () => {
  const key = 'messageCenter.categories.mall.tag'
  // `translateText` treats an empty text as missing and returns the key, while `t` looks at the
  // node first and keeps it empty.
  expect([translateText(key), t(key)]).toEqual([key, ''])
})

// The directive inside makes the type check fail if the mistyped key were ever accepted; at run
// time the key simply comes back.
test('a key that no catalog has fails the type check', () => {
  // @ts-expect-error mistyped
  expect(t('common.faild')).toBe('common.faild')
})

test('every key of the tables below the texts has one', () => {
  const tables = JSON.stringify([pageTable, tabBar, kinds, homePublishMenu, communityPublishMenu])
  // Finds keys in two forms, `%some.key%` within a string and the value of a field whose name ends
  // in `Key`; each match fills just one of the two groups.
  const keys = [...tables.matchAll(/%([\w.]+)%|Key":"([\w.]+)"/g)].map(
    (found) => found[1] ?? found[2]!,
  )
  // Guards the next line, which would also pass if the pattern found no keys at all.
  expect(keys).toContain('mall.pages.checkout')
  // A key that comes back unchanged has no text.
  expect(keys.filter((key) => translateText(key) === key)).toEqual([])
})
