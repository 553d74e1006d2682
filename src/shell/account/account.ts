import { asRecord } from '~/common/records'
import { endMember, hasKitLogin } from '~/common/memberSession'
import type { Account, KitUserInfo } from '~/platform/account'
import { emitEvent } from '~/platform/bus'
import { platform } from '~/platform/current'
import { readStored, readStoredText } from '~/platform/store'

const keys = {
  token: 'account_token',
  expiry: 'account_token_expired',
  user: 'account_user',
  olderUsers: ['account_user_info', 'account_userinfo'],
} as const

const marks = {
  serviceName: 'account',
  errorPrefix: 'account-',
  invalidInviteCode: 'account-invalid-invite-code',
  invitePrefix: 'kelmo-invite-code:',
}

export const accountToken = (): string => readStoredText(keys.token)

const accountUser = (): KitUserInfo | undefined => {
  const user = readStored(keys.user)
  return user ? asRecord(user) : undefined
}

/** The account service in a browser: its login lies in the app's own store. */
export const browserAccount: Account = {
  keys,
  marks,
  pages: {
    passwordLogin: '/pages/account/login',
    // A browser knows no login through the carrier.
    oneTapLogin: '/pages/account/login',
    register: '/pages/account/register',
    profile: '/pages/account/profile',
    changePassword: '/pages/account/password',
    returnParameter: 'returnUrl',
  },
  loginEvent: 'account-login',
  logoutEvent: 'account-logout',
  accountUser,
  currentUser: () =>
    accountToken()
      ? { uid: accountUser()?._id, tokenExpired: Number(readStored(keys.expiry)) || 0 }
      : undefined,
  hasLogin: hasKitLogin,
  async logout() {
    // The call leaves with the login before that is gone. Without a connection it ends here alone.
    const told = platform().cloud.cloudObject?.(marks.serviceName).logout?.()
    told?.catch(() => {})
    endMember()
    emitEvent(browserAccount.logoutEvent)
  },
}
