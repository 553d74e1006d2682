/*
 * Runs the public list on a test page with the restaurant calls behind it: searching, coming back
 * and failing. The unfiltered list has 12 rows in two pages, 10 and 2, and the expected numbers
 * rest on that.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../tests/support/platform'
import { fetchPensionListings } from '~/data/restaurants/calls'
import { useListings } from './useListings'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

const open = (eachShow = false) =>
  openTestPage(() =>
    useListings({
      load: (page, { keyword }) => fetchPensionListings({ page, keyword }),
      keyOf: ({ itemsId }) => itemsId,
      eachShow,
    }),
  )

test('a word is searched for when it is sent, and its pages keep to it', async () => {
  const { state } = open()
  await vi.waitFor(() => expect(state.items).toHaveLength(10))
  // Typed but not sent: the next page still belongs to the list without a word, hence 10 + 2 rows.
  state.type('火锅')
  await state.loadMore()
  expect(state.items).toHaveLength(12)
  await state.search(' 火锅 ')
  expect(state.items.map(({ title }) => title)).toEqual(['河南街老火锅'])
})

// Two calls read both pages; with `eachShow` the return asks for both again, which makes four.
test.each([
  [false, 2],
  [true, 4],
])('asked anew at each show, as far as it was read: %s', async (eachShow, asked) => {
  const { state, cover } = open(eachShow)
  await vi.waitFor(() => expect(state.items).toHaveLength(10))
  await state.loadMore()
  cover()
  cover(false)
  await vi.waitFor(() => expect(phone.service.calls).toHaveLength(asked))
  // The calls are counted when they are sent; this lets their answers reach the list.
  await new Promise(setImmediate)
  expect(state.items).toHaveLength(12)
})

test('a failure keeps the cards and is said', async () => {
  const { state } = open()
  await vi.waitFor(() => expect(state.items).toHaveLength(10))
  phone.service.next({ action: 'pension/listings', error: '今天人太多' })
  await state.refresh()
  expect(state.items).toHaveLength(10)
  expect(phone.seen).toEqual(['toast 今天人太多'])
})
