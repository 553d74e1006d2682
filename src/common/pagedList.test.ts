/*
 * Pins down how `usePagedList` pages, refreshes, renews and edits a list while answers come late,
 * repeat rows, fail or shift under it. The earlier tests hold each answer back through `openList`
 * and settle it by hand, which fixes the order of events. The later ones page through an array
 * that changes between calls, as a backend's rows do, and then compare the list with that array.
 * An answer has to be settled before its call is awaited, or the test hangs.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { createTestPlatform, openTestPage } from '../../tests/support/platform'
import { usePagedList } from './pagedList'

beforeEach(() => void createTestPlatform())

/**
 * The one row that the filter in `openList` hides. The tests share it, so whoever sets it puts it
 * back to 0, a row that no list from `openList` contains.
 */
let blocked = 0

interface Answer {
  list: number[]
  hasmore?: boolean
}

/** `typed` stands in the search box. */
function openList(box = { typed: '' }) {
  const asked: (number | string)[] = []
  // One entry for each call, in the order of asking, so that a test can settle an older call by
  // its index after a newer one.
  const answers: { resolve(answer: Answer): void; reject(failure: unknown): void }[] = []
  const { state: list } = openTestPage(() =>
    usePagedList<number, string>({
      query: () => box.typed,
      load: (page, word) => {
        asked.push(word ? `${word} ${page}` : page)
        return new Promise((resolve, reject) => answers.push({ resolve, reject }))
      },
      keyOf: (item) => item,
      filter: (items) => items.filter((item) => item !== blocked),
    }),
  )
  /** Lets the newest call answer. */
  const answer = (value: Answer) => answers.at(-1)?.resolve(value)
  const fail = () => answers.at(-1)?.reject(new Error('offline'))
  const shown = () => [list.items.value, list.state.value]
  return { list, asked, answers, answer, fail, shown }
}

async function openLoadedList() {
  const opened = openList()
  const first = opened.list.loadMore()
  opened.answer({ list: [5, 4], hasmore: true })
  await first
  return opened
}

test('pages follow each other without repeating items, one at a time, up to the last', async () => {
  const { list, asked, answer, shown } = await openLoadedList()
  const second = list.loadMore()
  // Resolves at once without asking, as page 2 is still under way; the call after 'done' asks for
  // nothing either.
  await list.loadMore()
  answer({ list: [4, 3], hasmore: false })
  await second
  await list.loadMore()
  expect(asked).toEqual([1, 2])
  expect(shown()).toEqual([[5, 4, 3], 'done'])
})

test.each([
  ['what shows', [5, 4], [5, 4]],
  ['what is hidden', [9], []],
])('a backend that only repeats %s comes to an end, whatever it says', async (_, page, items) => {
  const { list, answer, shown } = openList()
  blocked = 9
  // The first answer is new, the next two repeat it. The second repeat ends the list although
  // `hasmore` is still true, and hidden rows count as known just like shown ones.
  for (const state of ['idle', 'idle', 'done']) {
    const more = list.loadMore()
    answer({ list: page, hasmore: true })
    await more
    expect(shown()).toEqual([items, state])
  }
  blocked = 0
})

// Page 1 brings nine rows and page 2 the tenth; pages 3, 4 and 5 bring nothing new, and then it is
// over.
test('a last page that comes for ever is asked for a few times, however short it is', async () => {
  const pages = [[1, 2, 3, 4, 5, 6, 7, 8, 9], [10]]
  const load = vi.fn(async (page: number) => ({ list: pages[page - 1] ?? [10], hasmore: true }))
  const { state: list } = openTestPage(() => usePagedList<number>({ load, keyOf: (row) => row }))
  while (list.state.value !== 'done') await list.loadMore()
  expect(load).toHaveBeenCalledTimes(5)
})

// Page 1 holds rows 0 to 29, so pages 2 and 3 (10 to 29) repeat it entirely. Two repeats in a row
// mustn't end this list: page 4 goes on with row 30.
test('a large first page that comes once more in smaller ones ends no list', async () => {
  const rows = [...Array(45).keys()]
  const load = async (page: number) => ({
    list: page === 1 ? rows.slice(0, 30) : rows.slice(page * 10 - 10, page * 10),
    hasmore: page * 10 < rows.length,
  })
  const { state: list } = openTestPage(() => usePagedList<number>({ load, keyOf: (row) => row }))
  while (list.state.value !== 'done') await list.loadMore()
  expect(list.items.value).toEqual(rows)
})

test('a page that failed is asked for again', async () => {
  const { list, asked, answer, fail, shown } = await openLoadedList()
  const second = list.loadMore()
  fail()
  await second
  expect(shown()).toEqual([[5, 4], 'error'])
  const again = list.loadMore()
  // An answer without `hasmore` is the last one.
  answer({ list: [3] })
  await again
  expect(asked).toEqual([1, 2, 2])
  expect(shown()).toEqual([[5, 4, 3], 'done'])
})

