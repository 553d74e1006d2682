/*
 * Drives the questions page on a test platform, from opening it to what the service is sent.
 * `open` waits for the first answer, then hands back the state with two helpers: one reads the tab
 * names, the other taps the bar button. A new platform is made before each test, and answers to
 * dialogs are queued on it ahead of the step that asks for them.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../../tests/support/platform'
import { useConsults } from './useConsults'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

async function open() {
  const { state, page } = openTestPage(useConsults, { items_id: '5005', title: '%E8%8C%B6' })
  await vi.waitFor(() => expect(state.state.value).toBe('done'))
  const names = () => state.tabs.value.map(({ name }) => name)
  return { ...state, names, ask: () => page.run('barButton', { index: 0 }) }
}

it('one answer feeds the three tabs, and a question goes from all of them', async () => {
  await phone.login()
  const { names, ask, actions, isWriting, nickname, tabs } = await open()
  expect(names()).toEqual(['全部 2', '已回复 1', '待回复 1'])

  ask()
  await vi.waitFor(() => expect(isWriting.value).toBe(true))
  expect(nickname.value).toBe('小梅')
  actions.draft.value = ' 能机洗吗？ '
  await actions.submit()
  expect(phone.seen.at(-1)).toBe('toast 咨询已提交')
  expect(isWriting.value).toBe(false)
  await vi.waitFor(() => expect(names()).toEqual(['全部 3', '已回复 1', '待回复 2']))

  // Both answers must be queued first: `openActions` takes a pick from the sheet, then a yes. The
  // question removed has no reply, so the first tab goes from 3 to 2 and the last from 2 to 1.
  phone.answers.actionSheet.push(1)
  phone.answers.confirm.push(true)
  await actions.openActions(tabs.value[2]!.list[0]!)
  expect(names()).toEqual(['全部 2', '已回复 1', '待回复 1'])
})

it.each([
  [true, { is_anonymous: '0', member_name: '赵明' }],
  [false, { is_anonymous: '1', member_name: '' }],
])(
  'never publishes the number that somebody logs in with (with a name: %s)',
  async (usesNickname, fields) => {
    await phone.login('13800001234')
    const consults = await open()
    consults.ask()
    await vi.waitFor(() => expect(consults.isWriting.value).toBe(true))
    consults.usesNickname.value = usesNickname
    consults.actions.draft.value = '几天到？'
    await consults.actions.submit()
    const sent = phone.service.calls.find(({ action }) => action === 'items/items_consult_add')
    expect(sent?.fields).toMatchObject(fields)
  },
)

it('leads guests to the login, and back to the same question', async () => {
  const { ask, isWriting } = await open()
  ask()
  // The page's address sits encoded inside the login's, so its `?`, `=` and `&` show up as `%3F`,
  // `%3D` and `%26`.
  await vi.waitFor(() => expect(phone.seen.at(-1)).toContain('consults%3Fitems_id%3D5005%26title'))
  expect(isWriting.value).toBe(false)
})
