/*
 * Checks which page an entry of a member's home opens and what its second line says. Raw rows go
 * through `mapMemberHomeItem` first, so the mapping is tested along with it.
 */
import { expect, test } from 'vitest'
import { createTestPlatform } from '../../../tests/support/platform'
import { mapMemberHomeItem } from '~/data/memberHome'
import type { LooseRecord } from '~/data/values'
import { memberItemMeta, openMemberHomeItem } from './memberEntry'

// The type may come in capitals, `a&b` must be escaped in the address, and a row without an id
// opens nothing.
test.each<[row: LooseRecord, opened: string[]]>([
  [{ id: 7, type: 'pension' }, ['open /pages/pension/detail?items_id=7']],
  [{ id: 7, type: 'Lesson' }, ['open /pages/lesson/detail?post_id=7']],
  [
    { id: 7, type: 'activity', identity: 'a&b' },
    ['open /pages/community/detail/detail?id=7&videoId=7&cafeId=0&postType=normal&identity=a%26b'],
  ],
  [
    { id: 7, type: 'used_car', common_id: 9 },
    ['open /pages/home/detail/detail?id=7&common_id=9&sale_scene=used_car'],
  ],
  [{ type: 'used' }, []],
])('the entry %j opens its page', async (row, opened) => {
  const phone = createTestPlatform()
  await openMemberHomeItem(mapMemberHomeItem(row))
  expect(phone.seen).toEqual(opened)
})

// A price of 0 is still shown for used things, whereas a community entry drops even its 5.
test.each<[row: LooseRecord, line: string]>([
  [{ type: 'used', price: '0', region_text: '延吉', views: 1500 }, '0元 · 延吉 · 点击 1,500'],
  [{ type: 'real_estate', price: 680000 }, '68.0万'],
  [{ type: 'community', price: 5 }, ''],
])('the entry %j reads %s', (row, line) => {
  createTestPlatform()
  expect(memberItemMeta(mapMemberHomeItem(row))).toBe(line)
})
