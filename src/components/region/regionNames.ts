import type { NamedArea, NamedRegion } from '~/data/regions'
import type { PositionAddress } from '~/platform/location'

export interface Region {
  city?: NamedRegion
  district?: NamedArea
}

const isNamedIn = (text: string) => {
  const searched = text.toLowerCase()
  return ({ name, nameZh, nameKo }: NamedArea): boolean =>
    [name, nameZh, nameKo].some((each) => each && searched.includes(each.toLowerCase()))
}

/**
 * The city and the district that a text speaks of, in either language. Cities have districts of the
 * same name: a text that names its city means the district there.
 */
export function findRegion(text: string, regions: readonly NamedRegion[]): Region {
  const isNamed = isNamedIn(text)
  const cities = regions.filter(isNamed)
  for (const city of cities.length ? cities : regions) {
    const district = city.districts.find(isNamed)
    if (district) return { city, district }
  }
  return { city: cities[0] }
}

/** The last of the words between blanks and marks. */
export const lastPart = (text: string): string =>
  text
    .split(/[\s>＞/|,，\-－]+/)
    .filter(Boolean)
    .at(-1) ?? text

/** A place in one word, as cards show it. */
export function compactRegionLabel(text: string, regions: readonly NamedRegion[]): string {
  const place = text.trim()
  if (!place || place === '-') return '-'
  const isNamed = isNamedIn(place)
  const area = regions.flatMap((city) => city.districts).find(isNamed) ?? regions.find(isNamed)
  return area?.name || lastPart(place)
}

const isOtherArea = ({ nameZh, nameKo }: NamedArea): boolean =>
  nameZh === '其他地区' || nameKo === '기타지역'

export interface PlaceLabels {
  full: string
  short: string
}

/** City and district as the lists call them; a city alone comes with the region that it lies in. */
export function regionLabels(root: string, city: NamedArea, district?: NamedArea): PlaceLabels {
  if (district) return { full: `${city.name} ${district.name}`, short: district.name }
  const full = isOtherArea(city) ? city.name : `${root} ${city.name}`
  return { full, short: city.name }
}

/**
 * A place keeps the name that it was chosen by. On a screen in another language the region's own
 * name stands in, where there is one.
 */
export function localizeLabels(
  labels: PlaceLabels,
  regions: readonly NamedRegion[],
  root: string,
): PlaceLabels {
  const { full, short } = labels
  const { city, district } = findRegion(`${short} ${full}`, regions)
  const isNamed = isNamedIn(short)
  const area = [district, city].find((each) => each && isNamed(each))
  if (!city || !area || short.includes(area.name)) return labels
  // An address that the phone found says more than the region's list.
  if (short !== area.nameZh && short !== area.nameKo) return { full, short: area.name }
  return regionLabels(root, city, area === district ? district : undefined)
}

/** What the phone says of the place where it is. */
export function buildLocationLabels(address: PositionAddress = {}): PlaceLabels {
  const { province, city, street, streetNum, poiName } = address
  const district = address.district || address.area
  const parts = [province, city, district, street, streetNum, poiName]
    .map((part) => (part ?? '').trim())
    .filter(Boolean)
  const full = parts.join(' ')
  return { full, short: (district || city || province || full).trim() }
}

/** Without street and house: for what stays on the phone, where others may read it. */
export const buildAreaLabels = ({ province, city, district, area }: PositionAddress = {}) =>
  buildLocationLabels({ province, city, district, area })

const GENERIC = [
  '当前位置',
  '当前地址',
  '还没有定位信息',
  '暂无定位信息',
  '현재 위치',
  '현재위치',
  '위치 정보가 없습니다',
]

/** Texts that say "here" or nothing at all: none of them names a place. */
export const isGenericCurrentLocationLabel = (label: string): boolean =>
  !label.trim() || GENERIC.includes(label.trim())
