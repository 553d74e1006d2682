import { expect, it } from 'vitest'
import { areaOfMatch } from './locateArea'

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
  const regions = [area(1, [area(101)]), area(2)]
  expect(areaOfMatch(regions, { ...match, parent: null })).toEqual(chosen)
})
