import { platform } from '~/platform/current'
import type { StackedPage } from '~/platform/router'
import { hasKitLogin } from './memberSession'

/** A trimmed route with a leading slash; an empty one stays empty. */
export function normalizeRoutePath(route: string): string {
  const path = route.trim()
  return !path || path.startsWith('/') ? path : `/${path}`
}

function isNativeAndroid(): boolean {
  const { device } = platform()
  try {
    const { platform: name, osName } = device.deviceInfo()
    return device.runtime().isNative && /android/i.test(name || osName || '')
  } catch {
    return false
  }
}

/** Android phones log in with one tap through their carrier, all others with a password. */
function loginPagePath(): string {
  const { oneTapLogin, passwordLogin } = platform().account.pages
  return isNativeAndroid() ? oneTapLogin : passwordLogin
}

let loginRedirectInFlight = false

async function openLoginPage(url: string) {
  const { router } = platform()
  loginRedirectInFlight = true
  try {
    await router
      .openPage(url)
      .catch(() => router.replacePage(url))
      .catch(() => router.relaunch(url))
  } catch {
    // The member stays where they are and can tap again.
  } finally {
    loginRedirectInFlight = false
  }
}

/** Opens the login page once, however many calls fail together. It returns to the given route. */
export function redirectToLogin(returnPath = '') {
  if (loginRedirectInFlight) return
  const { account, router } = platform()
  const login = loginPagePath()
  const top = router.pageStack().at(-1)
  if (top && normalizeRoutePath(top.route) === login.split('?')[0]) return

  const target = normalizeRoutePath(returnPath)
  const joint = login.includes('?') ? '&' : '?'
  const back = `${joint}${account.pages.returnParameter}=${encodeURIComponent(target)}`
  void openLoginPage(target ? login + back : login)
}

/** The address with which a page was opened. */
export function addressOf({ route, query }: Pick<StackedPage, 'route' | 'query'>): string {
  const fields = Object.entries(query).map((field) => field.join('='))
  return normalizeRoutePath(fields.length ? `${route}?${fields.join('&')}` : route)
}

/** The login returns to the page as it was opened. */
export const logInFrom = (page: Pick<StackedPage, 'route' | 'query'>) =>
  redirectToLogin(addressOf(page))

/** Whether a member is logged in; without one the login page opens. */
export function ensureLoggedIn(returnPath = ''): boolean {
  if (hasKitLogin()) return true
  redirectToLogin(returnPath)
  return false
}
