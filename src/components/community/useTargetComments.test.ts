/*
 * Runs `useTargetComments` on test pages about the same target and checks loading, writing,
 * removing and how the pages pass the count on. Lists load in the background, so the tests wait
 * for them to change before looking.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { ref } from 'vue'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../tests/support/platform'
import type { CommunityTarget } from '~/config/signals'
import { useTargetComments } from './useTargetComments'

let phone: TestPlatform
beforeEach(async () => {
  phone = createTestPlatform()
  await phone.login('xiaomei')
})

const restaurant = { targetType: 'life', targetId: 24 }

it('loads the comments of whatever the page is about, and tells the others', async () => {
  // Starts without a target, as a page does whose content is still loading; setting it below
  // starts the list.
  const target = ref<CommunityTarget>()
  const { state: comments } = openTestPage(() => useTargetComments(() => target.value))
  const { state: other } = openTestPage(() => useTargetComments(() => restaurant))
  target.value = restaurant
  await vi.waitFor(() => expect(comments.list.items.value).not.toEqual([]))
  const before = comments.count.value
  expect(comments.list.items.value.every(({ name }) => name)).toBe(true)

  comments.draft.value = '周末去！'
  await comments.submit()
  const [written] = comments.list.items.value
  expect(written).toMatchObject({ content: '周末去！', name: '小梅', canDelete: true })
  // The other page takes the number straight from the event, but its list has to be fetched again,
  // hence the wait below.
  expect([comments.count.value, other.count.value]).toEqual([before + 1, before + 1])
  await vi.waitFor(() => expect(other.list.items.value[0]).toEqual(written))

  // Index 1 of the menu is delete, which then asks for a confirmation.
  phone.answers.actionSheet.push(1)
  phone.answers.confirm.push(true)
  await comments.openActions(written!)
  expect(other.count.value).toBe(before)

  target.value = { targetType: 'life', targetId: 999 }
  await vi.waitFor(() => expect(comments.list.state.value).toBe('error'))
  expect(comments.list.items.value).toEqual([])
})

it('shows a comment whose answer got lost, so that nobody sends it again', async () => {
  const { state: comments } = openTestPage(() => useTargetComments(() => restaurant))
  await vi.waitFor(() => expect(comments.list.items.value).not.toEqual([]))
  // The comment gets through and only its answer is lost, so it can show up only by loading the
  // list again.
  phone.service.next({ action: 'member_neighborhood_hub/add_comment', lose: true })
  comments.draft.value = '排队吗？'
  await comments.submit()
  await vi.waitFor(() => expect(comments.list.items.value[0]?.content).toBe('排队吗？'))
})
