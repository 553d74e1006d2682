interface Overlay {
  close(): void
  hidesWindow: boolean
}

/** What lies above the pages, the newest last. */
const overlays: Overlay[] = []

/** System back closes it before it reaches a page. The answered function takes it away again. */
export function openOverlay(close: () => void, hidesWindow = false): () => void {
  const overlay: Overlay = { close, hidesWindow }
  overlays.push(overlay)
  return () => {
    const index = overlays.indexOf(overlay)
    if (index >= 0) overlays.splice(index, 1)
  }
}

export function closeTopOverlay(): boolean {
  const top = overlays.pop()
  top?.close()
  return top !== undefined
}

/** A file dialog or a camera can hide the window: the member hasn't left the app for that. */
export function isWindowHidden(): boolean {
  return overlays.some(({ hidesWindow }) => hidesWindow)
}
