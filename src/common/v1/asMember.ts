import { localizeErrorMessage } from '~/texts/errors'
import { followLastMember } from '../lastMember'
import { ensureApiKey } from '../memberSession'
import { ApiError, makeMissingKeyError } from './errors'

/** The member has logged out, and nobody is left to tell: pages treat this like a closed picker. */
export const memberGone = () =>
  new ApiError(localizeErrorMessage(''), { errMsg: 'request:fail cancel' })

/**
 * Sends a call with the member's key. If the member has logged out meanwhile, the caller gets no
 * answer, only `memberGone`: otherwise the next step, such as the post that follows its photos,
 * would go out in the next member's name.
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

/** Rejects when there is no key with which a member's call could be sent. */
export const ensureMember = () => asMember(async () => {})
