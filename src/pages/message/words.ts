/*
 * Holds the notice page's texts in Chinese and Korean, and the words for its safety questions.
 */
import { authorWords, type SafetyWords } from '~/components/cardSafety/words'
import { wordsOf } from '~/texts/words'

export const word = wordsOf({
  noSettings: [
    '设置没有加载出来，请检查网络',
    '설정을 불러오지 못했어요. 네트워크를 확인해 주세요',
  ],
  again: ['重试', '다시 시도'],
  newest: ['这里显示最新的30条', '최근 알림 30개까지 보여 드려요'],
})

/**
 * The fields after the spread win over those of authorWords.
 */
export const noticeWords: SafetyWords = {
  ...authorWords,
  blockReason: 'blocked_message_author',
  blockNote:
    'User blocked this author from a community notification for abusive or objectionable content',
}
