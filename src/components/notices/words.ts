/*
 * Holds the texts of the notices, each as a pair of Chinese and Korean.
 */
import { wordsOf } from '~/texts/words'

export const word = wordsOf({
  notice: ['通知消息', '알림 메시지'],
  interaction: ['互动消息', '상호작용 알림'],
  newNotice: ['你有新的通知消息。', '새 알림이 있습니다.'],
  newInteraction: ['你有新的互动消息。', '새 상호작용 메시지가 있습니다.'],
  open: ['点击查看详情', '눌러서 자세히 보기'],
  details: ['查看详情', '자세히 보기'],
})
