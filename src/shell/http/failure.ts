import type { PlatformFailure } from '../../platform/http'
import { getCurrentLocale } from '../../texts/locale'

const texts = {
  slow: ['网络响应超时，请稍后重试', '응답이 늦습니다. 잠시 후 다시 시도해 주세요'],
  offline: ['网络连接失败，请检查网络', '네트워크 연결을 확인해 주세요'],
} as const

/** What a call without a reply rejects with. Pages show the text as it stands. */
export function noReply(timedOut: boolean): PlatformFailure {
  const text = texts[timedOut ? 'slow' : 'offline']
  return { errMsg: text[getCurrentLocale() === 'ko' ? 1 : 0] }
}
