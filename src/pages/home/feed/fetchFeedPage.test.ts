/*
 * Checks how the mixed feed is put together from the six kinds: how many entries it asks of each,
 * when it asks again, and what it does when kinds fail.
 */
import { beforeEach, expect, test } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../../../tests/support/platform'
import { fetchFeedPage } from './fetchFeedPage'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

/**
 * With the limit of 10 each kind is asked for 3, a quarter rounded up. Six kinds give 18 cards,
 * which is enough to need no second round.
 */
const fetchMixed = (region = '', limit = 10) =>
  fetchFeedPage('recommend', {
    page: 1,
    limit,
    keyword: '',
    region,
    shortPlace: (place) => place,
  })

/** How often each list was asked for, with how many entries. */
const asked = () =>
  phone.service.calls.map(({ action, fields }) => `${action.split('/')[0]} ${fields.limit}`)

test('the mixed feed takes a few of every kind, the newest first', async () => {
  const { list: cards, hasmore } = await fetchMixed()
  expect(new Set(cards.map(({ feedType }) => feedType)).size).toBe(6)
  const times = cards.map(({ sortTime }) => sortTime)
  expect(times).toEqual([...times].sort((one, other) => other - one))
  expect([cards.length, hasmore, asked().length]).toEqual([18, true, 6])
})

test('kinds that have more fill a short page, each card once', async () => {
  const { list: cards } = await fetchMixed('珲春', 12)
  // The first six calls are the first round. Their cards fall short of 12, and only used things
  // have more, so that kind alone is asked again, now for the full 12.
  expect(asked().slice(6)).toEqual(['used_home 12'])
  const used = cards.filter(({ feedType }) => feedType === 'usedThing')
  expect(used.length).toBeGreaterThan(3)
  // The second round starts at page 1 again and repeats the cards of the first, which are merged
  // by cardId.
  expect(new Set(cards.map(({ cardId }) => cardId)).size).toBe(cards.length)
})

test('a kind that fails is missing; only without any does the page fail', async () => {
  phone.service.next({ action: 'pension/listings', error: '系统繁忙' })
  const { list: cards } = await fetchMixed()
  expect(new Set(cards.map(({ feedType }) => feedType)).size).toBe(5)

  // Enough failures for every kind, even if requests are repeated.
  phone.service.next({ action: '*', times: 20, error: '系统繁忙' })
  await expect(fetchMixed()).rejects.toThrow()
})
