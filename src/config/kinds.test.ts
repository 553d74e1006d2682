/*
 * Checks that findKind ignores case, outer spaces, hyphens and underscores, and that the addresses
 * in the kinds table lead to known pages.
 */
import { expect, test } from 'vitest'
import { findKind, kinds } from './kinds'
import { findPage } from './pages'

test.each([
  ['usedCar', 'car'],
  ['used_car', 'car'],
  [' Real-Estate ', 'flat'],
  ['job', 'lesson'],
  ['normal', undefined],
  ['', undefined],
  [undefined, undefined],
])('%j is the kind %s', (name, kind) => {
  expect(findKind(name)).toBe(kind)
})

test('each kind has pages that can be opened', () => {
  const pages = Object.values(kinds).flatMap(({ page, form }) => [page, form])
  // Routes in the page table have no leading slash.
  expect(pages.filter((page) => !findPage(page.slice(1)))).toEqual([])
})
