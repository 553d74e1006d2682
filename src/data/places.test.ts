/*
 * Checks how places of several shapes become one record, how area and street are joined and split
 * in Chinese and Korean, and what a post sends to the backend. The two tables belong together:
 * joinPlace relies on the same search for the area that streetOf uses to cut it off, so a change
 * to that search can show in both.
 */
import { expect, it } from 'vitest'
import {
  joinPlace,
  mapTradeAddress,
  normalizeLocationRecord,
  streetOf,
  tradePlaceFields,
} from './places'

/**
 * Ids and flags come as text here, which the mapper turns into numbers and booleans.
 */
const row = {
  address_id: '12',
  true_name: '小梅',
  tel_phone: '13700000101',
  area_info: '延吉 北大区',
  address: '文化街 3号',
  area_id: 101,
  is_default: '1',
}

it('reads a trade address, full and sparse', () => {
  expect(mapTradeAddress(row)).toMatchObject({
    id: 12,
    phone: '13700000101',
    address: '延吉 北大区 文化街 3号',
    isDefault: true,
  })
  // Only 1 marks the default address, so 2 gives false. The missing area leaves no blank before
  // the street.
  expect(mapTradeAddress({ address: '文化街', is_default: 2 })).toMatchObject({
    id: 0,
    address: '文化街',
    isDefault: false,
  })
})

it('makes one record of every kind of place', () => {
  expect(normalizeLocationRecord(mapTradeAddress(row))).toMatchObject({
    id: 12,
    name: '小梅',
    areaId: 101,
    shortLabel: '延吉 北大区',
    fullLabel: '延吉 北大区 文化街 3号',
    isLocal: true,
  })
  // A raw row works too, but its id stays the text '12'. Its xpos is no number and becomes 0.
  expect(normalizeLocationRecord({ ...row, ypos: '42.9', xpos: 'x' })).toMatchObject({
    id: '12',
    name: '小梅',
    areaInfo: '延吉 北大区',
    latitude: 42.9,
    longitude: 0,
  })
  // A label alone serves as the area, and the missing street adds nothing to it.
  const label = '延吉 公园区'
  expect(normalizeLocationRecord({ label, isLocal: false })).toMatchObject({
    areaInfo: label,
    address: label,
    fullLabel: label,
    shortLabel: label,
    isLocal: false,
  })
})

it('gives places without an id one of their own', () => {
  // All three may be made in the same millisecond; the random tail of the id keeps them apart.
  const ids = [undefined, null, {}].map((record) => normalizeLocationRecord(record).id)
  expect(new Set(ids).size).toBe(3)
  expect(ids[0]).toMatch(/^local_\d+_[a-z\d]{6}$/)
})

// '珲春市…' already holds its area because 市 may follow a glued name. In '北大街' the next character is
// 街, which doesn't count as such an ending, so the area '北大' is put before it.
it.each([
  ['延吉 北大区', '文化街 3号', '延吉 北大区 文化街 3号'],
  ['延吉 北大区', '延吉 北大区 文化街 3号', '延吉 北大区 文化街 3号'],
  ['延吉', '延吉', '延吉'],
  ['', '文化街', '文化街'],
  ['延吉 北大区', '연길시 북대구 문화거리 3', '연길시 북대구 문화거리 3'],
  ['延吉 北大区', '吉林省 延边 延吉市 北大区 文化街', '吉林省 延边 延吉市 北大区 文化街'],
  ['延吉 北大区', '연길 북대구', '延吉 北大区'],
  ['珲春', '珲春市河口大街 5 号', '珲春市河口大街 5 号'],
  ['北大', '北大街 5 号', '北大 北大街 5 号'],
  ['延吉 金达莱', '延吉 金达莱广场 3号', '延吉 金达莱广场 3号'],
  ['延吉 金达莱', '연길 금달래광장 3', '연길 금달래광장 3'],
])('an address never names its area twice: %s, %s', (area, address, whole) => {
  expect(joinPlace(area, address)).toBe(whole)
})

// A repeated area is cut off round by round: '延吉 北大区' goes twice before '文化街' is left. Bars within
// the street itself stay as they are.
it.each([
  ['延吉 北大区', '延吉　北大区　文化街  3栋|2单元|201', '文化街  3栋|2单元|201'],
  ['延吉 北大区', '延吉|연길 北大区|북대구 문화거리', '문화거리'],
  ['延吉 北大区', '吉林省 延边 延吉市 北大区 文化街', '文化街'],
  ['吉林省 延吉 北大区', '延吉 北大区 文化街', '文化街'],
  ['延吉 北大区', '延吉 北大区 延吉 北大区 文化街', '文化街'],
  ['延吉 北大区', '연길 북대구', ''],
  ['汪清', '汪清 河口街', '河口街'],
  ['汪清', '왕청 버스터미널', '왕청 버스터미널'],
  ['汪清', '汪清图书馆', '汪清图书馆'],
  ['延吉 天池路', '天池路 9 号', '天池路 9 号'],
])('a street is what stands behind the area, whole: %s, %s', (area, address, street) => {
  expect(streetOf(area, address)).toBe(street)
})

it('sends a chosen place with its ids, and any other by its name alone', () => {
  const place = normalizeLocationRecord(mapTradeAddress(row))
  expect(tradePlaceFields({ text: place.address, place })).toMatchObject({
    address_id: 12,
    area_id: 101,
    area_info: '延吉 北大区',
    addressinfo: '文化街 3号',
    fullAddress: '延吉 北大区 文化街 3号',
  })
  // An id made on this phone is no number, so it goes to the backend as 0.
  const own = { ...place, id: 'local_1_abc' }
  expect(tradePlaceFields({ text: place.address, place: own }).address_id).toBe(0)
  expect(tradePlaceFields({ text: '珲春' })).toMatchObject({
    address_id: 0,
    area_id: 0,
    area: '珲春',
    address: '珲春',
    addressinfo: '',
  })
})
