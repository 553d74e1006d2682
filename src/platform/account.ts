/** The account service's answer to "who is logged in here?". */
export interface CurrentUser {
  uid?: string
  /** In seconds or in milliseconds. */
  tokenExpired?: number
}

export interface KitUserInfo {
  _id?: string
  uid?: string
  id?: string
  member_id?: string | number
  mobile?: string
  nickname?: string
  username?: string
  avatar_file?: { url?: string }
}

export const ELSEWHERE = 'elsewhere'

/** Names of the account service's own entries in the app's store. */
export interface AccountKeys {
  token: string
  expiry: string
  user: string
  olderUsers: readonly [string, string]
}

export interface AccountMarks {
  /** Name of the account service's cloud object. */
  serviceName: string
  /** Begins every error code of the account service. */
  errorPrefix: string
  invalidInviteCode: string
  /** 18 characters that stand before a shared invite code, the last of them ":". */
  invitePrefix: string
}

/** Routes with a leading slash, some with a query. */
export interface AccountPages {
  passwordLogin: string
  oneTapLogin: string
  register: string
  profile: string
  changePassword: string
  returnParameter: string
}

export interface Account {
  keys: AccountKeys
  marks: AccountMarks
  pages: AccountPages
  loginEvent: string
  /** Comes with `ELSEWHERE` when another window of the app has ended the login already. */
  logoutEvent: string
  /** None when nobody is logged in; may throw. */
  currentUser(): CurrentUser | undefined
  forgetUser?(): void
  accountUser(): KitUserInfo | undefined
  hasLogin(): boolean
  logout(): Promise<void>
}
