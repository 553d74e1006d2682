/*
 * Lists, adds and removes the member's delivery addresses and sets the default one. Rows of the
 * backend and a newly added address both go through mapMallAddress, so callers get one shape from
 * either. Every request needs the login, and changes are sent as posts through one helper. Nothing
 * is cached, so a list fetched before a change has to be fetched again to show it.
 */
import { asRecord, numberIn, textIn, toValueList, type LooseRecord } from '~/data/values'
import { requestMallApi } from '../request'

export interface MallAddress {
  id: number
  name: string
  phone: string
  /** Area and street. */
  address: string
  areaInfo: string
  detailAddress: string
  areaId: number
  cityId: number
  cityText: string
  areaText: string
  longitude: number
  latitude: number
  isDefault: boolean
  zipcode: string
  /**
   * For an address that was just added, this is the row built in addAddress rather than one sent
   * by the backend.
   */
  raw: LooseRecord
}

function mapMallAddress(row: unknown): MallAddress {
  const areaInfo = textIn(row, 'area_info')
  // The backend's address is the street part alone, whereas address in the result joins area and
  // street. Empty parts are filtered out, so one without the other leaves no stray space.
  const detailAddress = textIn(row, 'address')
  return {
    id: numberIn(row, 'address_id'),
    name: textIn(row, 'true_name'),
    phone: textIn(row, 'mob_phone', 'tel_phone'),
    address: [areaInfo, detailAddress].filter(Boolean).join(' ').trim(),
    areaInfo,
    detailAddress,
    areaId: numberIn(row, 'area_id'),
    cityId: numberIn(row, 'city_id'),
    cityText: textIn(row, 'city_text'),
    areaText: textIn(row, 'area_text'),
    longitude: numberIn(row, 'xpos'),
    latitude: numberIn(row, 'ypos'),
    isDefault: numberIn(row, 'is_default') === 1,
    zipcode: textIn(row, 'zipcode'),
    raw: asRecord(row),
  }
}

export async function fetchAddressList(): Promise<{
  list: MallAddress[]
  defaultAddress: MallAddress | null
}> {
  const { data } = await requestMallApi('member_address', 'address_list', {}, { auth: true })
  const list = toValueList(asRecord(data).address_list).map(mapMallAddress)
  // The first marked row wins, then the first row at all; null is left for an empty list.
  return { list, defaultAddress: list.find(({ isDefault }) => isDefault) ?? list[0] ?? null }
}

const change = (action: string, params: LooseRecord) =>
  requestMallApi('member_address', action, params, { post: true, auth: true })

export const makeDefaultAddress = (id: number) => change('address_default_set', { address_id: id })

export const removeAddress = (id: number) => change('address_del', { address_id: id })

export interface NewAddress {
  name: string
  phone: string
  /** City and district, or what was pasted in their place. */
  areaInfo: string
  detailAddress: string
  cityId: number
  areaId: number
  cityText: string
  areaText: string
  longitude: number
  latitude: number
  isDefault: boolean
}

/** Answers with the address as the shop keeps it; its id is 0 when the reply doesn't tell. */
export async function addAddress(address: NewAddress): Promise<MallAddress> {
  // Uses the backend's field names, so the same object serves as request parameters and afterwards
  // as input for mapMallAddress.
  const row = {
    true_name: address.name,
    area_id: address.areaId,
    city_id: address.cityId,
    area_info: address.areaInfo,
    address: address.detailAddress,
    mob_phone: address.phone,
    tel_phone: '',
    city_text: address.cityText,
    area_text: address.areaText,
    zipcode: '',
  }
  const { longitude, latitude, isDefault } = address
  // The coordinates go out as addx and addy but are read from rows as xpos and ypos, and the
  // default mark goes out as the text 'true' or 'false'.
  const params = { ...row, addx: longitude, addy: latitude, is_default: String(isDefault) }
  const { data } = await change('address_add', params)
  const address_id = numberIn(data, 'address_id')
  // mapMallAddress compares is_default with 1, so the boolean becomes 1 or 0 here; the text sent
  // above would not do.
  const is_default = Number(isDefault)
  // Of the reply just the id is used; everything else is what the member entered.
  return mapMallAddress({ ...row, address_id, is_default, xpos: longitude, ypos: latitude })
}
