/*
 * Holds the known places of the region with their Chinese and Korean names, and a region tree
 * built from them. Two checks use the same names: one tells whether a tree belongs to this region,
 * the other whether a text mentions a place in it. A name added to the Korean table therefore also
 * widens what counts as a mention.
 */
import type { RegionArea, RegionNode } from './regions'

/** Korean names of the region, for places that the backend names in Chinese alone. */
export const regionKoreanNames: Readonly<Record<string, string>> = {
  吉林省: '길림성',
  吉林: '길림성',
  延边: '연변',
  延边州: '연변주',
  延边朝鲜族自治州: '연변조선족자치주',
  延吉: '연길',
  延吉市: '연길',
  珲春: '훈춘',
  珲春市: '훈춘',
  敦化: '돈화',
  敦化市: '돈화',
  龙井: '용정',
  龙井市: '용정',
  和龙: '화룡',
  和龙市: '화룡',
  图们: '도문',
  图们市: '도문',
  汪清: '왕청',
  汪清县: '왕청',
  安图: '안도',
  安图县: '안도',
  北大区: '북대구',
  朝阳川: '조양천',
  朝阳川镇: '조양천',
  大成村: '대성촌',
  发展区: '발전구',
  公园区: '공원구',
  河南区: '하남구',
  金达莱: '금달래',
  开发区: '개발구',
  天池路: '천지로',
  铁南区: '철남구',
  小河龙: '소하룡',
  小营乡: '소영향',
  延大区: '연대구',
  延东区: '연동구',
  延西区: '연서구',
  依兰镇: '의란진',
  中心区: '중심구',
  其他地区: '기타지역',
}

/**
 * Has to be spelled like its key in the table above: the lookup of its Korean name and its
 * exclusion from the place names below depend on that.
 */
export const OTHER_AREAS = '其他地区'

/** A tree that names none of these belongs to another region. */
const LOCAL_PLACES = ['延边', '延吉', '珲春', '敦化', '龙井', '和龙', '图们', '汪清', '安图']
/**
 * Both names of each place, so a tree that is named in one language alone is still recognized.
 */
const LOCAL_NAMES = LOCAL_PLACES.flatMap((place) => [place, regionKoreanNames[place] ?? place])

/**
 * Part of a name is enough: "延吉市" matches through "延吉". Cities and their districts are both looked
 * at, and one match will do; an empty tree has none.
 */
export const isLocalRegionTree = (tree: readonly RegionNode[]): boolean =>
  tree
    .flatMap((city) => [city, ...city.districts])
    .some(({ nameZh, nameKo }) =>
      LOCAL_NAMES.some((place) => nameZh.includes(place) || nameKo.includes(place)),
    )

/**
 * "Other areas" is left out in both languages, since it names no place and could stand in a text
 * about anywhere.
 */
const placeNames = Object.entries(regionKoreanNames)
  .filter(([nameZh]) => nameZh !== OTHER_AREAS)
  .flat()

/** Whether a text speaks of a place in the region. */
export const namesRegion = (text: string): boolean => placeNames.some((name) => text.includes(name))

/**
 * A name without an entry in the table serves as its own Korean name. The parent is 0 for
 * districts too; they belong to a city only by standing in its list.
 */
const area = (id: number, nameZh: string): RegionArea => ({
  id,
  parentId: 0,
  sort: 0,
  nameZh,
  nameKo: regionKoreanNames[nameZh] ?? nameZh,
})

/**
 * Numbers must stay unique across the whole tree: cities have 1 to 8, these districts 101 to 117,
 * and the other areas 118.
 */
const yanjiDistricts = [
  area(101, '北大区'),
  area(102, '朝阳川'),
  area(103, '大成村'),
  area(104, '发展区'),
  area(105, '公园区'),
  area(106, '河南区'),
  area(107, '金达莱'),
  area(108, '开发区'),
  area(109, '天池路'),
  area(110, '铁南区'),
  area(111, '小河龙'),
  area(112, '小营乡'),
  area(113, '延大区'),
  area(114, '延东区'),
  area(115, '延西区'),
  area(116, '依兰镇'),
  area(117, '中心区'),
]

/** Serves while the backend can't be asked. */
export const fallbackRegionTree: readonly RegionNode[] = [
  { ...area(1, '延吉'), districts: yanjiDistricts },
  { ...area(2, '珲春'), districts: [] },
  { ...area(3, '敦化'), districts: [] },
  { ...area(4, '龙井'), districts: [] },
  { ...area(5, '和龙'), districts: [] },
  { ...area(6, '图们'), districts: [] },
  { ...area(7, '汪清'), districts: [] },
  { ...area(8, '安图'), districts: [] },
  { ...area(118, OTHER_AREAS), districts: [] },
]
