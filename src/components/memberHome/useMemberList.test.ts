/*
 * Tests the list of a member's things against a test phone, and the masking of mobile numbers in
 * names. `openList` opens the page with a query and waits until its first load has ended, well or
 * badly; the tests then read the refs it returns. A fresh phone before each test keeps prepared
 * answers from leaking into the next.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../tests/support/platform'
import { maskMobileNumbers } from '~/data/names'
import type { RouteQuery } from '~/platform/router'
import { useMemberList } from './useMemberList'

const ITEMS = 'member_home/list_items'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

async function openList(query: RouteQuery) {
  const { state } = openTestPage(useMemberList, query)
  // The page starts its load without handing out a promise, so the state is the thing to wait for.
  await vi.waitFor(() => expect(['done', 'error']).toContain(state.state.value))
  return state
}

// Twelve digits in a row are no mobile number and stay, and so do groups of three, four and four.
test.each([
  ['小王 13800001234', '小王 138*****234'],
  ['小王+86-138-00001-234!', '小王+86 138*****234!'],
  ['8613800001234', '86 138*****234'],
  ['138000012345', '138000012345'],
  ['138 0000 1234', '138 0000 1234'],
  ['13800001234/13900005678', '138*****234/139*****678'],
])('the name %s shows as %s', (name, shown) => {
  expect(maskMobileNumbers(name)).toBe(shown)
})

test.each([
  [{ memberId: '101', type: 'used' }, 'personal_used'],
  [{ memberId: '101', tab: 'lesson' }, 'lesson'],
  // Somebody who sells nothing second-hand.
  [{ memberId: '102' }, 'used_car'],
])('the address %j opens the tab %s', async (query: RouteQuery, tab) => {
  const { activeType, list } = await openList(query)
  expect(activeType.value).toBe(tab)
  expect(list.value.map(({ type }) => type)).toContain(tab)
})

test('a member who is known by name alone is asked for by that name', async () => {
  const { displayName, list } = await openList({ memberName: '13800001234' })
  expect(displayName.value).toBe('138*****234')
  expect(list.value).toHaveLength(4)
})

test('of two tabs that answer late, the chosen one shows', async () => {
  const { list, state, switchType } = await openList({ memberId: '101' })
  // The answer for the first tab is held back, so the one for `lesson` overtakes it. Awaiting
  // `first` afterwards makes sure the late answer has come in before the list is checked.
  phone.service.next({ action: ITEMS, delay: 40 })
  const first = switchType('used_car')
  await switchType('lesson')
  await first
  expect(new Set(list.value.map(({ type }) => type))).toEqual(new Set(['lesson']))
  expect(state.value).toBe('done')
})

test('a member who could not be asked for has no empty list', async () => {
  phone.service.next({ action: 'member_home/profile', drop: true })
  const { state, loadMore, list } = await openList({ memberId: '101' })
  expect(state.value).toBe('error')
  // Without a home, `loadMore` starts again from the profile, and this time the request isn't
  // dropped.
  await loadMore()
  expect(list.value).toHaveLength(4)
})
