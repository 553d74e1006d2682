import { areaText, findArea } from '~/components/form/area'
import type { ChosenArea } from '~/components/region/locateArea'
import { localizePlace } from '~/data/bilingual'
import type { NamedArea, NamedRegion } from '~/data/regions'

/** The prefecture, a city or a district; 0 and 0 are the prefecture. */
export interface Area extends ChosenArea {
  name: string
  /** What it lies in: several cities have a district of one name. */
  within: string
  /** In both languages. */
  searched: string
  areas: readonly Area[]
}

/** All cities of the service lie in it. */
const prefectureName = () => localizePlace('吉林省 延边朝鲜族自治州')

/** Parcels come from everywhere: they need the province, too. */
export function parcelArea(regions: readonly NamedRegion[], area: ChosenArea): string {
  const text = areaText(findArea(regions, area))
  return text && [...new Set(`${prefectureName()} ${text}`.split(' '))].join(' ')
}

/** Without one no parcel finds its way. */
export function needsDistrict(regions: readonly NamedRegion[], area: ChosenArea): boolean {
  const { city, district } = findArea(regions, area)
  return Boolean(city?.districts.length && !district)
}

export function prefectureOf(regions: readonly NamedRegion[]): Area {
  const prefecture = prefectureName()
  const area = ({ name, nameZh, nameKo }: NamedArea, ids: ChosenArea, within: string) => ({
    ...ids,
    name,
    within,
    searched: `${prefecture} ${nameZh} ${nameKo}`.toLowerCase(),
    areas: [],
  })
  return {
    ...{ cityId: 0, districtId: 0, name: prefecture, within: '' },
    searched: prefecture.toLowerCase(),
    areas: regions.map((city) => ({
      ...area(city, { cityId: city.id, districtId: 0 }, prefecture),
      areas: city.districts.map((district) =>
        area(district, { cityId: city.id, districtId: district.id }, city.name),
      ),
    })),
  }
}

const { compare } = new Intl.Collator('zh-Hans-CN')

/** Whatever bears the typed name or lies in a prefecture that does, by its first character. */
export function searchAreas(prefecture: Area, typed: string): [title: string, areas: Area[]][] {
  // The list says 延吉 where people write 延吉市.
  const word = typed
    .trim()
    .toLowerCase()
    .replace(/(.)[市县시현]$/, '$1')
  const groups = new Map<string, Area[]>()
  const found = [prefecture, ...prefecture.areas.flatMap((city) => [city, ...city.areas])]
    .filter(({ searched }) => searched.includes(word))
    .sort((one, other) => compare(one.name, other.name))
  for (const area of found) {
    const title = [...area.name][0]?.toUpperCase() ?? '#'
    groups.set(title, [...(groups.get(title) ?? []), area])
  }
  return [...groups]
}
