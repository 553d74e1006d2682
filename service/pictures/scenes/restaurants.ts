/*
 * Paints a barbecue table and a dining room, and adds hotpot scenes imported ready-made or built
 * by an imported function. Small pieces are drawn around their own origin and repeated at computed
 * places, with slight changes of height, tilt or colour from the index. The lists of places also
 * set the depth, since a later piece covers an earlier one.
 */
import {
  across,
  at,
  ball,
  circle,
  close,
  dark,
  down,
  fade,
  frame,
  glow,
  light,
  line,
  oval,
  rect,
  repeat,
  scatter,
  type Scene,
  shadow,
  shape,
} from '../draw'
import { boards, plant, room } from '../grounds'
import { dish, greens, sesame } from './dishes'
import { hotpotTable, pot } from './hotpot'

/**
 * Drawn around its centre, not its base. The bars come after the coals and their glow so that they
 * lie on top.
 */
const grill = () =>
  fade(0.6, rect(-318, -148, 660, 330, '#1c1a2e', 30)) +
  rect(-330, -170, 660, 330, across('#5a626a', '#3a4047'), 18) +
  rect(-310, -150, 620, 290, '#1f1a1a', 8) +
  scatter(80, 14, (chance) => {
    const x = chance() * 590 - 295
    // With chance between 0 and 1, centres stay within -295 to 295 and -135 to 125. The largest
    // radius is 32, so a coal may overlap the inner edge but not the tray's outer edge: 125 + 32 =
    // 157, and the tray ends at 160.
    const y = chance() * 260 - 135
    return circle(
      x,
      y,
      16 + chance() * 16,
      chance() > 0.45 ? ball('#ff9d45', '#a83a1c') : ball('#5b5250', '#2b2625'),
    )
  }) +
  fade(0.35, oval(0, 0, 300, 130, glow('#ffb347'))) +
  repeat(13, (i) => rect(-300 + i * 49, -150, 4, 290, '#8b949b'))

/**
 * Pieces sit 38 apart and tilt by turns to 5 and -4. Those at i = 1 and 4 take a fixed pale colour
 * in place of the meat's. The darker block behind each is set slightly lower and shows as its
 * underside.
 */
const skewer = (meat: string) =>
  rect(-4, -230, 8, 440, '#c9ced2', 3) +
  repeat(7, (i) =>
    at(
      0,
      -160 + i * 38,
      rect(-23, -15, 50, 36, dark(meat, 0.45), 11) +
        rect(
          -25,
          -18,
          50,
          35,
          i % 3 === 1 ? across('#f0cf9a', '#cf9457') : across(light(meat, 0.2), meat),
          11,
        ) +
        line('M-14-8L12 6M-6-12L18 0', dark(meat, 0.4), 3.5) +
        scatter(7, i + 2, (chance) =>
          circle(
            chance() * 38 - 19,
            chance() * 24 - 13,
            2.2,
            chance() > 0.5 ? '#e2492f' : '#f6e3b0',
          ),
        ),
      1,
      i % 2 ? 5 : -4,
    ),
  )

const barbecue = (meat: string, wood: string) =>
  frame(
    boards(wood) +
      at(400, 290, grill()) +
      repeat(7, (i) => at(160 + i * 78, 300 + (i % 2) * 10, skewer(meat), 0.94, (i % 3) - 1)) +
      at(86, 530, dish(92, '#f4efe5') + greens(3, 52, ['#7fb069', '#5d9a52', '#a9cf6f'])) +
      at(
        724,
        534,
        dish(84, '#4f7f8a', '#c33f2a') +
          sesame(48, 5) +
          fade(0.4, oval(-18, -20, 24, 12, '#ff9c7a')),
      ) +
      fade(
        0.22,
        line('M250 130q-30-40 0-80M420 110q-30-40 0-80M590 130q-30-40 0-80', '#ffffff', 22),
      ),
  )

/**
 * The three far tables are listed before the two larger near ones, which may therefore overlap
 * them; keep that order when adding one. Within a set, the chairs precede the table because their
 * seats reach in to 82 while the top reaches out to 104.
 */
const diningRoom = (wall: string, seat: string) =>
  frame(
    room(wall, '#a67c57') +
      rect(560, 100, 200, 210, '#fbf6ea', 6) +
      rect(572, 112, 176, 186, down('#6f8fb0', '#f2c79b')) +
      rect(657, 112, 6, 186, '#fbf6ea') +
      plant(520, 434, 1) +
      [170, 400, 630]
        .map(
          (x) =>
            line(`M${x} 0V96`, '#4a3a33', 3) +
            fade(0.75, circle(x, 146, 120, glow('#ffe7ac'))) +
            shape(`M${x - 50} 142Q${x - 46} 92 ${x} 90T${x + 50} 142z`, '#c8503f') +
            oval(x, 142, 50, 9, '#fff1c9'),
        )
        .join('') +
      [
        [130, 440, 0.72],
        [400, 430, 0.7],
        [660, 440, 0.72],
        [250, 560, 1.15],
        [600, 560, 1.15],
      ]
        .map(([x = 0, y = 0, scale = 1]) =>
          at(
            x,
            y,
            shadow(0, 0, 170, 18) +
              [-112, 112]
                .map(
                  (side) =>
                    rect(side - 26, -130, 52, 64, across(light(seat, 0.2), seat), 12) +
                    rect(side - 30, -70, 60, 14, dark(seat, 0.1), 6) +
                    line(`M${side - 22} -56V0M${side + 22} -56V0`, '#5b3d2a', 7),
                )
                .join('') +
              rect(-7, -84, 14, 82, '#5b3d2a') +
              rect(-40, -6, 80, 8, '#5b3d2a', 4) +
              oval(0, -88, 104, 20, '#b98557') +
              oval(0, -94, 104, 20, '#e0b282') +
              oval(-44, -98, 26, 6, '#ffffff') +
              oval(44, -98, 26, 6, '#ffffff') +
              shape('M-16-104H16L10-92H-10z', '#4f8577') +
              fade(0.5, line('M-4-112q-8-12 0-24M8-112q-8-12 0-24', '#ffffff', 4)),
            scale,
          ),
        )
        .join(''),
  )

const skewers = barbecue('#a85a3a', '#b08a68')

const hall = diningRoom('#ecdcc2', '#4f8577')

/**
 * The close views reuse the scene constants, so a change to one shows in both pictures.
 */
export const restaurants: Record<string, Scene[]> = {
  barbecue: [skewers, close(skewers, 150, 110, 400), barbecue('#b9683f', '#8a9a94')],
  hotpot: [pot, close(pot, 190, 90, 420, 420), hotpotTable('#7d8f92')],
  'dining-room': [hall, diningRoom('#d3dcd6', '#c86a52'), close(hall, 60, 260, 380)],
}
