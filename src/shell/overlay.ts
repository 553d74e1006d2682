import { ref, shallowRef } from 'vue'
import type { Overlay, OverlayOptions } from '~/platform/push'

/** What lies above all pages now. */
export const shownOverlay = shallowRef<OverlayOptions>()
/** Whether one sees it come or go; how long that takes is the shell's own rule. */
export const slides = ref(true)

/** There is one at a time: whoever shows another takes the place of the first. */
export function createOverlay(options: OverlayOptions): Overlay {
  return {
    show(slideMs = 0) {
      slides.value = slideMs > 0
      shownOverlay.value = options
    },
    close(slideMs = 0) {
      if (shownOverlay.value !== options) return
      slides.value = slideMs > 0
      shownOverlay.value = undefined
    },
  }
}
