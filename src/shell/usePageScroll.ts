import { ref } from 'vue'
import type { OpenPage } from './openPage'

const OPAQUE_AT = 120

/** A transparent bar turns opaque while its page scrolls. */
export function usePageScroll({ entry }: OpenPage) {
  const barOpacity = ref(entry.transparentBar ? 0 : 1)

  function onScroll({ target, currentTarget }: Event) {
    if (!entry.transparentBar) return
    if (!(target instanceof HTMLElement) || !(currentTarget instanceof HTMLElement)) return
    const { scrollTop, clientHeight, scrollHeight } = target
    // Some pages scroll in an area of their own. Carousels and text fields inside them are smaller.
    const fillsPage = clientHeight > currentTarget.clientHeight * 0.6 && scrollHeight > clientHeight
    if (fillsPage) barOpacity.value = Math.min(1, Math.max(0, scrollTop / OPAQUE_AT))
  }

  return { barOpacity, onScroll }
}
