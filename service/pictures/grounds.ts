// The places where things stand. Each fills a picture of the given size.
import {
  at,
  circle,
  dark,
  down,
  fade,
  glow,
  light,
  line,
  mix,
  oval,
  rect,
  repeat,
  scatter,
  shadow,
  shape,
} from './draw'

/**
 * The defaults put the floor line at 72% of the height, 432 for a height of 600. Callers with
 * another canvas can pass their own horizon, and everything but the window light follows it.
 */
export function room(
  wall: string,
  floor: string,
  width = 800,
  height = 600,
  horizon = height * 0.72,
) {
  // The joints fan out to suggest depth: each one is 2.1 times as far from the centre at the
  // bottom edge as at the horizon. With width 800, i = 6 gives a vertical line at 400, and i = 7
  // runs from 480 to 568.
  const planks = repeat(13, (i) => {
    const x = (i - 6) * width * 0.1
    return line(
      `M${width / 2 + x} ${horizon}L${width / 2 + x * 2.1} ${height}`,
      dark(floor, 0.22),
      2,
    )
  })
  // One slanted patch of window light, 76 wide, its left side 108 high and its right side 104. The
  // four calls below use fixed coordinates, so the light doesn't move with width or height.
  const pane = (x: number, y: number) => shape(`M${x} ${y}l76-22v104l-76 26z`, '#fff8e4')
  // SVG paints in string order, so each part covers the ones before it. The skirting and the dark
  // strip come last to hide the seam between wall and floor.
  return (
    rect(0, 0, width, horizon, down(light(wall, 0.22), wall)) +
    fade(0.42, pane(70, 90) + pane(156, 65) + pane(70, 208) + pane(156, 181)) +
    rect(0, horizon, width, height - horizon, down(dark(floor, 0.12), light(floor, 0.12))) +
    fade(0.4, planks) +
    rect(0, horizon - 13, width, 13, light(wall, 0.55)) +
    rect(0, horizon, width, 4, dark(floor, 0.3))
  )
}

/** A table top before a blurred room. */
export function table(wood: string, back: string, width = 800, height = 600, edge = height * 0.56) {
  // Centres stay in the upper 80% of the background. The table top is painted afterwards and cuts
  // off whatever reaches below the edge.
  const lights = scatter(9, 4, (chance) =>
    fade(
      0.25 + chance() * 0.3,
      circle(chance() * width, chance() * edge * 0.8, 22 + chance() * 42, '#fff6dc'),
    ),
  )
  // Strokes start at least 14 below the edge and in the left 70% of the width. They run 140 or
  // more to the right, bending by at most a few units so that they still read as straight grain.
  const grain = scatter(13, 8, (chance) => {
    const y = edge + 14 + chance() * (height - edge)
    const x = chance() * width * 0.7
    return line(
      `M${x} ${y}q${60 + chance() * 90} ${chance() * 8 - 4} ${140 + chance() * 180} 0`,
      dark(wood, 0.2),
      2,
    )
  })
  return (
    rect(0, 0, width, edge, down(light(back, 0.1), dark(back, 0.08))) +
    lights +
    rect(0, edge, width, height - edge, down(dark(wood, 0.08), light(wood, 0.16))) +
    rect(0, edge, width, 3, light(wood, 0.4)) +
    fade(0.35, grain)
  )
}

/** A table seen from above. */
export function boards(wood: string, width = 800, height = 600) {
  // Rounding up covers the last strip: a height of 500 gives 5 boards, and the fifth runs past the
  // bottom. Each board takes 120 units, 117 of wood and 3 of dark joint.
  const count = Math.ceil(height / 120)
  return (
    rect(0, 0, width, height, wood) +
    repeat(count, (i) =>
      rect(0, i * 120, width, 117, i % 2 ? light(wood, 0.07) : dark(wood, 0.04)),
    ) +
    repeat(count, (i) => rect(0, i * 120 + 117, width, 3, dark(wood, 0.35))) +
    fade(
      0.3,
      scatter(count * 7, 5, (chance) => {
        // Picks a board, then a height inside it. With 5 boards a chance of 0.5 gives board 2,
        // whose top is 240, so y lies between 254 and 344, clear of the joint at 357.
        const y = Math.floor(chance() * count) * 120 + 14 + chance() * 90
        return line(
          `M${chance() * width} ${y}q90 ${chance() * 10 - 5} ${120 + chance() * 200} 0`,
          dark(wood, 0.3),
          2,
        )
      }),
    )
  )
}

