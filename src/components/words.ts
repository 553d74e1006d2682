import { wordsOf } from '~/texts/words'

/** What the widgets say by themselves. */
export const word = wordsOf({
  failed: ['没有加载成功，点这里重试', '불러오지 못했습니다. 눌러서 다시 시도하세요'],
  failedMore: ['加载失败，点这里重试', '불러오기 실패, 눌러서 다시 시도'],
  retry: ['重试', '다시 시도'],
})
