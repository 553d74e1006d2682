/*
 * Keeps one label, the word for a state, in Chinese and Korean.
 */
import { wordsOf } from '~/texts/words'

export const word = wordsOf({
  state: ['状态', '상태'],
})
