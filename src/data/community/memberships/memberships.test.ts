/*
 * Checks the member's own posts, the removal of cafe members with its fallback call, and the
 * review of join requests. Each test runs on a new test platform with a member logged in. Where a
 * test needs a certain reply, it lines it up with service.next before making the call; the last
 * test goes without and follows one cafe through several calls.
 */
import { beforeEach, expect, it } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../../../tests/support/platform'
import { fetchCafeDetail } from '../groups/calls'
import { reviewCafeJoin } from './changes'
import { fetchCafeJoinRequests, fetchMyPosts } from './lists'
import { mapMyCommunityPost } from './own'
import { removeCafeMember } from './removal'

let phone: TestPlatform
beforeEach(async () => {
  phone = createTestPlatform()
  await phone.login()
})

const answer = (data: object) => JSON.stringify({ code: 0, data })

// The times are read as 10, 30 and, for the row without one, 0, which gives the order 2, 1, 3. The
// failed second call must not spoil the first.
it('shows the own posts, the newest first, even without those of the neighbourhood', async () => {
  const items_list = [{ id: 1, sort_time: 10 }, { id: 2, created_at: 30 }, { id: 3 }]
  phone.service.next({ action: 'member_community_hub/my_posts', text: answer({ items_list }) })
  phone.service.next({ action: 'member_neighborhood_hub/my_life_posts', error: '系统繁忙' })
  expect((await fetchMyPosts()).list.map(({ id }) => id)).toEqual([2, 1, 3])
})

// A post_type wins over the item_type, and capitals make no difference: "Normal" on a group item
// still gives a normal post.
it.each([
  [{ item_type: 'article', post_type: 'group' }, 'group', '活动', '同城活动'],
  [{ item_type: 'article' }, 'normal', '帖子', '本地信息'],
  [{ item_type: 'group' }, 'group', '活动', '同城活动'],
  [{ item_type: 'group', post_type: 'Normal' }, 'normal', '帖子', '本地信息'],
  [{ item_type: 'CAFE' }, 'cafe', '群', '同城群'],
])('names the own post %o', (row, postType, groupType, tag) => {
  expect(mapMyCommunityPost(row)).toMatchObject({ postType, groupType, tags: [tag] })
})

const REMOVE = 'member_community_hub/remove_cafe_member'
const FALLBACK = 'member_community_hub/set_cafe_manager'
const removal = { cafe_id: 12, member_id: 104 }

// A page instead of JSON can't be parsed, and only that leads to the older call. Its reply names
// neither cafe nor member, so 12 and 104 come from what was asked.
it('removes a member by the older call where the backend has no other', async () => {
  phone.service.next({ action: REMOVE, text: '<html>' })
  phone.service.next({ action: FALLBACK, text: answer({ member_count: 3, local_group_id: 5 }) })
  expect(await removeCafeMember(removal)).toMatchObject({
    cafeId: 12,
    groupId: 5,
    memberId: 104,
    memberCount: 3,
  })
  const sent = phone.service.calls.at(-1)?.fields
  expect(sent).toMatchObject({ cafe_id: '12', target_member_id: '104', remove_member: '1' })
  expect(sent).not.toHaveProperty('member_id')
})

// The first two errors mean that the older call doesn't know removals either; the third is a real
// refusal and keeps its own words.
it.each([
  ['失败', '移除接口未同步，请更新后端后重试'],
  ['请先选择会员', '移除接口未同步，请更新后端后重试'],
  ['没有权限', '没有权限'],
])('says why neither call removes: %s', async (error, message) => {
  phone.service.next({ action: REMOVE, text: '<html>' })
  phone.service.next({ action: FALLBACK, error })
  await expect(removeCafeMember(removal)).rejects.toThrow(message)
})

it('takes a refusal for an answer', async () => {
  phone.service.next({ action: REMOVE, error: '不能移出自己' })
  await expect(removeCafeMember(removal)).rejects.toThrow('不能移出自己')
  expect(phone.service.calls.map(({ action }) => action)).not.toContain(FALLBACK)
})

it('lets managers decide who joins their cafe', async () => {
  await phone.login('haneul')
  const { list, count } = await fetchCafeJoinRequests(7)
  expect(count).toBe(2)
  const cafe = await fetchCafeDetail(7)
  expect(cafe).toMatchObject({ canManage: true, viewerRole: 'owner', pendingJoinCount: 2 })

  // Approving one of the two waiting members must raise the member count by one and leave one
  // request.
  const id = list[0]?.id ?? 0
  expect(await reviewCafeJoin({ cafe_id: 7, member_id: id, decision: 'approve' })).toMatchObject({
    cafeId: 7,
    memberId: id,
    memberCount: cafe.memberCount + 1,
    joinState: 1,
  })
  const { members, pendingJoinCount } = await fetchCafeDetail(7)
  expect(members.map((member) => member.id)).toContain(id)
  expect(pendingJoinCount).toBe(1)
})
