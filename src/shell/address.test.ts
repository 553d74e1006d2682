import { expect, it } from 'vitest'
import { addressOf, readAddress } from './address'

it.each([
  ['/pages/a/b?id=7&title=%E9%97%B2', 'pages/a/b', { id: '7', title: '%E9%97%B2' }],
  // An address inside a value: decoding here would let its "&" end the value.
  ['/pages/w?url=%2Fx%3Fa%3D1%26b%3D2&c=1', 'pages/w', { url: '%2Fx%3Fa%3D1%26b%3D2', c: '1' }],
  ['pages/a?off=100%&key=a+b==&empty=&&=x', 'pages/a', { off: '100%', key: 'a+b==', empty: '' }],
  [' /pages/a/ ', 'pages/a', {}],
])('reads %s without decoding it', (text, route, query) => {
  expect(readAddress(text)).toMatchObject({ route, query })
})

it.each([
  ['/', '?invite=7', '', '/pages/home/index'],
  ['/index.html', '', '', '/pages/home/index'],
  ['/', '?invite=7', '#/pages/a?id=%', '/pages/a?id=%'],
  ['/pages/a', '?id=1', '', '/pages/a?id=1'],
  ['/%E0%A4%A', '', '', '/%E0%A4%A'],
])('finds the page of %s%s%s', (pathname, search, hash, url) => {
  expect(addressOf({ pathname, search, hash }, '/')).toBe(url)
})
