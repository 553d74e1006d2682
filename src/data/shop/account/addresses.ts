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
  raw: LooseRecord
}

function mapMallAddress(row: unknown): MallAddress {
  const areaInfo = textIn(row, 'area_info')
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
  return { list, defaultAddress: list.find(({ isDefault }) => isDefault) ?? list[0] ?? null }
}
