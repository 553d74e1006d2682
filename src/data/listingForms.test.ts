/*
 * Saves the forms for restaurants, produce and lessons against a test platform and checks what was
 * sent and what reads back. A test logs in, reads or fills a form, may prepare a reply with
 * `phone.service.next`, sends the form, and then looks at `lastSent()` or fetches the entry again.
 * The service keeps what is saved within a test, so later steps build on earlier ones and their
 * order matters. `phone` is made anew before each test.
 */
import { beforeEach, expect, test } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../tests/support/platform'
import { createCaller } from '../../tests/support/service'
import { v1Request } from '~/common/v1Api'
import { fetchLessonDetail, fetchLessonListings } from './lessons/calls'
import { emptyLesson, readLesson, sendLesson } from './lessons/publish'
import { fetchAgricultureDetail, fetchAgricultureListings } from './produce/calls'
import { emptyProduce, emptyProduct, readProduce, sendProduce } from './produce/publish'
import { storedItem } from './publishMedia'
import { fetchPensionListings } from './restaurants/calls'
import { mapPensionDetail } from './restaurants/listing'
import {
  createPensionTableDraft,
  emptyMenu,
  emptyRestaurant,
  emptySubMenu,
  readRestaurant,
  sendRestaurant,
} from './restaurants/publish'
import { asRecord } from './values'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

/**
 * The fields of the latest call of any kind, so a fetch between sending and checking would hide
 * what was sent.
 */
const lastSent = () => phone.service.calls.at(-1)?.fields ?? {}

const ids = (itemsId: number) => ({ itemsId, commonId: 0 })

test('a cover beside the photos is no photo of its own', async () => {
  await phone.login('haneul')
  const cover = 'http://kelmo.test/small/barbecue-1.jpg'
  // The cover is another file than the one photo; were it added to the media, there would be two.
  const listing_info = { items_id: 2001, images: ['http://a/1.jpg'], image_names: ['1.jpg'], cover }
  phone.service.next({ action: 'member_pension/host_listing_detail', data: { listing_info } })
  expect((await readRestaurant(ids(2001))).media).toHaveLength(1)
})

test.each([
  { action: 'member_pension/host_listing_detail', read: () => readRestaurant(ids(2001)) },
  { action: 'member_agriculture/detail', read: () => readProduce(ids(3011)) },
  { action: 'member_lesson/detail', read: () => readLesson(4002) },
])('an answer of $action without its thing is no form to save', async ({ action, read }) => {
  await phone.login('haneul')
  // Both names are null so that one reply serves the three readers. The request itself succeeds,
  // so `fetchViewerDetail` doesn't try the public detail for the lesson, and `readLesson` throws
  // because `postId` is missing.
  phone.service.next({ action, data: { listing_info: null, lesson_info: null } })
  await expect(read()).rejects.toThrow()
})

const photo = storedItem('image', { fileId: 'corn-1.jpg', url: 'http://kelmo.test/corn-1.jpg' })
const picture = { fileId: 'corn-3.jpg', url: 'http://kelmo.test/corn-3.jpg', isUploading: false }
/**
 * Only text and no chosen place: `sendLesson` then uses it as location, area and address alike.
 */
const place = { text: '延吉 北大区' }

test('a new restaurant stands first, with its tables, menus and days', async () => {
  await phone.login()
  const table = { ...createPensionTableDraft(), tableName: '靠窗', capacity: 2 }
  const dish = { ...emptySubMenu(), itemName: '冷面', price: '0', picture }
  const day = { key: 'a', mode: 'multi', note: '店休', action: 'block' } as const
  await sendRestaurant({
    ...emptyRestaurant(place),
    title: '小梅家常菜',
    description: '一天两桌',
    price: '48',
    media: [photo],
    tableLayouts: [table, { ...createPensionTableDraft(1), capacity: 8 }],
    packageMenus: [
      { ...emptyMenu(), menuName: '双人餐', price: '96.5', picture, subMenus: [dish] },
    ],
    dateRuleList: [{ ...day, dates: ['2099-01-31', '2099-02-01'] }],
    contactName: '小梅',
    contactMobile: '13700000101',
  })
  // The capacity is the larger of 2 and 8, not the sum of the tables.
  expect(lastSent()).toMatchObject({ table_capacity: 8, seat_options: ['hall', 'room'] })

  const [first] = (await fetchPensionListings()).list
  expect(first).toMatchObject({ title: '小梅家常菜', regionText: '延吉 北大区', defaultPrice: 48 })
  const form = await readRestaurant({ itemsId: first?.itemsId ?? 0, commonId: 0 })
  // The unnamed second table comes back named by its position, a price of "0" isn't taken for an
  // empty one, and the one rule for two dates returns as a rule for each.
  expect(form).toMatchObject({
    tableLayouts: [{ tableName: '靠窗' }, { tableName: '餐桌 2', seatOption: 'room' }],
    packageMenus: [{ price: '96.5', subMenus: [{ itemName: '冷面', price: '0' }] }],
    dateRuleList: [
      { dates: ['2099-01-31'], action: 'block', note: '店休' },
      { dates: ['2099-02-01'], action: 'block' },
    ],
  })
})

