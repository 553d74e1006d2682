/*
 * Pairs each Chinese word with its Korean one.
 */
import { wordsOf } from '~/texts/words'

export const word = wordsOf({
  settings: ['设置', '설정'],
  stars: ['星', '점'],
  member: ['会员', '회원'],
  rated: ['已评价', '평가 완료'],
  viewEntry: ['查看详情', '상세보기'],
})
