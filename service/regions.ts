/*
 * Knows the cities and districts of the region and answers three kinds of question about them:
 * what lies under an area, which area a text names, and which one is nearest to a position. The
 * tables are fixed, and the lookups search them in order. Listings keep Chinese names, while
 * comparisons accept Korean ones too. The actions offer the areas as a tree, level by level, or by
 * coordinates.
 */
import { both, number, open, type Actions, type Lang } from './wire'

/**
 * `parent` is the id of the city that a district belongs to, or 0 for a city. An area without `at`
 * is never found by position.
 */
interface Area {
  id: number
  parent: number
  zh: string
  ko: string
  /** Latitude and longitude of the middle, roughly. */
  at?: readonly [number, number]
}

/**
 * Province and prefecture stay out of `areas`: they only accompany a matched position and can't be
 * looked up by id or name.
 */
const province: Area = { id: 900, parent: 0, zh: '吉林省', ko: '길림성' }
const prefecture: Area = { id: 901, parent: 900, zh: '延边', ko: '연변' }

/**
 * 延吉 has no position of its own, so that a place in it matches one of its districts. The catch-all
 * 其他地区 has none either.
 */
const cities: readonly Area[] = [
  { id: 1, parent: 0, zh: '延吉', ko: '연길' },
  { id: 2, parent: 0, zh: '珲春', ko: '훈춘', at: [42.863, 130.366] },
  { id: 3, parent: 0, zh: '敦化', ko: '돈화', at: [43.372, 128.232] },
  { id: 4, parent: 0, zh: '龙井', ko: '용정', at: [42.766, 129.427] },
  { id: 5, parent: 0, zh: '和龙', ko: '화룡', at: [42.546, 129.01] },
  { id: 6, parent: 0, zh: '图们', ko: '도문', at: [42.968, 129.843] },
  { id: 7, parent: 0, zh: '汪清', ko: '왕청', at: [43.313, 129.772] },
  { id: 8, parent: 0, zh: '安图', ko: '안도', at: [43.112, 128.899] },
  { id: 118, parent: 0, zh: '其他地区', ko: '기타지역' },
]

/**
 * Each of these belongs to 延吉, the city with id 1.
 */
const districts: readonly Area[] = [
  { id: 101, parent: 1, zh: '北大区', ko: '북대구', at: [42.922, 129.506] },
  { id: 102, parent: 1, zh: '朝阳川', ko: '조양천', at: [42.887, 129.376] },
  { id: 103, parent: 1, zh: '大成村', ko: '대성촌', at: [42.874, 129.545] },
  { id: 104, parent: 1, zh: '发展区', ko: '발전구', at: [42.893, 129.466] },
  { id: 105, parent: 1, zh: '公园区', ko: '공원구', at: [42.91, 129.497] },
  { id: 106, parent: 1, zh: '河南区', ko: '하남구', at: [42.896, 129.511] },
  { id: 107, parent: 1, zh: '金达莱', ko: '금달래', at: [42.887, 129.492] },
  { id: 108, parent: 1, zh: '开发区', ko: '개발구', at: [42.873, 129.475] },
  { id: 109, parent: 1, zh: '天池路', ko: '천지로', at: [42.889, 129.522] },
  { id: 110, parent: 1, zh: '铁南区', ko: '철남구', at: [42.881, 129.508] },
  { id: 111, parent: 1, zh: '小河龙', ko: '소하룡', at: [42.908, 129.582] },
  { id: 112, parent: 1, zh: '小营乡', ko: '소영향', at: [42.931, 129.552] },
  { id: 113, parent: 1, zh: '延大区', ko: '연대구', at: [42.913, 129.484] },
  { id: 114, parent: 1, zh: '延东区', ko: '연동구', at: [42.91, 129.536] },
  { id: 115, parent: 1, zh: '延西区', ko: '연서구', at: [42.901, 129.481] },
  { id: 116, parent: 1, zh: '依兰镇', ko: '의란진', at: [42.995, 129.472] },
  { id: 117, parent: 1, zh: '中心区', ko: '중심구', at: [42.906, 129.514] },
]

