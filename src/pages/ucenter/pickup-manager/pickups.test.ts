/*
 * Checks the rules by which pickup tasks move from one status to the next, then the pickup page
 * and the photos of a return on a simulated platform. The page tests are mostly about timing:
 * answers are delayed, dropped or refused through service.next while the runner changes city or
 * seller, and old tasks must not show up where they no longer belong.
 */
import { expect, test, vi } from 'vitest'
import { watch } from 'vue'
import { createTestPlatform, openTestPage } from '../../../../tests/support/platform'
import { fetchPickupSummary } from '~/data/pickup'
import { groupCurrentStatusFilter, groupPrimaryStatus, stepsFrom } from './steps'
import { usePickups } from './usePickups'
import { useReturnMedia } from './useReturnMedia'

// Rank decides, not number: two requested and one picking stand as picking. Contacting counts as
// requested and selling as picked, a count of 0 is ignored, and a group without counts stands as
// requested.
test.each([
  [{ picking: 1, cancel_requested: 1 }, 'cancel_requested', ['cancel_completed']],
  [{ requested: 2, picking: 1 }, 'picking', ['picked', 'cancelled']],
  [{ contacting: 1, selling: 3 }, 'requested', ['picking']],
  [{ selling: 1, picking: 0 }, 'picked', []],
  [{ cancelled: 1 }, 'cancelled', ['picking']],
  [{}, 'requested', ['picking']],
])('%o stands as %s and leads to %o', (counts, status, steps) => {
  expect(groupPrimaryStatus(counts)).toBe(status)
  expect(stepsFrom(status)).toEqual(steps)
})

// Requested and contacting stand together as requested, so a step from there has to name both, or
// the contacting tasks would stay behind.
test.each([
  ['picking', 'requested', 'requested,contacting'],
  ['picking', 'cancelled', 'cancelled'],
  ['picked', 'picking', 'picking'],
  ['cancel_completed', 'cancel_requested', 'cancel_requested'],
] as const)('%s from %s changes only what is %s', (step, status, filter) => {
  expect(groupCurrentStatusFilter(step, status)).toBe(filter)
})

async function open() {
  const phone = createTestPlatform()
  await phone.login('wangshifu')
  const { state: pickups } = openTestPage(usePickups)
  await vi.waitFor(() => expect(pickups.groups).toHaveLength(4))
  // Looks the seller up anew at each call, so that counts are read from the current groups, and
  // names the one that is missing.
  const groupOf = (name: string) => {
    const group = pickups.groups.find(({ sellerName }) => sellerName === name)
    if (!group) throw new Error(`Nothing waits at ${name}'s`)
    return group
  }
  return { ...phone, pickups, groupOf }
}

test('another city shows its own tasks, not those that were read before', async () => {
  const { pickups, groupOf } = await open()
  pickups.toggle(groupOf('하늘').sellerMemberId)
  await vi.waitFor(() => expect(pickups.tasksOf(groupOf('하늘'))).toHaveLength(3))
  pickups.chooseCity('龙井')
  await vi.waitFor(() => expect(pickups.groups).toHaveLength(1))
  pickups.chooseCity('延吉')
  await vi.waitFor(() => expect(pickups.groups).toHaveLength(3))
  // The tasks were read before the city changed twice; coming back must not bring them up again.
  expect(pickups.tasksOf(groupOf('하늘'))).toBeUndefined()
})

test('tasks that come late stand under no other district', async () => {
  const { pickups, groupOf, service } = await open()
  const { sellerMemberId } = groupOf('하늘')
  service.next({ action: 'member_pickup/seller_items', delay: 50 })
  pickups.toggle(sellerMemberId)
  pickups.chooseCity('延吉')
  await vi.waitFor(() => expect(pickups.groups).toHaveLength(3))
  // Waits longer than the delay of 50 ms, so the late answer has arrived by the time it is
  // checked.
  await new Promise((done) => setTimeout(done, 100))
  expect(pickups.tasksOf(groupOf('하늘'))).toBeUndefined()
})

