/*
 * Draws public places as SVG strings: streets, parks and markets. Small pieces such as lanterns,
 * benches, stalls and bunting are built as strings, then combined with shared backgrounds, figures
 * and objects from other scene modules. Pieces placed through at are drawn around their own
 * origin, with the ground usually at y 0. Depth comes from concatenation order alone, so whether a
 * figure stands behind or before a table depends on where its string is added.
 */
import {
  across,
  at,
  ball,
  circle,
  close,
  down,
  fade,
  frame,
  glow,
  light,
  line,
  oval,
  rect,
  repeat,
  type Scene,
  shadow,
  shape,
} from '../draw'
import { cloud, hills, house, park, shopFront, sky, street, tree } from '../grounds'
import { neighbour } from '../people'
import { bookStack } from './leisure'
import { bicycle } from './outdoors'
import { dogBody } from './pets'
import { apple } from './produce'

/**
 * The frame runs 23 above and below the centre and the shade only 18, so 5 units of frame show at
 * each end as caps. The tassel starts at the lower edge, y + 23, and the glow goes first so that
 * it stays behind.
 */
const lantern = (x: number, y: number, color: string) =>
  fade(0.7, circle(x, y, 44, glow('#ffcf87'))) +
  rect(x - 7, y - 23, 14, 46, '#e0b04e', 2) +
  oval(x, y, 22, 18, across(light(color, 0.3), color)) +
  line(`M${x} ${y + 23}v12`, '#e0b04e', 3)

/**
 * The shop pairs mix numbers and strings, so their elements have a union type; Number and String
 * narrow them again for shopFront. Light pools lie near the middle of each front: the shop at 166,
 * 154 wide, has its pool at 246. Lanterns bob with a sine of up to 10 around y 228, so the second
 * hangs near 238 and the fourth near 218.
 */
const eveningStreet = () =>
  frame(
    sky('#3d5680', '#f0a878') +
      house(-30, 430, 190, 330, '#8f6f70', 1) +
      house(160, 430, 170, 260, '#76808f', 2) +
      house(330, 430, 160, 200, '#8a7a80', 3) +
      house(490, 430, 170, 290, '#7a6a75', 4) +
      house(660, 430, 170, 340, '#8f7468', 5) +
      [
        [0, '#c8503f'],
        [166, '#3d8b7a'],
        [334, '#d99a3d'],
        [494, '#c8503f'],
        [664, '#4f7fa0'],
      ]
        .map(([x, color]) => shopFront(Number(x), 430, 154, String(color)))
        .join('') +
      rect(0, 428, 800, 172, down('#6f6a78', '#8f8790')) +
      [80, 246, 412, 572, 744]
        .map((x) => fade(0.6, oval(x, 470, 90, 30, glow('#ffd694'))))
        .join('') +
      `<path d="M-10 190Q200 270 400 200T810 190" fill="none" stroke="#3a3448" stroke-width="3"/>` +
      repeat(9, (i) => lantern(30 + i * 92, 228 + Math.sin(i * 1.5) * 10, '#d9483b')) +
      [
        [140, 520, 0],
        [210, 524, 1],
        [430, 510, 2],
        [590, 540, 3],
        [668, 536, 4],
      ]
        .map(([x = 0, y = 0, i = 0]) => at(x, y, neighbour(i), 0.95))
        .join(''),
  )

/**
 * Here y is the ground under the legs. Back slats 12 high at steps of 17 leave gaps of 5, and the
 * seat is painted last, over the legs.
 */
const bench = (x: number, y: number) =>
  at(
    x,
    y,
    shadow(0, 0, 120, 10) +
      line('M-86-44V0M86-44V0M-86-90V-44M86-90V-44', '#4a525b', 8) +
      repeat(3, (i) => rect(-108, -98 + i * 17, 216, 12, '#b98557', 4)) +
      rect(-112, -48, 224, 14, '#cf9d6a', 4),
  )

/**
 * In each flower five petals turned by 72 degrees sit around x, y, and the centre is added after
 * them to cover where they meet. The outer index picks the colour modulo 3, so the fourth flower
 * repeats the first one's.
 */
