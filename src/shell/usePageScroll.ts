import { ref } from 'vue'
import type { OpenPage } from './openPage'

const OPAQUE_AT = 120
const NEAR_END = 50

/** What scrolling does around a page: its hooks, and a transparent bar that turns opaque. */
export function usePageScroll(page: OpenPage) {
  const barOpacity = ref(page.entry.transparentBar ? 0 : 1)
  let nearEnd = false

  function onScroll({ target, currentTarget }: Event) {
    if (!(target instanceof HTMLElement) || !(currentTarget instanceof HTMLElement)) return
    const { scrollTop, clientHeight, scrollHeight } = target
    // Some pages scroll in an area of their own. Carousels and text fields inside them are smaller.
    const fillsPage = clientHeight > currentTarget.clientHeight * 0.6 && scrollHeight > clientHeight
    if (page.entry.transparentBar && fillsPage) {
      barOpacity.value = Math.min(1, Math.max(0, scrollTop / OPAQUE_AT))
    }
    if (target.parentElement !== currentTarget) return
    page.context.run('scroll', scrollTop)
    const wasNearEnd = nearEnd
    nearEnd = scrollHeight - scrollTop - clientHeight < NEAR_END
    if (nearEnd && !wasNearEnd) page.context.run('reachBottom')
  }

  return { barOpacity, onScroll }
}
