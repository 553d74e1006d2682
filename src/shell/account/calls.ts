import { useTurns } from '~/common/loader'
import { readCurrentUser } from '~/common/member'
import { setPendingLoginPassword } from '~/common/memberSession'
import { numberInOnePiece } from '~/common/phoneNumber'
import { asRecord, type LooseRecord } from '~/common/records'
import { withoutMarks } from '~/common/text'
import type { Messages } from '~/components/form/useForm'
import { forgetProfile } from '~/data/profiles'
import { emitEvent } from '~/platform/bus'
import { platform } from '~/platform/current'
import { writeStored } from '~/platform/store'
import { callCloud } from '../http/callCloud'
import { accountToken } from './account'
import { accountText } from './texts'

export const callAccount = (method: string, params: LooseRecord): Promise<LooseRecord> =>
  callCloud(platform().account.marks.serviceName, method, params)

const logins = useTurns({ closed: false })

interface NamedAccount {
  username: string
  password: string
  nickname?: string
}

/**
 * Logs in by name and password. The app hears of it once everything is stored. An answer that comes
 * after another login was asked for, or has come in another window, logs nobody in.
 */
export async function logIn(method: 'login' | 'registerUser', account: NamedAccount) {
  const isNewest = logins.next()
  const before = accountToken()
  const answer = await callAccount(method, { ...account }).catch((refusal: unknown) => {
    // Older accounts may have blanks and hyphens in their names: a number goes out in one piece only
    // where it is refused as it was typed.
    const username = numberInOnePiece(withoutMarks(account.username))
    const isWrong = asRecord(refusal).errCode === 'account-wrong-password'
    if (!isWrong || username === account.username || !isNewest()) throw refusal
    return callAccount(method, { ...account, username })
  })
  if (!isNewest()) return
  const { token, tokenExpired, userInfo } = answer
  const now = accountToken()
  // Nor may its password go out with the other login.
  if (now && now !== before) return setPendingLoginPassword('')
  if (!token) throw new Error('The account service answered without a login')
  const { keys, loginEvent } = platform().account
  writeStored(keys.token, token)
  writeStored(keys.expiry, tokenExpired)
  writeStored(keys.user, userInfo)
  emitEvent(loginEvent)
}

/** Nobody remembers how they wrote a number: it becomes a name in one piece, without its country. */
export const register = ({ username, ...account }: NamedAccount) =>
  logIn('registerUser', { ...account, username: numberInOnePiece(username) })

export async function updateUser(changes: { nickname?: string; avatar?: string }) {
  const uid = readCurrentUser()?.uid
  const { userInfo } = await callAccount('updateUser', changes)
  if (uid) forgetProfile(uid)
  // Somebody else may have logged in meanwhile.
  if (userInfo && readCurrentUser()?.uid === uid)
    writeStored(platform().account.keys.user, userInfo)
}

/**
 * For `useForm`: what the account service refuses, by its codes. Only what the network says is in
 * the member's language.
 */
export const refusals =
  (known: Readonly<Record<string, () => Messages>>) =>
  (failure: unknown): Messages | undefined => {
    const { errCode } = asRecord(failure)
    if (!errCode) return undefined
    return known[String(errCode)]?.() ?? { form: accountText('failed') }
  }
