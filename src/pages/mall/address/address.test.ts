/*
 * Checks the address book and the form for a new address against a test service: choosing, handing
 * over, searching, and sending what was typed. A chosen address leaves the book as a note that the
 * page below reads, so the tests look at that note, at the log of what the phone showed, and at
 * the stored list. Several cases cut in at an awkward moment, such as a closed page, a lost answer
 * or an ended login.
 */
import { expect, test, vi } from 'vitest'
import { notes } from '~/config/signals'
import { addAddress, fetchAddressList } from '~/data/shop/account/addresses'
import { readNote } from '~/platform/store'
import { createTestPlatform, openTestPage } from '../../../../tests/support/platform'
import { useRegions } from '~/components/region/useRegions'
import { joinArea, useAddressForm } from './useAddressForm'
import { isAddressIn, useAddresses } from './useAddresses'

/**
 * Opens the book for choosing unless a test says otherwise, and waits until the list is loaded.
 */
async function open(query: Record<string, string> = { mode: 'select' }) {
  const phone = createTestPlatform()
  await phone.login()
  const opened = openTestPage(useAddresses, query)
  await vi.waitFor(() => expect(opened.state.state).toBe('done'))
  return { ...phone, page: opened.page, book: opened.state }
}

const typed = {
  ...{ name: '소라', phone: '13700000104', areaInfo: '연길 북대구', detailAddress: '3동 201호' },
  ...{ cityId: 1, areaId: 101, cityText: '연길', areaText: '북대구' },
  ...{ longitude: 129.5, latitude: 42.9, isDefault: true },
}

test('the goods go to the address that was tapped, once', async () => {
  const { book, seen } = await open()
  const [first, second] = book.addresses
  if (!first || !second) throw new Error('小梅 has several addresses')
  // Both taps share the key 'address', and the second comes while the first is still running: only
  // the first may set the default, leave the note and go back.
  await Promise.all([book.choose(second), book.choose(first)])
  expect(readNote(notes.addressChosen)).toMatchObject({ id: second.id })
  expect(seen.filter((line) => line === 'back')).toHaveLength(1)
  expect((await fetchAddressList()).defaultAddress?.id).toBe(second.id)
})

test('what a farmer brings to another address leaves the default of the shop alone', async () => {
  const { book, service } = await open({ mode: 'select', source: 'produce' })
  // With source 'produce' the address is for one time only, and the list isn't empty, so a new one
  // isn't made the default.
  expect(book.addsDefault).toBe(false)
  const { defaultAddress } = await fetchAddressList()
  await book.choose(book.addresses[1]!)
  expect(readNote(notes.addressChosen)).toMatchObject({ id: book.addresses[1]?.id })
  expect((await fetchAddressList()).defaultAddress).toEqual(defaultAddress)

  // An empty list turns addsDefault on even here, since the first address a member has becomes the
  // default.
  service.next({ action: 'member_address/address_list', data: { address_list: [] } })
  await book.reload()
  expect(book.addsDefault).toBe(true)
})

test('an address that is taken when the book was closed goes to no order', async () => {
  const { book, page, seen } = await open()
  const chosen = book.choose(book.addresses[1]!)
  // The page closes while choose is still waiting for the default to be set. After that wait it
  // sees page.closed and stops before the note and the toast.
  page.run('unload')
  await chosen
  expect(await book.take(await addAddress(typed))).toBe(false)
  expect(readNote(notes.addressChosen)).toBeUndefined()
  expect(seen).not.toContain('toast 已选择收货地址')
})

test.each([
  ['the list is read again', false],
  ['the list is lost', true],
])('a new address goes out as it was typed when %s', async (_what, isLost) => {
  const { book, service } = await open()
  const added = await addAddress(typed)
  // Without a list, take can't look the new address up by its id and hands over the one it was
  // given.
  if (isLost) service.next({ action: 'member_address/address_list', drop: true, times: 3 })
  expect(await book.take(added)).toBe(true)
  expect(readNote(notes.addressChosen)).toMatchObject({
    id: added.id,
    name: '소라',
    detailAddress: '3동 201호',
    longitude: 129.5,
  })
})

test('without an id nothing is handed over, and the page stays', async () => {
  const { book, seen } = await open()
  // An id of 0 makes take stop before handOver and leave.
  expect(await book.take({ ...(await addAddress(typed)), id: 0 })).toBe(false)
  expect(readNote(notes.addressChosen)).toBeUndefined()
  expect(seen).not.toContain('back')
})

