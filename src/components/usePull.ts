import { onMounted, type Ref } from 'vue'
import { followPointer } from './touch'

const BEGINS = 10
const ENOUGH = 56
const FARTHEST = 96

/**
 * Drawing a list down from its top asks it for news. It writes to the element itself: with every
 * step of the finger, Vue would go through all the rows.
 */
export function usePull(
  scroller: Readonly<Ref<HTMLElement | null>>,
  refresh: () => (() => unknown) | undefined,
  onRefreshed: () => void,
) {
  let busy = false
  /** Towards the end of the list's top: the browser must not scroll with this finger. */
  let downwards = false

  function draw(distance: number, mark: '' | 'pulled' | 'busy') {
    const { style, dataset } = scroller.value ?? {}
    style?.setProperty('--pulled', `${distance}px`)
    if (dataset) dataset.pull = mark
  }

  async function run() {
    busy = true
    draw(ENOUGH, 'busy')
    try {
      await refresh()?.()
    } finally {
      busy = false
      draw(0, '')
      onRefreshed()
    }
  }

  function onDown(event: PointerEvent) {
    downwards = false
    if (busy || !refresh() || !scroller.value || scroller.value.scrollTop > 0) return
    let distance = 0
    let pulling = false
    const following = followPointer(event, {
      move({ dx, dy }) {
        downwards = pulling || dy > Math.abs(dx)
        if (!pulling && Math.hypot(dx, dy) < BEGINS) return
        if (!downwards) return following?.stop()
        if (!pulling) following?.take()
        pulling = true
        distance = Math.min(FARTHEST, Math.max(0, dy / 2))
        draw(distance, 'pulled')
      },
      end() {
        downwards = false
        if (distance >= ENOUGH) void run()
        else if (pulling) draw(0, '')
      },
      cancel() {
        downwards = false
        draw(0, '')
      },
    })
  }

  function onTouchMove(event: TouchEvent) {
    if (downwards && event.cancelable) event.preventDefault()
  }

  let listens = false
  /** Only at its top does the list hold the browser up with a question; everywhere else it flies. */
  function listen(wanted: boolean) {
    if (wanted === listens) return
    listens = wanted
    if (wanted) scroller.value?.addEventListener('touchmove', onTouchMove, { passive: false })
    else scroller.value?.removeEventListener('touchmove', onTouchMove)
  }
  const listenAtTop = () =>
    listen(Boolean(refresh()) && scroller.value !== null && scroller.value.scrollTop <= 0)
  // A new list is at its top: asking for it would lay out the whole screen before its time.
  onMounted(() => listen(Boolean(refresh())))

  return { onDown, listenAtTop }
}
