/*
 * Checks which text `localizeErrorMessage` picks for a raw failure message: that of a rule, the
 * message itself or a fallback, in both languages.
 */
import { beforeEach, expect, test } from 'vitest'
import { createTestPlatform } from '../../tests/support/platform'
import { localizeErrorMessage } from './errors'

// `void` drops the platform, so the hook returns nothing; Vitest would call a returned function as
// cleanup.
beforeEach(() => void createTestPlatform())

const expired = ['登录状态已失效，请重新登录', '로그인 상태가 만료되었습니다. 다시 로그인해 주세요']
const syncFailed = [
  '账号会话同步失败，请重新登录',
  '계정 세션 동기화에 실패했습니다. 다시 로그인해 주세요',
]

// Rows give message, Chinese, Korean. '저장 실패: syncSession' fits two rules and takes the earlier
// one. 'token\nexpired' fits none, because the dot in `token.*expired` stops at a line break, and
// the capital QUILMAR row misses a rule that heeds case.
test.each([
  ['  ', '失败', '실패'],
  ['The Token has expired', ...expired],
  ['token\nexpired', 'token\nexpired', 'token\nexpired'],
  ['ACCOUNT uid required', ...syncFailed],
  ['저장 실패: syncSession', ...syncFailed],
  [
    'quilmar key required',
    '登录凭证生成失败，请重新登录后再试',
    '로그인 인증키 발급에 실패했습니다. 다시 로그인 후 시도해 주세요',
  ],
  ['QUILMAR KEY REQUIRED', 'QUILMAR KEY REQUIRED', 'QUILMAR KEY REQUIRED'],
  ['设置头像失败', '设置失败，请稍后重试', '설정 실패. 잠시 후 다시 시도해 주세요'],
  ['Network request failed', '操作失败，请稍后重试', 'Network request failed'],
  ['재고가 부족합니다', '失败', '재고가 부족합니다'],
])('%j reads %j in Chinese and %j in Korean', (message, zh, ko) => {
  expect(localizeErrorMessage(message, undefined, 'zh-Hans')).toBe(zh)
  expect(localizeErrorMessage(message, undefined, 'ko')).toBe(ko)
})

test('a caller’s own fallback takes the place of the general one', () => {
  // Hangul can't be shown to a Chinese reader, so the given key's text replaces it.
  expect(localizeErrorMessage('결제 대기', 'mall.orders.stateFallback')).toBe('订单已提交')
  // With a fallback of its own, the call skips the general sentence for 'fail' and, finding no
  // Hangul, returns the message.
  expect(localizeErrorMessage('payment failed', 'mall.orders.stateFallback')).toBe('payment failed')
  expect(localizeErrorMessage('카드', '')).toBe('')
})