test('the rule of a booked day is none of the form, and stays', async () => {
  await phone.login('haneul')
  const read = () => readRestaurant(ids(2001))
  const booked = async () => {
    // Asked of the public detail, since the form leaves out the rule of a booked day.
    const { data } = await v1Request('pension', 'detail', { items_id: 2001 })
    const { calendarDays } = mapPensionDetail(asRecord(data).listing_info)
    return calendarDays.find(({ reservationId }) => reservationId)
  }
  const form = await read()
  const dates = [(await booked())?.date ?? '']
  const rule = { key: '', mode: 'single', dates, action: 'open', note: '生日，留窗边' } as const
  await sendRestaurant({ ...form, dateRuleList: [...form.dateRuleList, rule] })
  const again = await read()
  expect(again.dateRuleList).toHaveLength(form.dateRuleList.length)
  // This form lacks the rule added above, so the save shows that leaving out the rule of a booked
  // day doesn't delete it.
  await sendRestaurant(again)
  expect(await booked()).toMatchObject({ hasRule: true, stateNote: '生日，留窗边' })
})

test('new produce names where buyers fetch it, and the area only once', async () => {
  await phone.login()
  const item = { ...emptyProduct(), itemName: '玉米', price: '2.5', stock: 40, unitText: '根' }
  const form = {
    ...emptyProduce(place),
    title: '早上摘的玉米',
    description: '甜',
    media: [photo],
    pickupAddress: '延吉 北大区 早市东门',
    notice: '不发快递',
    produceItems: [{ ...item, picture }],
  }
  await sendProduce(form)
  // The pickup address already begins with the area, which must not be put in front again. The
  // notice isn't sent as `booking_notice`.
  expect(lastSent()).toMatchObject({ fullAddress: '延吉 北大区 早市东门', booking_notice: '' })
  const [first] = (await fetchAgricultureListings()).list
  expect(first).toMatchObject({ title: '早上摘的玉米', minPrice: 2.5, addressText: '早市东门' })
  expect(await fetchAgricultureDetail(first?.itemsId ?? 0)).toMatchObject({
    contactName: '林小梅',
    produceItems: [{ itemName: '玉米', stock: 40, imageName: 'corn-3.jpg' }],
  })
})

test('what is edited stays in its district until another place is chosen', async () => {
  await phone.login()
  // The three saves start from this one form, so the address typed for the second isn't in the
  // third.
  const form = await readProduce(ids(3004))
  await sendProduce(form)
  const region = { area_info: '延吉 北大区' }
  expect(lastSent()).toMatchObject({ ...region, fullAddress: '延吉 北大区 北大早市东门' })
  // Typed without a district, so the stored one is put in front.
  await sendProduce({ ...form, pickupAddress: '天池路 7 号' })
  expect(lastSent()).toMatchObject({ ...region, fullAddress: '延吉 北大区 天池路 7 号' })
  await sendProduce({ ...form, delivery: ['delivery'] })
  expect(lastSent()).toMatchObject({ ...region, fullAddress: '延吉 北大区 北大早市东门' })

  await phone.login('haneul')
  await sendRestaurant(await readRestaurant(ids(2001)))
  const house = { area_info: '延吉 公园区', fullAddress: '延吉 公园区 公园路 66 号' }
  expect(lastSent()).toMatchObject(house)

  await phone.login('wangshifu')
  await sendLesson(await readLesson(4001))
  // No street is found at the end of this location, so `storedPlace` keeps the whole of it as the
  // area.
  expect(lastSent()).toMatchObject({ area_info: '延吉 铁南区', location: '延吉 铁南区' })
})

const written = { title: '公园小院', body: '有空就来', description: '有空就来' }

