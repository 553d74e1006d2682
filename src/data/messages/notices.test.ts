/*
 * Feeds raw notice records to toNotice and checks the content type, content id and the report and
 * block flags that come out, then reads a notice through fetchNotices. Each test gets a new test
 * platform. The table runs without a login, while the later tests log in first, since they depend
 * on who the member is or on what the service answers.
 */
import { beforeEach, expect, test } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../../tests/support/platform'
import { syncMemberSession } from '~/common/memberSession'
import { fetchNotices, toNotice } from './notices'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

const post = '/pages/community/detail/detail'

// Ids of 0 are passed over, so the row with id=0 gets its 7 from videoId. In the lesson row,
// post_id isn't among the ids looked up, so the notice stands for itself as a 'message' with its
// own id 3.
test.each<[notice: object, contentType: string, contentId: string, category?: string]>([
  [{ url: `${post}?id=7`, postType: 'group' }, 'local_group', '7'],
  [{ url: `${post}?id=7`, postType: 'business' }, 'local_business', '7'],
  [{ url: `${post}?id=7`, contentType: 'normal' }, 'community', '7'],
  [
    { url: `${post}?id=7`, identity: 'community_comment', contentId: 31 },
    'community_comment',
    '31',
  ],
  [{ url: `${post}?id=7`, source_type: 'cafe' }, 'community_cafe', '7'],
  [{ url: `${post}?id=0&videoId=7`, contentId: 0, sourceId: '0' }, 'community', '7'],
  [{ url: '/pages/home/detail/detail?id=9' }, 'used', '9'],
  [{ url: '/pages/mall/detail?goods_id=12' }, 'mall', '12'],
  [{ url: '/pages/lesson/manage?post_id=4', type: 'lesson' }, 'message', '3', 'community'],
  [{ url: '' }, 'message', '3'],
])('%j is about %s %s', (notice, contentType, contentId, category = 'system') => {
  // The row is spread last, so it can add to these defaults or replace them.
  const about = toNotice({ id: 3, display_time: 0, ...notice }, category)
  expect(about).toMatchObject({ contentType, contentId, time: '' })
  const isNeighbourly = /community|local_/.test(contentType) || category === 'community'
  expect(about.isReportable).toBe(isNeighbourly)
})

test('only others can be reported, and only who is named be blocked', async () => {
  await phone.login()
  await syncMemberSession()
  const about = (more: object) => {
    const notice = toNotice({ id: 3, url: `${post}?id=7`, ...more }, 'interaction')
    return [notice.isReportable, notice.isBlockable]
  }
  expect(about({ authorId: 102 })).toEqual([true, true])
  // An author id of 0 names nobody: the post can still be reported, but there is no one to block.
  expect(about({ authorId: 0 })).toEqual([true, false])
  expect(about({ authorId: 101 })).toEqual([false, false])
})

test('the service names what a comment says and who wrote it', async () => {
  await phone.login()
  const [comment] = await fetchNotices('interaction')
  expect(comment).toMatchObject({
    contentType: 'community_comment',
    contentText: expect.stringContaining('사료'),
    authorId: '104',
    authorName: '139*****678',
    unread: true,
    isBlockable: true,
  })
})
