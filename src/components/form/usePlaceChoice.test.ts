import { beforeEach, expect, test, vi } from 'vitest'
import { ref } from 'vue'
import {
  createTestPlatform,
  openTestPage,
  type TestPlatform,
} from '../../../tests/support/platform'
import { clearAllSessions } from '~/common/memberSession'
import { events, notes } from '~/config/signals'
import type { ChosenPlace } from '~/data/places'
import { emitEvent } from '~/platform/bus'
import { leaveNote, writeStored } from '~/platform/store'
import { currentPlace, usePlaceChoice } from './usePlaceChoice'

let phone: TestPlatform
beforeEach(async () => {
  phone = createTestPlatform()
  await phone.login()
})

function openForm() {
  const chosen = ref<ChosenPlace>({ text: '' })
  const { state, page } = openTestPage(() => usePlaceChoice(chosen))
  const names = () => state.locationSavedOptions.value.map(({ place }) => place.detailAddress)
  return { ...state, page, chosen, names }
}

test('a tapped place keeps its row until the sheet opens again, and is listed once', async () => {
  const form = openForm()
  form.openLocationPopup()
  await vi.waitFor(() => expect(form.names()).toEqual(['北大早市东门', '大学正门公交站']))
  const second = form.locationSavedOptions.value[1]?.place
  if (second) form.selectAddress(second)
  expect(form.chosen.value).toMatchObject({
    text: '延吉 延大区 大学正门公交站',
    place: { id: 2, areaId: 113 },
  })
  expect(form.names()).toEqual(['北大早市东门', '大学正门公交站'])
  form.openLocationPopup()
  expect(form.names()).toEqual(['大学正门公交站', '北大早市东门'])
})

test('a place that another page hands over is taken, whichever way it comes', async () => {
  leaveNote(notes.tradePlaceChosen, { id: 'local_1', area_info: '延吉 河南区', detail: '3号楼' })
  const form = openForm()
  expect(form.chosen.value.text).toBe('延吉 河南区 3号楼')
  emitEvent(events.addressChosen, { address_id: 9, address: '珲春 口岸路' })
  expect(form.chosen.value).toMatchObject({ text: '珲春 口岸路', place: { id: 9 } })
  form.page.run('show')
  expect(form.chosen.value.text).toBe('珲春 口岸路')
})

test('a place that one member left behind is not handed to the next', async () => {
  leaveNote(notes.tradePlaceChosen, { area_info: '延吉 河南区', name: '小梅' })
  clearAllSessions()
  await phone.login('haneul')
  expect(openForm().chosen.value.text).toBe('')
})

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
