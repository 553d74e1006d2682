import { computed, onBeforeUnmount, onMounted, ref, watch, type Ref } from 'vue'
import type { LoadState } from '~/common/loader'

/** In points: the next rows are there before the last one is reached. */
const AHEAD = 400
/** Pages in a row that brought no row to see, a filter having taken them all. */
const PATIENCE = 20

/** Asks for more when the list's end comes near, and again as long as its rows don't fill the screen. */
export function useEndReached(
  scroller: Readonly<Ref<HTMLElement | null>>,
  end: Readonly<Ref<HTMLElement | null>>,
  list: () => { state?: LoadState; count?: number },
  ask: () => void,
) {
  let observer: IntersectionObserver | undefined
  const fruitless = ref(0)
  const gaveUp = computed(() => fruitless.value >= PATIENCE)
  let countBefore = list().count

  /** After a failure the member decides: an offline list would ask without end. */
  function onNear([entry]: IntersectionObserverEntry[]) {
    const { state = 'idle' } = list()
    if (entry?.isIntersecting && state === 'idle') ask()
  }

  /** A fresh look answers at once, also when the end has been in view all the time. */
  function lookAgain() {
    if (!end.value) return
    observer?.unobserve(end.value)
    observer?.observe(end.value)
  }

  onMounted(() => {
    observer = new IntersectionObserver(onNear, {
      root: scroller.value,
      rootMargin: `0px 0px ${AHEAD}px`,
    })
    if (end.value) observer.observe(end.value)
  })
  onBeforeUnmount(() => observer?.disconnect())

  watch(
    () => [list().state, list().count] as const,
    ([state, count]) => {
      if (state === 'idle') {
        fruitless.value = count === countBefore ? fruitless.value + 1 : 0
        countBefore = count
      }
      if (!gaveUp.value) lookAgain()
    },
    { flush: 'post' },
  )

  return { gaveUp, lookAgain }
}
