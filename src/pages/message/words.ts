import type { SafetyWords } from '~/components/cardSafety/words'
import { wordsOf } from '~/texts/words'

export const word = wordsOf({
  noSettings: [
    '没有取到你的设置，请检查网络',
    '설정을 불러오지 못했어요. 네트워크를 확인해 주세요',
  ],
  again: ['重试', '다시 시도'],
  newest: ['这里显示最新的30条', '최근 알림 30개까지 보여 드려요'],
})

export const noticeWords: SafetyWords = {
  reasons: [
    ['色情或低俗内容', '음란하거나 저속한 내용'],
    ['骚扰辱骂', '괴롭힘 또는 욕설'],
    ['违法或危险内容', '불법이거나 위험한 내용'],
    ['垃圾广告', '스팸 광고'],
  ],
  blockTitle: ['屏蔽作者', '작성자 차단'],
  blockText: [
    '屏蔽后该作者内容会立即从你的信息流中移除，并通知管理员复核。',
    '차단하면 이 작성자의 글이 바로 사라지고, 관리자가 확인해요.',
  ],
  blocked: ['已屏蔽该作者内容', '이 작성자의 글을 숨겼어요'],
  blockReason: 'blocked_message_author',
}
