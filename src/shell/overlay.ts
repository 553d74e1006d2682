import { shallowRef } from 'vue'
import type { Overlay, OverlayOptions } from '~/platform/push'

export interface ShownOverlay extends OverlayOptions {
  slideMs: number
}

/** What lies above all pages now. */
export const shownOverlay = shallowRef<ShownOverlay>()

/** There is one at a time: whoever shows another takes the place of the first. */
export function createOverlay(options: OverlayOptions): Overlay {
  let own: ShownOverlay | undefined
  return {
    show(slideMs = 0) {
      own = { ...options, slideMs }
      shownOverlay.value = own
    },
    close(slideMs = 0) {
      if (!own || shownOverlay.value !== own) return
      own.slideMs = slideMs
      shownOverlay.value = undefined
    },
  }
}
