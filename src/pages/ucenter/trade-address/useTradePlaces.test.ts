/*
 * Drives `useTradePlaces` as a guest and as a member and compares the rows with what the phone,
 * the backend and the waiting note hold. Some tests let a reply fail, get lost or come late,
 * others change the backend behind the page's back, to see which copy of a place wins.
 */
import { expect, it, vi } from 'vitest'
import { notes } from '~/config/signals'
import { deleteTradeAddress, saveTradeAddress } from '~/data/places'
import { readNote, writeStored } from '~/platform/store'
import { createTestPlatform, openTestPage } from '../../../../tests/support/platform'
import { useTradePlaces } from './useTradePlaces'

/**
 * An empty name leaves the visitor a guest. Waiting for "done" matters for members, whose rows
 * come from the backend.
 */
async function open(username = '', query = { mode: 'select' }) {
  const phone = createTestPlatform()
  if (username) await phone.login(username)
  const { state: places } = openTestPage(useTradePlaces, query)
  await vi.waitFor(() => expect(places.state).toBe('done'))
  return { ...phone, places }
}
const namesOf = ({ rows }: Awaited<ReturnType<typeof open>>['places']) =>
  rows.map(({ place }) => place.address)

it('hands the tapped place to the form and goes back once, whatever is tapped twice', async () => {
  const { places, seen } = await open('xiaomei')
  const [first, second] = places.rows
  if (!first || !second) throw new Error('小梅 has two places')
  // Both taps run under the same key, so the second is dropped while the first is busy: one note,
  // with the first place, and one step back.
  await Promise.all([places.select(first.place), places.select(second.place)])
  expect(readNote(notes.tradePlaceChosen)).toMatchObject({ id: first.place.id })
  expect(seen.filter((line) => line === 'back')).toHaveLength(1)
})

it('keeps a new place on the phone, for guests too', async () => {
  const { places, service } = await open()
  places.detail = ' 早市 东门 '
  await places.add()
  // Nothing was picked, so the area is the first district of the first city. The street is trimmed
  // only at its ends.
  expect(namesOf(places)).toEqual(['延吉 北大区 早市 东门'])
  expect(readNote(notes.tradePlaceChosen)).toMatchObject({ cityId: 1, areaId: 101 })
  expect(service.calls.filter(({ action }) => action.includes('hope_address'))).toEqual([])
})

it('lists a place once that is corrected to one that was there already', async () => {
  const { places } = await open()
  for (const house of ['3栋', '5栋']) {
    // The id of a new place is made from the clock, so a step of one millisecond keeps the two
    // houses apart.
    vi.setSystemTime(Date.now() + 1)
    places.detail = house
    await places.add()
  }
  expect(places.rows).toHaveLength(2)
  places.openEdit(places.rows[0]!.place)
  // The first row is the newest, 5栋. Corrected to 3栋 it has the same address as the other row, and
  // one of them has to go.
  places.editedDetail = '3栋'
  await places.saveEdit()
  expect(namesOf(places)).toEqual(['延吉 北大区 3栋'])
})

it('changes and deletes a place of the backend, and keeps it when that is refused', async () => {
  const { places, service, seen } = await open('xiaomei', { mode: '' })
  const place = places.rows[0]?.place
  if (!place) throw new Error('小梅 has places')
  places.openEdit(place)
  places.editedDetail = '西门'
  await places.saveEdit()
  expect(namesOf(places)[0]).toBe('延吉 北大区 西门')
  expect(places.edited).toBeUndefined()

  // The refusal comes before anything is taken from the phone or the list, so both rows stay.
  service.next({ action: 'member_flea/delete_hope_address', error: '系统繁忙' })
  await places.remove(place)
  expect(seen.at(-1)).toBe('toast 系统繁忙')
  expect(places.rows).toHaveLength(2)

  // Its reply gets lost, and the next try hears that there is no such place.
  service.next({ action: 'member_flea/delete_hope_address', lose: true })
  await places.remove(place)
  expect(places.rows).toHaveLength(2)
  // This try fails as well, but the list that is then loaded no longer has the place, and so the
  // row goes.
  await places.remove(place)
  expect(namesOf(places)).toEqual(['延吉 延大区 大学正门公交站'])
  await places.remove(places.rows[0]!.place)
  expect(places.rows).toEqual([])
})