test("after a step the open seller's things stay until the new ones are there, and no longer", async () => {
  const { pickups, groupOf, service, answers } = await open()
  const seller = groupOf('하늘')
  const other = groupOf('13900005678')
  const shown = () => pickups.tasksOf(seller)?.map(({ status }) => status)
  pickups.toggle(seller.sellerMemberId)
  await vi.waitFor(() => expect(shown()).toEqual(['requested', 'contacting', 'picked']))

  const counts: (number | undefined)[] = []
  // A sync watcher records each change, even tasks that vanish for a moment and return, which a
  // batched one would miss.
  const stop = watch(shown, (now) => counts.push(now?.length), { flush: 'sync' })
  answers.confirm.push(true)
  await pickups.changeTask(pickups.tasksOf(seller)![0]!, 'picking')
  stop()
  expect(shown()).toEqual(['picking', 'contacting', 'picked'])
  expect(counts).not.toContain(undefined)

  // Their answer gets lost, at once or when another seller has been opened.
  const items = 'member_pickup/seller_items'
  // Once the new answer is lost, the old things must go too: they may no longer be true.
  service.next({ action: items, drop: true })
  await pickups.refresh()
  expect(shown()).toBeUndefined()
  pickups.retryTasks()
  await vi.waitFor(() => expect(shown()).toHaveLength(3))
  service.next({ action: items, drop: true, delay: 50 })
  const refreshed = pickups.refresh()
  // The other seller has to be opened while the answer is still on its way, so this waits until
  // loading has begun.
  await vi.waitFor(() => expect(pickups.tasksState).toBe('loading'))
  pickups.toggle(other.sellerMemberId)
  await refreshed
  expect(shown()).toBeUndefined()
})

test('only a runner has anything to fetch, and nobody else is offered another try', async () => {
  const phone = createTestPlatform()
  await phone.login('sora')
  const { state: pickups } = openTestPage(usePickups)
  await vi.waitFor(() => expect(pickups.emptyText).toBe('只有取件员可以操作'))
  // Not being a runner is a finished load with a text of its own, not a failure that could be
  // tried again.
  expect(pickups.state).toBe('done')

  const answer = (data: object) =>
    phone.service.next({ action: 'member_pickup/list', text: JSON.stringify({ code: 0, data }) })
  answer({ cityTabs: [], groups: {} })
  expect(await fetchPickupSummary()).toMatchObject({ isPickupRunner: false })
  // A city tab makes a runner even with a count of 0 and no groups; the answer above, without
  // tabs, doesn't.
  answer({ cityTabs: [{ key: '延吉', count: 0 }], groups: [] })
  expect(await fetchPickupSummary()).toMatchObject({ isPickupRunner: true })
})

test('a refused return keeps its sheet; one that is done moves the task on', async () => {
  const { pickups, groupOf, service, seen } = await open()
  const group = groupOf('13900005678')
  await pickups.changeGroup(group, 'cancel_completed')
  // Queued after changeGroup, as it is giveBack that sends the new status and has to meet the
  // error.
  service.next({ action: 'member_pickup/update_status', error: '系统繁忙' })
  await pickups.giveBack({ returnMethod: 'self_pickup' })
  expect(seen.at(-1)).toBe('toast 系统繁忙')
  expect(pickups.returning).toBeDefined()

  await pickups.giveBack({ returnMethod: 'self_pickup' })
  expect(pickups.returning).toBeUndefined()
  expect(groupOf('13900005678').statusCounts).toMatchObject({ cancel_completed: 2 })
})

test('a return waits for its photos from the tap on, and one that fails keeps no other back', async () => {
  const phone = createTestPlatform()
  await phone.login('wangshifu')
  const { state } = openTestPage(useReturnMedia)
  phone.answers.pickImages.push(['local/1.jpg', 'local/2.jpg', 'local/3.jpg'])
  phone.service.next({ action: 'member_pickup/media_upload', error: '图片太大' })
  // Not awaited yet: isAdding has to be true at once, before any photo is picked or uploaded.
  const added = state.addPhotos()
  expect(state.isAdding.value).toBe(true)
  await added
  // Three photos are picked and one upload is refused, which leaves two and a single toast.
  expect([state.media.value.length, phone.seen]).toEqual([2, ['toast 图片太大']])
})
