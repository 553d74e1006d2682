/** A second tap that comes so soon was meant for the first. */
export const DOUBLE_TAP_MS = 350
/** In points: no finger hits the same spot twice. */
const NEAR = 24

const controls = 'a, button, input, label, select, summary, textarea'
const controlOf = (hit: EventTarget | null) =>
  hit instanceof Element ? (hit.closest(controls) ?? hit) : null

/**
 * Many tap twice where once is enough. The second tap does nothing when what the first has hit no
 * longer lies there: its row has gone or moved, or another page, panel or button has come instead.
 * A button whose tap takes back the last one, and only changes its word, is another by its `:key`.
 */
export function ignoreSecondTaps() {
  let last: { control: Element | null; time: number; x: number; y: number } | undefined

  function onClick(event: MouseEvent) {
    const { clientX: x, clientY: y, timeStamp: time, target, detail } = event
    // A keyboard clicks nowhere, and a label clicks on its field within the same tap.
    if (!detail || time === last?.time) return
    const control = controlOf(target)
    if (
      last &&
      control !== last.control &&
      time - last.time < DOUBLE_TAP_MS &&
      Math.hypot(x - last.x, y - last.y) < NEAR &&
      controlOf(document.elementFromPoint(last.x, last.y)) !== last.control
    ) {
      // Some tap three times.
      last.time = time
      event.preventDefault()
      event.stopPropagation()
    } else {
      last = { control, time, x, y }
    }
  }
  window.addEventListener('click', onClick, { capture: true })
}
