import { onBeforeUnmount, onMounted, watch, type Ref } from 'vue'
import type { LoadState } from '~/common/loader'

/** In points: the next rows are there before the last one is reached. */
const AHEAD = 400

interface ListEnd {
  state?: LoadState
  count?: number
  /** Only the member's own way to the end asks for more. */
  waits?: boolean
}

/**
 * Asks for more when the list's end comes near, and again as long as its rows don't fill the screen.
 * After a failure, or a page without rows, it asks when the member comes to the very end once more:
 * an offline list would ask without end.
 */
export function useEndReached(
  scroller: Readonly<Ref<HTMLElement | null>>,
  end: Readonly<Ref<HTMLElement | null>>,
  list: () => ListEnd,
  ask: () => void,
) {
  let observer: IntersectionObserver | undefined
  let wasAtEnd = false

  /** On a busy phone several looks are told at once: the last one holds. */
  function onNear(entries: IntersectionObserverEntry[]) {
    const { state = 'idle', waits } = list()
    if (entries.at(-1)?.isIntersecting && state === 'idle' && !waits) ask()
  }

  /** A fresh look answers at once, also when the end has been in view all the time. */
  function lookAgain() {
    if (!end.value) return
    observer?.unobserve(end.value)
    observer?.observe(end.value)
  }

  /** A list that has become shorter moves up: that is nobody's wish. */
  function onScrolled(downwards: boolean) {
    if (!scroller.value) return
    const { scrollHeight, clientHeight, scrollTop } = scroller.value
    const isAtEnd = scrollHeight - clientHeight - scrollTop < 8
    if (isAtEnd && !wasAtEnd && downwards && list().state !== 'loading') ask()
    wasAtEnd = isAtEnd
  }

  onMounted(() => {
    observer = new IntersectionObserver(onNear, {
      root: scroller.value,
      rootMargin: `0px 0px ${AHEAD}px`,
    })
    if (end.value) observer.observe(end.value)
  })
  onBeforeUnmount(() => observer?.disconnect())

  watch(() => Object.values(list()).join(), lookAgain, { flush: 'post' })

  return { lookAgain, onScrolled }
}
