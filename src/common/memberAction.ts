import { toValue, type MaybeRefOrGetter } from 'vue'
import { platform } from '~/platform/current'
import { toast } from '~/platform/feedback'
import { usePage } from '~/platform/page'
import { localizeErrorMessage } from '~/texts/errors'
import { t } from '~/texts/translate'
import { shownWord } from '~/texts/words'
import { lastMember } from './lastMember'
import { createBusyGuard } from './loader'
import { redirectToLogin } from './loginGuard'
import { hasMemberSession } from './memberSession'
import { isCancelError } from './publish'
import { asRecord, failureText } from './records'
import { isAuthError, isUnanswered } from './v1Api'

export interface MemberActionOptions {
  /**
   * The toast for a failure without words of its own. A function gives the whole text for every
   * failure; an empty one says nothing.
   */
  failed?: string | ((failure: unknown) => string)
  /** Guests may do it, too. */
  forGuests?: boolean
  /** Guests read this and stay; without it the login page opens. */
  guestText?: string
  /**
   * What members read instead at the tap that finds their login ended; "" opens the login page. From
   * then on they read `guestText`, unless it is a `textForGuest`.
   */
  endedText?: string
  /**
   * Loads the page anew after the backend has refused: what it shows was no longer true. Not after a
   * lost reply, when rows would move under a finger that tries again.
   */
  renew?: () => unknown
  /**
   * For what must not be done twice: without an answer it may be done all the same, and this is
   * where the member finds it.
   */
  foundAt?: { name: string; page: string }
}

/**
 * The `guestText` where something was typed or chosen. Whoever was a member here doesn't read it, but
 * logs in at once, and finds what they typed.
 */
export const textForGuest = (text: string) => (lastMember() ? '' : text)

/**
 * What a button does for a member, such as `run('like', () => likePost(id))`. While a key is busy, a
 * second tap on it does nothing: let the task wait for the page change that follows, too. After a
 * login the member comes back to `pageUrl`.
 */
export function useMemberAction(pageUrl: MaybeRefOrGetter<string>) {
  const page = usePage()
  const guard = createBusyGuard()

  /** Who has gone on to another page stays there, and reads why nothing came of the tap. */
  const askForLogin = (text?: string) => {
    if (!text && page.onTop) redirectToLogin(toValue(pageUrl))
    else toast(text || localizeErrorMessage('token expired'))
  }

  function tell(failure: unknown, { failed = t('common.failed') }: MemberActionOptions) {
    const text =
      typeof failed === 'function'
        ? failed(failure)
        : failureText(failure, 'message', 'errMsg').trim() || failed
    if (text) toast(text)
  }

  async function sendToLook({ name, page: url }: { name: string; page: string }) {
    const text = shownWord([
      `没收到回复，不过可能已经提交成功了。先到“${name}”看看，免得重复提交。`,
      `답이 오지 않았지만 이미 접수됐을 수 있어요. 두 번 보내지 않게 ‘${name}’부터 확인해 주세요.`,
    ])
    if (!page.onTop) return toast(text)
    const looks = await platform().feedback.confirm({
      text,
      confirmText: shownWord(['去看看', '보러 가기']),
      cancelText: shownWord(['稍后', '나중에']),
    })
    if (looks) await platform().router.openPage(url)
  }

  /** Resolves with what the task answers; with nothing when it didn't run or failed. */
  async function run<T>(
    key: string | number,
    task: () => Promise<T>,
    options: MemberActionOptions = {},
  ): Promise<T | undefined> {
    return guard.run(key, async () => {
      if (!options.forGuests && !hasMemberSession()) return void askForLogin(options.guestText)
      try {
        return await task()
      } catch (failure) {
        if (isCancelError(failure)) return undefined
        if (isAuthError(failure)) askForLogin(options.endedText ?? options.guestText)
        else if (options.foundAt && isUnanswered(failure)) void sendToLook(options.foundAt)
        else {
          tell(failure, options)
          if (asRecord(failure).isApiError && !page.closed) await options.renew?.()
        }
        return undefined
      }
    })
  }

  return { run, isBusy: guard.isBusy }
}
