/*
 * Keeps a few lesson words in Chinese and Korean.
 */
import { wordsOf } from '~/texts/words'

export const word = wordsOf({
  deleteConfirm: ['确定删除这条家教/课程信息吗？', '이 과정/과외 정보를 삭제할까요?'],
  applications: ['报名', '신청'],
  selected: ['已选', '선정'],
})
