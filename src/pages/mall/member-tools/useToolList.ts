import { failureText } from '~/common/records'
import { hasMemberSession } from '~/common/memberSession'
import { isInvalidResponseError } from '~/data/shop/request'
import { toast } from '~/platform/feedback'
import { t } from '~/texts/translate'
import { text } from './toolTexts'

/** Whether there is somebody whose list can be asked for. A guest reads why it is empty. */
export function isMember(): boolean {
  const is = hasMemberSession()
  if (!is) toast(t('mine.mallLoginRequired'))
  return is
}

/** A guest's page of any list. */
export const nothing = { list: [], hasmore: false }

/** For `onError`: the parser's own words help nobody. */
export function tellFailure(failure: unknown) {
  const message = isInvalidResponseError(failure) ? '' : failureText(failure, 'message')
  toast(message || text('loadFailed'))
}
