/*
 * Checks that placeholder addresses give way to a default cover, chosen by the seed alone.
 */
import { expect, it } from 'vitest'
import { normalizeCommunityCover, pickDefaultCommunityCover } from './covers'

// `nocover.` has neither dash nor underscore, so it is no placeholder mark. 'abc' hashes to 96354,
// a multiple of 6, hence the first cover.
it.each([
  [' https://a.example/1.jpg ', 'abc', 'https://a.example/1.jpg'],
  ['https://a.example/nocover.jpg', 'abc', 'https://a.example/nocover.jpg'],
  ['https://a.example/NO-COVER.png', 'abc', '/static/community/default-cover.png'],
  ['', ' ', '/static/community/default-cover.png'],
])('the cover %j with the seed %j', (url, seed, cover) => {
  expect(normalizeCommunityCover(url, seed)).toBe(cover)
})

it('gives an entry the same cover each time, and neighbours different ones', () => {
  const seeds = Array.from({ length: 60 }, (_, id) => `local_life:${id}:延吉美食探店`)
  const covers = seeds.map(pickDefaultCommunityCover)
  expect(seeds.map(pickDefaultCommunityCover)).toEqual(covers)
  expect(new Set(covers).size).toBe(6)
})
