/*
 * Checks who is told what when members act through the service. Each case notes the notices that
 * exist, logs a member in, performs an action and compares only what was added since. Notices are
 * gathered over all members, so a message to the wrong person shows up as well as a missing one.
 */
import { expect, test } from 'vitest'
import { createCaller } from '../tests/support/service'
import { dayText, days } from './days'
import { memberState } from './members'
import { noticesOf } from './notices'
import { now, type World } from './world'

/** All that members have been told, each with who has heard it. */
const allNotices = (world: World) =>
  memberState(world).members.flatMap((member) =>
    noticesOf(world, member).map((notice) => ({ heard: member.member_name, notice })),
  )

/** What comes after the samples. */
function listenIn(world: World) {
  // Compares objects, not contents. The store keeps old notices as the same objects and puts in a
  // new one for each telling, so a notice that replaces an equal one counts as new, while one
  // merely marked as read doesn't.
  const known = new Set(allNotices(world).map(({ notice }) => notice))
  return () => allNotices(world).filter(({ notice }) => !known.has(notice))
}

/**
 * A post of xiaomei's, used where somebody comments on it or likes it.
 */
const life = { target_type: 'life', target_id: 24 }

// Title and url are parts to be found, the title in its Chinese half. Where a url ends in "&", the
// id has to end there: "id=24&" doesn't match id=245.
test.each<[by: string, action: string, fields: object, heard: string, title: string, url: string]>([
  [
    'sora',
    'items/items_consult_add',
    { items_id: 1002, content: '아직 있나요?' },
    '13800001234',
    '有新留言',
    '/pages/home/detail/comments?items_id=1002',
  ],
  [
    'xiaomei',
    'member_personal_store/save_used_review',
    { items_id: 1015, score: 5, content: '两个人正好' },
    'haneul',
    '有新评价',
    '/pages/home/detail/comments?items_id=1015&tab=review',
  ],
  [
    'sora',
    'member_neighborhood_hub/add_comment',
    { ...life, content: '좋아요' },
    'xiaomei',
    '有新评论',
    '/pages/community/detail/detail?id=24&',
  ],
  [
    'sora',
    'member_neighborhood_hub/toggle_like',
    { ...life, liked: 1 },
    'xiaomei',
    '有人喜欢',
    '/pages/community/detail/detail?id=24&',
  ],
  [
    'haneul',
    'member_community_hub/review_cafe_join',
    { cafe_id: 7, member_id: 101, decision: 'approve' },
    'xiaomei',
    '加入',
    '/pages/community/group/main?id=7&cafeId=7&',
  ],
  [
    'sora',
    'member_neighborhood_hub/join_meeting',
    { group_id: 29 },
    'wangshifu',
    '有人想加入',
    '/pages/community/group/main?id=29&',
  ],
  [
    'xiaomei',
    'member_community_hub/remove_cafe_member',
    { cafe_id: 34, member_id: 107 },
    'jinlaoshi',
    '你已不在',
    '/pages/community/group/main?id=34&cafeId=34&',
  ],
  [
    'haneul',
    'member_pension/update_reservation_status',
    { reservation_id: 2902, reservation_status: 'confirmed' },
    'xiaomei',
    '的预约',
    '/pages/pension/manage?tab=guest',
  ],
  [
    'sora',
    'member_pension/reserve',
    {
      ...{ items_id: 2008, checkin_date: dayText(now() + days), visit_time: '12:00' },
      ...{ table_id: 'table_1', guest_count: 2 },
    },
    'haneul',
    '有新预约',
    '/pages/pension/manage?items_id=2008',
  ],
  [
    'haneul',
    'member_pension/transfer_listing_owner',
    { items_id: 2008, target_member_id: 105 },
    'wangshifu',
    '转让给你',
    '/pages/pension/manage?items_id=2008',
  ],
  [
    'xiaomei',
    'member_agriculture/update_reservation_status',
    { reservation_id: 3901, reservation_status: 'cancelled' },
    '13800001234',
    '的预约',
    '/pages/agriculture/manage?items_id=3001',
  ],
  [
    'wangshifu',
    'member_lesson/update_application_status',
    { post_id: 4005, application_id: 4905, application_status: 'selected' },
    'xiaomei',
    '的报名',
    '/pages/lesson/manage?tab=guest',
  ],
])('what %s does with %s %j is told to %s', async (by, action, fields, heard, title, url) => {
  const { as, service } = createCaller()
  // Has to come before the action, or the notice it causes would be taken for an old one.
  const told = listenIn(service.world)
  const call = await as(by)
  // Checked first, so that a refused action fails as such and not as a missing notice.
  expect(await call(action, fields)).toMatchObject({ code: 0 })
  // Compares the whole list: exactly one notice for one member, and a second one to anybody fails
  // the case.
  expect(told().map(({ heard, notice }) => [heard, notice.title[0], notice.url])).toEqual([
    [heard, expect.stringContaining(title), expect.stringContaining(url)],
  ])
})

test('nobody hears of their own doing, and a like that comes and goes is one notice', async () => {
  const { as, service } = createCaller()
  const told = listenIn(service.world)
  const [xiaomei, sora] = [await as('xiaomei'), await as('sora')]
  // Xiaomei likes her own post, which notify drops because the doer is the one to be told. Sora's
  // second like has the same doer, page and words as the first and takes its place, so one notice
  // is left after three rounds.
  for (const liked of [1, 0, 1]) {
    await xiaomei('member_neighborhood_hub/toggle_like', { ...life, liked })
    await sora('member_neighborhood_hub/toggle_like', { ...life, liked })
  }
  expect(told()).toHaveLength(1)
})
