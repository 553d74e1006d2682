/*
 * Gives `wordsOf` the favourite button's two texts, each in Chinese and Korean.
 */
import { wordsOf } from '~/texts/words'

export const word = wordsOf({
  like: ['收藏', '찜하기'],
  liked: ['已收藏', '찜완료'],
})
