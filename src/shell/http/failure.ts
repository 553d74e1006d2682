import type { PlatformFailure } from '../../platform/http'
import { getCurrentLocale } from '../../texts/locale'

/** What a call without a reply rejects with. Pages show the text as it stands. */
export function noReply(timedOut: boolean): PlatformFailure {
  const korean = getCurrentLocale() === 'ko'
  if (timedOut) return { errMsg: korean ? '응답이 늦어지고 있어요' : '网络响应超时，请稍后重试' }
  return { errMsg: korean ? '네트워크 연결을 확인해 주세요' : '网络连接失败，请检查网络' }
}
