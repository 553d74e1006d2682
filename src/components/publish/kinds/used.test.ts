/*
 * Sends used things, cars and flats to a test platform and looks at what comes back or at the
 * fields of the last call. A new post is an empty record with `common` and the fields of its kind
 * laid over it. The edit tests prepare a stored record with `phone.service.next`, read it into a
 * form, and most then check what a save changes and what it leaves alone. Every test logs in
 * first.
 */
import { beforeEach, expect, test } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../../../tests/support/platform'
import { normalizeLocationRecord } from '~/data/places'
import { storedItem } from '~/data/publishMedia'
import { fetchUsedItemDetail, fetchUsedItems } from '~/data/usedGoods/calls'
import type { UsedForm } from '~/data/usedGoods/publish'
import type { PublishKind } from '../publishKind'
import { car } from './car'
import { flat } from './flat'
import { usedThing } from './usedThing'

let phone: TestPlatform
// The tests share the variable but not the platform: a new one each time keeps the calls and posts
// of one test out of the next, which look at the first in a list and the last call.
beforeEach(() => {
  phone = createTestPlatform()
})

/**
 * Picked to show losses on the way: a line break and a bare `<` in the text, a price with a
 * decimal, and a video behind two images, so that order and type count.
 */
const common = {
  media: [
    storedItem('image', { fileId: 'one.jpg' }),
    storedItem('image', { fileId: 'two.jpg' }),
    storedItem('video', { fileId: 'film.mp4' }),
  ],
  title: '春天出的好东西',
  description: '第一行\n第二行 a < 5',
  price: { amount: '1280.5', isFree: false, isNegotiable: true },
  place: { text: '延吉 北大区' },
}
/**
 * The day lies far ahead because the pickup date of a new post goes through `dayAhead`, and the
 * test wants no check to be wrong.
 */
const thingFields = {
  category: { id: 121, name: '厨房电器', path: '厨房电器' },
  pickup: {
    isOn: true,
    phone: '13700000101',
    date: '2099-05-02',
    timeStart: '09:00',
    timeEnd: '11:30',
    memo: '三楼',
  },
}
const carFields = {
  bodyType: 'suv',
  modelYear: '2019',
  registrationDate: '2019-03',
  mileageKm: '62000',
  displacementCc: '1498',
  options: ['epb', 'aeb'],
}
/**
 * Numbers are text in the form but numbers on the page of the flat: '98.6' comes out as 98.6, and
 * `moveIn` as `moveInText`. That is why the flat is compared with a list of its own.
 */
const flatFields = {
  buildingUsage: '住宅',
  supplyAreaSqm: '98.6',
  privateAreaSqm: '84',
  roomCount: '3',
  direction: 'south',
  maintenanceFee: '180',
  moveIn: '2031-06-01',
  petAllowed: 'consult',
  facilities: ['bed', 'aircon'],
}

/** What a form holds, without the ids and addresses that each reading makes anew. */
const compared = ({ edited: _edited, media, ...form }: UsedForm) => ({
  ...form,
  names: media.map(({ type, serverFileId }) => `${type} ${serverFileId}`),
})

/**
 * The cast holds only for a kind that has `edit`; for one without, the result would be undefined.
 */
const read = <Form extends UsedForm>(kind: PublishKind<Form>, id: number) =>
  kind.edit?.read({ items_id: String(id) }) as Promise<Form>

function comesBackWhole<Form extends UsedForm>(
  scene: string,
  kind: PublishKind<Form>,
  own: Partial<Form>,
) {
  test(`what is published as ${scene} comes back whole`, async () => {
    await phone.login()
    const form = { ...kind.empty({}), ...common, ...own }
    // The checks are asked by hand, as `send` is called here without the form around it.
    expect(kind.checks(form).filter(({ wrong }) => wrong)).toEqual([])
    await kind.send(form)
    const { list } = await fetchUsedItems({ saleScene: scene })
    expect(compared(await read(kind, list[0]?.id ?? 0))).toEqual(compared(form))
  })
}
comesBackWhole('personal_used', usedThing, thingFields)
comesBackWhole('used_car', car, carFields)

