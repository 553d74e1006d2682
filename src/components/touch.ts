import type { ObjectDirective } from 'vue'

/** How far a finger or the mouse has come, in points, and how long it took. */
export interface Travel {
  dx: number
  dy: number
  ms: number
}

export interface PointerSteps {
  move?(travel: Travel): void
  end?(travel: Travel): void
  /** The browser scrolls with it, somebody else took it, or a second finger came to zoom. */
  cancel?(): void
}

export interface Following {
  /** Keeps the gesture from everybody else who follows the same finger. */
  take(): void
  stop(): void
}

const HOLD_MS = 760
/** No finger rests quite still. */
const STILL = 10

const isStill = ({ dx, dy }: Travel): boolean => Math.hypot(dx, dy) <= STILL

/** A quick, level swipe across the screen: 1 to what lies on the right, -1 to the left, 0 for none. */
export function swipeStep({ dx, dy, ms }: Travel): -1 | 0 | 1 {
  const counts = ms <= 900 && Math.abs(dx) >= 80 && Math.abs(dx) >= 1.35 * Math.abs(dy)
  if (!counts) return 0
  return dx < 0 ? 1 : -1
}

/** The neighbour in a row of tabs to which a swipe leads, if it does and there is one. */
export function swipeTarget<Name>(
  names: readonly Name[],
  current: Name,
  travel: Travel,
): Name | undefined {
  const step = swipeStep(travel)
  return step ? names[names.indexOf(current) + step] : undefined
}

/**
 * The release that ends a long press or a drag can arrive as a click too, at whatever lies there by
 * then. This swallows that click and no other.
 */
function swallowClick() {
  const done = new AbortController()
  const options = { capture: true, signal: done.signal }
  function onClick(event: MouseEvent) {
    // A click of the keyboard or of a screen reader.
    if (event.detail === 0) return
    event.preventDefault()
    event.stopImmediatePropagation()
    done.abort()
  }
  window.addEventListener('click', onClick, options)
  window.addEventListener('pointerdown', () => done.abort(), options)
}

const followers = new Set<() => void>()

/** Follows the finger or the left mouse button that has just gone down, until it goes up. */
export function followPointer(start: PointerEvent, steps: PointerSteps): Following | undefined {
  if (!start.isPrimary || start.button !== 0) return undefined
  const done = new AbortController()
  const options = { signal: done.signal }
  let moved = false

  const travelTo = ({ clientX, clientY, timeStamp }: PointerEvent): Travel => ({
    dx: clientX - start.clientX,
    dy: clientY - start.clientY,
    ms: timeStamp - start.timeStamp,
  })

  function stop() {
    done.abort()
    followers.delete(cancel)
  }

  function cancel() {
    stop()
    steps.cancel?.()
  }

  function onMove(event: PointerEvent) {
    if (!event.isPrimary) return
    // A mouse can let go outside the window.
    if (event.buttons === 0) return cancel()
    const travel = travelTo(event)
    moved ||= !isStill(travel)
    steps.move?.(travel)
  }

  function onUp(event: PointerEvent) {
    if (!event.isPrimary) return
    stop()
    if (moved) swallowClick()
    steps.end?.(travelTo(event))
  }

  followers.add(cancel)
  window.addEventListener('pointermove', onMove, options)
  window.addEventListener('pointerup', onUp, options)
  window.addEventListener('pointercancel', cancel, options)
  // Captured, it doesn't hear the press that it begins with.
  window.addEventListener('pointerdown', cancel, { ...options, capture: true })
  return {
    take() {
      for (const each of followers) if (each !== cancel) each()
    },
    stop,
  }
}

export interface PressHandlers {
  /** The finger rested long enough. The click that its release would bring is swallowed. */
  hold?: () => void
  /** Any way from press to release that scrolled nothing; `swipeStep` judges it. */
  swipe?: (travel: Travel) => void
}

function createPress(element: HTMLElement) {
  let handlers: PressHandlers = {}
  let timer: ReturnType<typeof setTimeout> | undefined
  let following: Following | undefined

  const noHold = () => clearTimeout(timer)

  function onHold() {
    following?.take()
    following?.stop()
    swallowClick()
    handlers.hold?.()
  }

  function onDown(event: PointerEvent) {
    noHold()
    following = followPointer(event, {
      move: (travel) => void (isStill(travel) || noHold()),
      end(travel) {
        noHold()
        handlers.swipe?.(travel)
      },
      cancel: noHold,
    })
    if (following && handlers.hold) timer = setTimeout(onHold, HOLD_MS)
  }

  /** The key that opens menus stands for a long press. */
  function onKey(event: KeyboardEvent) {
    const asksForMenu = event.key === 'ContextMenu' || (event.shiftKey && event.key === 'F10')
    if (!asksForMenu || !handlers.hold) return
    event.preventDefault()
    handlers.hold()
  }

  /** The menu that a browser opens on a long press would end the touch. */
  function onMenu(event: MouseEvent) {
    if (handlers.hold && event.button !== 2) event.preventDefault()
  }

  element.addEventListener('pointerdown', onDown)
  element.addEventListener('keydown', onKey)
  element.addEventListener('contextmenu', onMenu)
  element.addEventListener('dragstart', (event) => event.preventDefault())

  return {
    use(next: PressHandlers = {}) {
      handlers = next
      const { style } = element
      const selectable = next.hold ? 'none' : ''
      style.touchAction = next.swipe ? 'pan-y pinch-zoom' : ''
      style.userSelect = selectable
      style.setProperty('-webkit-user-select', selectable)
      style.setProperty('-webkit-touch-callout', selectable)
    },
    end() {
      noHold()
      following?.stop()
    },
  }
}

const presses = new WeakMap<HTMLElement, ReturnType<typeof createPress>>()

/**
 * `v-press="{ hold, swipe }"`: finger and mouse alike. A tap is the element's own click, which the
 * keyboard has too.
 */
export const vPress: ObjectDirective<HTMLElement, PressHandlers | undefined> = {
  created(element, { value }) {
    const press = createPress(element)
    press.use(value)
    presses.set(element, press)
  },
  updated(element, { value, oldValue }) {
    if (value !== oldValue) presses.get(element)?.use(value)
  },
  beforeUnmount(element) {
    presses.get(element)?.end()
  },
}
