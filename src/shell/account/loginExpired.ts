import { redirectToLogin } from '~/common/loginGuard'
import { accountText } from './texts'

/** For forms of members: a login that the account service no longer knows leads to a new one. */
export const loginExpired = (page: string) => ({
  'account-token-invalid': () => {
    redirectToLogin(page)
    return { form: accountText('loginExpired') }
  },
})
