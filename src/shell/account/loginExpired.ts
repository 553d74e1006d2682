import { logInFrom } from '~/common/loginGuard'
import type { PageContext } from '~/platform/page'
import { LOGIN_GONE } from '../http/callCloud'
import { accountText } from './texts'

/** For forms of members: a login that the account service no longer knows leads to a new one. */
export const loginExpired = (page: PageContext) => ({
  [LOGIN_GONE]: () => {
    if (page.onTop) logInFrom(page)
    return { form: accountText('loginExpired') }
  },
})
