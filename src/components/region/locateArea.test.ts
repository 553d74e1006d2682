/*
 * Checks how a match on the map becomes ids of the listed regions, and which name new posts then
 * begin with. The second group goes the whole way from the phone's position through locating and
 * remembering to reading the place back.
 */
import { expect, it } from 'vitest'
import { createTestPlatform } from '../../../tests/support/platform'
import { fallbackRegionTree } from '~/data/knownRegions'
import { localizeRegionTree } from '~/data/regions'
import { areaOfMatch, knownPlace, locateArea, rememberCurrentPlace } from './locateArea'

const area = (id: number, districts: object[] = []) => ({
  ...{ id, parentId: 0, sort: 0, nameZh: `${id}`, nameKo: '', name: `${id}` },
  districts: districts as never[],
})
it.each([
  ['a district', { id: 101, parentId: 1 }, { cityId: 1, districtId: 101 }],
  ['a district that the list lacks', { id: 199, parentId: 1 }, { cityId: 1, districtId: 0 }],
  ['a city', { id: 2, parentId: 0 }, { cityId: 2, districtId: 0 }],
  ['a place outside', { id: 77, parentId: 70 }, undefined],
])('finds %s of the map in the list', (_name, match, chosen) => {
  // With no `parent`, the city is found by `parentId`: 199 under 1 keeps city 1 with district 0,
  // while 77 under 70 finds nothing.
  const regions = [area(1, [area(101)]), area(2)]
  expect(areaOfMatch(regions, { ...match, parent: null })).toEqual(chosen)
})

it.each([
  ['that the backend finds', 0, '吉林省 延边 延吉 中心区'],
  ['that only the phone can name', 3, '延吉 北大区'],
])(
  'begins new posts in the area of a house %s, and never at its door',
  async (_how, lost, known) => {
    const { answers, service } = createTestPlatform()
    const address = { city: '延吉', district: '北大区', street: '爱丹路', streetNum: '88号' }
    answers.getPosition.push({ latitude: 42.905, longitude: 129.51, address })
    // Dropped three times, the match fails for good, and the area is found by the phone's own
    // words in the list, without street or number.
    service.next({ action: 'area/coordinate_match', drop: true, times: lost })
    const regions = localizeRegionTree(fallbackRegionTree, 'zh-Hans')
    rememberCurrentPlace(await locateArea(regions, { locating: '', failed: '' }))
    expect(knownPlace()).toBe(known)
  },
)
