import { emitEvent } from '~/platform/bus'
import { runHook } from './openPage'
import { isWindowHidden } from './overlays'
import type { PageStack } from './pageStack'

/** Passes on to the pages what happens to the browser's window. */
export function followWindow(stack: PageStack, beforeShow: () => void) {
  let away = false

  document.addEventListener('visibilitychange', () => {
    if (document.hidden && !isWindowHidden()) {
      away = true
      stack.setInFront(false)
      emitEvent('app-hide')
    } else if (!document.hidden && away) {
      away = false
      beforeShow()
      emitEvent('app-show')
      stack.setInFront(true)
    }
  })

  window.addEventListener('resize', () => {
    for (const page of stack.mounted.value) if (page.started) runHook(page, 'resize')
  })
}
