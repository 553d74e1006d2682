import { nextTick, watch, type Ref } from 'vue'

const FOCUSABLE = 'a[href], button, input, select, textarea, [tabindex="0"]'

const openPanels = new Set<Element>()

/** What lies beside open panels can't be read or used: of several, the uppermost counts. */
function coverBeside(ground: Element) {
  const uppermost = [...ground.children].reverse().find((each) => openPanels.has(each))
  for (const each of ground.children) {
    if (each instanceof HTMLElement) each.inert = Boolean(uppermost) && each !== uppermost
  }
}

/** Holds the keyboard and screen readers inside what lies above a page, and gives the focus back. */
export function useFocusInside(panel: Readonly<Ref<HTMLElement | null>>, isOpen: () => boolean) {
  let before: Element | null = null

  // Tied to the element: it is gone whichever way the panel went.
  watch(panel, (element, _before, onCleanup) => {
    const ground = element?.parentElement
    if (!element || !ground) return
    openPanels.add(element)
    coverBeside(ground)
    onCleanup(() => {
      openPanels.delete(element)
      coverBeside(ground)
    })
  })

  watch(
    isOpen,
    async (open) => {
      if (open) before = document.activeElement
      await nextTick()
      if (open) panel.value?.focus({ preventScroll: true })
      else if (before instanceof HTMLElement && before.matches('button, a')) {
        before.focus({ preventScroll: true })
      }
    },
    { immediate: true },
  )

  /** For the panel's `keydown`: from the last control on to the first, and back. */
  return function keepInside(event: KeyboardEvent) {
    if (event.key !== 'Tab' || !panel.value) return
    const controls = [...panel.value.querySelectorAll<HTMLElement>(FOCUSABLE)].filter(
      (each) => !each.matches(':disabled') && each.getClientRects().length > 0,
    )
    const [first, last] = [controls.at(0), controls.at(-1)]
    const atEnd = event.shiftKey ? first : last
    const inside = document.activeElement !== atEnd && document.activeElement !== panel.value
    if (inside || !first) return
    event.preventDefault()
    ;(event.shiftKey ? last : first)?.focus()
  }
}
