/*
 * Checks how the query of an address becomes a mode, an id and a cafe's id, with one row for each
 * combination of fields.
 */
import { expect, it } from 'vitest'
import { readGroupAddress } from './address'

it.each([
  ['id=9&identity=local_group&postType=group', 'meeting', 9, 0],
  ['id=9&cafeId=7&identity=local_group', 'meeting', 9, 7],
  ['id=9&postType=group', 'meeting', 9, 0],
  ['id=7&cafeId=7&identity=community_cafe&postType=cafe', 'cafe', 7, 7],
  ['cafe_id=7', 'cafe', 7, 7],
  ['id=7&postType=cafe', 'cafe', 7, 7],
  ['id=9&cafeId=7&identity=community_article&postType=cafe', 'cafe', 7, 7],
  ['id=9', 'video', 9, 0],
  ['id=9&identity=demand&postType=group', 'video', 9, 0],
  ['id=group_1', 'video', 0, 0],
])('%s opens a %s', (query, mode, id, cafeId) => {
  // Values stay strings here, as in a real address, so "group_1" has to be read as id 0.
  const fields = Object.fromEntries(new URLSearchParams(query))
  expect(readGroupAddress(fields)).toEqual({ mode, id, cafeId })
})
