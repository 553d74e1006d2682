/*
 * Finds a chosen city and district in the region list and joins their names into one text.
 */
import type { ChosenArea } from '../region/locateArea'
import type { Region } from '../region/regionNames'
import type { NamedRegion } from '~/data/regions'

export function findArea(regions: readonly NamedRegion[], { cityId, districtId }: ChosenArea) {
  const city = regions.find(({ id }) => id === cityId)
  return { city, district: city?.districts.find(({ id }) => id === districtId) }
}

/** "延吉 北大区"; the city alone where the district says nothing more. */
export function areaText({ city, district }: Region): string {
  // Missing names drop out, and the set keeps a name shared by city and district only once.
  const names = [city?.name, district?.name].filter(Boolean)
  return [...new Set(names)].join(' ')
}
