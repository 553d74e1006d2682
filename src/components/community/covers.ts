const DEFAULT_COVERS = ['', '-2', '-3', '-4', '-5', '-6'].map(
  (number) => `/static/community/default-cover${number}.png`,
)

/** Addresses under which the backend and older versions keep a picture that says "no picture". */
const PLACEHOLDERS = [
  ...['/static/logo.png', '/static/default.png'],
  ...['/no_cover.', '/no-cover.', '/no_image.', '/no-image.'],
]

export function isPlaceholderCover(url: string): boolean {
  const address = url.trim().toLowerCase()
  return !address || PLACEHOLDERS.some((mark) => address.includes(mark))
}

/** The same one for the same seed. */
export function pickDefaultCommunityCover(seed: string): string {
  let hash = 0
  const text = seed.trim()
  for (let at = 0; at < text.length; at += 1) {
    hash = (Math.imul(hash, 31) + text.charCodeAt(at)) >>> 0
  }
  return DEFAULT_COVERS[hash % DEFAULT_COVERS.length] ?? ''
}

/** What stays the same in an entry: on each page it gets the same cover. */
export const coverSeed = (kind: string, id: number, title: string): string =>
  [kind, id, title].filter(Boolean).join(':')

/** The entry's own cover, or one of ours. */
export const normalizeCommunityCover = (url: string, seed: string): string =>
  isPlaceholderCover(url) ? pickDefaultCommunityCover(seed || url) : url.trim()
