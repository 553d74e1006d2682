/*
 * Checks where a home banner leads, by its type and data: an item, a search, a page of the app or
 * a web page. Types count in any case, and data that doesn't fit its type does nothing.
 */
import { expect, test } from 'vitest'
import { createTestPlatform } from '../../../../tests/support/platform'
import { mapUsedHomeBanner } from '~/data/usedGoods/home'
import { openUsedHomeBanner } from './openBanner'

const detail = '/pages/home/detail/detail?id=1001&sale_scene=personal_used'
const web = '/pages/common/webview/webview?url=https%3A%2F%2Fkelmo.example%2Fa%20b&title=A%26B'

test.each([
  ['item', '1001', `open ${detail}`],
  ['item', 'sofa', undefined],
  ['KEYWORD', '沙发', 'search 沙发'],
  ['url', '/pages/usedCar/list?a=1', 'open /pages/usedCar/list?a=1'],
  ['link', '/pages/mall/mall', 'tab /pages/mall/mall'],
  ['URL', 'https://kelmo.example/a b', `open ${web}`],
  ['url', 'javascript:alert(1)', undefined],
  ['item', '', undefined],
])('a banner of the type %s with %j', async (type, data, done) => {
  const { seen } = createTestPlatform()
  const banner = mapUsedHomeBanner({ title: 'A&B', action_type: type, action_data: data }, 0)
  // Searches go into the same log as the platform's own steps, so one comparison also shows that
  // nothing else happened.
  await openUsedHomeBanner(banner, (word) => seen.push(`search ${word}`))
  expect(seen).toEqual(done ? [done] : [])
})
