/*
 * Pairs for picking a place, from the search to the two ways it can fail. The `index` section
 * holds the same wordings under its own keys.
 */
import type { TextPairs } from '../pairs'

export const location = {
  select: ['地区选择', '지역 선택'],
  search: ['搜索地点', '장소 검색'],
  setCurrent: ['设为当前位置', '현재 위치로 설정'],
  selected: ['已选择地区', '지역을 선택했습니다'],
  confirming: ['定位中', '위치 확인 중'],
  set: ['地区已设置', '지역을 설정했습니다'],
  cannotGetAddress: ['无法获取地址，请重新选择', '주소를 가져올 수 없어요. 다시 선택해 주세요'],
  cannotGetLocation: ['无法获取位置信息', '위치 정보를 가져올 수 없어요'],
} satisfies TextPairs
