/*
 * Pairs for finding and joining groups. `memberCount` brings its own counting word, so a `count`
 * of 12 reads '成员 12人' and the caller passes the bare number.
 */
import type { TextPairs } from '../pairs'

export const groupJoinUI = {
  pageTitle: ['同城群', '동네 그룹'],
  searchPlaceholder: ['搜索群', '카페 검색'],
  memberCount: ['成员 {count}人', '멤버 {count}명'],
  join: ['加入', '가입'],
  joined: ['已加入', '가입됨'],
  empty: ['没有找到群', '카페가 없습니다'],
  categories: {
    all: ['全部', '전체'],
    regional: ['地区群', '지역 카페'],
    community: ['同城群', '동네 카페'],
    store: ['商家群', '업체 카페'],
  },
} satisfies TextPairs
