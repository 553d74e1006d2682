interface Overlay {
  close(): void
}

/** What lies above the pages, the newest last. */
const overlays: Overlay[] = []

/** System back closes it before it reaches a page. The answered function takes it away again. */
export function openOverlay(close: () => void): () => void {
  const overlay: Overlay = { close }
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

export function hasOverlay(): boolean {
  return overlays.length > 0
}
