import { readCurrentUser } from '~/common/member'
import { schedulePushRegistration } from '~/common/pushClient'
import { forgetSummary } from '~/data/messages/summary'
import { onAppHide, onAppShow } from '~/platform/app'
import { listen } from '~/platform/bus'
import { platform } from '~/platform/current'
import { hideInAppNotice } from './banner'
import { forgetPolls, pollMessageCenter } from './poll'
import { handlePushMessage } from './push'

const POLL_MS = 20_000

/** Who looks at their messages sees them come. */
const isAmongMessages = (): boolean =>
  /^\/?pages\/(?:message|chat)\//.test(platform().router.pageStack().at(-1)?.route ?? '')

/** Nothing of one member shows to the next. */
function forgetMember() {
  hideInAppNotice()
  forgetPolls()
  forgetSummary()
}

/** Keeps badge, banner and pushes going behind all pages, for as long as the app is in front. */
export function startNotices() {
  const { account, push } = platform()
  let timer: ReturnType<typeof setInterval> | undefined
  let uid = readCurrentUser()?.uid

  function forgetOthers() {
    const now = readCurrentUser()?.uid
    if (now !== uid) forgetMember()
    uid = now
  }

  function look() {
    // Another window of the browser shares the login.
    forgetOthers()
    void pollMessageCenter({ allowBanner: !isAmongMessages() })
  }

  function rest() {
    clearInterval(timer)
  }

  function begin(force = false) {
    rest()
    timer = setInterval(look, POLL_MS)
    schedulePushRegistration({ force })
    look()
  }

  push.onPush((message, tapped) => void handlePushMessage(message, { openDirectly: tapped }))
  onAppShow(() => begin())
  onAppHide(rest)
  listen(account.loginEvent, () => {
    forgetMember()
    begin(true)
  })
  listen(account.logoutEvent, forgetMember)
  begin()
}
