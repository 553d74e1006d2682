import { isKorean } from '~/texts/locale'
import { asArray, asRecord, numberIn, textIn } from '../values'
import { requestMallApi } from './request'

export interface AreaRow {
  id: number
  /** In the language in force. */
  name: string
  /** As the backend keeps it, often with both languages in it. */
  nameRaw: string
  nameZh: string
  nameKo: string
}

const NAMES_ZH = ['area_name_zh', 'area_name_ko', 'area_name']
const NAMES_KO = ['area_name_ko', 'area_name_zh', 'area_name']

/** The areas below one, by default the cities. */
export async function fetchAreaList(areaId?: number | string): Promise<AreaRow[]> {
  const { data } = await requestMallApi('area', 'area_list', areaId ? { area_id: areaId } : {})
  const names = isKorean() ? NAMES_KO : NAMES_ZH
  return asArray(asRecord(data).area_list).map((row) => ({
    id: numberIn(row, 'area_id'),
    name: textIn(row, ...names),
    nameRaw: textIn(row, 'area_name'),
    nameZh: textIn(row, 'area_name_zh'),
    nameKo: textIn(row, 'area_name_ko'),
  }))
}
