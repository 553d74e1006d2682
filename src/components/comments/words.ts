/*
 * Holds the texts for managing comments, each as a Chinese and Korean pair, behind the lookup
 * `word`.
 */
import { wordsOf } from '~/texts/words'

export const word = wordsOf({
  manage: ['管理', '관리'],
  edit: ['修正', '수정'],
  editTitle: ['修正评论', '댓글 수정'],
  editing: ['正在修正评论', '댓글 수정 중'],
  edited: ['评论已修正', '댓글을 수정했습니다'],
  editFailed: ['修正失败', '수정 실패'],
  removeTitle: ['删除评论', '댓글 삭제'],
  removeQuestion: ['确定删除这条评论吗？', '이 댓글을 삭제할까요?'],
  removed: ['评论已删除', '댓글을 삭제했습니다'],
  removeFailed: ['删除失败', '삭제 실패'],
  empty: ['请输入评论内容', '댓글 내용을 입력하세요'],
})
