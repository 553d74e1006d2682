/*
 * Pairs for the second-hand goods screen: its location picker, tabs, categories and the states of
 * things given away.
 */
import type { TextPairs } from '../pairs'

/**
 * The export's name, not the file's, begins the keys, as in `index.tabs.all`. The location texts
 * here repeat those of the `location` section word for word under other names, so a wording
 * changed in one place doesn't reach the other.
 */
export const index = {
  title: ['闲置', '중고'],
  sellButton: ['发布', '등록'],
  locationSelect: ['地区选择', '지역 선택'],
  locationSearch: ['搜索地点', '장소 검색'],
  setCurrentLocation: ['设为当前位置', '현재 위치로 설정'],
  locationSelected: ['已选择地区', '지역을 선택했습니다'],
  locationConfirming: ['定位中', '위치 확인 중'],
  locationSet: ['地区已设置', '지역을 설정했습니다'],
  cannotGetAddress: ['无法获取地址，请重新选择', '주소를 가져올 수 없어요. 다시 선택해 주세요'],
  cannotGetLocation: ['无法获取位置信息', '위치 정보를 가져올 수 없어요'],
  currency: ['元', '원'],
  tabs: {
    all: ['全部', '전체'],
    new: ['最新', '최신'],
    hot: ['热门', '인기'],
    recommend: ['推荐', '추천'],
    digital: ['数码', '디지털'],
    appliance: ['家电', '가전'],
    clothing: ['服饰', '의류'],
    books: ['图书', '도서'],
    sports: ['运动', '스포츠'],
    beauty: ['美妆', '뷰티'],
  },
  categories: {
    partTime: ['兼职', '알바'],
    tutoring: ['家教·课程', '과외·레슨'],
    agriculture: ['农产品', '농산물'],
    realEstate: ['房地产', '부동산'],
    usedCar: ['二手车', '중고차'],
  },
  status: {
    share: ['免费送', '무료나눔'],
    shareComplete: ['已送出', '나눔완료'],
  },
} satisfies TextPairs
