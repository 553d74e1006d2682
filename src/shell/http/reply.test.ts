/*
 * Checks that readReply strips direction marks from JSON, written raw or as escapes, but keeps
 * Arabic letters and hands back text that isn't JSON.
 */
import { expect, it } from 'vitest'
import { readReply } from './reply'

it.each([
  ['{"title":"\u202e价格 100","tags":["a\u2066b"]}', { title: '价格 100', tags: ['ab'] }],
  [String.raw`{"title":"\u202E价格\u2069","price":1}`, { title: '价格', price: 1 }],
  ['{"title":"عربي"}', { title: 'عربي' }],
  ['<p>no json</p>', '<p>no json</p>'],
])('reads %s without marks that turn the text around it', (text, value) => {
  expect(readReply(text)).toEqual(value)
})
