import { clearAllSessions } from '~/common/memberSession'
import { asRecord, type LooseRecord } from '~/common/records'
import { platform } from '~/platform/current'
import { accountToken } from '../account/account'

export const LOGIN_GONE = 'account-token-invalid'

/** Calls a service of the shell's own; a refusal is thrown as it came, with its `errCode`. */
export async function callCloud(
  object: string,
  method: string,
  params: LooseRecord = {},
): Promise<LooseRecord> {
  const login = accountToken()
  const answer = asRecord(await platform().cloud.cloudObject?.(object)[method]?.(params))
  // What stands in the phone is good for nothing then: the next try has to ask for a new login.
  if (answer.errCode === LOGIN_GONE && login === accountToken()) clearAllSessions()
  if (answer.errCode) throw answer
  return answer
}
