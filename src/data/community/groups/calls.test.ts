/*
 * Checks how replies about cafes and meetings become details by handing small made-up replies
 * straight to the mappers. The tables mostly pit two sources of one value against each other, to
 * fix which of them wins.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { createTestPlatform } from '../../../../tests/support/platform'
import { mapCafeDetail } from './cafe'
import { mapMeetingDetail } from './meeting'

// `void` keeps the platform from being returned to Vitest, which takes a function returned from
// this hook for a cleanup.
beforeEach(() => void createTestPlatform())

/**
 * Spread into the cafe's info, it links a local group and so changes which source is asked first.
 */
const group = { local_group_id: 5 }

// Each row holds the info, the rest of the reply, then the expected state and `joined`. In the
// third, the info's 0 beats the data's 1 because a local group is linked. In the last, the text
// '0' must count as false.
it.each([
  ['waits at its local group', group, { local_group_viewer_join_state: 2 }, 2, false],
  ['is in its local group', group, { local_group_viewer_join_state: 1 }, 1, true],
  [
    'has a state of their own',
    { ...group, viewer_join_state: 0 },
    { viewer_join_state: 1 },
    0,
    false,
  ],
  ['is in by the flag alone', {}, { viewer_is_joined: 1 }, 0, true],
  ['waits, whatever the flag says', {}, { viewer_join_state: 2, viewer_is_joined: 1 }, 2, false],
  ['is a stranger', {}, { viewer_is_joined: '0' }, 0, false],
])('a viewer of a cafe %s', (_, info, data, viewerJoinState, joined) => {
  const cafe = mapCafeDetail({ cafe_info: info, ...data })
  expect(cafe).toMatchObject({ viewerJoinState, joined, pendingReview: viewerJoinState === 2 })
})

it.each([
  [{ join_type: 'free' }, {}, 'approval'],
  [{ join_type: 'free' }, { join_type: 'free' }, 'free'],
  [{ join_type: 'free', ...group }, {}, 'free'],
  [group, { local_group_join_type: 'free' }, 'free'],
])('a cafe with %o and %o is joined by %s', (info, data, joinType) => {
  expect(mapCafeDetail({ cafe_info: info, ...data }).joinType).toBe(joinType)
})

it('greets newcomers with the notice post when the cafe has no notice of its own', () => {
  // The ordinary post stands first, so picking the notice by its position would fail.
  const post_list = [
    { post_title: '聚餐' },
    { is_notice: 1, post_title: '群规', post_content: '友善' },
  ]
  const notice = { joinNoticeTitle: '群规', joinNoticeBody: '友善' }
  expect(mapCafeDetail({ post_list })).toMatchObject(notice)
  const cafe_info = { join_notice: '请用真名' }
  expect(mapCafeDetail({ cafe_info, post_list }).joinNoticeBody).toBe('请用真名')
})

it('shows when a meeting takes place on the clock of the region', () => {
  vi.stubEnv('TZ', 'Asia/Shanghai')
  // 1700000000 is 22:13:20 UTC on 14 November 2023, eight hours behind the expected 06:13. Text
  // that is no timestamp stays as it is, and 0 gives an empty text.
  const schedules = [{ date: 1700000000 }, { date: '周六下午' }, { date: 0 }]
  const dates = mapMeetingDetail({ schedules }, 1).schedules.map(({ date }) => date)
  expect(dates).toEqual(['2023-11-15 06:13', '周六下午', ''])
  vi.unstubAllEnvs()
})

it('hides phone numbers among the members, but not what the viewer calls a friend', () => {
  // The alias replaces the name of the second member, yet the number in `rawName` must still come
  // out masked.
  const members = [{ member_name: '13800001234' }, { name: '13800001234', friend_alias: '老李' }]
  expect(mapMeetingDetail({ members }, 1).members).toMatchObject([
    { name: '会员', avatarInitial: '会', friendStatus: 'none' },
    { name: '老李', rawName: '138*****234' },
  ])
})
