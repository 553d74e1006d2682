/*
 * Builds the tree of cities and districts, and finds the area of a map position, with Chinese and
 * Korean names side by side. Rows with varying field names are first brought into one shape, where
 * a missing name is taken from the bilingual one. The tree comes from the first source that passes
 * the check for the local region, and is then kept for the phone. It holds both names until
 * localizeRegionTree picks one, so another screen language needs no new request.
 */
import { v1Request } from '~/common/v1Api'
import { perPhone } from '~/platform/current'
import type { LocaleCode } from '~/texts/locale'
import { splitBilingualName } from './bilingual'
import { fallbackRegionTree, isLocalRegionTree, OTHER_AREAS } from './knownRegions'
import { fetchAreaList, type AreaRow } from './shop/areas'
import { asRecord, fields, firstSet, isRecord, numberIn, textIn } from './values'

export interface RegionArea {
  id: number
  /** 0 for a city. */
  parentId: number
  sort: number
  nameZh: string
  nameKo: string
}

/** A city with its districts. */
export interface RegionNode extends RegionArea {
  districts: RegionArea[]
}

export interface NamedArea extends RegionArea {
  /** In the language of the screen. */
  name: string
}

export interface NamedRegion extends NamedArea {
  districts: NamedArea[]
}

/**
 * Doesn't throw on a row that is no record: null gives id 0 and empty names. Callers have to sort
 * such areas out by their id or name.
 */
export function mapRegionNode(row: unknown): RegionArea {
  const fullName = textIn(row, 'area_name', 'flea_area_name', 'name')
  const nameZh = textIn(row, 'area_name_zh', 'nameZh') || splitBilingualName(fullName).nameZh
  const nameKo = textIn(row, 'area_name_ko', 'nameKo')
  // Some rows repeat the Chinese name in the Korean field.
  const isTranslated = nameKo && nameKo !== nameZh && nameKo !== fullName
  // With "延吉市" in both area_name and area_name_ko, the sent Korean name is dropped and the split
  // supplies "연길".
  return {
    id: numberIn(row, 'area_id', 'flea_area_id', 'id'),
    parentId: numberIn(row, 'area_parent_id', 'flea_area_parent_id', 'parentId'),
    sort: numberIn(row, 'area_sort', 'flea_area_sort', 'sort'),
    nameZh,
    nameKo: isTranslated ? nameKo : splitBilingualName(fullName || nameZh).nameKo,
  }
}

const hasName = (area: RegionArea): boolean => Boolean(area.nameZh || area.nameKo)

const mapAreas = (rows: unknown): RegionArea[] =>
  Array.isArray(rows) ? rows.map(mapRegionNode).filter((area) => area.id && hasName(area)) : []

/**
 * An answer without a list gives an empty tree, while a failed request rejects. loadRegionTree has
 * to deal with both.
 */
async function fetchFleaRegionTree(): Promise<RegionNode[]> {
  const { data } = await v1Request('area', 'flea_region_tree')
  const rows = asRecord(data).area_list
  if (!Array.isArray(rows)) return []
  return rows
    .map((row) => ({
      ...mapRegionNode(row),
      districts: mapAreas(firstSet(...fields(row, 'district_list', 'children', 'districts'))),
    }))
    .filter((city) => city.id && hasName(city))
}

/**
 * These rows are given no weight, so byWeight orders them by id alone.
 */
function mapAreaListRow(row: AreaRow): RegionArea {
  const names = splitBilingualName(row.nameRaw || row.name)
  return {
    id: row.id,
    parentId: 0,
    sort: 0,
    nameZh: row.nameZh || names.nameZh,
    nameKo: row.nameKo || names.nameKo,
  }
}

/**
 * One request for the cities, then one for each city, all at the same time. If any of them fails
 * the whole tree is rejected, so a city never shows up without its districts because of an error.
 */
async function fetchAreaListTree(): Promise<RegionNode[]> {
  const cities = await fetchAreaList()
  const tree = await Promise.all(
    cities.map(async (city) => ({
      ...mapAreaListRow(city),
      districts: (await fetchAreaList(city.id)).map(mapAreaListRow),
    })),
  )
  return tree.filter(hasName)
}

/**
 * Equal weights give a difference of 0, which is falsy, so the ids decide and the order doesn't
 * depend on the reply.
 */
const byWeight = (a: RegionArea, b: RegionArea): number => a.sort - b.sort || a.id - b.id

