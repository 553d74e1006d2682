import { LAST_MEMBER } from '~/common/lastMember'
import { listen } from '~/platform/bus'
import { platform } from '~/platform/current'
import { storePrefix } from './device/store'
import type { PageStack } from './pageStack'

/** Tells the open pages who uses the phone, so that none shows one member's data to another. */
export function followMember(stack: PageStack) {
  const { account } = platform()
  listen(account.loginEvent, stack.memberCame)
  listen(account.logoutEvent, stack.memberLeft)
  // Another window of the browser shares the login.
  window.addEventListener('storage', ({ key, newValue }) => {
    const hasLeft = key === storePrefix + LAST_MEMBER && newValue === null
    if (hasLeft) stack.memberLeft()
    if (hasLeft || key === storePrefix + account.keys.user) stack.renewTop()
  })
}