test('an ended login opens the login page once; back from there the member reads why', async () => {
  const phone = createTestPlatform()
  await phone.login()
  // Repeated so that the load at opening and the reload on show both meet the ended login.
  const ended = { text: '{"code":1,"login":-1,"data":{"error":"请先登录"}}', times: 9 }
  phone.service.next({ action: 'member_address/address_list', ...ended })
  const { page } = openTestPage(useAddresses, { mode: 'select', source: 'checkout' })
  await vi.waitFor(() => expect(phone.seen.at(-1)).toMatch(/^open .*login.*checkout/))
  // Coming back runs reload, which only shows a toast; the load at opening is the one that leads
  // to the login. Otherwise the member would be sent there again and again.
  page.run('show')
  await vi.waitFor(() => expect(phone.seen.at(-1)).toMatch(/^toast/))
})

test.each(['연길 연대구', '延吉 延大区 대학'])('a Korean address is found by %s', async (place) => {
  const { book } = await open()
  // One entry must turn up for its Korean and its Chinese spelling: the search covers the address
  // as it was written and the area as the row shows it.
  book.keyword = place
  expect(book.matching.map(({ name }) => name)).toEqual(['박은지'])
})

test('an address written in Korean lies in its Chinese city', async () => {
  const { book } = await open()
  const city = book.regions.find(({ nameZh }) => nameZh === '延吉')
  const korean = book.addresses.find(({ areaInfo }) => areaInfo.includes('연길'))
  const other = book.addresses.find(({ areaInfo }) => areaInfo.includes('珲春'))
  if (!korean || !other) throw new Error('The samples have both')
  // Both sides are localized before they are compared. No district is given, and a missing part
  // counts as a match.
  expect([korean, other].map((address) => isAddressIn(address, { city }))).toEqual([true, false])
})

// What one text already says isn't repeated: "延吉" with "延吉 早市" gives the pasted text alone, while
// "延吉" with "早市" is joined by a space.
test.each([
  ['延吉 北大区', '', '延吉 北大区'],
  ['延吉 北大区', '北大区', '延吉 北大区'],
  ['延吉', '延吉 早市', '延吉 早市'],
  ['延吉', '早市', '延吉 早市'],
  ['', '早市', '早市'],
])('the area "%s" with "%s" pasted is %s', (area, pasted, joined) => {
  expect(joinArea(area, pasted)).toBe(joined)
})

// The second city is sent without a district, so area_text falls back to the whole area_info; in
// the first case it is the name of the district.
test.each([
  ['zh-Hans', { cityId: 1, districtId: 101 }, '吉林省 延边朝鲜族自治州 延吉 北大区', '北大区'],
  [
    'ko',
    { cityId: 4, districtId: 0 },
    '길림성 연변조선족자치주 용정',
    '길림성 연변조선족자치주 용정',
  ],
] as const)('in %s a parcel is sent to %j, province and all', async (locale, area, info, place) => {
  const { setLocale, service } = await open()
  setLocale(locale)
  const { state } = openTestPage(() => {
    const regions = useRegions()
    return useAddressForm({ regions: () => regions.value, isDefault: () => true, saved: vi.fn() })
  })
  Object.assign(state.form, { area, detailAddress: '3-201', name: '소라', phone: '137' })
  await state.submit()
  expect(service.calls.at(-1)).toMatchObject({
    action: 'member_address/address_add',
    fields: { area_info: info, area_text: place, address: '3-201' },
  })
})

test('an address whose answer was lost is stored once', async () => {
  const { book, service } = await open()
  const saved = vi.fn()
  const { state } = openTestPage(() =>
    useAddressForm({ regions: () => book.regions, isDefault: () => true, saved }),
  )
  const area = { cityId: 1, districtId: 101 }
  Object.assign(state.form, { area, detailAddress: '3-201', name: '小梅', phone: '137' })
  // The service stores the address, but its answer never arrives, so the form can't know whether
  // it was stored.
  service.next({ action: 'member_address/address_add', lose: true })
  await state.submit()
  expect(saved).not.toHaveBeenCalled()
  // The second try reads the list first and finds an entry with the same name, phone, area and
  // detail, so nothing is added again.
  await state.submit()
  const { list } = await fetchAddressList()
  const stored = list.filter(({ detailAddress }) => detailAddress === '3-201')
  // The calls are a list of argument lists, so this holds only if saved ran once and exactly one
  // such address is stored.
  expect(saved.mock.calls).toEqual([stored])
})
