import { localizeErrorMessage } from '~/texts/errors'
import { followLastMember } from '../lastMember'
import { ensureApiKey } from '../memberSession'
import { ApiError, makeMissingKeyError } from './errors'

/** Nobody is left to tell: pages treat it like a closed picker. */
export const memberGone = () =>
  new ApiError(localizeErrorMessage(''), { errMsg: 'request:fail cancel' })

/**
 * Sends with the member's key. After a logout nobody hears the answer: what would follow it, such as
 * a post after its photos, would go out in the next member's name.
 */
export async function asMember<Reply>(
  send: (key: string, isStillHere: () => boolean) => Promise<Reply>,
): Promise<Reply> {
  const isStillHere = followLastMember()
  const sent = ensureApiKey().then((key) => {
    if (!key) throw makeMissingKeyError()
    return send(key, isStillHere)
  })
  const [outcome] = await Promise.allSettled([sent])
  if (!isStillHere()) throw memberGone()
  if (outcome.status === 'rejected') throw outcome.reason
  return outcome.value
}
