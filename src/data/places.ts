import { v1PostJson, v1Request } from '~/common/v1Api'
import { isSamePlace, pickLocaleHalf } from './bilingual'
import {
  asArray,
  asRecord,
  fields,
  firstSet,
  firstText,
  isRecord,
  numberIn,
  textIn,
  textOf,
  toNumber,
  type LooseRecord,
} from './values'

/** Where a member hands over what they sell. */
export interface TradeAddress {
  id: number
  name: string
  phone: string
  /** Region and street on one line. */
  address: string
  areaInfo: string
  detailAddress: string
  areaId: number
  cityId: number
  provinceId: number
  province: string
  city: string
  area: string
  township: string
  isDefault: boolean
  raw: LooseRecord
}

const wordsOf = (text: string): string[] => text.split(/\s+/).filter(Boolean)

/** They lie above all cities here: some places name them, others don't. */
const isProvince = (word: string): boolean =>
  ['吉林省', '延边', '延边州', '延边朝鲜族自治州'].some((name) => isSamePlace(name, word))

/** How many words at the head of an address name its area, in either language; 0 for none. */
function countAreaWords(areaInfo: string, address: string, isNamed = isSamePlace): number {
  const area = wordsOf(areaInfo)
  const cities = area.filter((word) => !isProvince(word))
  const names = cities.length ? cities : area
  const words = wordsOf(address)
  const start = words.findIndex(
    (_, at) =>
      words.slice(0, at).every(isProvince) &&
      names.every((name, position) => isNamed(name, words[at + position] ?? '')),
  )
  return start < 0 ? 0 : start + names.length
}

/**
 * An address without the area at its head. Some backends join the two by themselves: a stored address
 * that went back whole would grow with each save.
 */
export function streetOf(areaInfo: string, address: string): string {
  const count = countAreaWords(areaInfo, address)
  if (!count) return address
  const wordsAndBlanks = address.trim().split(/(\s+)/)
  const street = wordsAndBlanks.slice(2 * count).join('')
  // It may have grown before.
  if (count > 1) return streetOf(areaInfo, street)
  // The city alone, in the other language, can belong to a name: "왕청 버스터미널".
  const isJoined = areaInfo.endsWith(wordsAndBlanks[0] ?? '')
  return street && !isJoined ? address : street
}

const startsWithPlace = (place: string, word: string): boolean =>
  [...word].some((_, end) => isSamePlace(place, word.slice(0, end + 1)))

/** Each of them often holds the other already. */
export function joinPlace(areaInfo: string, address: string): string {
  if (areaInfo.endsWith(address) || !streetOf(areaInfo, address)) return areaInfo
  if (!areaInfo || countAreaWords(areaInfo, address)) return address
  // Two names in a row mean the area, also where the last one goes on: "延吉 金达莱广场".
  if (countAreaWords(areaInfo, address, startsWithPlace) > 1) return address
  // Many write without blanks: "珲春市河口大街" names its city, "珲春图书馆" is the name of a house.
  const isGlued = /^.?[市县区镇乡村]/.test(address.slice(areaInfo.length - 1))
  return isGlued && address.startsWith(areaInfo) ? address : `${areaInfo} ${address}`
}

export function mapTradeAddress(row: unknown): TradeAddress {
  const areaInfo = textIn(row, 'area_info')
  const detailAddress = textIn(row, 'address')
  return {
    id: numberIn(row, 'address_id'),
    name: textIn(row, 'true_name'),
    phone: textIn(row, 'mob_phone', 'tel_phone'),
    address: joinPlace(areaInfo, detailAddress),
    areaInfo,
    detailAddress,
    areaId: numberIn(row, 'area_id'),
    cityId: numberIn(row, 'city_id'),
    provinceId: numberIn(row, 'province_id'),
    province: textIn(row, 'province'),
    city: textIn(row, 'city'),
    area: textIn(row, 'area'),
    township: textIn(row, 'township'),
    isDefault: numberIn(row, 'is_default') === 1,
    raw: asRecord(row),
  }
}

export interface FleaCategory {
  id: number
  parentId: number
  name: string
  /** Level in the tree. */
  deep: number
  hasChild: boolean
  raw: LooseRecord
}

const mapFleaCategory = (row: unknown): FleaCategory => ({
  id: numberIn(row, 'gc_id'),
  parentId: numberIn(row, 'gc_parent_id'),
  name: pickLocaleHalf(textIn(row, 'gc_name', 'gc_name_raw')),
  deep: numberIn(row, 'deep'),
  hasChild: numberIn(row, 'have_child') === 1,
  raw: asRecord(row),
})

export interface HopeAddresses {
  addresses: TradeAddress[]
  categories: FleaCategory[]
  raw: LooseRecord
}

/** The member's trade addresses, with the categories below one. */
export async function fetchHopeAddresses(parentId = 0): Promise<HopeAddresses> {
  const params = parentId ? { gc_parent_id: parentId } : {}
  const reply = await v1Request('member_flea', 'get_hope_address', params, { withAuth: true })
  return {
    addresses: asArray(reply.data).map(mapTradeAddress),
    categories: asArray(reply.raw.class).map(mapFleaCategory),
    raw: reply.raw,
  }
}

