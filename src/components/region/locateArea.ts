import { areaText, findArea } from '~/components/form/area'
import type { AreaMatch, NamedRegion } from '~/data/regions'
import { platform } from '~/platform/current'
import { isKorean } from '~/texts/locale'
import { t } from '~/texts/translate'
import { ensureLocationPermission, readDevicePlace } from './devicePlace'
import { createPlaceStore, type Coordinates } from './placeStore'
import { findRegion, isGenericCurrentLocationLabel, type PlaceLabels } from './regionNames'

/** A city, and one of its districts unless that is 0. */
export interface ChosenArea {
  cityId: number
  districtId: number
}

type MatchedIds = Pick<AreaMatch, 'id' | 'parentId' | 'parent'>

/** A district that the list doesn't know leaves its city alone. */
export function areaOfMatch(
  regions: readonly NamedRegion[],
  { id, parentId, parent }: MatchedIds,
): ChosenArea | undefined {
  const city = regions.find((region) => region.id === (parent?.id || parentId))
  if (city) {
    const district = city.districts.find((each) => each.id === id)
    return { cityId: city.id, districtId: district?.id ?? 0 }
  }
  return regions.some((region) => region.id === id) ? { cityId: id, districtId: 0 } : undefined
}

export function areaNamedIn(text: string, regions: readonly NamedRegion[]): ChosenArea | undefined {
  const { city, district } = findRegion(text, regions)
  return city && { cityId: city.id, districtId: district?.id ?? 0 }
}

function displayName({ displayNameKo, displayNameZh, nameKo, nameZh }: AreaMatch): string {
  const names = isKorean()
    ? [displayNameKo, displayNameZh, nameKo, nameZh]
    : [displayNameZh, displayNameKo, nameZh, nameKo]
  return names.find(Boolean) ?? ''
}

export interface LocatedArea {
  /** Nothing outside of the region. */
  area?: ChosenArea
  /** What the area is called. */
  name: string
  /** What the phone calls the place, or the area where it knows no name. */
  labels: PlaceLabels
  at: Coordinates
}

/** Where the phone is, as an area of the region. Says that it looks; rejects with words of its own. */
export async function locateArea(
  regions: readonly NamedRegion[],
  texts: { locating: string; failed: string },
): Promise<LocatedArea> {
  const { showLoading, hideLoading } = platform().feedback
  if (!(await ensureLocationPermission())) throw new Error(texts.failed)
  showLoading(texts.locating || t('common.loading'))
  try {
    const { at, labels, match, failure } = await readDevicePlace()
    const area = (match && areaOfMatch(regions, match)) ?? areaNamedIn(labels.full, regions)
    // Without an answer nobody knows whether the place lies outside.
    if (!area && failure) throw failure
    const name = (match && displayName(match)) || (area ? areaText(findArea(regions, area)) : '')
    const full = labels.full || name
    return { area, name, labels: { full, short: labels.short || full }, at }
  } finally {
    hideLoading()
  }
}

/** Where the app believes the member to be; empty when it has no idea. */
export function knownPlace(): string {
  const known = platform().app.globalData.locationLabel?.trim()
  const text = known || createPlaceStore('GLOBAL_LOCATION').read().full
  return isGenericCurrentLocationLabel(text) ? '' : text
}

/** New posts begin there, for all to read: of where the member is, only the area is kept. */
export function rememberCurrentPlace({ name }: LocatedArea) {
  if (!name) return
  platform().app.globalData.locationLabel = name
  createPlaceStore('GLOBAL_LOCATION').save({ full: name, short: name })
}
