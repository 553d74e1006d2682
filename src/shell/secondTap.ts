/** A second tap that comes so soon was meant for the first. */
export const DOUBLE_TAP_MS = 350
/** In points: no finger hits the same spot twice. */
const NEAR = 24

/** Many tap twice where once is enough: the second tap does nothing on the page that the first has opened. */
export function spareNewPages() {
  let last: { page: Element | null; time: number; x: number; y: number } | undefined

  function onClick(event: MouseEvent) {
    const { clientX: x, clientY: y, timeStamp: time, target, detail } = event
    // A keyboard clicks nowhere.
    if (!detail) return
    const page = target instanceof Element ? target.closest('.page-body') : null
    const isSecond =
      last?.page &&
      page &&
      page !== last.page &&
      time - last.time < DOUBLE_TAP_MS &&
      Math.hypot(x - last.x, y - last.y) < NEAR
    if (!isSecond) {
      last = { page, time, x, y }
      return
    }
    event.preventDefault()
    event.stopPropagation()
  }
  window.addEventListener('click', onClick, { capture: true })
}
