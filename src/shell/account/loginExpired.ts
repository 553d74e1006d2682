import { redirectToLogin } from '~/common/loginGuard'
import { LOGIN_GONE } from '../http/callCloud'
import { accountText } from './texts'

/** For forms of members: a login that the account service no longer knows leads to a new one. */
export const loginExpired = (page: string) => ({
  [LOGIN_GONE]: () => {
    redirectToLogin(page)
    return { form: accountText('loginExpired') }
  },
})
