import { beforeEach, expect, test, vi } from 'vitest'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../tests/support/platform'
import { readNote } from '~/platform/store'
import { notes } from '~/config/signals'
import { usedThing } from './kinds/usedThing'
import { usePublishForm } from './usePublishForm'

const publish = 'member_personal_store/publish_items'
let phone: TestPlatform

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  phone = createTestPlatform()
  return () => vi.useRealTimers()
})

const filled = {
  title: '九成新的电饭锅',
  description: '搬家用不上了',
  category: { id: 121, name: '厨房电器', path: '家电 / 厨房电器' },
  price: { amount: '80', isFree: false, isNegotiable: false },
  place: { text: '延吉 北大区' },
}

function openForm(query = {}) {
  const { state, page, cover } = openTestPage(() => usePublishForm(usedThing), query)
  return { ...state, page, cover }
}
const sent = () => phone.service.calls.filter(({ action }) => action === publish)

test('two taps publish once, and the home tab shows it', async () => {
  await phone.login()
  const form = openForm()
  Object.assign(form.form, filled)
  const taps = Promise.all([form.submit(), form.submit()])
  await vi.waitFor(() => expect(form.successNoticeVisible.value).toBe(true))
  void form.submit()
  await vi.runAllTimersAsync()
  await taps
  expect(sent()).toHaveLength(1)
  expect(phone.seen).toEqual(['tab /pages/home/index'])
  expect(readNote(notes.homeFeedChanged)).toBeTruthy()
})
