/*
 * Gives `wordsOf` the like button's texts, each as a Chinese and Korean pair.
 */
import { wordsOf } from '~/texts/words'

export const word = wordsOf({
  like: ['点赞', '좋아요'],
  likeGuest: ['请先登录后点赞', '로그인 후 좋아요를 눌러 주세요'],
  likeFailed: ['点赞失败', '좋아요 처리에 실패했습니다'],
})
