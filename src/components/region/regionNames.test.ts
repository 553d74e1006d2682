/*
 * Checks how free text is matched to a city and district, shortened for a card and renamed for
 * another language. The tables run against the built-in tree, localized once to Chinese and once
 * to Korean.
 */
import { expect, test } from 'vitest'
import { fallbackRegionTree } from '~/data/knownRegions'
import { localizeRegionTree } from '~/data/regions'
import { compactRegionLabel, findRegion, localizeLabels } from './regionNames'

const chinese = localizeRegionTree(fallbackRegionTree, 'zh-Hans')
const korean = localizeRegionTree(fallbackRegionTree, 'ko')

test.each([
  ['延吉 北大区', '延吉', '北大区'],
  ['연길 북대구', '延吉', '北大区'],
  ['北大区', '延吉', '北大区'],
  ['延边自治州 延吉', '延吉', undefined],
  // 延吉 has a district of that name as well.
  ['吉林省 延边 珲春市 开发区', '珲春', undefined],
  ['北京 朝阳区', undefined, undefined],
])('%s lies in %s, %s', (text, city, district) => {
  const found = findRegion(text, chinese)
  expect([found.city?.nameZh, found.district?.nameZh]).toEqual([city, district])
})

test.each([
  ['吉林省 延边 延吉市 北大区', '북대구'],
  ['延吉市', '연길'],
  ['北京市-海淀区', '海淀区'],
  [' - ', '-'],
  ['', '-'],
])('the card of a place at "%s" says %s in Korean', (text, label) => {
  expect(compactRegionLabel(text, korean)).toBe(label)
})

// In the third row "延吉市" only contains the list's name "延吉", so the short label turns Korean and
// the address stays. The fourth finds no area and comes back unchanged.
test.each([
  ['北大区', '延吉 北大区', '북대구', '연길 북대구'],
  ['珲春', '延边自治州 珲春', '훈춘', '연변자치구 훈춘'],
  ['延吉市', '吉林省 延吉市 天池路 88号', '연길', '吉林省 延吉市 天池路 88号'],
  ['北京', '北京 朝阳区', '北京', '北京 朝阳区'],
])('%s, chosen in Chinese, on a Korean screen', (short, full, shortKo, fullKo) => {
  const labels = localizeLabels({ short, full }, korean, '연변자치구')
  expect(labels).toEqual({ short: shortKo, full: fullKo })
})
