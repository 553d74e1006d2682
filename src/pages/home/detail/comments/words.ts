/*
 * Holds the texts of an item's comments and reviews, each as a pair with Chinese first and Korean
 * second. `placeholder` serves twice: as the prompt's hint and as the toast for an empty edit.
 */
import { wordsOf } from '~/texts/words'

export const word = wordsOf({
  title: ['评论评价', '댓글/후기'],
  consults: ['评论', '댓글'],
  reviews: ['评价', '평가'],
  manage: ['管理', '관리'],
  noConsults: ['暂无评论', '댓글이 없습니다'],
  noReviews: ['暂无评价', '평가가 없습니다'],
  edit: ['修正', '수정'],
  editTitle: ['修正评论', '댓글 수정'],
  placeholder: ['请输入评论内容', '댓글 내용을 입력하세요'],
  save: ['保存', '저장'],
  edited: ['评论已修正', '댓글을 수정했습니다'],
  editFailed: ['修正失败', '수정 실패'],
  remove: ['删除', '삭제'],
  removeTitle: ['删除评论', '댓글 삭제'],
  removeQuestion: ['确定删除这条评论吗？', '이 댓글을 삭제할까요?'],
  removed: ['评论已删除', '댓글을 삭제했습니다'],
  removeFailed: ['删除失败', '삭제 실패'],
  cancel: ['取消', '취소'],
})
