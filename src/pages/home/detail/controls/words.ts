import { shownLocale } from '../../../../texts/locale'

const pairs = {
  home: ['主页', '홈피'],
  favorite: ['已收藏', '찜완료'],
  addFavorite: ['收藏', '찜하기'],
  chat: ['聊天后预约', '채팅 후 예약'],
} satisfies Record<string, readonly [zh: string, ko: string]>

export const word = (key: keyof typeof pairs): string =>
  pairs[key][shownLocale.value === 'ko' ? 1 : 0]
