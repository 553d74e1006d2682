/*
 * Checks which of three sources the region tree is taken from, how it is sorted and named, and how
 * a position becomes an area. Queued replies stand in for the simulated backend's own, so a test
 * decides which source gives a usable answer. The platform must be new for each test, because a
 * loaded tree is kept per phone and would spare the requests that are counted here.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import { createTestPlatform, type TestPlatform } from '../../tests/support/platform'
import { fallbackRegionTree } from './knownRegions'
import {
  loadRegionTree,
  localizeRegionTree,
  mapRegionNode,
  matchAreaByCoordinate,
  sortRegionTree,
} from './regions'

let phone: TestPlatform
beforeEach(() => {
  phone = createTestPlatform()
})

/**
 * Each action once, in the order of the first call: the area list is asked for its cities and then
 * again for every city.
 */
const askedFor = () => [...new Set(phone.service.calls.map((call) => call.action))]

describe('the region tree', () => {
  it('comes from the backend, with cities, districts and both names', async () => {
    const [yanji] = await loadRegionTree()
    expect(yanji).toMatchObject({ id: 1, nameZh: '延吉', nameKo: '연길' })
    expect(yanji?.districts[0]).toMatchObject({ id: 101, parentId: 1, nameKo: '북대구' })
    expect(askedFor()).toEqual(['area/flea_region_tree'])
  })

  it('is put together from the area list when the backend sends another region', async () => {
    const foreign = [{ area_id: 1, area_name: '北京', district_list: [] }]
    phone.service.next({ action: 'area/flea_region_tree', data: { area_list: foreign } })
    const [yanji] = await loadRegionTree()
    expect(yanji).toMatchObject({ id: 1, nameKo: '연길' })
    expect(yanji?.districts).toHaveLength(17)
  })

  it('is the built-in one when a part of the area list fails', async () => {
    phone.service.next({ action: 'area/flea_region_tree', drop: true })
    // The first reply serves the request for the cities, the second one a request for districts.
    // That single failure rejects the whole tree.
    phone.service.next({ action: 'area/area_list', delay: 1 })
    phone.service.next({ action: 'area/area_list', text: '<html>' })
    // The result has been sorted, so this also holds the built-in tree to being written in sorted
    // order.
    expect(await loadRegionTree()).toEqual(fallbackRegionTree)
    expect(askedFor()).toContain('area/area_list')
  })
})

it('sorts by weight, with all other areas at the end', () => {
  const city = (id: number, sort: number, nameZh: string) => {
    return { id, sort, nameZh, nameKo: '', parentId: 0, districts: [] }
  }
  // Weight 0 puts 3 first, the ids settle the tie between 1 and 2, and 9 goes last in spite of its
  // weight of 0.
  const tree = [city(9, 0, '其他地区'), city(2, 1, '珲春'), city(3, 0, '敦化'), city(1, 1, '延吉')]
  expect(sortRegionTree(tree).map(({ id }) => id)).toEqual([3, 1, 2, 9])
  expect(localizeRegionTree(tree, 'ko')[0]?.name).toBe('其他地区')
})

it('takes a Korean name that only repeats the Chinese one for none', () => {
  const row = { flea_area_id: '5', area_name: '延吉市', area_name_ko: '延吉市' }
  expect(mapRegionNode(row)).toEqual({
    id: 5,
    parentId: 0,
    sort: 0,
    nameZh: '延吉市',
    nameKo: '연길',
  })
  expect(mapRegionNode(null)).toEqual({ id: 0, parentId: 0, sort: 0, nameZh: '', nameKo: '' })
})

it('names the area of a position from the province down', async () => {
  expect(await matchAreaByCoordinate(42.91, 129.497, '')).toMatchObject({
    id: 105,
    parentId: 1,
    displayNameZh: '吉林省 延边 延吉 公园区',
    displayNameKo: '길림성 연변 연길 공원구',
    parent: { id: 1, nameZh: '延吉', nameKo: '연길' },
  })
  expect(await matchAreaByCoordinate(31.2, 121.5)).toBe(null)
})
