/*
 * Checks how texts in two languages are parted, by position or by script, and how places get their
 * names. Each case starts in Chinese and then, where the language matters, asks again in Korean on
 * the same platform.
 */
import { expect, it } from 'vitest'
import { createTestPlatform } from '../../tests/support/platform'
import { localizePlace, pickLocaleHalf, pickLocalizedText, splitBilingualName } from './bilingual'

// A comma parts only Chinese from Korean: "白菜,배추, 500g" breaks at the first change of script,
// while "Bluetooth 5.0" holds no Chinese and leaves its title whole.
it.each([
  ['自行车|자전거', '自行车', '자전거'],
  ['自行车,자전거', '自行车', '자전거'],
  ['白菜,배추, 500g', '白菜', '배추, 500g'],
  ['白菜, 新鲜', '白菜, 新鲜', '白菜, 新鲜'],
  ['무선 이어폰, Bluetooth 5.0', '무선 이어폰, Bluetooth 5.0', '무선 이어폰, Bluetooth 5.0'],
  ['自行车|', '自行车', '自行车'],
  ['', '', ''],
])('shows the right part of %o', (text, chinese, korean) => {
  const phone = createTestPlatform()
  expect([pickLocaleHalf(text), pickLocalizedText(text)]).toEqual([chinese, chinese])
  phone.setLocale('ko')
  expect([pickLocaleHalf(text), pickLocalizedText(text)]).toEqual([korean, korean])
})

it('goes by position for categories and by script for the shop', () => {
  createTestPlatform().setLocale('ko')
  expect(pickLocaleHalf('자전거|自行车')).toBe('自行车')
  expect(pickLocalizedText('자전거|自行车')).toBe('자전거')
})

// Without a bar the Korean name comes from the table, and 长春, which has none there, keeps its
// Chinese one.
it.each([
  ['延吉|연길', '延吉', '연길'],
  ['延吉市', '延吉市', '연길'],
  ['长春', '长春', '长春'],
  [' ', '', ''],
])('gives the place %o both names', (name, nameZh, nameKo) => {
  expect(splitBilingualName(name)).toEqual({ nameZh, nameKo })
})

// Words are handled one by one. Equal halves collapse into one name; three different parts make a
// house number, which stays untouched.
it.each([
  ['延吉市 公园区 河南街 18', '延吉市 公园区 河南街 18', '연길 공원구 河南街 18'],
  ['연길 공원구', '延吉 公园区', '연길 공원구'],
  ['珲春|훈춘', '珲春', '훈춘'],
  ['河南街|河南街 18', '河南街 18', '河南街 18'],
  ['3栋|2单元|201 101동|1203호', '3栋|2单元|201 101동|1203호', '3栋|2单元|201 101동|1203호'],
  ['', '', ''],
])('names the place %o in the language of the screen', (place, chinese, korean) => {
  const phone = createTestPlatform()
  expect(localizePlace(place)).toBe(chinese)
  phone.setLocale('ko')
  expect(localizePlace(place)).toBe(korean)
})
