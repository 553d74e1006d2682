/*
 * Carries out taps on the tab and in its drawer. All handlers share one guard, and most pass
 * through open, which closes the drawer and then asks a question, opens a page or sends a guest to
 * log in. Logging in and out differ in that the session decides the path.
 */
import { ref } from 'vue'
import { createBusyGuard } from '~/common/loader'
import { logOut } from '~/common/logOut'
import { redirectToLogin } from '~/common/loginGuard'
import { hasMemberSession } from '~/common/memberSession'
import { ordersPage } from '~/common/routes'
import { platform } from '~/platform/current'
import type { MineEntry } from './entries'

const TAB = '/pages/ucenter/ucenter'

/** Everything that a tap on the tab leads to, one at a time. */
export function useOpening() {
  const { account, router } = platform()
  const drawerVisible = ref(false)
  const guard = createBusyGuard()

  const go = (task: () => Promise<unknown> | void) =>
    guard.run('go', async () => {
      await task()
    })

  const open = ({ page, forGuests }: Omit<MineEntry, 'key'>) =>
    go(async () => {
      drawerVisible.value = false
      // A question is asked whoever taps; forGuests matters only for pages. A guest who is turned
      // away takes the page along as the one to return to.
      if (typeof page !== 'string') await page()
      else if (forGuests || hasMemberSession()) await router.openPage(page)
      else redirectToLogin(page)
    })

  function logIn() {
    drawerVisible.value = false
    redirectToLogin(TAB)
  }

  return {
    drawerVisible,
    open,
    // Checked here, though open would check too, so that a guest returns to the tab and not to the
    // profile.
    toUserInfo: () => (hasMemberSession() ? open({ page: account.pages.profile }) : logIn()),
    goSupport: () => open({ page: '/pages/ucenter/support/support', forGuests: true }),
    goMallOrders: () => open({ page: ordersPage({}) }),
    goPickupManager: () => open({ page: '/pages/ucenter/pickup-manager/pickup-manager' }),
    goUpdate: () => open({ page: '/pages/ucenter/update/update', forGuests: true }),
    changeLoginState: () =>
      go(async () => {
        if (!hasMemberSession()) logIn()
        else if (await logOut()) drawerVisible.value = false
      }),
    switchAccount: () =>
      go(async () => {
        // A guest goes straight to the login; a member gets there only after logOut has confirmed.
        if (!hasMemberSession() || (await logOut())) logIn()
      }),
  }
}
