/*
 * Holds the control labels in Chinese and Korean.
 */
import { wordsOf } from '~/texts/words'

export const word = wordsOf({
  home: ['主页', '홈피'],
  favorite: ['已收藏', '찜완료'],
  addFavorite: ['收藏', '찜하기'],
  chat: ['聊天后预约', '채팅 후 예약'],
})
