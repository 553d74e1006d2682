/*
 * Checks the rules of the restaurant, produce and lesson forms without sending anything. Each
 * group starts from a form that passes, lays one small change over it, and expects the first
 * message followed by the marked rows. `wrongIn` brings both into one list, so the order of the
 * checks is tested along with their outcome.
 */
import { expect, test } from 'vitest'
import { createTestPlatform } from '../../../../tests/support/platform'
import { emptyDateRule } from '~/data/dateRules'
import { emptyLesson } from '~/data/lessons/publish'
import { emptyProduce, emptyProduct } from '~/data/produce/publish'
import { noPicture, pickedItem } from '~/data/publishMedia'
import { createPensionTableDraft, emptyMenu, emptyRestaurant } from '~/data/restaurants/publish'
import type { PublishKind } from '../publishKind'
import { lesson } from './lesson'
import { produce } from './produce'
import { restaurant } from './restaurant'

createTestPlatform()

/** The first message, and every row that is marked. */
function wrongIn<Form extends object>({ checks }: PublishKind<Form>, form: Form) {
  // A form without faults gives `[undefined]`, which is why passing cases expect a single
  // undefined.
  const wrong = checks(form).filter((check) => check.wrong)
  // The set names a row once even if several checks mark it, and keeps the order in which they
  // did.
  return [wrong[0]?.text, ...new Set(wrong.map(({ row }) => row))]
}

const place = { text: '延吉 北大区' }
const contact = { contactName: '小梅', contactMobile: '13700000101' }

const house = {
  ...emptyRestaurant(place),
  ...contact,
  title: '小梅家常菜',
  description: '一天两桌',
  price: '48',
  tableLayouts: [createPensionTableDraft()],
}
const picture = { fileId: 'a.jpg', url: '', isUploading: false }
/**
 * Complete on purpose, so that each menu case below spoils just one thing.
 */
const setMenu = { ...emptyMenu(), menuName: '双人餐', price: '96', picture }

// A menu priced "0" is refused, while one without a picture passes. Switching on `preOrderEnabled`
// makes at least one menu necessary.
test.each([
  [{}, undefined],
  [{ contactMobile: '', tableLayouts: [] }, '请填写所有必填项', 'contactMobile', 'tableLayouts'],
  [{ preOrderEnabled: true }, '开启菜单预订时请至少登记一个菜单', 'packageMenus'],
  [{ packageMenus: [{ ...setMenu, price: '0' }] }, '请检查套餐菜单名和金额', 'packageMenus'],
  [{ packageMenus: [{ ...setMenu, picture: noPicture }] }, undefined],
  [{ packageMenus: [setMenu], price: '' }, '请填写所有必填项', 'price'],
])('a restaurant with %o', (change, ...wrong) => {
  expect(wrongIn(restaurant, { ...house, ...change })).toEqual(wrong)
})

const farm = {
  ...emptyProduce(place),
  ...contact,
  title: '早上摘的玉米',
  description: '甜',
  pickupAddress: '早市东门',
  produceItems: [emptyProduct()],
}

// The pickup address is asked for only while pickup is among the ways of delivery: with none
// chosen, `delivery` alone is marked, and with "delivery" alone an empty address passes. Where
// place and products are both missing, the message is that of the place, which is checked first.
test.each([
  [{}, undefined],
  [{ delivery: [], pickupAddress: '' }, '请至少开启一种交付方式', 'delivery'],
  [{ pickupAddress: '' }, '请填写到店自提的详细地址', 'pickupAddress'],
  [{ delivery: ['delivery' as const], pickupAddress: '' }, undefined],
  [{ produceItems: [], place: { text: '' } }, '请选择位置', 'place', 'produceItems'],
  [{ media: [pickedItem('image', 'a.jpg')] }, '请等待上传完成后再提交', 'media'],
])('produce with %o', (change, ...wrong) => {
  expect(wrongIn(produce, { ...farm, ...change })).toEqual(wrong)
})

/**
 * Each date gets a rule of its own, so two dates also test the search across rules.
 */
const onDays = (...dates: string[]) => ({
  dateRuleList: dates.map((date) => ({ ...emptyDateRule, dates: [date], hiringCount: 1 })),
})
const course = { ...emptyLesson(), ...contact, title: '包饺子', body: '会吃就会包', place }

// A past day alone is refused, but together with one in 2999 it passes, as the last day decides.
// "0.00" shows that the amount is judged as a number.
test.each([
  [{ salaryAmount: '50' }, undefined],
  [{ salaryAmount: '0.00' }, '请输入课酬金额', 'salaryAmount'],
  [{ salaryMode: 'calendar' as const }, '请先设置指定日期', 'dateRuleList'],
  [
    { ...onDays('2020-05-01'), salaryMode: 'calendar' as const },
    '请先设置指定日期',
    'dateRuleList',
  ],
  [{ ...onDays('2020-05-01', '2999-05-02'), salaryMode: 'calendar' as const }, undefined],
])('a lesson with %o', (change, ...wrong) => {
  expect(wrongIn(lesson, { ...course, ...change })).toEqual(wrong)
})
