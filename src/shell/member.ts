import { LAST_MEMBER } from '~/common/lastMember'
import { takeGuestLists } from '~/data/ownStore'
import { ELSEWHERE } from '~/platform/account'
import { emitEvent, listen } from '~/platform/bus'
import { platform } from '~/platform/current'
import { storePrefix } from './device/store'
import { closeTopOverlay } from './overlays'
import type { PageStack } from './pageStack'

/** Tells the open pages who uses the phone, so that none shows one member's data to another. */
export function followMember(stack: PageStack) {
  const { account } = platform()
  listen(account.loginEvent, () => {
    stack.memberCame()
    // On a slow line the login may be answered when its page has been left. All others hear of it first.
    queueMicrotask(() => {
      takeGuestLists()
      stack.showAgain()
    })
    // That page can be another member's. If it is the login's own, it has led on before this runs.
    setTimeout(stack.renewTop)
  })
  listen(account.logoutEvent, stack.memberLeft)
  // Another window of the browser shares the login. One that merely ends there changes nothing here.
  window.addEventListener('storage', ({ key, oldValue, newValue }) => {
    if (key !== storePrefix + LAST_MEMBER) return
    if (oldValue) {
      emitEvent(account.logoutEvent, ELSEWHERE)
      // What was asked of the last member, such as a payment, is no question for the next.
      while (closeTopOverlay());
    }
    if (newValue) stack.memberCame()
    stack.renewTop()
  })
}
