import type { PlatformFailure } from '~/platform/http'
import { wordsOf } from '~/texts/words'

const word = wordsOf({
  slow: ['网络响应超时，请稍后重试', '응답이 늦어요. 잠시 후 다시 시도해 주세요'],
  offline: ['网络连接失败，请检查网络', '네트워크 연결을 확인해 주세요'],
  gone: ['读取文件失败，请重新选择', '파일을 읽지 못했어요. 다시 선택해 주세요'],
})

/** What a call without a reply rejects with. Pages show the text as it stands. */
export const noReply = (timedOut: boolean): PlatformFailure => ({
  errMsg: word(timedOut ? 'slow' : 'offline'),
})

/** Another try wouldn't help: the phone has thrown the file away. */
export const fileGone = (): PlatformFailure => ({ errMsg: word('gone') })