const parkScene = () =>
  frame(
    park() +
      bench(250, 452) +
      at(470, 500, neighbour(0), 1.1) +
      at(532, 504, neighbour(1), 1.15) +
      at(650, 548, dogBody('#c98d56'), 0.42) +
      [
        [60, 560],
        [120, 580],
        [720, 572],
        [330, 590],
      ]
        .map(
          ([x = 0, y = 0], i) =>
            repeat(5, (k) =>
              at(x, y, circle(0, -8, 6, ['#f6a896', '#ffffff', '#f3c65a'][i % 3] ?? ''), 1, k * 72),
            ) + circle(x, y, 4, '#ecb548'),
        )
        .join(''),
  )

/**
 * The bridge is drawn around its own origin and placed at the far bank, after the water, so that
 * it crosses over it. Swans come later, and the bench last because it stands nearest.
 */
const pond = () =>
  frame(
    sky('#a9d3e8', '#f8ead0') +
      cloud(200, 90) +
      hills(290, ['#b5cfb8', '#e0b36a']) +
      tree(90, 330, 1.1, '#e0963c') +
      tree(220, 316, 0.8, '#d97a3c') +
      tree(640, 320, 1, '#ecb548') +
      tree(740, 334, 1.3, '#d98a3c') +
      rect(0, 312, 800, 288, down('#c3b56a', '#a9a255')) +
      shape('M60 420Q240 340 480 372T780 440Q700 560 400 556T60 420z', down('#b9dbe2', '#6fa5b8')) +
      fade(0.5, line('M240 420h90M300 450h130M480 430h80M380 500h110', '#ffffff', 4)) +
      at(
        380,
        372,
        line('M-150 24Q0-76 150 24', '#a8503f', 15) +
          line('M-150-14Q0-112 150-14', '#c8604f', 8) +
          repeat(7, (i) => {
            // Seven posts spread evenly from -126 to 126, inside the deck's ends at -150 and 150.
            const x = -126 + i * 42
            // Follows the deck's curve closely: a quadratic with control point 0, -76 is a
            // parabola with its top at -26. At x 0 this gives -26, and at 126 about 8.5. Changing
            // the deck path means changing this formula.
            const y = -26 + (x * x) / 460
            // Begins slightly inside the thick deck stroke and rises 40. The middle post therefore
            // ends at -64, where the handrail's curve peaks at -63.
            return line(`M${x} ${y + 2}v-40`, '#c8604f', 6)
          }),
      ) +
      [
        [280, 470],
        [350, 488],
        [560, 480],
      ]
        .map(([x = 0, y = 0]) =>
          at(
            x,
            y,
            fade(0.4, oval(0, 10, 40, 6, '#ffffff')) +
              shape(
                'M-32-6Q-10-22 14-8L20-30Q34-38 36-24L46-20 34-16Q30 10 0 10T-32-6z',
                '#ffffff',
              ) +
              circle(28, -26, 2.5, '#2b2a30'),
          ),
        )
        .join('') +
      bench(130, 560),
  )

/**
 * Calls goods with a running number and shrinks the result, so the callback should draw around 0,
 * 0. The second row adds 3, which puts a different item under each one for the two callbacks used
 * here, whose patterns repeat after 4 and 2. The front row overlaps the back one, and the ledge
 * hides its lower edge. Awning strips narrow from 44 at the bottom to 38 at the top, and the arc
 * radius of 22 is half a strip, giving a full scallop.
 */
const stall = (color: string, goods: (i: number) => string) =>
  shadow(0, 4, 190, 16) +
  line('M-150-10V-280M150-10V-280', '#8a6244', 10) +
  rect(-160, -118, 320, 116, across('#d9ae7c', '#b98557')) +
  repeat(7, (i) => rect(-160 + i * 46, -118, 2, 116, '#a0724a')) +
  repeat(2, (row) =>
    repeat(7, (i) => at(-132 + i * 44, -138 + row * 20, goods(i + row * 3), 0.46)),
  ) +
  rect(-168, -112, 336, 14, '#e6bd8a', 3) +
  repeat(8, (i) =>
    shape(
      `M${-176 + i * 44}-250L${-152 + i * 38}-316H${-114 + i * 38}L${-132 + i * 44}-250v20a22 14 0 0 1-44 0z`,
      i % 2 ? '#fbf6ea' : color,
    ),
  )

/**
 * Flags come every 56 units, with the count rounded from the width: 800 gives 14, the last at x
 * 748. A width under 28 rounds to none and leaves the bare string.
 */
