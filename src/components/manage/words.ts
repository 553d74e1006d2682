import { wordsOf } from '~/texts/words'

/** What one does with an own entry, whatever it is. */
export const word = wordsOf({
  deleteTitle: ['删除确认', '삭제 확인'],
})
