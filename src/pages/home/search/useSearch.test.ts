/*
 * Judges the search page by what it leaves behind: the recent keywords, the pending word and the
 * toasts. Every open() makes a new page on the same test platform, so a later one reads what an
 * earlier one stored.
 */
import { beforeEach, expect, it } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../../tests/support/platform'
import { useSearch } from './useSearch'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

const open = (query = {}) => openTestPage(useSearch, query).state

it('keeps ten keywords, the latest first and none twice', async () => {
  // The list starts full. 'c' only moves to the front, while 'C' counts as a word of its own and
  // pushes out 'j'.
  phone.platform.store.set('HOME_RECENT_SEARCH', [...'abcdefghij'])
  await open().submitKeyword(' c ')
  expect(open().recent.value.join('')).toBe('cabdefghij')
  await open().submitKeyword('C')
  expect(open().recent.value.join('')).toBe('Ccabdefghi')
  expect(phone.stored.get('HOME_DETAIL_PENDING_SEARCH_KEYWORD')).toBe('C')
})

it('asks for a word before it searches', async () => {
  await open().submitKeyword('  ')
  expect(phone.seen).toEqual(['toast 请输入搜索关键词'])
  expect(phone.stored.keys()).toEqual([])
})

// '100%' is no valid percent encoding, so it has to come through as it stands.
it.each([
  ['%E6%B2%99%E5%8F%91', '沙发'],
  ['100%', '100%'],
])('shows the keyword %s of its address as %s', (keyword, shown) => {
  expect(open({ keyword }).keyword.value).toBe(shown)
})

it('searches only once, however often it is tapped', async () => {
  const { page, state } = openTestPage(useSearch)
  await state.submitKeyword('沙发')
  page.run('unload')
  // A closed page must neither leave again nor overwrite the word of the first search.
  await state.submitKeyword('台灯')
  expect(phone.seen).toHaveLength(1)
  expect(phone.stored.get('HOME_DETAIL_PENDING_SEARCH_KEYWORD')).toBe('沙发')
})
