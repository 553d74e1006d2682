/*
 * Checks which router call a route leads to, and that an empty one opens nothing.
 */
import { expect, test } from 'vitest'
import { createTestPlatform } from '../../tests/support/platform'
import { openNoticeRoute } from './openNoticeRoute'

test('a notice opens its page or its tab, and never fails', async () => {
  const phone = createTestPlatform()
  for (const route of ['', '/pages/community/community', '/pages/community/detail/detail?id=7']) {
    await openNoticeRoute(route)
  }
  expect(phone.seen).toEqual([
    'tab /pages/community/community',
    'open /pages/community/detail/detail?id=7',
  ])
  // The first try and its repeat both reject; the test passes if the call below resolves all the
  // same.
  phone.platform.router.openPage = () => Promise.reject({ errMsg: 'No such page' })
  await openNoticeRoute('/pages/gone')
})