/** A plain paper ground as in a shop's catalogue. */
export const studio = (color: string, width = 800, height = 800) =>
  rect(0, 0, width, height, down(light(color, 0.35), color)) +
  fade(
    0.7,
    oval(width * 0.45, height * 0.42, width * 0.5, height * 0.42, glow(light(color, 0.8))),
  ) +
  fade(
    0.5,
    rect(0, height * 0.72, width, height * 0.28, down(light(color, 0.1), light(color, 0.45))),
  )

/**
 * Fills the whole canvas, so it has to be the first part of a picture; anything put before it
 * would be hidden.
 */
export const sky = (top = '#9fd0e6', bottom = '#f3efdc', width = 800, height = 600) =>
  rect(0, 0, width, height, down(top, bottom))

/**
 * The point (x, y) lies on the flat underside, which runs from 70 left of it to 58 right of it at
 * scale 1.
 */
export const cloud = (x: number, y: number, scale = 1) =>
  at(
    x,
    y,
    fade(
      0.8,
      shape(
        'M-70 0a24 24 0 0 1 8-46 36 36 0 0 1 66-14 30 30 0 0 1 48 18 22 22 0 0 1 6 42z',
        '#ffffff',
      ),
    ),
    scale,
  )

/**
 * Stands with the foot of the trunk at (x, y) and is 200 high at scale 1. The darker side circles
 * are painted before the main crown, so they look further back, and the lighter ones go on top.
 */
export const tree = (x: number, y: number, scale = 1, color = '#6fa66a') =>
  at(
    x,
    y,
    shadow(6, 0, 70, 12, 0.35) +
      shape('M-8 0L-5-90H6L9 0z', '#8a6347') +
      line('M0-60L26-92M0-76L-24-104', '#8a6347', 6) +
      circle(-34, -116, 38, dark(color, 0.12)) +
      circle(36, -114, 36, dark(color, 0.16)) +
      circle(0, -150, 50, color) +
      circle(-26, -128, 32, color) +
      circle(-14, -164, 26, light(color, 0.16)) +
      circle(24, -128, 20, light(color, 0.07)),
    scale,
  )

/**
 * The foot is at (x, y) and the tip 150 above it. The second outline repeats the right half in a
 * darker tone, so a change to the first outline must be made in both.
 */
export const fir = (x: number, y: number, scale = 1, color = '#3f7b68') =>
  at(
    x,
    y,
    rect(-5, -16, 10, 16, '#7a5a45') +
      shape('M0-150L26-104H16L40-62H24L52-14H-52L-24-62H-40L-16-104H-26z', color) +
      shape('M0-150L26-104H16L40-62H24L52-14H6z', dark(color, 0.14)),
    scale,
  )

/**
 * Colours run from the farthest ridge to the nearest, because later ridges cover earlier ones. An
 * empty list gives an empty string.
 */
export const hills = (base: number, colors: string[], width = 800) =>
  colors
    .map((color, i) => {
      // The last colour sits on base and each earlier one 46 higher: base 330 with two colours
      // gives 284 and 330.
      const y = base - (colors.length - 1 - i) * 46
      // Alternating the sign tilts neighbouring ridges in opposite directions. Even ridges start
      // 30 below y and end 50 above it; odd ones start 34 above and end 14 below.
      const lift = i % 2 ? 34 : -30
      return shape(
        `M0 ${y - lift}Q${width * 0.25} ${y - 70} ${width * 0.5} ${y - 20}T${width} ${y + lift - 20}V${base + 90}H0z`,
        down(color, light(color, 0.2)),
      )
    })
    .join('')

/**
 * The foot of the range is at y and the highest summit 230 above it, drawn for a canvas 800 wide.
 * The snow outlines reuse summit points such as 300,-230, so moving a summit means moving its snow
 * too.
 */
export const peaks = (y: number, color = '#8fb0bb', snow = '#f7f8f4') =>
  at(
    0,
    y,
    shape(
      'M-20 0L120-120 175-86 300-230 372-160 440-204 560-76 640-128 830 0z',
      down(color, light(color, 0.4)),
    ) +
      shape(
        'M300-230L372-160 440-204 492-148 452-158 430-132 398-156 366-126 336-150 300-120 276-148 240-130 228-147z',
        snow,
      ) +
      shape('M120-120L175-86 196-110 170-62 146-76 118-58 92-96z', snow),
  )

