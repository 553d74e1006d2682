/*
 * Drives the category sheet through the state it returns, with no component mounted. A helper
 * opens the sheet and waits for the top level, so each test starts from loaded options, taps them
 * by name and then plays out a repeated, closed or failed load.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { ref } from 'vue'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../../tests/support/platform'
import { useCategoryChoice } from './useCategoryChoice'

const action = 'member_flea/get_hope_address'
let phone: TestPlatform

beforeEach(async () => {
  phone = createTestPlatform()
  await phone.login()
})

async function openSheet() {
  const chosen = ref({ id: 0, name: '', path: '' })
  const { state } = openTestPage(() => useCategoryChoice(chosen))
  const names = () => state.categoryOptions.value.map(({ name }) => name)
  async function tap(name: string) {
    const option = state.categoryOptions.value.find((each) => each.name === name)
    if (option) await state.selectCategoryOption(option)
  }
  state.openCategoryPopup()
  await vi.waitFor(() => expect(names()).toContain('家电'))
  return { ...state, chosen, names, tap }
}

test('a category is found level by level, and each level is asked for once', async () => {
  const sheet = await openSheet()
  await sheet.tap('家电')
  expect([sheet.names(), sheet.categoryPath.value]).toEqual([['厨房电器', '冰箱洗衣机'], '家电'])
  sheet.goBackCategoryLevel()
  expect(sheet.names()).toContain('家具')
  await sheet.tap('家电')
  await sheet.tap('厨房电器')
  expect(sheet.chosen.value).toEqual({ id: 121, name: '厨房电器', path: '家电 / 厨房电器' })
  expect(sheet.isOpen.value).toBe(false)
  // One call for the top and one for 家电: the second visit to 家电 is answered from the levels
  // already known.
  expect(phone.service.calls.filter((call) => call.action === action)).toHaveLength(2)
})

test('a double tap goes down one level, not two', async () => {
  const sheet = await openSheet()
  // Both taps share one request, but the second turn outdates the first, whose `enter` gives
  // undefined: it neither adds a level nor chooses 家电.
  await Promise.all([sheet.tap('家电'), sheet.tap('家电')])
  expect([sheet.isOpen.value, sheet.categoryPath.value]).toEqual([true, '家电'])
})

test('whoever closes the sheet while a level loads has chosen nothing', async () => {
  const sheet = await openSheet()
  phone.service.next({ action, drop: true })
  const tap = sheet.tap('家电')
  // Closing cancels the turn before the request fails. Otherwise `enter` would give false, and 家电
  // would be chosen.
  sheet.closeCategoryPopup()
  await tap
  expect(sheet.chosen.value.id).toBe(0)
})

test.each([
  ['is empty', { text: '{"code":0,"data":[],"class":[]}' }],
  ['cannot be had', { drop: true }],
])('a category whose next level %s is chosen itself', async (_why, answer) => {
  const sheet = await openSheet()
  // Queued only once the sheet is open, as the top level asks with the same action and would use
  // the answer up.
  phone.service.next({ action, ...answer })
  await sheet.tap('家电')
  expect(sheet.chosen.value).toEqual({ id: 12, name: '家电', path: '家电' })
})
