/*
 * Checks the texts of an item page against records of the test platform and against small rows
 * made on the spot. Both ways run through the real mapping into a page item before a text function
 * sees them, so a change in the mapping can fail these tests too. Language matters to the expected
 * texts, and is set to Chinese before each test.
 */
import { beforeEach, expect, test } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../../../tests/support/platform'
import { fetchUsedItemDetail } from '~/data/usedGoods/calls'
import { mapUsedItemRecord } from '~/data/usedGoods/item'
import { pageItemFromDetail, pageItemFromList } from '~/data/usedGoods/pageItem'
import { shownLocale } from '~/texts/locale'
import { estateDetailRows } from './itemFacts'
import { vehicleOptionLabels, vehicleSpecRows } from './itemFacts'
import { compactInfoRows, detailBodyText, detailChipList } from './itemTexts'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
  shownLocale.value = 'zh-Hans'
})

const detailOf = async (id: number) => pageItemFromDetail(await fetchUsedItemDetail(id))
/**
 * The fixed id comes first, so a row may replace it.
 */
const listed = (row: object) => pageItemFromList(mapUsedItemRecord({ items_id: 1, ...row }))
const lines = (rows: { label: string; value: string }[]) =>
  rows.map(({ label, value }) => `${label}: ${value}`)

// Entities are decoded once only: "&amp;lt;" ends as "&lt;" and not as "<". A "<" that opens no
// tag has to survive, and a script goes together with its content.
test.each([
  ['<p>一</p><p>二</p>三<br>四', '一\n二\n三\n四'],
  ['<ul><li>新的</li><li class="b">没用过</li></ul>', '- 新的\n- 没用过'],
  ['一  \r\n\n\n\n二', '一\n\n二'],
  ['3<5, a < b > c', '3<5, a < b > c'],
  ['&amp;lt;b&gt;&nbsp;&#39;x&#39;', "&lt;b> 'x'"],
  ['<script>alert("x<b")</script>好', '好'],
])('the text of %j has its lines and nothing else', (detailBody, expected) => {
  expect(detailBodyText({ ...listed({}), detailBody })).toBe(expected)
})

test('a car tells its facts', async () => {
  const car = await detailOf(1102)
  expect(lines(vehicleSpecRows(car))).toEqual([
    '车型: 紧凑/中型车',
    '年式 / 登记: 2020年式 / 2020年 07月登记',
    '行驶里程: 48,000km',
    '排量: 1,999cc',
    '燃料: 汽油',
    '变速箱: 自动 (A/T)',
  ])
  // The estate rows are empty for a car, which leaves the place alone.
  expect(lines(compactInfoRows(car))).toEqual(['地区: 延吉 公园区'])
  expect(detailChipList(car)).toEqual(['二手车', '在售'])

  // No label is known for "jacuzzi", so it must vanish instead of showing its code.
  const row = { personal_sale_scene: 'used_car', car_option_list: ['epb', 'jacuzzi'] }
  expect(vehicleOptionLabels(listed(row))).toEqual(['电子驻车 (EPB)'])
  // The row names neither fuel nor gearbox, so these two values come from the defaults of the
  // mapping.
  expect(lines(vehicleSpecRows(listed(row)))).toEqual(['燃料: 未知', '变速箱: 自动 (A/T)'])
})

test('a flat tells its facts, the most telling first', async () => {
  phone.setLocale('ko')
  shownLocale.value = 'ko'
  const flat = await detailOf(1201)
  expect(lines(estateDetailRows(flat))).toEqual([
    '분류: 매매',
    '건축물 용도: 아파트',
    '공급면적: 98.6㎡ · 29.8평',
    '전용면적: 84.2㎡ · 25.5평',
    '방/욕실 수: 방 3개 / 욕실 1개',
    '층: 7층 / 18층',
    '방향: 남향',
    '관리비: 180원',
    '사용승인일: 2015-09',
    '대출가능여부: 확인 필요',
    '반려동물: 협의',
    '주차: 가능',
    '내부 시설: 엘리베이터 · 옷장 · 에어컨',
    '거래 상태: 판매중',
  ])
  // Its seller lives in another district.
  expect(lines(compactInfoRows(flat))).toEqual([
    '지역: 연길 연대구',
    '분류: 매매',
    '건축물 용도: 아파트',
    '공급면적: 98.6㎡ · 29.8평',
  ])

  // Bathrooms alone must bring up the row for both counts, with the rooms as 0.
  const sparse = {
    personal_sale_scene: 'real_estate',
    estate_supply_area_sqm: '约80',
    estate_bathroom_count: 2,
  }
  expect(lines(estateDetailRows(listed(sparse)))).toContain('방/욕실 수: 방 0개 / 욕실 2개')
})
