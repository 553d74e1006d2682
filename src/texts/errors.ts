import { platform } from '~/platform/current'
import { getCurrentLocale, hasHangul, normalizeLocale } from './locale'
import { translateText } from './translate'
import { shownWord } from './words'

/** For what was deleted, hidden or never there. */
export const goneText = (): string =>
  shownWord(['现在看不到这个内容了', '지금은 볼 수 없는 내용이에요'])

const accountFailures = ['token required', 'uid required', 'token check failed']

/** The account service puts its own name before its texts. */
function isAccountFailure(message: string): boolean {
  const service = platform().account.marks.serviceName
  const text = message.toLowerCase()
  return accountFailures.some((failure) => text.includes(`${service} ${failure}`.toLowerCase()))
}

interface Rule {
  matches: RegExp
  orWhen?: (message: string) => boolean
  zh: string
  ko: string
}

/** Backend, account service and phone say the same things in their own words. The first rule wins. */
const rules: readonly Rule[] = [
  {
    matches: /토큰이 해지|token.*expired|登录状态|请先登录|로그인 해주세요|로그인 후/i,
    zh: '登录状态已失效，请重新登录',
    ko: '로그인 상태가 만료되었습니다. 다시 로그인해 주세요',
  },
  {
    matches: /syncSession/i,
    orWhen: isAccountFailure,
    zh: '账号会话同步失败，请重新登录',
    ko: '계정 세션 동기화에 실패했습니다. 다시 로그인해 주세요',
  },
  {
    matches: /회원 동기화 실패|회원 생성 실패/,
    zh: '会员信息同步失败，请重新登录后再试',
    ko: '회원 정보 동기화에 실패했습니다. 다시 로그인 후 시도해 주세요',
  },
  {
    matches: /세션 발급 실패|quilmar key required/,
    zh: '登录凭证生成失败，请重新登录后再试',
    ko: '로그인 인증키 발급에 실패했습니다. 다시 로그인 후 시도해 주세요',
  },
  {
    matches: /저장 실패|保存失败/,
    zh: '保存失败，请检查填写内容后重试',
    ko: '저장 실패. 입력 내용을 확인 후 다시 시도해 주세요',
  },
  {
    matches: /설정 실패|设置.*失败/,
    zh: '设置失败，请稍后重试',
    ko: '설정 실패. 잠시 후 다시 시도해 주세요',
  },
  {
    matches: /삭제 실패|删除.*失败/,
    zh: '删除失败，请稍后重试',
    ko: '삭제 실패. 잠시 후 다시 시도해 주세요',
  },
  {
    // The page of a gateway, say, instead of an answer.
    matches: /invalid api response/i,
    zh: '服务暂时没有回应，请稍后再试',
    ko: '서버가 잠시 응답하지 않아요. 잠시 후 다시 시도해 주세요',
  },
]

const GENERIC_FALLBACK = 'common.failed'

/** A text that the reader understands, for whatever a failure says of itself. */
export function localizeErrorMessage(
  message: unknown,
  fallbackKey = GENERIC_FALLBACK,
  locale?: unknown,
): string {
  const code = locale ? normalizeLocale(locale) : getCurrentLocale()
  const text = message == null ? '' : String(message).trim()
  if (!text) return translateText(fallbackKey, null, code)

  // A whole error page can come as a message: its beginning tells.
  const start = text.slice(0, 500)
  const rule = rules.find(({ matches, orWhen }) => matches.test(start) || orWhen?.(start))
  if (rule) return code === 'ko' ? rule.ko : rule.zh
  if (code === 'ko') return text
  if (fallbackKey === GENERIC_FALLBACK && /fail|error/i.test(text)) return '操作失败，请稍后重试'
  return hasHangul(text) ? translateText(fallbackKey, null, code) : text
}
