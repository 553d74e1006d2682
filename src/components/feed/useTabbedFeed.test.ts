import { expect, test } from 'vitest'
import { useTabbedFeed, type FeedPage } from './useTabbedFeed'

/** Each call waits until the test answers it. */
function openFeed() {
  const calls: { page: string; answer: (page: FeedPage<string>) => void; fail: () => void }[] = []
  const feed = useTabbedFeed<string, string>({
    first: 'a',
    keyOf: (card) => card,
    filter: (cards) => cards.filter((card) => card !== 'hidden'),
    fetchPage: (name, page) =>
      new Promise((answer, fail) => calls.push({ page: name + page, answer, fail })),
  })
  feed.open('a')

  async function answer(index: number, cards: string, hasMore = true) {
    calls[index]?.answer({ cards: cards.split(' ').filter(Boolean), hasMore })
    await new Promise(setImmediate)
  }
  async function fail(index: number) {
    calls[index]?.fail()
    await new Promise(setImmediate)
  }
  const seen = () => `${feed.current.value.cards.join(' ')}: ${feed.current.value.state}`
  return { feed, answer, fail, seen, asked: () => calls.map(({ page }) => page).join(' ') }
}

test('an answer that outlives a reset neither shows nor holds up the new load', async () => {
  const { feed, answer, seen, asked } = openFeed()
  feed.resetAll()
  await answer(0, 'old')
  expect(seen()).toBe(': loading')
  await answer(1, 'new')
  expect([seen(), asked()]).toEqual(['new: idle', 'a1 a1'])
})

test('pages add up without repeating a card, and end with the one that brings nothing new', async () => {
  const { feed, answer, seen, asked } = openFeed()
  await answer(0, '1 2 hidden 2')
  void feed.loadMore()
  void feed.loadMore()
  await answer(1, '2 3')
  expect(seen()).toBe('1 2 3: idle')
  // All of its cards are hidden: more may follow.
  void feed.loadMore()
  await answer(2, 'hidden')
  expect(seen()).toBe('1 2 3: idle')
  void feed.loadMore()
  await answer(3, '3 1')
  void feed.loadMore()
  expect([seen(), asked()]).toEqual(['1 2 3: done', 'a1 a2 a3 a4'])
})

test('after an empty page the next is asked for only when the member scrolls', async () => {
  const { feed, answer, seen } = openFeed()
  await answer(0, '')
  expect(seen()).toBe(': done')
  feed.onScroll()
  expect(seen()).toBe(': idle')
})

test('a first page that failed is asked for again when the tab comes back', async () => {
  const { feed, fail, seen, asked } = openFeed()
  await fail(0)
  // The list asks for more wherever its end is in view: without a connection it would never stop.
  void feed.loadMore()
  expect(seen()).toBe(': error')
  feed.open('b')
  feed.open('a')
  expect([seen(), asked()]).toEqual([': loading', 'a1 b1 a1'])
})

test('a later page that failed ends the list without a word, and a refresh mends it', async () => {
  const { feed, answer, fail, seen } = openFeed()
  await answer(0, '1')
  void feed.loadMore()
  await fail(1)
  void feed.loadMore()
  expect(seen()).toBe('1: undefined')

  void feed.refresh()
  await fail(2)
  expect(seen()).toBe('1: undefined')
  void feed.refresh()
  await answer(3, '2 1')
  expect(seen()).toBe('2 1: idle')
})