/**
 * The meadow starts at 350 and is painted after the trees at 250 and 585, which hides their feet
 * and sets them behind the rise. The trees at 90 and 720 are painted after it and stand in front.
 */
export const park = () =>
  sky() +
  cloud(190, 120) +
  cloud(620, 90, 0.7) +
  hills(330, ['#a9cbbd', '#8dbb9d']) +
  tree(90, 372, 1) +
  tree(250, 352, 0.6, '#86b56b') +
  tree(720, 376, 1.15, '#7fae62') +
  tree(585, 350, 0.55) +
  rect(0, 350, 800, 250, down('#9cc67c', '#7fb069')) +
  tree(90, 374, 1) +
  tree(720, 378, 1.15, '#7fae62') +
  shape('M0 470Q260 420 800 452V568Q300 540 0 600z', down('#e6d5b4', '#d6c098')) +
  scatter(40, 3, (chance) => {
    // Tufts stay between 362 and 422, above the path, whose upper edge reaches no higher than
    // about 439.
    const y = 362 + chance() * 60
    return line(`M${chance() * 800} ${y}l3-9`, '#6c9e57', 3)
  })

/**
 * The house stands on base and grows upwards, since y increases downwards in SVG. Its roof strip
 * overhangs by 5 on either side, so in a row the house drawn later covers its neighbour's
 * overhang.
 */
export function house(
  x: number,
  base: number,
  width: number,
  height: number,
  wall: string,
  seed = 1,
) {
  // Aims at one window per 52 units but never fewer than two. Width 170 gives 3 columns, and gap
  // then spreads them over the full width, about 56.7 apart.
  const columns = Math.max(2, Math.round(width / 52))
  // Taking off 70 leaves at least 68 units of wall below the lowest glass: height 290 gives
  // floor(220 / 58) = 3 rows. Below a height of 128 the minimum of one row applies.
  const rows = Math.max(1, Math.floor((height - 70) / 58))
  const gap = width / columns
  const panes = repeat(rows, (row) =>
    repeat(columns, (column) => {
      const left = x + column * gap + gap / 2 - 14
      const top = base - height + 24 + row * 58
      // A fixed pattern instead of chance, so a given seed lights the same windows each time. Seed
      // 1 lights column 3 in row 0, column 0 in row 1 and column 1 in row 2.
      const lit = (row * 3 + column * 5 + seed) % 4 === 0
      return (
        rect(left - 3, top - 3, 34, 42, light(wall, 0.6), 2) +
        rect(left, top, 28, 36, lit ? '#ffe3a1' : down('#7fa3b5', '#b9d3da'), 1) +
        rect(left + 13, top, 2, 36, light(wall, 0.6))
      )
    }),
  )
  return (
    rect(x, base - height, width, height, down(light(wall, 0.12), wall)) +
    rect(x - 5, base - height - 8, width + 10, 12, dark(wall, 0.22), 2) +
    panes
  )
}

/** A shop front with an awning for the ground floor of a house. */
export function shopFront(x: number, base: number, width: number, color: string) {
  // Stripes are about 20 wide, then step stretches or narrows them to end flush with the front:
  // width 190 gives 10 stripes of 19. A width under 10 would round to no stripes, so callers need
  // a wider front.
  const stripes = Math.round(width / 20)
  const step = width / stripes
  // The awning hangs from 84 above base and overlaps the top of the front at 66, so it is painted
  // last. Pass the x, base and width of the house, and draw that house first.
  return (
    rect(x + 4, base - 66, width - 8, 66, dark(color, 0.45)) +
    rect(x + 10, base - 56, width * 0.55, 44, down('#ffeebd', '#f3cf8d'), 2) +
    rect(x + width * 0.72, base - 56, width * 0.2, 56, down('#a8c6cc', '#7fa3b0'), 2) +
    repeat(stripes, (i) =>
      shape(
        `M${x + i * step} ${base - 84}h${step}v22a${step / 2} 9 0 0 1-${step} 0z`,
        i % 2 ? '#fbf6ea' : color,
      ),
    )
  )
}

/**
 * The houses adjoin exactly: each x is the previous x plus its width, from -20 to 830. Shop fronts
 * follow their houses, and the pavement at 398 then covers the last 2 units of every wall standing
 * on 400.
 */
