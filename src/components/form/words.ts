import { wordsOf } from '~/texts/words'

/** What the rows of a form say by themselves. */
export const word = wordsOf({
  failed: ['没有成功，请稍后重试', '처리하지 못했어요. 잠시 후 다시 시도해 주세요'],
  showPassword: ['显示密码', '비밀번호 표시'],
  choose: ['请选择', '선택하기'],
  fewer: ['减少', '줄이기'],
  more: ['增加', '늘리기'],
  remove: ['移除', '삭제'],
})
