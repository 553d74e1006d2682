// A small drawing kit: every helper returns SVG markup. Colours are #RRGGBB.

export interface Scene {
  width: number
  height: number
  body: string
  /** The part that the picture shows: x, y, width, height. */
  view: [number, number, number, number]
}

export const frame = (body: string, width = 800, height = 600): Scene => ({
  width,
  height,
  body,
  view: [0, 0, width, height],
})

/** The same scene from nearby, in a shape of its own. */
export const close = (
  scene: Scene,
  x: number,
  y: number,
  width: number,
  height = width * 0.75,
) => ({
  ...scene,
  view: [x, y, width, height] satisfies Scene['view'],
})

export const rect = (x: number, y: number, w: number, h: number, fill: string, r = 0) =>
  `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="${r}" fill="${fill}"/>`

export const circle = (x: number, y: number, r: number, fill: string) =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="${fill}"/>`

export const oval = (x: number, y: number, rx: number, ry: number, fill: string) =>
  `<ellipse cx="${x}" cy="${y}" rx="${rx}" ry="${ry}" fill="${fill}"/>`

export const ring = (x: number, y: number, r: number, color: string, width: number) =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="none" stroke="${color}" stroke-width="${width}"/>`

export const shape = (d: string, fill: string) => `<path d="${d}" fill="${fill}"/>`

export const line = (d: string, color: string, width: number) =>
  `<path d="${d}" fill="none" stroke="${color}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`

export const at = (x: number, y: number, body: string, scale = 1, turn = 0) =>
  `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${scale})">${body}</g>`

export const mirror = (body: string, width: number) =>
  `<g transform="translate(${width} 0) scale(-1 1)">${body}</g>`

export const fade = (opacity: number, body: string) => `<g opacity="${opacity}">${body}</g>`

export const repeat = (count: number, draw: (index: number) => string) =>
  Array.from({ length: count }, (_, index) => draw(index)).join('')

/** Like repeat, with chance numbers from 0 to 1 that are the same each time. */
export function scatter(count: number, seed: number, draw: (chance: () => number) => string) {
  let state = seed * 7919 + 17
  const chance = () => {
    state = (state * 16807) % 2147483647
    return state / 2147483647
  }
  chance()
  return repeat(count, () => draw(chance))
}

const channels = (color: string) =>
  [1, 3, 5].map((start) => parseInt(color.slice(start, start + 2), 16))

export function mix(from: string, to: string, share: number) {
  const target = channels(to)
  const mixed = channels(from).map((value, i) => Math.round(value + (target[i]! - value) * share))
  return `#${mixed.map((value) => value.toString(16).padStart(2, '0')).join('')}`
}

export const light = (color: string, share = 0.15) => mix(color, '#ffffff', share)
export const dark = (color: string, share = 0.15) => mix(color, '#1c1a2e', share)

// A gradient is named after its colours, so that a picture can define what its markup mentions.
const gradient = (kind: string, ...colors: string[]) =>
  `url(#${[kind, ...colors.map((color) => color.slice(1))].join('-')})`

export const down = (top: string, bottom: string) => gradient('down', top, bottom)
export const across = (left: string, right: string) => gradient('across', left, right)
/** Round things lit from above on the left. */
export const ball = (lit: string, shaded: string) => gradient('ball', lit, shaded)
/** Full in the middle, gone at the edge. */
export const glow = (color: string) => gradient('glow', color, color)

export const shadow = (x: number, y: number, rx: number, ry: number, strength = 0.45) =>
  fade(strength, oval(x, y, rx, ry, glow('#1c1a2e')))

function definitions(markup: string) {
  const names = new Set(markup.match(/(down|across|ball|glow)-[0-9a-f]{6}-[0-9a-f]{6}/gi))
  return [...names].map((name) => {
    const [kind, from, to] = name.split('-')
    const last = kind === 'glow' ? ' stop-opacity="0"' : ''
    const stops = `<stop offset="0" stop-color="#${from}"/><stop offset="1" stop-color="#${to}"${last}/>`
    if (kind === 'down')
      return `<linearGradient id="${name}" x2="0" y2="1">${stops}</linearGradient>`
    if (kind === 'across') return `<linearGradient id="${name}">${stops}</linearGradient>`
    const centre = kind === 'ball' ? ' cx=".36" cy=".3" r=".75"' : ''
    return `<radialGradient id="${name}"${centre}>${stops}</radialGradient>`
  })
}

/** Warm light from above on the left, a little shade at the far corner: it makes one photo of it. */
function daylight([x, y, w, h]: Scene['view']) {
  return (
    fade(0.3, oval(x + w * 0.15, y, w * 0.8, h * 0.8, glow('#fff3d0'))) +
    fade(0.2, oval(x + w * 1.05, y + h * 1.1, w * 0.65, h * 0.6, glow('#2a2140')))
  )
}

export function toSvg({ body, view }: Scene, width: number) {
  const markup = body + daylight(view)
  // Whole pixels: a last row that is half covered would come out as a dark edge.
  const height = Math.round((width * view[3]) / view[2])
  return (
    `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" ` +
    `viewBox="${view.join(' ')}" preserveAspectRatio="xMidYMid slice">` +
    `<defs>${definitions(markup).join('')}</defs>${markup}</svg>`
  )
}