test('a refresh keeps the items until it has an answer, and overtakes a page under way', async () => {
  const { list, answers, answer, fail, shown } = await openLoadedList()
  const late = list.loadMore()
  const refresh = list.refresh()
  expect(shown()).toEqual([[5, 4], 'idle'])
  // Call 1 is the page that the refresh has overtaken. Its row 3 must not show up, nor may its end
  // clear `refreshing`.
  answers[1]?.resolve({ list: [3], hasmore: true })
  await late
  expect([list.refreshing.value, ...shown()]).toEqual([true, [5, 4], 'idle'])
  answer({ list: [7, 6], hasmore: true })
  await refresh
  expect([list.refreshing.value, ...shown()]).toEqual([false, [7, 6], 'idle'])

  // A failed refresh with the same word keeps the rows and stays 'idle', unlike a failed page,
  // which shows 'error'.
  const offline = list.refresh()
  fail()
  await offline
  expect([list.refreshing.value, ...shown()]).toEqual([false, [7, 6], 'idle'])
})

test('an answer from before a reset is dropped', async () => {
  const { list, asked, answers, answer, shown } = openList()
  const old = list.loadMore()
  list.reset()
  const fresh = list.loadMore()
  answer({ list: [1] })
  await fresh
  // The call from before the reset answers last; its row 9 would otherwise land in the new list.
  answers[0]?.resolve({ list: [9], hasmore: true })
  await old
  expect(asked).toEqual([1, 1])
  expect(shown()).toEqual([[1], 'done'])
})

test('a later page goes with the word that its list began with', async () => {
  const box = { typed: '沙发' }
  const { list, asked, answer } = openList(box)
  const first = list.loadMore()
  // Typed while page 1 is under way. Page 2 must still go with the old word, or the list would mix
  // two searches; only the refresh takes up the new one.
  box.typed = '沙'
  answer({ list: [1], hasmore: true })
  await first
  void list.loadMore()
  void list.refresh()
  expect(asked).toEqual(['沙发 1', '沙发 2', '沙 1'])
})

test('the end that was reached while the list loads anew is not forgotten', async () => {
  const { list, asked, answer } = await openLoadedList()
  const refresh = list.refresh()
  // Returns without a request, as the refresh is under way. Page 2 is asked for once the refresh
  // has its answer, and `refresh` doesn't wait for that page.
  await list.loadMore()
  answer({ list: [5, 4], hasmore: true })
  await refresh
  expect(asked).toEqual([1, 1, 2])
})

// After a refresh with the same word old rows may stay, but here they would pass for results of
// '沙发'. The retry starts at page 1 with '书', not with the word that failed.
test('where another word has failed, nothing of the old one stays, and a retry asks for what is typed now', async () => {
  const box = { typed: '' }
  const { list, asked, answer, fail, shown } = openList(box)
  const first = list.loadMore()
  answer({ list: [5, 4] })
  await first
  box.typed = '沙发'
  const search = list.refresh()
  fail()
  await search
  expect(shown()).toEqual([[], 'error'])
  box.typed = '书'
  const again = list.loadMore()
  answer({ list: [3] })
  await again
  expect(asked).toEqual([1, '沙发 1', '书 1'])
  expect(shown()).toEqual([[3], 'done'])
})

/** Pages of three rows; what this phone knows alone comes with the first. */
test.each([
  { what: 'two of the first page', pages: 1, gone: [0, 2] },
  { what: 'the whole first page', pages: 1, gone: [0, 1, 2] },
  { what: 'more than a page, further down', pages: 4, gone: [3, 4, 6, 10, 11] },
  { what: 'five below a larger first page', pages: 3, gone: [0, 1, 2, 3, 4], own: [90, 91, 92] },
  { what: 'one, and nothing is left for the last page', count: 7, pages: 2, gone: [5] },
  { what: 'four before a page was read', pages: 2, gone: [0, 1, 2, 3], underWay: 'unread' },
  { what: 'four after a page was read', pages: 2, gone: [0, 1, 6, 7], underWay: 'read' },
  { what: 'three before the last page was read', count: 5, gone: [0, 1, 2], underWay: 'unread' },
  { what: 'two while all of it loads anew', pages: 3, gone: [1, 7], underWay: 'read', by: 'renew' },
  { what: 'none, but four were added', pages: 1, gone: [] as number[], added: [80, 81, 82, 83] },
])('a list is whole at its end after a change: $what', async (change) => {
  const { count = 14, pages = 1, gone, own = [], added = [], underWay, by } = change
  let rows = [...Array(count).keys()]
  const { state: list } = openTestPage(() =>
    usePagedList<number>({
      async load(page) {
        // With 'unread' this tick lets the edit below happen before the rows are cut; otherwise
        // the page holds rows from before it. `hasmore` is worked out after the edit in both
        // cases.
        if (underWay === 'unread') await Promise.resolve()
        const list = rows.slice(page * 3 - 3, page * 3)
        await Promise.resolve()
        return { list: page > 1 ? list : [...own, ...list], hasmore: page * 3 < rows.length }
      },
      keyOf: (row) => row,
    }),
  )
  for (let page = 1; page <= pages; page++) await list.loadMore()

  const edit = (items: readonly number[]) => [
    ...added,
    ...items.filter((item) => !gone.includes(item)),
  ]
  const more = underWay && (by ? list.renew() : list.loadMore())
  // The backend's pages move with the edit. Once 0 and 2 are gone from rows 0 to 13, page 1 is 1,
  // 3, 4 and page 2 starts at 5: a list that simply went on with page 2 would miss 3 and 4.
  rows = edit(rows)
  list.change(edit)
  await more

  for (let calls = 0; list.state.value !== 'done'; calls++) {
    // Stops a list that never reaches its end from paging for ever.
    expect(calls).toBeLessThan(9)
    await list.loadMore()
  }
  // Sorted, because rows that moved may be read out of order; a row that is missing or shown twice
  // still fails.
  expect(list.items.value.toSorted()).toEqual([...own, ...rows].toSorted())
})

