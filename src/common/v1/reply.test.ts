/*
 * Checks how a raw reply turns into data or into one kind of failure, and which failures ask for a
 * login. `outcome` returns the data or the error thrown, so that a test can compare either in the
 * same way.
 */
import { beforeEach, expect, test } from 'vitest'
import { createTestPlatform } from '../../../tests/support/platform'
import { isAuthError } from './errors'
import { parseV1Response } from './reply'

// `isAuthError` looks up the platform's error prefix when no other sign matches, so a platform has
// to be there.
beforeEach(() => void createTestPlatform())

function outcome(data: unknown, statusCode = 200): unknown {
  try {
    return parseV1Response({ statusCode, data }).data
  } catch (error) {
    return error
  }
}

test('an answer counts by its code, whatever its HTTP status and the text around it', () => {
  // A code of 0 settles it: `login` is looked at only after any other code.
  expect(outcome({ code: 0, login: -1, data: 1 }, 500)).toBe(1)
  expect(outcome('<b>Warning</b> {"code":"0","data":2}\n')).toBe(2)
})

// `5` is valid JSON but no object. The code `ok` becomes NaN, which is not 0, and so counts as a
// refusal.
test.each([
  [
    'a page instead of an answer',
    '<html>',
    { isParseError: true, message: '服务暂时没有回应，请稍后再试' },
  ],
  ['blanks', '  ', { isParseError: true }],
  ['a bare number', '5', { isParseError: true }],
  ['no code', { data: {} }, { isApiError: true, message: '操作失败，请稍后重试' }],
  ['a word as code', { code: 'ok', data: { error: '库存不足' } }, { message: '库存不足' }],
  ['a lost login', { code: 1, login: '-1' }, { isAuthRequired: true, message: '登录后可购买商品' }],
  ['an expired key', { code: 1, data: { error: '토큰이 없습니다' } }, { isAuthRequired: true }],
])('%s is a failure of its own kind', (_, body, expected) => {
  expect(outcome(body)).toMatchObject(expected)
})

test.each([
  [{ message: 'Invalid TOKEN' }, true],
  [{ isQmAuthSyncError: true }, true],
  [{ payload: { login: -1 } }, true],
  [{ errMsg: 'request:fail timeout' }, false],
  [undefined, false],
])('%o asks for a login: %s', (failure, expected) => {
  expect(isAuthError(failure)).toBe(expected)
})
