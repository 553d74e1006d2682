/*
 * Checks how a stored interest is completed and how the stored list is kept short and free of
 * repeats. Each test starts on a fresh test platform.
 */
import { beforeEach, expect, test } from 'vitest'
import { createTestPlatform } from '../../tests/support/platform'
import { writeStored } from '~/platform/store'
import { normalizeFeedInterest, readFeedInterests, saveFeedInterest } from './feedInterests'

beforeEach(() => void createTestPlatform())

test('a record is read with sound defaults', () => {
  const tags = ['a', ' ', 'b', 'c', 'd', 'e', 'f', 'g']
  // The text "x" counts as category 0, the blank tag goes before the cut at six, so "g" falls out,
  // and a weight below 1 is raised to 1.
  expect(normalizeFeedInterest({ categoryId: 'x', tags, weight: -2, viewedAt: 5 })).toEqual({
    key: ':0',
    feedType: 'used',
    categoryId: 0,
    categoryName: '',
    title: '',
    tags: ['a', 'b', 'c', 'd', 'e', 'f'],
    weight: 1,
    viewedAt: 5,
  })
})

test('the newest 36 stay, each key once and in front when seen again', () => {
  writeStored('HOME_FEED_INTERESTS_V1', 'no list')
  for (let id = 1; id <= 37; id += 1) saveFeedInterest({ feedType: 'used', categoryId: id })
  saveFeedInterest({ feedType: 'used', categoryId: 20, title: 'again' })
  const interests = readFeedInterests()
  // Of 37 saves the first, "used:1", falls out. Saving 20 again moves it to the front without
  // adding a row, so "used:2" stays last.
  expect(interests).toHaveLength(36)
  expect(interests[0]).toMatchObject({ key: 'used:20', title: 'again' })
  expect(interests.at(-1)?.key).toBe('used:2')
})
