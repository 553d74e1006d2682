import type { CurrentUser } from '~/platform/account'
import { platform } from '~/platform/current'
import { readStored } from '~/platform/store'
import { asRecord, isRecord, type LooseRecord } from './records'

export const MEMBER_INFO = 'V1_MEMBER_INFO'

/** The account bridge's whole answer: the backend key and, beside it, the member's record. */
export type MemberInfo = LooseRecord

export function readStoredMemberInfo(): MemberInfo | undefined {
  const info = readStored(MEMBER_INFO)
  return isRecord(info) ? info : undefined
}

/** Empty while nobody is logged in. */
export const readMemberInfo = (): MemberInfo => readStoredMemberInfo() ?? {}

/** The account service's record of its user; empty while nobody is logged in. */
export function readKitUser(): LooseRecord {
  const { user, olderUsers } = platform().account.keys
  return asRecord([user, ...olderUsers].map(readStored).find(isRecord))
}

export function readCurrentUser(): CurrentUser | undefined {
  try {
    return platform().account.currentUser()
  } catch {
    return undefined
  }
}
