/*
 * Picks a word from Chinese and Korean pairs: Korean for the locale 'ko', Chinese for any other.
 */
import { shownLocale } from '../../../../texts/locale'

const pairs = {
  settings: ['设置', '설정'],
  stars: ['星', '점'],
  member: ['会员', '회원'],
  rated: ['已评价', '평가 완료'],
  viewEntry: ['查看详情', '상세보기'],
} satisfies Record<string, readonly [zh: string, ko: string]>

export const word = (key: keyof typeof pairs): string =>
  pairs[key][shownLocale.value === 'ko' ? 1 : 0]
