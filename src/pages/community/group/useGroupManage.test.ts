/*
 * Tests the group management page through `useGroupManage` on a simulated platform, and the rules
 * of `canSetManager` and `canRemove` on their own. `open` logs a user in, opens the page and waits
 * for its data; the tests then call the page's actions and check the lists, the toasts and the
 * calls that the service received. Answers for the service and for the confirm dialog have to be
 * queued before the action that uses them. `phone` is made anew before each test, so neither calls
 * nor logins carry over.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../../tests/support/platform'
import { canRemove, canSetManager } from './rights'
import { useGroupManage } from './useGroupManage'

let phone: TestPlatform
beforeEach(() => void (phone = createTestPlatform()))

const owner = { viewerRole: 'owner', canAssignManager: true, canRemoveMembers: true }
const manager = { viewerRole: 'manager', canAssignManager: false, canRemoveMembers: false }
const member = { viewerRole: 'member', canAssignManager: false, canRemoveMembers: false }

// Each expected text lists the controls that the viewer gets on that row, with an empty text for
// none. A manager may remove plain members although `canRemoveMembers` is false, while a plain
// member needs that flag.
it.each([
  ['an owner', owner, { owner: '', manager: 'set remove', member: 'set remove', self: '' }],
  ['a manager', manager, { owner: '', manager: '', member: 'remove', self: '' }],
  ['a member', member, { owner: '', manager: '', member: '', self: '' }],
  [
    'a trusted member',
    { ...member, canRemoveMembers: true },
    { owner: '', manager: '', member: 'remove', self: '' },
  ],
])('%s decides about %o', (_name, rights, controls) => {
  const viewer = { ...rights, viewerMemberId: 1 }
  // The viewer has id 1. The `self` row carries the role of a member, so nothing but its id can
  // keep the viewer's own controls away.
  const rows = {
    owner: { id: 2, role: 'owner' },
    manager: { id: 3, role: 'manager' },
    member: { id: 4, role: 'member' },
    self: { id: 1, role: 'member' },
  }
  const shown = Object.entries(rows).map(([name, row]) => {
    // A refused right leaves false in the array, and the filter below drops it: two rights make
    // "set remove", none makes an empty text.
    const texts = [canSetManager(viewer, row) && 'set', canRemove(viewer, row) && 'remove']
    return [name, texts.filter(Boolean).join(' ')]
  })
  expect(Object.fromEntries(shown)).toEqual(controls)
})

async function open(query: Record<string, string>, user = 'xiaomei') {
  // The login has to come first, because the page starts loading as soon as it opens.
  await phone.login(user)
  const { state } = openTestPage(useGroupManage, query)
  await vi.waitFor(() => expect(state.managed.value).toBeTruthy())
  // `shown` reads the value at the time of the call, so a test sees the list as it stands after a
  // removal or a reload.
  return { ...state, shown: () => state.managed.value! }
}
/**
 * Gives the latest toast, or undefined if there was none.
 */
const said = () => phone.seen.filter((what) => what.startsWith('toast')).at(-1)
const MEETING_REMOVAL = 'member_neighborhood_hub/remove_meeting_member'
const CAFE_REMOVAL = 'member_community_hub/remove_cafe_member'
const removals = () =>
  phone.service.calls
    .map(({ action }) => action)
    .filter((action) => [MEETING_REMOVAL, CAFE_REMOVAL].includes(action))

it('asks both sides who waits, and shows the one that answers', async () => {
  // Member 5 comes twice and one entry has the id 0. One request is expected from these three,
  // while the count of 5 is taken as the service gave it.
  const items = [{ member_id: 5, nickname: '阿明' }, { member_id: 5 }, { member_id: 0 }]
  phone.service.next({
    action: 'member_neighborhood_hub/meeting_join_requests',
    text: JSON.stringify({ code: 0, data: { items, count: 5 } }),
  })
  phone.service.next({ action: 'member_community_hub/cafe_join_requests', error: '系统繁忙' })
  const { shown } = await open({ cafeId: '34', groupId: '21' })
  expect(shown()).toMatchObject({ pendingJoinCount: 5, requests: [{ id: 5 }] })
  expect(phone.seen.filter((what) => what.startsWith('toast'))).toEqual([])
})

