import { failureText } from '~/common/records'
import { hasMemberSession } from '~/common/memberSession'
import { isInvalidResponseError } from '~/common/v1Api'
import { toast } from '~/platform/feedback'
import { t } from '~/texts/translate'
import { text } from './toolTexts'

/** A guest reads why the list is empty. As a failure, it is asked for again after the login. */
export function checkMember() {
  if (!hasMemberSession()) throw new Error(t('mine.mallLoginRequired'))
}

/** For `onError`: the parser's own words help nobody. */
export function tellFailure(failure: unknown) {
  const message = isInvalidResponseError(failure) ? '' : failureText(failure, 'message')
  toast(message || text('loadFailed'))
}
