/*
 * Checks, through the service's own calls, that a report and a block come back in the lists of the
 * member who made them and stay out of another member's.
 */
import { expect, test } from 'vitest'
import { column, createCaller } from '../tests/support/service'

test('members find their own reports and blocks again', async () => {
  const { as } = createCaller()
  const [sora, haneul] = [await as('sora'), await as('haneul')]
  const complaint = { content_type: 'life', content_id: 7, reason: '광고', author_id: 103 }
  await sora('member_inform/inform_add', { ...complaint, content_title: '일자리' })
  await sora('member_ugc_block/block_add', { ...complaint, target_author_id: 103 })

  const lists = async (member: typeof sora) => [
    column(await member('member_inform/inform_list'), 'inform_list', 'inform_items_name'),
    column(await member('member_ugc_block/block_list'), 'block_list', 'target_author_id'),
  ]
  // The author's id is sent as the number 103 but expected as text in the column.
  expect(await lists(sora)).toEqual([['일자리'], ['103']])
  expect(await lists(haneul)).toEqual([[], []])
})
