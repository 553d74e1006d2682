/*
 * Checks how the tabs of `useTabbedFeed` load, keep and drop their lists. `openFeed` records each
 * call of `load` and leaves it pending, so a test can settle calls by index, in whatever order it
 * likes, and play out late answers. `seen` gives the current tab's cards and state as one text,
 * and `asked` lists the calls so far, "b1" being the first page of tab b.
 */
import { beforeEach, expect, test } from 'vitest'
import { createTestPlatform, openTestPage } from '../../../tests/support/platform'
import { useTabbedFeed } from './useTabbedFeed'

beforeEach(() => void createTestPlatform())

/** Each call waits until the test answers it. */
function openFeed(renews?: 'all' | 'empty') {
  const calls: { page: string; answer: (list: string[]) => void; fail: () => void }[] = []
  const { state: feed } = openTestPage(() =>
    useTabbedFeed<string, string>({
      first: 'a',
      renews,
      keyOf: (card) => card,
      load: (name, page) =>
        new Promise((resolve, fail) => {
          // An empty answer also says that there is no more, which is how a tab comes to be empty
          // and done.
          const answer = (list: string[]) => resolve({ list, hasmore: list.length > 0 })
          calls.push({ page: name + page, answer, fail: () => fail(new Error('offline')) })
        }),
    }),
  )
  // Sends the first call, "a1", which has index 0 in the tests below.
  feed.open('a')

  async function answer(index: number, cards: string) {
    calls[index]?.answer(cards.split(' ').filter(Boolean))
    // Lets the promise callbacks run, so that the list has taken the answer before the test looks
    // at it.
    await new Promise(setImmediate)
  }
  async function fail(index: number) {
    calls[index]?.fail()
    await new Promise(setImmediate)
  }
  const seen = () => `${feed.current.value.items.join(' ')}: ${feed.current.value.state}`
  return { feed, answer, fail, seen, asked: () => calls.map(({ page }) => page).join(' ') }
}

test('an answer that outlives a reset neither shows nor holds up the new load', async () => {
  const { feed, answer, seen, asked } = openFeed()
  feed.resetAll()
  // Call 0 belongs to the dropped tab; its cards must not show up in the new one, which still
  // waits for call 1.
  await answer(0, 'old')
  expect(seen()).toBe(': loading')
  await answer(1, 'new')
  expect([seen(), asked()]).toEqual(['new: idle', 'a1 a1'])
})

test('a tab keeps its list; one whose first page failed asks again when it comes back', async () => {
  const { feed, answer, fail, seen, asked } = openFeed()
  await answer(0, '1 2')
  feed.open('b')
  await fail(1)
  expect(seen()).toBe(': error')
  feed.open('a')
  expect(seen()).toBe('1 2: idle')
  feed.open('b')
  expect([seen(), asked()]).toEqual([': loading', 'a1 b1 b1'])
})

test.each([
  ['stay as they were', undefined, 'a1 b1'],
  ['load anew while they are empty', 'empty', 'a1 b1 b1'],
  ['always load anew', 'all', 'a1 b1 a1 b1'],
] as const)('tabs that come back %s', async (_how, renews, calls) => {
  const { feed, answer, seen, asked } = openFeed(renews)
  await answer(0, '1 2')
  feed.open('b')
  await answer(1, '')
  feed.open('a')
  // Holds for `all` too: the old cards stay in sight while "a1" is asked for again.
  expect(seen()).toBe('1 2: idle')
  feed.open('b')
  expect(asked()).toBe(calls)
})

test('named tabs start over without a sign, and their running page gives way', async () => {
  const { feed, answer, seen, asked } = openFeed()
  await answer(0, '1 2')
  void feed.loadMore()
  // A name without a tab is skipped, so it sends no call.
  void feed.refresh('a', 'never opened')
  expect([seen(), asked()]).toEqual(['1 2: idle', 'a1 a2 a1'])
  // The refresh, call 2, is answered before the older "a2", call 1, whose card 3 must then be left
  // out.
  await answer(2, '0 1')
  await answer(1, '3')
  expect(seen()).toBe('0 1: idle')
})
