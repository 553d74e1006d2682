import { beforeEach, expect, test } from 'vitest'
import { createTestPlatform, openTestPage } from '../../tests/support/platform'
import { usePagedList } from './pagedList'

beforeEach(() => void createTestPlatform())

let blocked = 0

interface Answer {
  list: number[]
  hasmore?: boolean
}

/** `typed` stands in the search box. */
function openList(box = { typed: '' }) {
  const asked: (number | string)[] = []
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
  await list.loadMore()
  answer({ list: [4, 3], hasmore: false })
  await second
  await list.loadMore()
  expect(asked).toEqual([1, 2])
  expect(shown()).toEqual([[5, 4, 3], 'done'])
})

test('a page that brings nothing new is the last, whatever the backend says', async () => {
  const { list, answer, shown } = await openLoadedList()
  const second = list.loadMore()
  answer({ list: [5, 4], hasmore: true })
  await second
  expect(shown()).toEqual([[5, 4], 'done'])
})

test('a page that failed is asked for again', async () => {
  const { list, asked, answer, fail, shown } = await openLoadedList()
  const second = list.loadMore()
  fail()
  await second
  expect(shown()).toEqual([[5, 4], 'error'])
  const again = list.loadMore()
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
  answers[1]?.resolve({ list: [3], hasmore: true })
  await late
  expect([list.refreshing.value, ...shown()]).toEqual([true, [5, 4], 'idle'])
  answer({ list: [7, 6], hasmore: true })
  await refresh
  expect([list.refreshing.value, ...shown()]).toEqual([false, [7, 6], 'idle'])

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
  answers[0]?.resolve({ list: [9], hasmore: true })
  await old
  expect(asked).toEqual([1, 1])
  expect(shown()).toEqual([[1], 'done'])
})

test('a later page goes with the word that its list began with', async () => {
  const box = { typed: '沙发' }
  const { list, asked, answer } = openList(box)
  const first = list.loadMore()
  box.typed = '沙'
  answer({ list: [1], hasmore: true })
  await first
  void list.loadMore()
  void list.refresh()
  expect(asked).toEqual(['沙发 1', '沙发 2', '沙 1'])
})

test('what is filtered out leaves the paging alone; a page of nothing waits for the member', async () => {
  const { list, answer, shown } = await openLoadedList()
  blocked = 4
  list.refilter()
  for (const page of [[4], [], [3]]) {
    const more = list.loadMore()
    answer({ list: page, hasmore: true })
    await more
    expect(shown()).toEqual([page[0] === 3 ? [5, 3] : [5], page.length ? 'idle' : 'done'])
  }
  blocked = 0
})
