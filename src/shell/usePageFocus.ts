import { nextTick, onMounted, watch, type Ref } from 'vue'

/**
 * Keyboards and screen readers go along: into a page that opens, and back to the button that they came
 * from. A text field gets no focus back, or a phone would bring its keyboard up again.
 */
export function usePageFocus(root: Readonly<Ref<HTMLElement | null>>, covered: () => boolean) {
  let left: HTMLElement | undefined
  /** Whoever came with a finger finds no ring around the button, whatever was typed in between. */
  let focusVisible = false

  function enter() {
    if (covered() || root.value?.contains(document.activeElement)) return
    if (left?.isConnected) left.focus({ preventScroll: true, focusVisible })
    else root.value?.focus({ preventScroll: true })
  }

  watch(covered, (nowCovered) => {
    if (!nowCovered) return void nextTick(enter)
    const { activeElement } = document
    const returns = activeElement instanceof HTMLElement && activeElement.matches('button, a')
    left = returns && root.value?.contains(activeElement) ? activeElement : undefined
    focusVisible = left?.matches(':focus-visible') ?? false
  })
  // With the next frame: before it, the question where the focus is would lay out the page twice.
  onMounted(() => requestAnimationFrame(enter))
}
