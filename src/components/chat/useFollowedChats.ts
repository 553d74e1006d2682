import { hasKitLogin } from '~/common/memberSession'
import { platform } from '~/platform/current'
import { onPageHide, onPageShow, onPageUnload } from '~/platform/page'

/** Keeps the chat module's list up to date for as long as a member looks at the page. */
export function useFollowedChats() {
  let rest: (() => void) | undefined

  function stop() {
    rest?.()
    rest = undefined
  }

  onPageShow(() => {
    stop()
    if (hasKitLogin()) rest = platform().chat.conversations?.follow()
  })
  onPageHide(stop)
  onPageUnload(stop)
}
