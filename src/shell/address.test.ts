/*
 * Checks both readers of addresses: one cuts a text into route and raw query, the other finds the
 * page in the parts of a browser location. The second undoes foreign encoding and cuts off
 * trailing text, then asks the first whether a route is left; without one it falls back to the
 * entry page.
 */
import { expect, it } from 'vitest'
import { addressOf, readAddress } from './address'

it.each([
  ['/pages/a/b?id=7&title=%E9%97%B2', 'pages/a/b', { id: '7', title: '%E9%97%B2' }],
  // An address inside a value: decoding here would let its "&" end the value.
  ['/pages/w?url=%2Fx%3Fa%3D1%26b%3D2&c=1', 'pages/w', { url: '%2Fx%3Fa%3D1%26b%3D2', c: '1' }],
  ['pages/a?off=100%&key=a+b==&empty=&&=x', 'pages/a', { off: '100%', key: 'a+b==', empty: '' }],
  [' /pages/a/ ', 'pages/a', {}],
])('reads %s without decoding it', (text, route, query) => {
  // `url` is left out of the comparison; it would only add the leading slash.
  expect(readAddress(text)).toMatchObject({ route, query })
})

// Each row is pathname, search, hash and the expected address. A hash that names a page wins over
// path and search, so "?invite=7" is dropped there. "%2523%252Fpages…" is decoded twice, to
// "%23%2Fpages…" and then "#/pages/a?id=7", and decoding stops once nothing before the "?" is
// encoded.
it.each([
  ['/', '?invite=7', '', '/pages/home/index'],
  ['/index.html', '', '', '/pages/home/index'],
  ['/', '', '#/', '/pages/home/index'],
  ['/', '?invite=7', '#/pages/a?id=%', '/pages/a?id=%'],
  ['/pages/a', '?id=1', '', '/pages/a?id=1'],
  ['/%E0%A4%A', '', '', '/%E0%A4%A'],
  // What was written right behind the link
  ['/', '', '#/pages/a?id=5001%EF%BC%8C%E5%BE%88%E5%A5%BD', '/pages/a?id=5001'],
  ['/', '', '#/pages/a?cafeId=5001이에요.&tab=2', '/pages/a?cafeId=5001&tab=2'],
  ['/pages/a', '?items_id=5001).%20', '', '/pages/a?items_id=5001'],
  // What belongs to it
  [
    '/',
    '',
    '#/pages/a?id=3f2a-9b&talkId=7%3A8&user_id=u-7이&title=24%E5%AF%B8',
    '/pages/a?id=3f2a-9b&talkId=7%3A8&user_id=u-7이&title=24%E5%AF%B8',
  ],
  // What was encoded on the way
  ['/%23/pages/a', '?title=R%26D&id=7', '', '/pages/a?title=R%26D&id=7'],
  ['/', '', '#%2Fpages%2Fa%3Ftitle%3DR%2526D%26id%3D7', '/pages/a?title=R%26D&id=7'],
  ['/%2523%252Fpages%252Fa%253Fid%253D7', '', '', '/pages/a?id=7'],
  ['/', '', '#/pages/a?id=7&amp;tab=2%26cafeId=3', '/pages/a?id=7&tab=2&cafeId=3'],
  ['/', '', '#/pages/w?url=/x?a=1%26b=2&c=1', '/pages/w?url=/x?a=1%26b=2&c=1'],
])('finds the page of %s%s%s', (pathname, search, hash, url) => {
  expect(addressOf({ pathname, search, hash }, '/')).toBe(url)
})
