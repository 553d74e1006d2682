/*
 * Checks the sheet in which a member picks a city or district, both for the address of a parcel
 * and for narrowing the list. The two uses differ: a parcel's choice waits for confirm and may
 * carry the phone's position, while the list takes a pick at once. The sheet shares its regions
 * and the place of the phone with the page around it, so each test opens all three together and
 * then picks rows by name or queues a position.
 */
import { expect, test, vi } from 'vitest'
import { nextTick, ref } from 'vue'
import { useRegions } from '~/components/region/useRegions'
import type { DevicePosition } from '~/platform/location'
import { writeStored } from '~/platform/store'
import { createTestPlatform, openTestPage } from '../../../../tests/support/platform'
import { useAddressForm } from './useAddressForm'
import { useCitySheet } from './useCitySheet'
import { useHere } from './useHere'

async function open(use: 'for a parcel' | 'for the list' = 'for a parcel') {
  const phone = createTestPlatform()
  // A place remembered from earlier, stored before the page opens so that it is there from the
  // start.
  writeStored('GLOBAL_LOCATION_LABEL', '吉林省 延边 珲春')
  const isOpen = ref(false)
  const choose = vi.fn()
  const { state } = openTestPage(() => {
    const regions = useRegions()
    const here = useHere(() => regions.value)
    const isForParcel = () => use === 'for a parcel'
    const options = { isOpen, regions: () => regions.value, here: () => here, isForParcel, choose }
    return { here, sheet: useCitySheet(options) }
  })
  // The sheet starts closed and is opened only now, so that whatever watches isOpen sees it
  // change; the tick lets those watchers run.
  isOpen.value = true
  await nextTick()
  const { here, sheet } = state
  // Picks only from what is listed at that moment, the search results while a keyword is typed and
  // the rows otherwise, and throws for a name that isn't there.
  function pick(name: string) {
    const areas = sheet.keyword ? sheet.found.flatMap(([, found]) => found) : sheet.rows
    const area = areas.find((each) => each.name === name)
    if (!area) throw new Error(`No row ${name}`)
    sheet.pick(area)
  }
  return { ...phone, isOpen, choose, here, sheet, pick }
}

const inBeida = { latitude: 42.922, longitude: 129.506 }
const inShanghai = { latitude: 31.2, longitude: 121.5 }
const beida = { cityId: 1, districtId: 101 }
const prefecture = '吉林省 延边朝鲜族自治州'

test('a choice reaches the form of a new address when it is confirmed', async () => {
  const { sheet, pick, choose, seen, isOpen } = await open()
  // With nothing chosen yet, confirm only shows a hint.
  sheet.confirm()
  expect(seen).toContain('toast 选择收货地址')
  for (const name of [prefecture, '延吉', '北大区']) pick(name)
  expect(sheet.chosen).toBe(`${prefecture} 延吉 北大区`)

  // Closing without confirm drops the choice: the sheet opens again with nothing chosen, and the
  // form has heard of nothing.
  isOpen.value = false
  await nextTick()
  isOpen.value = true
  await nextTick()
  expect(sheet.chosen).toBeUndefined()
  expect(choose).not.toHaveBeenCalled()

  for (const name of [prefecture, '延吉', '北大区']) pick(name)
  sheet.confirm()
  expect(choose).toHaveBeenCalledExactlyOnceWith(beida, undefined)
})

test('no parcel is sent to a city that has districts', async () => {
  const { sheet, pick, answers, service } = await open()
  // The search cuts the ending 市 off, so 延吉市 finds 延吉. Picking that city opens its districts
  // instead of choosing it.
  sheet.keyword = '延吉市'
  pick('延吉')
  expect(sheet.listed?.name).toBe('延吉')
  expect(sheet.rows.every(({ districtId }) => districtId > 0)).toBe(true)

  sheet.back()
  pick('图们')
  // The position is matched to a city without a district, so the sheet may only open 延吉 and choose
  // nothing.
  const yanji = { area_id: 1, area_parent_id: 0, area_name: '延吉' }
  service.next({ action: 'area/coordinate_match', data: { area_info: yanji } })
  answers.getPosition.push(inBeida)
  await sheet.locate()
  expect([sheet.listed?.name, sheet.chosen]).toEqual(['延吉', undefined])

  const { state } = openTestPage(() => {
    const regions = useRegions()
    return useAddressForm({ regions: () => regions.value, isDefault: () => true, saved: vi.fn() })
  })
  // The form holds to the same rule by itself: city 1 has districts and none is given, so submit
  // stops at the message and sends nothing.
  const area = { cityId: 1, districtId: 0 }
  Object.assign(state.form, { area, detailAddress: '3-201', name: '小梅', phone: '137' })
  await state.submit()
  expect(state.messages.value).toMatchObject({ area: '请选择具体区域' })
  expect(service.calls.map(({ action }) => action)).not.toContain('member_address/address_add')
})