export const fetchTradeAddresses = async (): Promise<TradeAddress[]> =>
  (await fetchHopeAddresses()).addresses

/** Any place that a member chose: one record for address books, positions and recent places. */
export interface LocationRecord {
  id: number | string
  name: string
  phone: string
  areaInfo: string
  detailAddress: string
  address: string
  fullLabel: string
  shortLabel: string
  areaId: number
  cityId: number
  provinceId: number
  province: string
  city: string
  area: string
  township: string
  latitude: number
  longitude: number
  isDefault: boolean
  /** Known to this phone alone. */
  isLocal: boolean
  updatedAt: number
}

const createLocalId = (): string =>
  `local_${Date.now()}_${Math.random().toString(36).slice(2, 8).padEnd(6, '0')}`

export function normalizeLocationRecord(record: unknown): LocationRecord {
  const source = asRecord(record)
  const text = (...names: string[]) => firstText(...fields(source, ...names).filter(Boolean))
  const number = (...names: string[]) => numberIn(source, ...names)

  const id = firstSet(...fields(source, 'id', 'address_id', 'addressId'))
  const areaInfo = text('areaInfo', 'area_info', 'fullLabel', 'label')
  const detailAddress = text('detailAddress', 'addressinfo', 'address_info', 'detail')
  const address = text('address', 'fullAddress') || joinPlace(areaInfo, detailAddress)
  const fullLabel = text('fullLabel', 'fullAddress') || address
  return {
    id: typeof id === 'number' ? id : textOf(id) || createLocalId(),
    name: text('name', 'true_name'),
    phone: text('phone', 'mob_phone', 'tel_phone'),
    areaInfo,
    detailAddress,
    address,
    fullLabel,
    shortLabel: text('shortLabel', 'shortAddress') || areaInfo || fullLabel,
    areaId: number('areaId', 'area_id'),
    cityId: number('cityId', 'city_id'),
    provinceId: number('provinceId', 'province_id'),
    province: text('province'),
    city: text('city'),
    area: text('area'),
    township: text('township'),
    latitude: number('latitude', 'lat', 'ypos'),
    longitude: number('longitude', 'lng', 'xpos'),
    isDefault: Boolean(source.isDefault),
    isLocal: source.isLocal !== false,
    updatedAt: number('updatedAt') || Date.now(),
  }
}

const keyOf = ({ id, areaInfo, detailAddress, address }: LocationRecord): string =>
  [id, areaInfo, detailAddress, address].join('|')

/**
 * Places of this phone and of the backend in one list; the same place stands there once. Another
 * phone may have edited it: as the backend has it, it counts.
 */
export function mergePlaces(
  local: readonly LocationRecord[],
  stored: readonly TradeAddress[],
): { key: string; place: LocationRecord }[] {
  const fromBackend = stored.map((address) =>
    normalizeLocationRecord({ ...address, isLocal: false }),
  )
  const present = new Map(fromBackend.map((place) => [String(place.id), place]))
  const known = local.map((place) => present.get(String(place.id)) ?? place)
  const seen = new Set<string>()
  return [...known, ...fromBackend].flatMap((place) => {
    const key = keyOf(place)
    if (seen.has(key) || !(place.areaInfo || place.address)) return []
    seen.add(key)
    return { key, place }
  })
}

const postPlace = (action: string, fields: LooseRecord) =>
  v1PostJson('member_flea', action, fields, { withAuth: true })

export async function saveTradeAddress(place: LocationRecord): Promise<TradeAddress | undefined> {
  const reply = await postPlace('save_hope_address', {
    address_id: place.id,
    area_id: place.areaId,
    city_id: place.cityId,
    province_id: place.provinceId,
    province: place.province,
    city: place.city,
    area: place.area,
    township: place.township,
    area_info: place.areaInfo,
    addressinfo: place.detailAddress,
    address: place.address,
    fullAddress: place.address,
  })
  const row = asRecord(reply.data).address
  return isRecord(row) ? mapTradeAddress(row) : undefined
}

export const deleteTradeAddress = (id: number | string) =>
  postPlace('delete_hope_address', { address_id: id })

/** The place of a post: one of the member's own, or no more than what it is called. */
export interface ChosenPlace {
  text: string
  place?: LocationRecord
}

/** The place of a used thing or a restaurant, as the backend takes it. */
export function tradePlaceFields({ text, place }: ChosenPlace) {
  const areaInfo =
    place?.areaInfo || [place?.province, place?.city, place?.area].filter(Boolean).join(' ') || text
  const address = place?.address || areaInfo
  return {
    area_id: place?.areaId ?? 0,
    area: place?.area || areaInfo,
    area_info: areaInfo,
    // The backend doesn't know the places of this phone.
    address_id: toNumber(place?.id),
    province_id: place?.provinceId ?? 0,
    city_id: place?.cityId ?? 0,
    province: place?.province ?? '',
    city: place?.city ?? '',
    township: place?.township ?? '',
    addressinfo: place?.detailAddress ?? '',
    address,
    fullAddress: address,
  }
}
