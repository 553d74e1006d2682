/*
 * Keeps a text for the group pages in Chinese and Korean.
 */
import { wordsOf } from '~/texts/words'

export const word = wordsOf({
  notice: ['入群要求公告', '가입 조건 공지'],
})