export const street = (road = '#7d8590') =>
  sky('#a8d3e8', '#f6eedb') +
  cloud(420, 80, 0.9) +
  house(-20, 400, 170, 290, '#e0b48c', 2) +
  house(150, 400, 200, 230, '#c9d6cf', 3) +
  house(350, 400, 150, 310, '#d99a7c', 1) +
  house(500, 400, 190, 250, '#e8d5a9', 5) +
  house(690, 400, 140, 300, '#a9c0c9', 4) +
  shopFront(150, 400, 200, '#3d8b7a') +
  shopFront(500, 400, 190, '#c8604f') +
  rect(0, 398, 800, 44, down('#d8d3c8', '#c6c0b4')) +
  tree(60, 410, 0.75) +
  tree(440, 408, 0.7, '#86b56b') +
  tree(740, 410, 0.8) +
  rect(0, 440, 800, 9, '#aaa598') +
  rect(0, 449, 800, 151, down(dark(road, 0.1), light(road, 0.12))) +
  repeat(6, (i) => shape(`M${i * 160 - 30} 574h84l-8 12h-84z`, '#eee9d8'))

/** A wall of bricks above a pavement. */
export const bricks = (color = '#c9856a') =>
  rect(0, 0, 800, 430, light(color, 0.3)) +
  repeat(15, (row) =>
    repeat(12, (column) =>
      rect(
        column * 74 - (row % 2) * 37 - 20,
        row * 29,
        71,
        26,
        mix(color, (row * column) % 3 ? '#b9745c' : '#dba183', 0.35),
        2,
      ),
    ),
  ) +
  rect(0, 430, 800, 170, down('#b9b4aa', '#d4cfc4')) +
  repeat(7, (i) => line(`M${400 + (i - 3) * 130} 430L${400 + (i - 3) * 240} 600`, '#a29c90', 2)) +
  line('M0 486H800', '#a29c90', 2)

/**
 * The firs come before the snow, whose upper edge passes above their feet, so they seem to stand
 * behind the drift.
 */
export const snowfield = () =>
  sky('#8ebfe0', '#e9f1f2') +
  peaks(380, '#8eaabb') +
  fir(60, 410, 0.9) +
  fir(130, 400, 0.6) +
  fir(690, 404, 0.8) +
  fir(760, 420, 1.1) +
  shape('M0 380Q200 350 420 385T800 372V600H0z', down('#ffffff', '#d3e2ec')) +
  shape('M0 480Q300 430 800 500V600H0z', down('#f6fafc', '#dfeaf1'))

/**
 * All leaves grow from one point 64 above the foot and fan from -66 to 66 degrees in steps of 22;
 * leaf 3 is upright. The pot and its rim are painted later and hide that point.
 */
export const plant = (x: number, y: number, scale = 1, pot = '#e6ded2') =>
  at(
    x,
    y,
    shadow(0, 0, 60, 10) +
      repeat(7, (i) =>
        at(
          0,
          -64,
          shape('M0 0Q-24-60 0-124Q24-60 0 0', i % 2 ? '#5d9a72' : '#437f61'),
          1 - (i % 3) * 0.12,
          i * 22 - 66,
        ),
      ) +
      shape('M-36-70H36L27 0H-27z', down(pot, dark(pot, 0.15))) +
      rect(-40, -78, 80, 14, light(pot, 0.2), 4),
    scale,
  )

/**
 * The landscape is placed in fractions of w and h, so it fits any format. The white border takes 9
 * units on every side, so both w and h must be more than 18.
 */
export const picture = (x: number, y: number, w: number, h: number, color: string) =>
  rect(x + 5, y + 7, w, h, '#00000022', 2) +
  rect(x, y, w, h, '#fbfaf6', 2) +
  rect(x + 9, y + 9, w - 18, h - 18, down(light(color, 0.5), light(color, 0.2))) +
  circle(x + w * 0.64, y + h * 0.36, h * 0.11, '#fff3cf') +
  shape(
    `M${x + 9} ${y + h - 9}V${y + h * 0.68}L${x + w * 0.36} ${y + h * 0.45}L${x + w * 0.6} ${y + h * 0.7}L${x + w * 0.76} ${y + h * 0.58}L${x + w - 9} ${y + h * 0.74}V${y + h - 9}z`,
    color,
  )
