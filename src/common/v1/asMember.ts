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
  try {
    const key = await ensureApiKey()
    if (!key) throw makeMissingKeyError()
    const reply = await send(key, isStillHere)
    if (isStillHere()) return reply
  } catch (failure) {
    if (isStillHere()) throw failure
  }
  throw memberGone()
}

/** Rejects where a member's call would have no key. */
export const ensureMember = () => asMember(async () => {})