const isOther = (area: RegionArea): number => Number(area.nameZh === OTHER_AREAS)

/** By weight, with the entry for all other areas at the end. */
export const sortRegionTree = (tree: readonly RegionNode[]): RegionNode[] =>
  tree
    .map((city) => ({ ...city, districts: [...city.districts].sort(byWeight) }))
    .sort((a, b) => isOther(a) - isOther(b) || byWeight(a, b))

/**
 * Holds an empty object until a backend tree has been accepted; loadRegionTree fills it in place.
 */
const loaded = perPhone<{ tree?: RegionNode[] }>(() => ({}))

/**
 * Asks the backend once while the app runs. Never rejects: whatever the backend can't tell comes from
 * the built-in tree.
 */
export async function loadRegionTree(): Promise<RegionNode[]> {
  const known = loaded()
  // Later callers get this very array, so they must copy it before changing anything.
  // sortRegionTree and localizeRegionTree both do.
  if (known.tree) return known.tree
  for (const load of [fetchFleaRegionTree, fetchAreaListTree]) {
    try {
      const tree = await load()
      // Only a tree from the backend is kept. After a fall back to the built-in one, the next call
      // asks again.
      if (isLocalRegionTree(tree)) return (known.tree = sortRegionTree(tree))
    } catch {
      // The next source may answer.
    }
  }
  return sortRegionTree(fallbackRegionTree)
}

/**
 * A name missing in the screen's language is replaced by the other one, so an area with either
 * name is never shown blank.
 */
export function localizeRegionTree(tree: readonly RegionNode[], locale: LocaleCode): NamedRegion[] {
  const withName = <Area extends RegionArea>(area: Area) => ({
    ...area,
    name: locale === 'ko' ? area.nameKo || area.nameZh : area.nameZh || area.nameKo,
  })
  return tree.map((city) => ({ ...withName(city), districts: city.districts.map(withName) }))
}

type AreaName = Pick<RegionArea, 'id' | 'nameZh' | 'nameKo'>

/** The area that a place on the map lies in. */
export interface AreaMatch extends AreaName {
  parentId: number
  /** From the province down to the area. */
  displayNameZh: string
  displayNameKo: string
  /** How the backend found it. */
  matchedBy: string
  province: AreaName | null
  prefecture: AreaName | null
  parent: AreaName | null
}

function areaNameOrNull(row: unknown): AreaName | null {
  if (!isRecord(row)) return null
  const { id, nameZh, nameKo } = mapRegionNode(row)
  return { id, nameZh, nameKo }
}

/**
 * Levels that share a name appear once: "吉林省", "延边", "延边" become "吉林省 延边".
 */
const joinNames = (names: readonly string[]): string =>
  [...new Set(names.map((name) => name.trim()))].filter(Boolean).join(' ')

/** Null outside the region. */
export async function matchAreaByCoordinate(
  latitude: number,
  longitude: number,
  address = '',
): Promise<AreaMatch | null> {
  // A failed request rejects here, unlike in loadRegionTree. Null means that the backend answered
  // but named no area.
  const { data } = await v1Request('area', 'coordinate_match', { latitude, longitude, address })
  const row = asRecord(data).area_info
  if (!isRecord(row)) return null

  const { id, parentId, nameZh, nameKo } = mapRegionNode(row)
  const province = areaNameOrNull(row.province_info)
  const prefecture = areaNameOrNull(row.prefecture_info)
  const parent = areaNameOrNull(row.parent_info)
  // Levels that are missing or have no id drop out, so the name may start below the province.
  const chain = [province, prefecture, parent, { id, nameZh, nameKo }].flatMap((area) =>
    area?.id ? [area] : [],
  )
  const displayNameZh =
    joinNames(chain.map((area) => area.nameZh)) || textIn(row, 'display_name_zh') || nameZh
  // A Korean name equal to the Chinese one counts as not translated, and the area's own Korean
  // name is used in its place.
  const sentNameKo = textIn(row, 'display_name_ko')
  const displayNameKo =
    joinNames(chain.map((area) => area.nameKo)) ||
    (sentNameKo === displayNameZh ? '' : sentNameKo) ||
    nameKo
  return {
    id,
    parentId,
    nameZh,
    nameKo,
    displayNameZh,
    displayNameKo,
    matchedBy: textIn(row, 'matched_by'),
    province,
    prefecture,
    parent,
  }
}
