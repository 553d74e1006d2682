import { computed, ref } from 'vue'
import { runHook, type OpenPage } from './openPage'

const ENOUGH = 56
const FARTHEST = 96

/** Drawing a page down from its top asks it for news, where the page table says so. */
export function usePullDown(page: OpenPage) {
  const { look } = page
  const drawn = ref(0)
  let start: number | undefined

  function touchstart({ currentTarget, touches }: TouchEvent) {
    const atTop = currentTarget instanceof HTMLElement && currentTarget.scrollTop <= 0
    start = atTop && !look.pulling ? touches[0]?.clientY : undefined
  }

  function touchmove(event: TouchEvent) {
    if (start === undefined) return
    const distance = (event.touches[0]?.clientY ?? start) - start
    // The finger went up first: the page scrolls.
    if (distance <= 0 && !drawn.value) return void (start = undefined)
    drawn.value = Math.min(FARTHEST, Math.max(0, distance / 2))
    if (event.cancelable) event.preventDefault()
  }

  function touchend() {
    const enough = drawn.value >= ENOUGH
    drawn.value = 0
    start = undefined
    if (!enough) return
    look.pulling = true
    runHook(page, 'pullDown')
  }

  return {
    pullListeners: page.entry.pullDown
      ? { touchstart, touchmove, touchend, touchcancel: touchend }
      : {},
    /** How far the page stands below its place. */
    pulled: computed(() => drawn.value || (look.pulling ? ENOUGH : 0)),
  }
}
