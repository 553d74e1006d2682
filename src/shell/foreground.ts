/*
 * Turns the browser's visibility changes into the app's hide and show events, and takes the page
 * stack out of the front and back.
 */
import { appEvents } from '~/platform/app'
import { emitEvent } from '~/platform/bus'
import { isWindowHidden } from './overlays'
import type { PageStack } from './pageStack'

/** Passes on to the pages what happens to the browser's window. */
export function followWindow(stack: PageStack, beforeShow: () => void) {
  // Set only when a hide was passed on: a change skipped because of isWindowHidden() brings no
  // show afterwards either.
  let away = false

  document.addEventListener('visibilitychange', () => {
    if (document.hidden && !isWindowHidden()) {
      away = true
      stack.setInFront(false)
      emitEvent(appEvents.hide)
    } else if (!document.hidden && away) {
      away = false
      beforeShow()
      emitEvent(appEvents.show)
      stack.setInFront(true)
    }
  })
}
