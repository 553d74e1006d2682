// Draws the images of the app package from the SVG sources beside this file:
// node scripts/icons.mjs
import { mkdir, readFile } from 'node:fs/promises'
import { fileURLToPath } from 'node:url'
import sharp from 'sharp'

const source = new URL('./icons/', import.meta.url)
/**
 * The closing slash matters: without it, `new URL(name, target)` would replace `public` instead of
 * looking inside it.
 */
const target = new URL('../public/', import.meta.url)

const light = { normal: '#6B6F76', selected: '#2F7D6D' }
const dark = { normal: '#9AA0A6', selected: '#5FB3A2' }
// One pair of files stands on white and on near-black.
const both = { normal: '#7B8188', selected: '#3C9583' }

const tabs = [
  ['ershou', 'ershou', 'ershouHL', both],
  ['shequ', 'shequ', 'shequHL', light],
  ['shequ', 'dkshequ', 'dkshequHL', dark],
  ['shop', 'shop', 'shopHL', light],
  ['shop', 'dkshop', 'dkshopHL', dark],
  ['msg', 'msg', 'msgHL', light],
  ['msg', 'dkmsg', 'dkmsgHL', dark],
  ['my', 'my', 'myGreenHL', light],
  ['my', 'dkmy', 'dkmyGreenHL', dark],
]

const read = (name) => readFile(new URL(`${name}.svg`, source), 'utf8')
const path = (name) => fileURLToPath(new URL(name, target))

/**
 * `replace` with a string changes the first `>` only, so the style lands inside the root element.
 * A drawing therefore has to begin with its `<svg …>` tag, with no XML declaration or comment
 * before it.
 */
async function tabIcon(drawing, file, color, selected) {
  const body = selected ? '.body { fill: currentColor; fill-opacity: 0.28 }' : ''
  const styled = drawing.replace('>', `><style>svg { color: ${color} } ${body}</style>`)
  // 216 is three times sharp's usual density of 72, so a drawing 24 units wide is rendered at 72
  // pixels at once and not enlarged from a small image.
  await sharp(Buffer.from(styled), { density: 216 })
    .resize(72, 72)
    .png({ compressionLevel: 9 })
    .toFile(path(`static/icons/${file}.png`))
}

// sharp creates no folders, so these have to exist before the first `toFile`.
await mkdir(new URL('static/icons/', target), { recursive: true })
await mkdir(new URL('static/images/', target), { recursive: true })
await mkdir(new URL('static/member/', target), { recursive: true })
await mkdir(new URL('static/community/', target), { recursive: true })

// The row with `dkshequ` reads `shequ.svg` and writes `dkshequ.png` in #9AA0A6 and `dkshequHL.png`
// in #5FB3A2, the latter with its body filled in.
for (const [drawing, normal, selected, colors] of tabs) {
  const svg = await read(drawing)
  await tabIcon(svg, normal, colors.normal, false)
  await tabIcon(svg, selected, colors.selected, true)
}

const logo = Buffer.from(await read('logo'))
await sharp(logo).resize(256).png({ palette: true }).toFile(path('static/images/logo.png'))
// Stands as the cover of cafes that have none.
await sharp(logo).resize(256).png({ palette: true }).toFile(path('static/logo.png'))
await sharp(logo).resize(64).png().toFile(path('favicon.png'))

const cover = Buffer.from(await read('member-cover'))
await sharp(cover)
  .resize(1125)
  .png({ palette: true, quality: 100, effort: 10 })
  .toFile(path('static/member/default-home-cover.png'))

for (const number of [1, 2, 3, 4, 5, 6]) {
  // The first cover carries no number: 1 gives `default-cover.png`, 2 gives `default-cover-2.png`.
  const name = number === 1 ? 'default-cover' : `default-cover-${number}`
  await sharp(Buffer.from(await read(`community/cover-${number}`)))
    .resize(800)
    .png({ palette: true, quality: 90, effort: 10 })
    .toFile(path(`static/community/${name}.png`))
}