test('what is published as a flat stands on its page', async () => {
  await phone.login()
  await flat.send({ ...flat.empty({}), ...common, ...flatFields })
  const { list } = await fetchUsedItems({ saleScene: 'real_estate' })
  const { estate } = await fetchUsedItemDetail(list[0]?.id ?? 0)
  expect(estate).toMatchObject({
    tradeKind: 'sale',
    buildingUsage: '住宅',
    supplyAreaSqm: 98.6,
    privateAreaSqm: 84,
    roomCount: 3,
    direction: 'south',
    maintenanceFee: 180,
    moveInText: '2031-06-01',
    petAllowed: 'consult',
    facilityList: ['bed', 'aircon'],
  })
})

test('without the pickup service nobody reads the number of the seller', async () => {
  await phone.login()
  const form = { ...usedThing.empty({}), ...common, ...thingFields }
  // The number is still in the record when it is sent, only the switch is off. Searching all the
  // fields as JSON also finds it where no one would look, not just in `pickup_phone`.
  await usedThing.send({ ...form, pickup: { ...form.pickup, isOn: false } })
  const { fields } = phone.service.calls.at(-1) ?? {}
  expect(fields).toMatchObject({ pickup_service_enabled: 0, pickup_phone: '', pickup_memo: '' })
  expect(JSON.stringify(fields)).not.toContain('13700000101')
})

test('the runner still calls at the same door after an edit, unless the thing has moved', async () => {
  await phone.login('13800001234')
  const pickup_service = {
    pickup_enabled: 1,
    pickup_area_info: '延吉 河南区 河南街',
    pickup_address: '18 号',
  }
  // Has to come before `read`, since it prepares the answer that `read` gets.
  phone.service.next({ action: 'used_home/items_detail', data: { pickup_service } })
  const form = await read(usedThing, 1008)
  const sent = () => phone.service.calls.at(-1)?.fields
  await usedThing.send(form)
  expect(sent()).toMatchObject({ pickup_area_info: '延吉 河南区 河南街', pickup_address: '18 号' })
  const place = normalizeLocationRecord({ address: '龙井 六道河路 88 号' })
  // The second save starts from the same reading but with another place. The old door belongs to
  // the former address, so it has to go out empty and not be sent along with the new area.
  await usedThing.send({ ...form, place: { text: place.address, place } })
  expect(sent()).toMatchObject({ pickup_area_info: place.address, pickup_address: '' })
})

test('a stored picture without a name is not lost with the next save', async () => {
  await phone.login()
  phone.service.next({
    action: 'used_home/items_detail',
    data: { items_info: { items_id: 1001, items_name: '自行车', image_all: '["bicycle-1.jpg"]' } },
  })
  const { media } = await read(usedThing, 1001)
  // The prepared `image_all` names a single file, yet two have to come back, in this order.
  expect(media.map(({ serverFileId }) => serverFileId)).toEqual(['bicycle-1.jpg', 'bicycle-2.jpg'])
})

test('a stored text keeps its markup and blanks until it is touched, and a place its id', async () => {
  await phone.login()
  const items_info = {
    items_id: 1001,
    items_name: '书桌',
    items_body: '<b>长</b>  120 &amp; 宽 60',
    personal_address_id: 5,
  }
  phone.service.next({ action: 'used_home/items_detail', data: { items_info } })
  const form = await read(usedThing, 1001)
  const sent = () => phone.service.calls.at(-1)?.fields
  await usedThing.send(form)
  // Untouched, the body goes back letter for letter, with its tags, both blanks and `&amp;`. Once
  // " cm" is added, the plain text of the form is sent instead. The address id stays 5 both times,
  // as nobody chose another place.
  expect(sent()).toMatchObject({ body: items_info.items_body, address_id: 5 })
  await usedThing.send({ ...form, description: `${form.description} cm` })
  expect(sent()).toMatchObject({ body: '长 120 & 宽 60 cm', address_id: 5 })
})
