import { wordsOf } from '~/texts/words'

/** What one does with an own entry, whatever it is. */
export const word = wordsOf({
  edit: ['编辑', '수정'],
  delete: ['删除', '삭제'],
  deleteTitle: ['删除确认', '삭제 확인'],
})
