/*
 * Chinese and Korean wordings for the item page, in that order, looked up by key through word.
 */
import { wordsOf } from '~/texts/words'

export const word = wordsOf({
  content: ['内容', '내용'],
  visitSeller: ['查看主页', '홈피 보기'],
  recommended: ['推荐信息', '추천 게시글'],
  noneRecommended: ['暂无推荐', '추천 게시글이 없습니다'],
  liked: ['人已收藏', '명 관심'],
  picture: ['图片', '사진'],
  playVideo: ['播放视频', '영상 재생'],
  retry: ['重试', '다시 시도'],
  browsing: ['正在浏览', '조회 중'],
})
