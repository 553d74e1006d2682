/*
 * Pins down how support texts and rows from the backend are cleaned. The text cases are pure input
 * and output, while the row cases run on a test platform made afresh for each test, because the
 * chosen half of a bilingual name depends on the locale set there. Sparse and null rows are
 * covered too.
 */
import { beforeEach, expect, it } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../tests/support/platform'
import { mapServerBlockRecord, mapSupportConsult } from './support'
import { supportHtml, supportPlainText } from './html'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

it.each([
  ['<p>您好</p><p>已处理</p>', '您好\n已处理'],
  ['您好\\r\\n已处理', '您好\n已处理'],
  ['您好\n\n \n  已处理', '您好\n已处理'],
  ['&lt;b&gt;Hi&lt;/b&gt;<style>b{}</style> &amp; bye', 'Hi & bye'],
  [null, ''],
])('reads %o as plain text', (value, text) => {
  expect(supportPlainText(value)).toBe(text)
})

it.each([
  ['您好\n\n3 < 5\n"再见"', '<p>您好</p><p>3 &lt; 5<br/>&quot;再见&quot;</p>'],
  ['<div>您好</div><script>alert(1)</script>', '<div>您好</div>'],
  [' ', ''],
])('gives %o to the rich-text view', (value, html) => {
  expect(supportHtml(value)).toBe(html)
})

it('reads a question, full and sparse', () => {
  // With 'ko' the half after the bar is expected; the comma inside it must not split the name.
  phone.setLocale('ko')
  const row = {
    mc_id: '7',
    mct_name: '账号, 登录|계정, 로그인',
    mc_reply: '<p>已处理</p>',
    is_reply: 0,
  }
  expect(mapSupportConsult(row)).toMatchObject({
    id: 7,
    typeName: '계정, 로그인',
    reply: '已处理',
    replied: true,
  })
  // A reply of one space is trimmed to nothing, so it does not count as an answer.
  expect(mapSupportConsult({ mc_reply: ' ', is_reply: 0 })).toMatchObject({ id: 0, replied: false })
})

it('counts the time of a block in milliseconds', () => {
  expect(mapServerBlockRecord({ created_at: '1700000000' }).createdAt).toBe(1700000000000)
  expect(mapServerBlockRecord(null)).toMatchObject({ createdAt: 0, authorName: '', blockState: 0 })
})
