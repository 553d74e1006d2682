import { beforeEach, expect, test } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../tests/support/platform'
import { t, translateText } from './translate'

let phone: TestPlatform

beforeEach(() => {
  phone = createTestPlatform()
})

test.each([
  ['pages.title.mall', undefined, '商城', '쇼핑'],
  ['..pages.title..mall.', undefined, '商城', '쇼핑'],
  ['homeUI.time.minutesAgo', { count: 5 }, '5分钟前', '5분 전'],
  ['homeUI.time.minutesAgo', { other: 5 }, '{count}分钟前', '{count}분 전'],
  ['im.msg.copied', undefined, 'im.msg.copied', '복사되었습니다'],
  ['pages.title', undefined, 'pages.title', 'pages.title'],
  ['no {way}', { way: 'text' }, 'no text', 'no text'],
])('%s reads %3$j in Chinese and %4$j in Korean', (key, params, zh, ko) => {
  expect([translateText(key, params, 'zh'), translateText(key, params, 'KO-kr')]).toEqual([zh, ko])
  phone.setLocale('ko')
  expect([translateText(key, params), t(key, params)]).toEqual([ko, ko])
})

test('on a screen a text that is empty on purpose stays empty', () => {
  const key = 'messageCenter.categories.mall.tag'
  expect([translateText(key), t(key)]).toEqual([key, ''])
})

test('a key that no catalog has fails the type check', () => {
  // @ts-expect-error mistyped
  expect(t('common.faild')).toBe('common.faild')
})
