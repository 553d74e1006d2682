/*
 * Pairs for used cars, with `manage` for a member's own offers and `list` for browsing everyone's.
 */
import type { TextPairs } from '../pairs'

/**
 * Under `manage`, `tabs` name states and `actions` name deeds: Chinese says '已下架' for a paused
 * offer but '下架' for pausing it, while Korean uses one word for both. The unit is part of
 * `mileage`, so a `value` of 300 reads '300km'.
 */
export const usedCar = {
  manage: {
    pageTitle: ['二手车管理', '중고차 관리'],
    pageSubtitle: ['管理我发布的二手车', '등록한 중고차를 관리하세요'],
    browseAction: ['浏览二手车', '중고차 둘러보기'],
    empty: ['暂无二手车', '등록한 중고차가 없습니다'],
    modelYear: ['{year}年式', '{year}년식'],
    mileage: ['{value}km', '{value}km'],
    tabs: {
      all: ['全部', '전체'],
      available: ['在售', '판매중'],
      reserved: ['预约中', '예약중'],
      paused: ['已下架', '판매중지'],
      completed: ['交易完成', '거래완료'],
    },
    actions: {
      available: ['在售', '판매중'],
      reserved: ['预约中', '예약중'],
      paused: ['下架', '판매중지'],
      cancelReserved: ['取消预约', '예약취소'],
      completed: ['交易完成', '거래완료'],
    },
  },
  list: {
    pageTitle: ['二手车', '중고차'],
    heroTitle: ['身边的二手车', '우리 동네 중고차'],
    heroSubtitle: ['比一比年式、里程和价格', '연식, 주행거리, 가격을 비교해 보세요'],
    searchPlaceholder: ['搜索二手车', '중고차 검색'],
    empty: ['暂无二手车', '등록된 중고차가 없습니다'],
  },
} satisfies TextPairs