const areas = [...cities, ...districts]

/** City and district in Chinese, as listings keep them. */
const fullName = (area: Area | undefined) =>
  [cities.find(({ id }) => id === area?.parent)?.zh, area?.zh].filter(Boolean).join(' ')

/** Empty for an unknown id. */
export const regionName = (id: number) => fullName(areas.find((area) => area.id === id))

/** The area that a member has written down, in whichever language; empty for none. */
export const regionIn = (place: string) =>
  fullName([...districts, ...cities].find(({ zh, ko }) => place.includes(zh) || place.includes(ko)))

/** A city or district, named as `regionName` does, in the language of the call. */
export function regionLabel(lang: Lang, name: string): string {
  // Only the Chinese name is compared, and a name that isn't in the table comes back unchanged.
  const area = areas.find(({ zh }) => zh === name)
  return area?.[lang] ?? name
}

/**
 * Sorting goes by id, which puts 其他地区 (118) after the other cities.
 */
const show = (area: Area) => ({
  area_id: area.id,
  area_parent_id: area.parent,
  area_sort: area.id,
  area_name: both(area.zh, area.ko),
  area_name_zh: area.zh,
  area_name_ko: area.ko,
})

/**
 * Whether a place is in the city or district that was asked for, or nothing was. Members write their
 * places in their own language.
 */
export function liesIn(place: string, asked: string): boolean {
  const area = areas.find(({ zh, ko }) => asked === zh || asked === ko)
  // For a known area both names count: asked for 河南区, the place "연길 하남구" matches through 하남구.
  // Other text is searched for as it stands, and an empty question matches because any string
  // includes the empty one.
  const names = area ? [area.zh, area.ko] : [asked]
  return names.some((name) => place.includes(name))
}

/**
 * Empty for a city without districts, and for an unknown id.
 */
const childrenOf = (id: number) => districts.filter((district) => district.parent === id).map(show)

/** The cities lie far apart, and their villages between them still belong to the region. */
const reachKm = 60

/**
 * Treats the ground as flat, which is close enough within the reach. A degree of latitude is about
 * 111 km; a degree of longitude shrinks with the cosine of the latitude, to about 81 km at 42.9°.
 */
function distanceKm(latitude: number, longitude: number, [lat, lng]: readonly [number, number]) {
  const kmPerDegree = 111
  const east = (lng - longitude) * Math.cos((lat * Math.PI) / 180)
  return Math.hypot(lat - latitude, east) * kmPerDegree
}

/**
 * The nearest middle wins, whether of a city or a district. For 42.8, 129.44 that is 龙井 at about
 * 3.9 km, ahead of 开发区 at about 8.6 km.
 */
function nearest(latitude: number, longitude: number): Area | undefined {
  const [first] = areas
    .flatMap((area) => (area.at ? { area, km: distanceKm(latitude, longitude, area.at) } : []))
    .sort((one, other) => one.km - other.km)
  // Being nearest isn't enough, since something is nearest to Seoul too. A distance that is NaN
  // also fails this comparison and gives no area.
  return first && first.km <= reachKm ? first.area : undefined
}

/**
 * `parent_info` is the city of a matched district, and null when a city itself was matched.
 */
function matched(area: Area) {
  const city = cities.find(({ id }) => id === area.parent)
  return {
    ...show(area),
    parent_info: city ? show(city) : null,
    province_info: show(province),
    prefecture_info: show(prefecture),
    matched_by: 'coordinate',
  }
}

export const regionActions: Actions = {
  'area/flea_region_tree': open(() => ({
    data: {
      area_list: cities.map((city) => ({ ...show(city), district_list: childrenOf(city.id) })),
    },
  })),

  'area/area_list': open((call) => {
    const parent = number(call, 'area_id')
    // Without an area id, or with 0, the call gets the top level: the cities.
    return { data: { area_list: parent ? childrenOf(parent) : cities.map(show) } }
  }),

  'area/coordinate_match': open((call) => {
    const area = nearest(number(call, 'latitude'), number(call, 'longitude'))
    return { data: { area_info: area ? matched(area) : null } }
  }),
}
