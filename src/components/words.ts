import { wordsOf } from '~/texts/words'

/** What the widgets say by themselves. */
export const word = wordsOf({
  failed: ['没有加载成功，点这里重试', '불러오지 못했어요. 눌러서 다시 시도해 주세요'],
  failedMore: ['加载失败，点这里重试', '더 불러오지 못했어요. 눌러서 다시 시도해 주세요'],
  retry: ['重试', '다시 시도'],
})
