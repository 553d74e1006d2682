/*
 * Pins down how a stored or configured address becomes the base of a call, and how names and query
 * fields are put behind it.
 */
import { beforeEach, expect, test } from 'vitest'
import { createTestPlatform } from '../../../tests/support/platform'
import { writeStored } from '~/platform/store'
import { apiBaseList, buildV1Url, normalizeApiBase } from './address'

beforeEach(() => void createTestPlatform())

const ownBase = 'http://kelmo.test/v1'

// An address on the service's own domain loses its port and path. `notkelmo.example` merely ends
// in the same letters, without a dot before them, and keeps its host.
test.each([
  ['https://other.example/api/v1/', 'https://other.example/v1'],
  ['https://other.example/shop/index.php', 'https://other.example/shop/v1'],
  ['https://other.example/V1', 'https://other.example/V1'],
  ['https://other.example/v1/?debug=1', 'https://other.example/v1'],
  ['HTTP://WWW.kelmo.example:8080/old/path', 'http://api.kelmo.example/v1'],
  ['https://notkelmo.example', 'https://notkelmo.example/v1'],
  ['///', ownBase],
])('the base %s means %s', (address, base) => {
  expect(normalizeApiBase(address)).toBe(base)
})

test('an override comes first, and the configured base stands behind it', () => {
  // Without an override both entries are the same address, and the set keeps one.
  expect(apiBaseList()).toEqual([ownBase])
  writeStored('V1_API_BASE', 'https://other.example')
  expect(apiBaseList()).toEqual(['https://other.example/v1', ownBase])
})

test('a name keeps its inner slashes, and one of which nothing is left is "index"', () => {
  // The page 0 is a value and stays, while empty text and null are left out.
  const url = buildV1Url(ownBase, ' shop / goods 1 /', '/', {
    page: 0,
    q: 'a&b',
    none: '',
    no: null,
  })
  expect(url).toBe(`${ownBase}/shop/goods%201/index?page=0&q=a%26b`)
})