/** Rows in pages of three; below the last one the backend knows no page. */
test.each([
  { what: 'news above', pages: 3, now: [99, 0, 1, 2, 3, 4, 5, 6, 7, 8], shown: 9, asked: 3 },
  { what: 'fewer rows than before', pages: 4, now: [0, 2, 4, 6], shown: 4, asked: 4 },
  { what: 'more than five pages', pages: 7, now: [...Array(21).keys()], shown: 15, asked: 5 },
  { what: 'a page that fails', pages: 3, now: [99, 0, 1, 2, 3, 4, 5], broken: 2, asked: 3 },
])('who comes back finds as much as they had read: $what', async (given) => {
  const { pages, now, shown, asked, broken } = given
  let rows = [...Array(21).keys()]
  const load = vi.fn(async (page: number) => {
    const list = rows.slice(page * 3 - 3, page * 3)
    // `rows === now` makes the broken page fail only after the swap, so the first reading
    // succeeds. Empty pages throw as well: with four rows left, pages 3 and 4 fail, yet the
    // renewal must still show all four.
    if (!list.length || (page === broken && rows === now)) throw new Error('no such page')
    return { list, hasmore: page * 3 < rows.length }
  })
  const { state: list } = openTestPage(() => usePagedList<number>({ load, keyOf: (row) => row }))
  while (load.mock.calls.length < pages) await list.loadMore()
  const before = list.items.value

  load.mockClear()
  rows = now
  const renewal = list.renew()
  // Checked before anything is awaited: the renewal asks for its pages all at once, five at most,
  // and the old rows stay until it is through.
  expect([load.mock.calls.length, list.items.value]).toEqual([asked, before])
  await renewal
  expect(list.items.value).toEqual(shown ? now.slice(0, shown) : before)
  if (broken) return
  while (list.state.value !== 'done') await list.loadMore()
  expect(list.items.value).toEqual(now)
})

test.each([3, 4, 6])('%i new things above move the pages down, and end no list', async (fresh) => {
  let rows = [...Array(14).keys()]
  const { state: list } = openTestPage(() =>
    usePagedList<number>({
      load: async (page) => ({
        list: rows.slice(page * 3 - 3, page * 3),
        hasmore: page * 3 < rows.length,
      }),
      keyOf: (row) => row,
    }),
  )
  await list.loadMore()
  await list.loadMore()
  // With six new rows, pages 3 and 4 are 0 to 2 and 3 to 5, all known already; row 6 comes only
  // with page 5.
  rows = [...Array.from({ length: fresh }, (_, row) => row + 50), ...rows]
  while (list.state.value !== 'done') await list.loadMore()
  // The new rows above may be missing from the list, but none of the old ones.
  expect(list.items.value).toEqual(expect.arrayContaining([...Array(14).keys()]))
})

test('what is filtered out leaves the paging alone; a page of nothing waits for the member', async () => {
  const { list, answer, shown } = await openLoadedList()
  blocked = 4
  list.refilter()
  // Row 4 stays away although the filter now lets it through, since `refilter` isn't called again.
  blocked = 7
  for (const page of [[7], [], [3]]) {
    const more = list.loadMore()
    answer({ list: page, hasmore: true })
    await more
    // A page of hidden rows leaves the list 'idle'. An empty one makes it 'done' in spite of
    // `hasmore`, but the next `loadMore` still asks and brings row 3.
    expect(shown()).toEqual([page[0] === 3 ? [5, 3] : [5], page.length ? 'idle' : 'done'])
  }
  blocked = 0
})