it('shows a place once that was edited on two phones, as the backend has it', async () => {
  const { places, service } = await open('xiaomei', { mode: '' })
  const edit = (street: string) => {
    places.openEdit(places.rows[0]!.place)
    places.editedDetail = street
    return places.saveEdit()
  }
  await edit('西门')
  // Saving past the page plays the second phone. The copy on this phone still says 西门 until the
  // list is loaded again, and then the backend's 南门 has to win.
  await saveTradeAddress({ ...places.rows[0]!.place, detailAddress: '南门' })
  places.retry()
  const others = '延吉 延大区 大学正门公交站'
  await vi.waitFor(() => expect(namesOf(places)).toEqual(['延吉 北大区 南门', others]))

  // A reply without a place matches no row, so the page has to load the list again to show 东门.
  service.next({ action: 'member_flea/save_hope_address', data: { address: null } })
  await edit('东门')
  expect(namesOf(places)).toEqual(['延吉 北大区 东门', others])

  // The place is gone from the backend before the edit is sent. The copy that the earlier edits
  // left on this phone must go too, or the row would live on.
  await deleteTradeAddress(places.rows[0]!.place.id)
  await edit('北门')
  expect(namesOf(places)).toEqual([others])
})

it('leaves the place open that is corrected while another is still saved', async () => {
  const { places, service } = await open('xiaomei', { mode: '' })
  const [first, second] = places.rows
  places.openEdit(first!.place)
  service.next({ action: 'member_flea/save_hope_address', delay: 20 })
  const saving = places.saveEdit()
  // The second place is opened during the 20 ms of the first save. When that ends it may only
  // close the place it began with.
  places.openEdit(second!.place)
  await saving
  expect(places.edited).toBe(second!.place)
})

it('begins the next post with a new place as it was corrected, and not once it was deleted', async () => {
  const { places } = await open('xiaomei', { mode: '' })
  places.detail = '3栋 502'
  await places.add()
  const added = places.rows[0]!.place
  // Another place is removed first, which must leave the waiting note alone because the ids
  // differ.
  await places.remove(places.rows[1]!.place)
  places.openEdit(added)
  places.editedDetail = '北门'
  await places.saveEdit()
  expect(readNote(notes.tradePlaceChosen)).toMatchObject({ address: '延吉 北大区 北门' })
  // The corrected place is the one the note holds, so removing it has to take the note away.
  await places.remove(places.rows[0]!.place)
  expect(readNote(notes.tradePlaceChosen)).toBeUndefined()
})

it('keeps the area that was picked while the phone still looked for itself', async () => {
  const { places, answers } = await open()
  answers.getPosition.push({ latitude: 42.9, longitude: 129.5, address: { city: '龙井' } })
  const found = places.useCurrent()
  // The pick comes while the position is still awaited and cancels that search, so 龙井 is neither
  // chosen nor kept in `here`.
  places.area = { cityId: 1, districtId: 105 }
  await found
  expect(places.area).toEqual({ cityId: 1, districtId: 105 })
  expect(places.here).toBeUndefined()
})

it('takes the place that the app knows when the phone finds none', async () => {
  const { places, seen } = await open()
  // No position is queued, so the search fails. The stored label then serves as the place, and its
  // area id is found from the names in it.
  writeStored('GLOBAL_LOCATION_LABEL', '延吉 延大区')
  await places.useCurrent()
  await places.add()
  expect(seen).toContain('toast 定位失败')
  expect(readNote(notes.tradePlaceChosen)).toMatchObject({ address: '延吉 延大区', areaId: 113 })
})