test('the list is narrowed at once, to a whole city, too', async () => {
  const { pick, choose } = await open('for the list')
  // Five picks make three choices. 延吉 is picked twice, yet the whole city, with district 0, comes
  // out once.
  for (const name of ['全部城市', prefecture, '延吉', '延吉', '北大区']) pick(name)
  expect(choose.mock.calls.map(([area]) => area)).toEqual([
    { cityId: 0, districtId: 0 },
    { cityId: 1, districtId: 0 },
    beida,
  ])
})

test('what is found stands in Chinese order, by its first character', async () => {
  const { sheet } = await open()
  // Each title is the first character of the name found, not the typed one, and the groups follow
  // the Chinese collation: 北, 大, 延.
  sheet.keyword = '大'
  const found = sheet.found.map(([title, areas]) => [title, ...areas.map(({ name }) => name)])
  expect(found).toEqual([
    ['北', '北大区'],
    ['大', '大成村'],
    ['延', '延大区'],
  ])
  // The prefecture's own name contains 延边 but begins with 吉, so that is the title it stands under.
  sheet.keyword = '延边'
  expect(sheet.found.map(([title]) => title)).toContain('吉')
})

test('a new address takes the place where the phone is now, the list when it is asked to', async () => {
  const parcel = await open()
  // For a parcel the remembered place isn't shown; for the list it is.
  expect(parcel.sheet.place).toBe('')
  parcel.answers.getPosition.push(inBeida)
  await parcel.sheet.locate()
  parcel.sheet.confirm()
  // The position goes along with a parcel's area, while the list below gets the area alone.
  expect(parcel.choose).toHaveBeenCalledExactlyOnceWith(beida, inBeida)

  const list = await open('for the list')
  expect([list.sheet.place, list.here.city?.name]).toEqual(['吉林省 延边 珲春', '珲春'])
  list.answers.getPosition.push(inBeida)
  await list.sheet.locate()
  // Locating only moves the place of the phone; the list isn't narrowed until takeHere.
  expect([list.here.city?.name, list.choose.mock.calls]).toEqual(['延吉', []])
  await list.sheet.takeHere()
  expect(list.choose).toHaveBeenCalledExactlyOnceWith(beida)

  // Only a remembered place is there this time, and takeHere still has to arrive at the district
  // where the phone is now.
  const remembered = await open('for the list')
  remembered.answers.getPosition.push(inBeida)
  await remembered.sheet.takeHere()
  expect(remembered.choose).toHaveBeenCalledExactlyOnceWith(beida)
})

test('outside of the region no place stands in the card, nor above the list', async () => {
  const { sheet, here, choose, answers, seen } = await open('for the list')
  answers.getPosition.push(inShanghai)
  await sheet.takeHere()
  // The remembered 珲春 has to go, too, or the card would name a city where the phone isn't.
  expect([sheet.place, here.city, choose.mock.calls]).toEqual(['', undefined, []])
  expect(seen.at(-1)).toMatch(/^toast 当前定位不在延边/)
})

test.each([
  ['another choice', inBeida, `${prefecture} 图们`],
  ['the sheet has closed', inShanghai, undefined],
])('a place that the phone finds after %s comes too late', async (_after, at, chosen) => {
  const { sheet, pick, platform, isOpen, seen } = await open()
  let answer = (_at: DevicePosition) => {}
  // The test keeps the resolver, so the position arrives exactly when it says so.
  platform.location.getPosition = () => new Promise((resolve) => (answer = resolve))
  const located = sheet.locate()
  // The search must be under way before the member does something else.
  await vi.waitFor(() => expect(seen).toContain('loading 正在定位'))
  if (chosen) for (const name of [prefecture, '图们']) pick(name)
  else isOpen.value = false
  await nextTick()
  answer(at)
  await located
  expect([sheet.chosen, sheet.place]).toEqual([chosen, ''])
  // Even the position in Shanghai brings no toast, though it would with the sheet still open: a
  // late answer is dropped silently.
  expect(seen.filter((line) => line.startsWith('toast'))).toEqual([])
})
