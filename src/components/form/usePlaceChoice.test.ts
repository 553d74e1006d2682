/*
 * Checks how a form gets its place and keeps it up to date: from a tapped row, from a note or an
 * event of another page, and from the label the phone knows. Each test gets a new phone with a
 * logged-in member, without whom no places would be fetched from the backend. The composable runs
 * inside a test page, whose show hook the tests run by hand.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { nextTick, ref } from 'vue'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../tests/support/platform'
import { clearAllSessions } from '~/common/memberSession'
import { events, notes } from '~/config/signals'
import { normalizeLocationRecord, saveTradeAddress, type ChosenPlace } from '~/data/places'
import { pushRecentLocation, TRADE_PLACES } from '~/data/recentPlaces'
import { emitEvent } from '~/platform/bus'
import { leaveNote, readNote, writeStored } from '~/platform/store'
import { currentPlace, usePlaceChoice } from './usePlaceChoice'

let phone: TestPlatform
beforeEach(async () => {
  phone = createTestPlatform()
  await phone.login()
})

async function openForm() {
  const chosen = ref<ChosenPlace>({ text: '' })
  const { state, page } = openTestPage(() => usePlaceChoice(chosen))
  // A waiting note is taken only after the render, so chosen is not settled before this tick.
  await nextTick()
  const names = () => state.locationSavedOptions.value.map(({ place }) => place.detailAddress)
  return { ...state, page, chosen, names }
}

test('a tapped place keeps its row until the sheet opens again, and is listed once', async () => {
  const form = await openForm()
  form.openLocationPopup()
  await vi.waitFor(() => expect(form.names()).toEqual(['北大早市东门', '大学正门公交站']))
  const second = form.locationSavedOptions.value[1]?.place
  if (second) form.selectAddress(second)
  expect(form.chosen.value).toMatchObject({
    text: '延吉 延大区 大学正门公交站',
    place: { id: 2, areaId: 113 },
  })
  // The tap has already moved the place to the front of the recent ones, but the sheet reads those
  // only when it opens.
  expect(form.names()).toEqual(['北大早市东门', '大学正门公交站'])
  form.openLocationPopup()
  expect(form.names()).toEqual(['大学正门公交站', '北大早市东门'])
})

test('a form takes the place that waits for it, and then only from the list that it opened', async () => {
  // Page ids from the bottom to the top. The form takes an event only if its own id is the second
  // from the top.
  const stack = (...ids: number[]) => ids.map((id) => ({ id, route: 'pages/test', query: {} }))
  const { router } = phone.platform
  // The note serves a form that has yet to open, the event one that is already there.
  const handOver = (place: object) => {
    leaveNote(notes.tradePlaceChosen, place)
    emitEvent(events.tradePlaceChosen, place)
  }
  // Left before the form exists, so it can arrive by the note alone.
  leaveNote(notes.tradePlaceChosen, { id: 'local_1', area_info: '延吉 河南区', detail: '3号楼' })
  const form = await openForm()
  expect(form.chosen.value.text).toBe('延吉 河南区 3号楼')

  // An order's address, and a place for another form above this one
  emitEvent(events.addressChosen, { address_id: 9, address: '珲春 口岸路 2号楼 301' })
  // Page 7 lies right below the top, so the event is not for this form. Showing the page again
  // doesn't take the note either.
  router.pageStack = () => stack(form.page.id, 7, 8)
  handOver({ id: 5, address: '图们 口岸大街' })
  form.page.run('show')
  expect(form.chosen.value.text).toBe('延吉 河南区 3号楼')

  router.pageStack = () => stack(form.page.id, 7)
  handOver({ id: 6, address: '龙井 市场' })
  expect(form.chosen.value).toMatchObject({ text: '龙井 市场', place: { id: 6 } })
  // Taking the event also removes the note; otherwise the next form to open would get this place
  // too.
  expect(readNote(notes.tradePlaceChosen)).toBeUndefined()
})

test.each([
  ['on the backend', 1, saveTradeAddress],
  ['on this phone', 'local_1', (place: object) => pushRecentLocation(TRADE_PLACES, place)],
])('a place %s that is corrected after it was chosen, brings its new text', async (_, id, save) => {
  const form = await openForm()
  form.selectAddress(normalizeLocationRecord({ id, address: '北大早市东门' }))
  // Opening the sheet starts the first load. While the state is idle, the show hook would not ask
  // the backend again.
  form.openLocationPopup()
  await save(normalizeLocationRecord({ id, detail: '北大早市西门' }))
  form.page.run('show')
  await vi.waitFor(() => expect(form.chosen.value.text).toMatch(/北大早市西门$/))
})

// The note is still unread when the sessions are cleared. If it outlived them, the next form would
// take it after its render.
test('a place that one member left behind is not handed to the next', async () => {
  leaveNote(notes.tradePlaceChosen, { area_info: '延吉 河南区', name: '小梅' })
  clearAllSessions()
  await phone.login('haneul')
  expect((await openForm()).chosen.value.text).toBe('')
})

// The known label goes before the stored one and loses its blanks. A label that only says "current
// position", in Chinese or Korean, gives an empty text, even when a real name is stored.
test.each([
  ['延吉 河南区', undefined, '延吉 河南区'],
  ['延吉 河南区', ' 珲春 ', '珲春'],
  ['当前位置', undefined, ''],
  ['延吉 河南区', '현재 위치', ''],
])('stored as "%s" and known as "%s", the place of a new post is "%s"', (stored, known, text) => {
  writeStored('GLOBAL_LOCATION_LABEL', stored)
  phone.platform.app.globalData.locationLabel = known
  expect(currentPlace()).toEqual({ text })
})