it('removes a member from the local group, after a yes', async () => {
  const { shown, remove } = await open({ cafeId: '32' }, '13800001234')
  const one = shown().members.find(({ name }) => name === '大刘')!
  // The dialog's answers are used up in order: the first `remove` meets a no and must send
  // nothing, the second meets a yes.
  phone.answers.confirm.push(false, true)
  await remove(one)
  expect(removals()).toEqual([])
  await remove(one)
  expect(removals()).toEqual([MEETING_REMOVAL])
  expect(shown().members.map(({ id }) => id)).not.toContain(one.id)
})

// The columns are the answer to the meeting removal, the answer to the cafe removal, the number of
// removal calls, and the toast. The first row stops after one call, as its refusal is final; an
// empty cafe answer means that none is queued.
it.each([
  ['不能移出自己', '', 1, '不能移出自己'],
  ['系统繁忙', '请选择会员', 2, '移除接口未同步，请更新后端后重试'],
  ['系统繁忙', '失败', 2, '移除接口未同步，请更新后端后重试'],
  ['系统繁忙', '没有权限', 2, '没有权限'],
  ['系统繁忙', '<html>', 2, '接口返回异常，请稍后重试'],
])('a removal that meets "%s" and "%s" says why', async (meeting, cafe, tries, text) => {
  const { shown, remove } = await open({ cafeId: '32' }, '13800001234')
  const { members } = shown()
  phone.service.next({ action: MEETING_REMOVAL, error: meeting })
  // A text that starts with `<` is sent as the raw body, which is not JSON; others arrive as an
  // ordinary error.
  const answer = cafe.startsWith('<') ? { text: cafe } : { error: cafe }
  // The same answer is queued for `set_cafe_manager` too. `removals` doesn't count calls to that
  // action, so the expected number stays at 2.
  for (const action of [CAFE_REMOVAL, 'member_community_hub/set_cafe_manager']) {
    if (cafe) phone.service.next({ action, ...answer })
  }
  phone.answers.confirm.push(true)
  await remove(members.at(-1)!)
  // Comparing with the list from before shows that a failed removal takes nobody off the page.
  expect([removals().length, said(), shown().members]).toEqual([tries, `toast ${text}`, members])
})

it('names a manager, who hears of it and may let others in', async () => {
  const page = await open({ cafeId: '34' })
  await page.setManager(page.shown().members.find(({ name }) => name === '金老师')!)
  expect(page.shown().members.find(({ name }) => name === '金老师')?.role).toBe('manager')
  // Opens the page a second time as the member who was just named, so the rights checked here are
  // the ones that the service now gives to that person.
  const { shown, review } = await open({ cafeId: '34' }, 'jinlaoshi')
  expect(shown()).toMatchObject({ canManageNotice: false, canReviewJoinRequests: true })
  await review(shown().requests[0]!, 'approve')
  expect(shown().requests).toHaveLength(1)
})

it.each([
  ['', '请登录'],
  ['sora', '只有群主和管理员可以操作'],
])('tells "%s" why there is nothing to manage', async (user, text) => {
  if (user) await phone.login(user)
  const { state } = openTestPage(useGroupManage, { cafeId: '34' })
  await vi.waitFor(() => expect(state.emptyText.value).toBe(text))
  // A refusal ends as `done`, with its reason in `emptyText` and no toast on top of it.
  expect([state.state.value, said()]).toEqual(['done', undefined])
})

it('has no calls without a cafe, and the name that it was opened with', async () => {
  // The encoded name decodes to "慢爬 & 100%", and the title adds "管理" to it. Nothing is fetched, so
  // the address is the only source of the name.
  const { state } = openTestPage(useGroupManage, { cafeName: '%E6%85%A2%E7%88%AC%20%26%20100%25' })
  expect(state.state.value).toBe('done')
  expect(phone.service.calls).toEqual([])
  await vi.waitFor(() => expect(phone.seen).toContain('title 慢爬 & 100%管理'))
})
