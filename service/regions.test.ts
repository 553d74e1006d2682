/*
 * Checks the matching of coordinates through a whole request to the test platform, and the
 * comparison of written places by calling `liesIn` directly.
 */
import { expect, test } from 'vitest'
import { createTestPlatform } from '../tests/support/platform'
import { liesIn } from './regions'

// The university is about 0.65 km from the middle of 延大区 and 0.79 km from that of 公园区, so a small
// shift of either point changes the result. Seoul is far beyond the reach, and empty coordinates
// must match nothing.
test.each([
  ['the university', 42.9078, 129.4878, '延大区'],
  ['a village half-way to Longjing', 42.8, 129.44, '龙井'],
  ['Seoul', 37.57, 126.98, undefined],
  ['no position', '', '', undefined],
])('%s lies in its district', async (_place, latitude, longitude, district) => {
  const { platform } = createTestPlatform()
  const reply = await platform.http.request({
    url: 'http://kelmo.test/v1/area/coordinate_match',
    data: { latitude, longitude, address: '' },
  })
  expect(reply.data).toMatchObject({
    code: 0,
    data: { area_info: district ? { area_name_zh: district } : null },
  })
})

// The first two rows mix the languages of place and question; the last asks for nothing, which any
// place satisfies.
test.each([
  ['연길 하남구', '河南区', true],
  ['延吉 河南区', '연길', true],
  ['延吉 河南区', '公园区', false],
  ['珲春', '', true],
])('%s lies in %s: %s', (place, asked, isThere) => {
  expect(liesIn(place, asked)).toBe(isThere)
})
