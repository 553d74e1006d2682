/*
 * Checks how elements are found and words in angle brackets kept, and that long texts full of
 * unfinished markup are read in reasonable time.
 */
import { expect, test } from 'vitest'
import { createTestPlatform } from '../../tests/support/platform'
import { localizeErrorMessage } from '~/texts/errors'
import { parseDocumentResponse } from './documents'
import { contentOf, escapeWords, hasTags } from './markup'
import { uploadStatusMessage } from './v1/uploadFile'

test('an element is found once it has an end', () => {
  const page = '<TITLE lang="ko">개인정보</title >'
  // Capitals, attributes and a blank before the last ">" don't matter, but a missing end does.
  expect([contentOf(page, 'title'), contentOf('<title>a', 'title')]).toEqual([
    '개인정보',
    undefined,
  ])
  expect(['<p>a</p>', 'a < 5 and b > 3'].map(hasTags)).toEqual([true, false])
})

test('what only looks like an element is kept for the reader', () => {
  // The "<" in the quoted title stays because no letter follows it. "<M" has neither a ">" of its
  // own nor a quoted attribute, so it is text.
  const html = '<p title="1 < 2"><LG 그램> <b>새것</b> S<M</p>'
  expect(escapeWords(html)).toBe(html.replace('<LG', '&lt;LG').replace('<M', '&lt;M'))
})

test.each(['<a ', '<a ="', '<title>', '<script>', '<h1', '</html ', '删除', '设置', 'token'])(
  'a large text of "%s" doesn\'t hold the screen',
  (piece) => {
    createTestPlatform()
    // About 300,000 characters of starts without an end: a search that ran from each one to the
    // end of the text would show here.
    const text = piece.repeat(300_000 / piece.length)
    const start = performance.now()
    parseDocumentResponse(text, '')
    uploadStatusMessage(500, text, 'image')
    localizeErrorMessage(text)
    // Linear work takes some milliseconds, work that grows with the square of the length a minute.
    expect(performance.now() - start).toBeLessThan(5000)
  },
)