const bunting = (width: number, y: number) =>
  `<path d="M0 ${y}Q${width / 2} ${y + 70} ${width} ${y}" fill="none" stroke="#8b7a6a" stroke-width="2.5"/>` +
  repeat(Math.round(width / 56), (i) => {
    // The first flag is set in by 20 from the start of the string.
    const x = 20 + i * 56
    // Position along the string as a fraction. It doubles as the curve parameter because the
    // control point lies at half the width, which makes x grow evenly.
    const t = x / width
    // The sag 140t(1 - t) is the quadratic's own height for a control point 70 lower, so flags
    // hang exactly on the string. At x 412 of 800, t is 0.515 and the drop about 35.
    return at(
      x,
      y + 140 * t * (1 - t),
      shape('M-16 0H16L0 30z', ['#d9705a', '#ecb548', '#5d9a82', '#4f93a8'][i % 4] ?? ''),
    )
  })

/**
 * Picks one of four by remainder, so any non-negative whole number works; a negative or fractional
 * one can miss the list and give an empty string.
 */
const vegetable = (i: number) =>
  [
    circle(0, 0, 44, ball('#f9b06a', '#df7530')),
    circle(0, 0, 44, ball('#b5d98a', '#5f9a54')),
    circle(0, 0, 42, ball('#f2786a', '#b9281f')),
    at(0, 0, oval(0, 0, 30, 50, ball('#a08fc4', '#56427a')), 1, 30),
  ][i % 4] ?? ''

/**
 * The flag swaps the whole foreground. With flea set, the people are added before the tables, so
 * sellers are hidden from the waist down; otherwise they follow the stalls and stand in front as
 * customers. In the table list, start selects the books and also the cloth, where 0 counts as
 * false and gives red, and 3 gives blue.
 */
const market = (flea: boolean) =>
  frame(
    sky() +
      house(-20, 360, 200, 250, '#e0b48c', 2) +
      house(180, 360, 220, 200, '#c9d6cf', 3) +
      house(400, 360, 190, 270, '#d99a7c', 1) +
      house(590, 360, 230, 220, '#e8d5a9', 5) +
      bunting(800, 90) +
      rect(0, 356, 800, 244, down('#cfc7b6', '#ded7c8')) +
      (flea
        ? at(150, 520, neighbour(2), 1.05) +
          at(560, 520, neighbour(3), 1.05) +
          at(650, 520, neighbour(0), 1) +
          at(384, 556, neighbour(4), 1.05)
        : '') +
      (flea
        ? [
            [180, 0],
            [590, 3],
          ]
            .map(([x = 0, start = 0]) =>
              at(
                x,
                540,
                rect(-170, -74, 340, 12, '#cf9d6a', 4) +
                  line('M-150-62V0M150-62V0', '#8a6244', 10) +
                  shape('M-176-76H176L184-40H-184z', start ? '#5f93a3' : '#d9705a') +
                  at(-96, -76, bookStack(start, 3), 0.42) +
                  at(
                    0,
                    -76,
                    shape('M-24-62H24L20 0H-20z', '#ecb548') +
                      line('M24-50q22 4 0 30', '#ecb548', 7),
                  ) +
                  at(
                    90,
                    -76,
                    rect(-44, -56, 88, 56, across('#8fbcae', '#4f8577'), 8) +
                      circle(-18, -28, 17, '#2b3036') +
                      rect(8, -42, 26, 28, '#f4efe4', 4),
                  ),
              ),
            )
            .join('') + at(384, 586, bicycle('#d2553f'), 0.55)
        : at(180, 520, stall('#c8503f', vegetable), 1.02) +
          at(
            610,
            520,
            stall('#3d8b7a', (i) => apple(i % 2 ? '#d9483b' : '#a9c94f')),
            1.02,
          )) +
      (flea
        ? ''
        : at(394, 500, neighbour(2), 1.05) +
          at(460, 560, neighbour(3), 1.15) +
          at(300, 570, neighbour(0), 1.15)),
  )

/**
 * Shared by the full market picture and the close-up taken from it.
 */
const stalls = market(false)

/**
 * The figures and bicycle are added after street() because they must lie over it; their low scales
 * keep them in proportion to its houses.
 */
export const community: Record<string, Scene[]> = {
  street: [
    frame(
      street() +
        at(280, 436, neighbour(0), 0.62) +
        at(330, 438, neighbour(1), 0.66) +
        at(640, 440, neighbour(3), 0.64) +
        at(540, 560, bicycle('#d2553f'), 0.7),
    ),
    eveningStreet(),
  ],
  park: [parkScene(), pond()],
  market: [stalls, market(true), close(stalls, 10, 190, 400)],
}
