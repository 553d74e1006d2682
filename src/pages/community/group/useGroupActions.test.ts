/*
 * Tests the group page's loading and its actions together, on a test platform whose service can be
 * told how to answer next. `open` builds the page from a query and waits until a group has loaded.
 * The tests then act on it and check the shown group, the toasts and the calls that were sent.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../../tests/support/platform'
import { clearAllSessions } from '~/common/memberSession'
import { deleteFriend } from '~/data/friends'
import { useGroup } from './useGroup'
import { useGroupActions } from './useGroupActions'

let phone: TestPlatform
beforeEach(() => void (phone = createTestPlatform()))

const meeting = (id: number) => ({ id: String(id), identity: 'local_group' })
const cafe = (id: number) => ({ id: String(id), cafeId: String(id), postType: 'cafe' })

async function open(query: Record<string, string>) {
  // Both parts have to share one page, as the actions read and change the group that useGroup
  // holds.
  const compose = () => {
    const page = useGroup()
    return { ...page, ...useGroupActions(page) }
  }
  const opened = openTestPage(compose, query)
  await vi.waitFor(() => expect(opened.state.group.value).toBeTruthy())
  // `shown` replaces the ref of that name with a function. It has to be called again after an
  // action, because each change puts a new object in place of the old one.
  return { ...opened, ...opened.state, shown: () => opened.state.group.value! }
}

const JOIN = 'member_community_hub/join_cafe'
const answer = (data: object) => ({ text: JSON.stringify({ code: 0, data }) })
/**
 * Matching the end of the name lets "_meeting" find joining and leaving alike.
 */
const sent = (action: string) => phone.service.calls.filter((call) => call.action.endsWith(action))

// Each row has the answer's data, the membership it leads to, and the toast. State 3 is unknown to
// the page, so the member waits without being told anything, while an empty answer counts as
// joined.
it.each([
  [{ pending_review: 1 }, 'waiting', 'toast 申请已提交，通过后即可加入'],
  [{ join_state: 2 }, 'waiting', 'toast 申请已提交，通过后即可加入'],
  [{ join_state: 0, join_status: 'pending' }, 'waiting', 'toast 申请已提交，通过后即可加入'],
  [{ join_state: 3 }, 'waiting', undefined],
  [{ join_state: 1, member_count: 80 }, 'joined', 'toast 加入成功'],
  [{}, 'joined', 'toast 加入成功'],
])('who asks to join and hears %o is %s', async (data, membership, said) => {
  await phone.login('sora')
  const page = await open(cafe(36))
  const { memberCount } = page.shown()
  phone.service.next({ action: JOIN, ...answer(data) })
  // The reload after joining gets no answer, so the checks see only what the join's own answer has
  // changed.
  phone.service.next({ action: 'community_hub/cafe_detail', drop: true, times: 9 })
  await page.joinOrLeave()
  // A count in the answer wins. Without one, the member who joined adds 1 to the old count.
  const joined = 'member_count' in data ? 80 : memberCount + 1
  const count = membership === 'joined' ? joined : memberCount
  expect(page.shown()).toMatchObject({ membership, memberCount: count })
  expect(phone.seen.filter((what) => what.startsWith('toast'))).toEqual(said ? [said] : [])
})

it('joins and leaves a cafe by its local group', async () => {
  await phone.login('sora')
  const page = await open(cafe(32))
  await page.joinOrLeave()
  expect(page.shown().membership).toBe('joined')
  await page.joinOrLeave()
  expect(page.shown().membership).toBe('none')
  // Cafe 32 has the local group 21, and both calls must name that group, not the cafe.
  expect(sent('_meeting').map(({ fields }) => fields.group_id)).toEqual([21, 21])
  expect(sent('_cafe')).toEqual([])
})

it('tells somebody who waits to be patient, and a guest to log in', async () => {
  const guest = await open(meeting(21))
  await guest.joinOrLeave()
  await phone.login('xiaomei')
  const applicant = await open(cafe(7))
  await applicant.joinOrLeave()
  expect(phone.seen.filter((what) => what.startsWith('toast'))).toEqual([
    'toast 请登录',
    'toast 申请正在审核，请耐心等待',
  ])
  // Neither of them may reach the backend: the applicant is stopped before the action starts, the
  // guest by the check for a session.
  expect([...sent('join_meeting'), ...sent('join_cafe')]).toEqual([])
})

it('keeps a group as joined on the phone after a logout', async () => {
  await phone.login('sora')
  await (await open(meeting(22))).joinOrLeave()
  clearAllSessions()
  // Without a key, what the phone has kept decides. Group 23, which nobody joined here, shows that
  // the logout alone doesn't make a member.
  expect((await open(meeting(22))).shown().membership).toBe('joined')
  expect((await open(meeting(23))).shown().membership).toBe('none')
})

it('lets in who waits, one at a time', async () => {
  await phone.login('xiaomei')
  const page = await open(cafe(34))
  // Taken before the reviews, so that requests[1] still means the same person once the first has
  // left the list.
  const { requests, memberCount, members } = page.shown()
  expect(requests).toHaveLength(2)
  // Both reviews use the same key, so the second is ignored while the first runs. One request is
  // left, and the rejection has to be sent again below.
  await Promise.all([page.review(requests[0]!, 'approve'), page.review(requests[1]!, 'reject')])
  expect(page.shown()).toMatchObject({ pendingCount: 1, memberCount: memberCount + 1 })
  expect(page.shown().members).toHaveLength(members.length + 1)
  await page.review(requests[1]!, 'reject')
  expect(page.shown()).toMatchObject({ requests: [], memberCount: memberCount + 1 })
})

it('offers to add a member until they are a friend, and again once they no longer are', async () => {
  await phone.login('xiaomei')
  const page = await open(cafe(34))
  const neighbour = () => page.shown().members.find(({ name }) => name === '金老师')!
  const self = page.shown().members.find(({ name }) => name === '小梅')!
  expect([page.canAdd(neighbour()), page.canAdd(self)]).toEqual([true, false])

  // This answer names no friend status. After the reload, the friend that the phone has kept must
  // still count as one.
  phone.service.next({ action: 'member_friend/add', ...answer({}) })
  await page.addFriend(neighbour())
  await page.reload()
  expect(page.canAdd(neighbour())).toBe(false)
  await deleteFriend(neighbour().id)
  await page.reload()
  // Deleting a friend has to clear what the phone kept as well, or the reload would show them as
  // accepted again.
  expect(page.canAdd(neighbour())).toBe(true)
})

it('offers none of those who were added in a row, whichever answer comes last', async () => {
  await phone.login('xiaomei')
  const page = await open(cafe(34))
  const strangers = page.shown().members.filter(page.canAdd)
  expect(strangers.length).toBeGreaterThan(1)
  // One slow answer arrives after the others. It must not put back the list of members from before
  // they were added.
  phone.service.next({ action: 'member_friend/add', delay: 20 })
  await Promise.all(strangers.map(page.addFriend))
  expect(page.shown().members.filter(page.canAdd)).toEqual([])
})

it('tells a group that is gone from one that nobody answered for', async () => {
  // Uses useGroup alone, since `open` waits for a group and none will come here.
  const gone = openTestPage(useGroup, meeting(999)).state
  await vi.waitFor(() => expect(gone.state.value).toBe('done'))
  phone.service.next({ action: '*', drop: true, times: 9 })
  const silent = openTestPage(useGroup, meeting(21)).state
  await vi.waitFor(() => expect(silent.state.value).toBe('error'))
  phone.service.next({ action: '*', times: 0 })
})
