import type { PlatformFailure } from '~/platform/http'
import { wordsOf } from '~/texts/words'

const word = wordsOf({
  slow: ['网络响应超时，请稍后重试', '응답이 늦어요. 잠시 후 다시 시도해 주세요'],
  offline: ['网络连接失败，请检查网络', '네트워크 연결을 확인해 주세요'],
})

/** What a call without a reply rejects with. Pages show the text as it stands. */
export const noReply = (timedOut: boolean): PlatformFailure => ({
  errMsg: word(timedOut ? 'slow' : 'offline'),
})
