/*
 * Holds the short texts of the item page as pairs, Chinese first and Korean second, which wordsOf
 * turns into the exported word.
 */
import { wordsOf } from '~/texts/words'

export const word = wordsOf({
  home: ['主页', '홈피'],
  favorite: ['已收藏', '찜완료'],
  addFavorite: ['收藏', '찜하기'],
  chat: ['聊天后预约', '채팅 후 예약'],
  content: ['内容', '내용'],
  visitSeller: ['查看主页', '홈피 보기'],
  recommended: ['推荐信息', '추천 게시글'],
  noneRecommended: ['暂无推荐', '추천 게시글이 없습니다'],
  liked: ['人已收藏', '명 관심'],
  browsing: ['正在浏览', '조회 중'],

  comments: ['评论评价', '댓글/후기'],
  consults: ['评论', '댓글'],
  reviews: ['评价', '평가'],
  noConsults: ['暂无评论', '댓글이 없습니다'],
  noReviews: ['暂无评价', '평가가 없습니다'],
})
