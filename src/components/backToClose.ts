import { onScopeDispose, watch } from 'vue'
import { usePage, type PageContext } from '~/platform/page'

/** What lies open above a page, the newest last. */
const openAbove = new WeakMap<PageContext, (() => void)[]>()

function layersOf(page: PageContext) {
  const known = openAbove.get(page)
  if (known) return known
  const layers: (() => void)[] = []
  openAbove.set(page, layers)
  page.on('backPress', () => {
    const closeTop = layers.at(-1)
    closeTop?.()
    return closeTop !== undefined
  })
  return layers
}

/** System back closes what a page has opened above itself, the newest first, and then the page. */
export function useBackToClose(isOpen: () => boolean, close: () => void) {
  const layers = layersOf(usePage())

  function takeAway() {
    const index = layers.indexOf(close)
    if (index >= 0) layers.splice(index, 1)
  }

  watch(
    isOpen,
    (open) => {
      takeAway()
      if (open) layers.push(close)
    },
    { immediate: true, flush: 'sync' },
  )
  onScopeDispose(takeAway)
}
