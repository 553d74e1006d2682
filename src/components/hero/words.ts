/*
 * Chinese and Korean labels for the hero's pictures and videos.
 */
import { wordsOf } from '~/texts/words'

export const word = wordsOf({
  picture: ['图片', '사진'],
  video: ['视频', '동영상'],
  playVideo: ['播放视频', '영상 재생'],
})
