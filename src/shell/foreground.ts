import { emitEvent } from '../platform/bus'
import { runHook } from './openPage'
import { hasOverlay } from './overlays'
import type { PageStack } from './pageStack'

/** Passes on to the pages what happens to the browser's window. */
export function followWindow(stack: PageStack, beforeShow: () => void) {
  let away = false

  document.addEventListener('visibilitychange', () => {
    // A picker that covers the window belongs to the page: it hasn't been left.
    if (document.hidden && !hasOverlay()) {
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
