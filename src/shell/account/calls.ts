import { useTurns } from '~/common/loader'
import { readCurrentUser } from '~/common/member'
import { setPendingLoginPassword } from '~/common/memberSession'
import { asRecord, type LooseRecord } from '~/common/records'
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

/**
 * Logs in by name and password. The app hears of it once everything is stored. An answer that comes
 * after another login was asked for, or has come in another window, logs nobody in.
 */
export async function logIn(method: 'login' | 'registerUser', params: Record<string, unknown>) {
  const isNewest = logins.next()
  const before = accountToken()
  const { token, tokenExpired, userInfo } = await callAccount(method, params)
  if (!isNewest()) return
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