test('an untouched place goes back in its two parts, also where both are stored as one', async () => {
  const region_text = '延吉 公园区'
  const address_text = '延吉 公园区 公园路 66 号'
  // What was stored as one text has to come apart: the area without the street, the street without
  // the area, and the whole as `fullAddress`.
  const parts = { area_info: region_text, address: '公园路 66 号', fullAddress: address_text }

  await phone.login('haneul')
  const listing_info = { ...written, items_id: 2001, region_text, address_text }
  phone.service.next({ action: 'member_pension/host_listing_detail', data: { listing_info } })
  await sendRestaurant(await readRestaurant(ids(2001)))
  expect(lastSent()).toMatchObject({ ...parts, addressinfo: parts.address })

  await phone.login()
  const produce = { ...listing_info, items_id: 3004, pickup_enabled: 1 }
  phone.service.next({ action: 'member_agriculture/detail', data: { listing_info: produce } })
  const form = await readProduce(ids(3004))
  await sendProduce(form)
  expect(lastSent()).toMatchObject({ ...parts, addressinfo: parts.address })
  const typed = '延吉 公园区 西门'
  await sendProduce({ ...form, pickupAddress: typed })
  // A newly typed place isn't split, though it begins with the same district.
  expect(lastSent()).toMatchObject({ address: typed, fullAddress: typed })
  // Buyers read nothing but this of where to fetch it.
  produce.address_text = region_text
  phone.service.next({ action: 'member_agriculture/detail', data: { listing_info: produce } })
  await sendProduce(await readProduce(ids(3004)))
  // With no street to cut off, the address is the area itself and not empty.
  expect(lastSent()).toMatchObject({ address: region_text, fullAddress: region_text })

  await phone.login('wangshifu')
  const lesson_info = {
    ...written,
    post_id: 4001,
    location_text: address_text,
    location_address: parts.address,
  }
  phone.service.next({ action: 'member_lesson/detail', data: { lesson_info } })
  // `location_text` ends with a space and the street, so `storedPlace` cuts 公园路 66 号 off and
  // trims, leaving 延吉 公园区 as the area, while `location` goes back whole.
  await sendLesson(await readLesson(4001))
  expect(lastSent()).toMatchObject({ ...parts, location: address_text })
})

test('a lesson that is paid by the day stays so', async () => {
  await phone.login('wangshifu')
  const lesson_info = { ...written, post_id: 4001, salary_mode: 'daily', salary_amount: 300 }
  phone.service.next({ action: 'member_lesson/detail', data: { lesson_info } })
  await sendLesson(await readLesson(4001))
  // "daily" is not among `salaryModes`, yet goes back as it came. The amount is text now because
  // `readLesson` turns 300 into a string for the form.
  expect(lastSent()).toMatchObject({ salary_mode: 'daily', salary_amount: '300' })
})

test('what is sold while the form stands open stays sold, also where two products share a name', async () => {
  await phone.login()
  const read = () => readProduce(ids(3004))
  const form = await read()
  const [whole] = form.produceItems
  const boxed = { ...whole!, unitText: '盒', stock: 9 }
  await sendProduce({ ...form, produceItems: [whole!, boxed] })

  // Read before the booking, so this form still believes in 9 boxes.
  const open = await read()
  const { produceItems } = await fetchAgricultureDetail(3004)
  const buyer = await createCaller(phone.service).as('sora')
  // Five of the nine boxes go to another member; the id tells the two products apart, as their
  // names are the same.
  await buyer('member_agriculture/reserve', {
    ...{ items_id: 3004, contact_name: '소라', contact_mobile: '137' },
    selected_items: [{ item_id: produceItems[1]?.itemId, quantity: 5 }],
  })
  const [first, second] = open.produceItems
  await sendProduce({ ...open, produceItems: [{ ...first!, stock: 20 }, second!] })
  // The changed stock is taken as 20. The second still says 9 in the form but was not touched, so
  // the 9 - 5 = 4 of the backend stay.
  expect((await read()).produceItems.map(({ stock }) => stock)).toEqual([20, 4])
})

test('a new lesson on chosen dates takes as many as its dates together', async () => {
  await phone.login()
  const rule = { mode: 'single', note: '' } as const
  await sendLesson({
    ...emptyLesson(),
    title: '包饺子',
    body: '会吃就会包',
    salaryMode: 'calendar',
    salaryAmount: '50',
    place,
    dateRuleList: [
      { ...rule, key: 'a', dates: ['2099-01-31'], hiringCount: 2 },
      { ...rule, key: 'b', dates: ['2099-02-01'], hiringCount: 3 },
    ],
  })
  const [first] = (await fetchLessonListings()).list
  // 2 + 3 places make 5; the form's own `hiringCount` of 1 isn't used for "calendar".
  expect(first).toMatchObject({ title: '包饺子', hiringCount: 5, salaryMode: 'calendar' })
  // The 50 typed isn't sent: without an edited post `sendLesson` puts 0 for pay by date. The rules
  // keep their own counts.
  expect(await fetchLessonDetail(first?.postId ?? 0)).toMatchObject({
    salaryAmount: 0,
    dayRules: [{ hiringCount: 2 }, { hiringCount: 3 }],
  })
})
