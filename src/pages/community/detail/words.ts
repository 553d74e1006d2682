/*
 * Holds the Chinese and Korean wording of the post page's actions and failures.
 */
import { wordsOf } from '~/texts/words'

export const word = wordsOf({
  report: ['举报内容', '신고하기'],
  block: ['屏蔽作者', '작성자 차단'],
  rate: ['提交评价', '평가 제출'],
  rateGuest: ['请先登录后再评价', '로그인 후 평가해 주세요'],
  rateFailed: ['评价提交失败', '평가 등록에 실패했습니다'],
  videoFailed: ['视频暂时无法播放', '동영상을 재생할 수 없습니다'],
})
