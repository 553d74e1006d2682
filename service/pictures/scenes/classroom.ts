/*
 * Composes classroom pictures as SVG strings: a chalkboard, a table with letter blocks and a
 * globe, and a desk with brush painting. Each of the three has a builder that takes colours, and
 * the board and painting builders also take a finished drawing to insert. Board drawings use
 * canvas coordinates and are inserted as they are, while paintings are drawn around 0, 0 and then
 * placed and enlarged. The drawings are module constants, evaluated in order on load before the
 * scenes that use them.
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
  ring,
  type Scene,
  shadow,
  shape,
} from '../draw'
import { boards, table } from '../grounds'
import { bookStack } from './leisure'

/**
 * Fixes the stroke width at 5 so that separate figures look drawn with the same piece of chalk.
 */
const chalk = (d: string, color = '#f3f1e6') => line(d, color, 5)

/**
 * The drawing is not shifted or scaled: its coordinates must fall within the writing surface, x
 * 106 to 694 and y 62 to 370. It is added after the pale smears so that they don't veil the lines.
 * Chalk and duster end at y 387, one unit into the ledge that starts at 386, and so appear to rest
 * on it.
 */
const board = (color: string, drawing: string, wall: string) =>
  frame(
    rect(0, 0, 800, 600, down(light(wall, 0.25), wall)) +
      fade(0.4, rect(104, 66, 610, 330, '#1c1a2e', 10)) +
      rect(90, 46, 620, 340, across('#c99a68', '#a87748'), 10) +
      rect(106, 62, 588, 308, down(light(color, 0.08), color), 4) +
      fade(
        0.08,
        shape('M130 90L420 80 380 200 160 220zM430 220L660 180 640 340 460 350z', '#ffffff'),
      ) +
      drawing +
      rect(90, 386, 620, 14, '#b98a5f', 4) +
      rect(150, 378, 44, 9, '#ffffff', 4) +
      rect(204, 378, 34, 9, '#f3c65a', 4) +
      rect(560, 368, 70, 19, '#56687a', 4) +
      rect(0, 480, 800, 120, down('#d6a878', '#b98557')) +
      rect(0, 478, 800, 6, '#ecc99d') +
      at(190, 532, bookStack(1, 3), 0.9) +
      at(
        600,
        536,
        shadow(0, 0, 80, 10) +
          shape('M-40-86H40L34 0H-34z', across('#7fb5a8', '#4f8577')) +
          line('M-20-86L-32-140M0-86V-150M20-86L34-136', '#ecb548', 9),
      ) +
      at(
        420,
        544,
        circle(0, -40, 38, ball('#ee6f5a', '#b5302b')) +
          line('M0-74Q2-92 12-98', '#6b4a35', 5) +
          shape('M8-86Q34-108 48-88Q30-72 8-86', '#6fa66a'),
      ),
  )

/**
 * Figures share corners by number. The right-angle mark sits at the triangle's foot, 280, 320, and
 * the circle, made of two half arcs, has its centre at 486, 200, where the radius line starts.
 * That line runs 46 across and 46 up, about 65 long, and so meets the circle of radius 66.
 */
const geometry =
  chalk('M160 320L280 140L340 320zM280 140V320') +
  chalk('M280 300h-20v20', '#f3c65a') +
  chalk('M420 200a66 66 0 1 0 132 0a66 66 0 1 0-132 0M486 200L532 154', '#a9dbe6') +
  chalk('M420 330H650M440 345V290M440 330Q500 270 540 310T650 290', '#f6a896') +
  chalk('M590 130h70v70h-70zM590 130l24-24h70v70l-24 24M660 130l24-24')

/**
 * Eight petals turned by 45 degrees close the circle. They begin 18 from the centre, just outside
 * the ring of radius 17. The sun repeats the scheme, with rays from 48 to 64 around a ring of 34.
 */
const flower =
  chalk(
    'M400 340V200M400 300Q340 290 330 240Q390 240 400 300M400 280Q460 270 470 220Q410 220 400 280',
    '#b5e0a0',
  ) +
  repeat(8, (i) => at(400, 160, chalk('M0-18Q22-50 0-70Q-22-50 0-18', '#f6a896'), 1, i * 45)) +
  at(400, 160, ring(0, 0, 17, '#f3c65a', 5)) +
  at(
    590,
    150,
    ring(0, 0, 34, '#f3c65a', 5) +
      repeat(8, (i) => at(0, 0, chalk('M0-48V-64', '#f3c65a'), 1, i * 45)),
  ) +
  chalk('M150 340Q250 310 340 340T650 336') +
  chalk('M180 190q-26 0-24-24t34-20q12-26 40-14t24 34q22 4 16 24z', '#a9dbe6')

const letters = [
  'M-22 28L0-28L22 28M-13 8H13',
  'M-16-28V28H6Q22 26 20 12T4-2H-16M4-2Q18-4 16-16T2-28H-16',
  'M20-18Q8-32-8-26T-22 2T-4 28T20 18',
]

/**
 * Expects three colours, one per block; a missing one becomes an empty string rather than an
 * error. The third block is centred at y 386 and, being 100 high, ends at 436, the top of the
 * first block, so it stacks on the pair below. The turns are -4, 0 and 4 degrees.
 */
const english = (colors: string[], back: string) =>
  frame(
    table('#cba273', back) +
      at(270, 512, bookStack(2, 4), 1.25) +
      letters
        .map((d, i) =>
          at(
            [520, 626, 574][i] ?? 0,
            [486, 492, 386][i] ?? 0,
            shadow(6, 56, 66, 10) +
              rect(-50, -50, 100, 100, across(light(colors[i] ?? '', 0.2), colors[i] ?? ''), 12) +
              rect(-40, -40, 80, 80, '#fffaf0', 8) +
              line(d, colors[i] ?? '', 10),
            1,
            (i - 1) * 4,
          ),
        )
        .join('') +
      at(
        250,
        318,
        shadow(0, 2, 90, 10) +
          rect(-7, -40, 14, 34, '#8a6244') +
          oval(0, -4, 50, 9, '#8a6244') +
          circle(0, -112, 74, ball('#9fd3e6', '#3f7fa6')) +
          shape(
            'M-50-150Q-16-186 4-160T-14-112Q-40-96-58-116zM18-130Q50-150 64-120T44-66Q20-60 22-92zM-36-84Q-12-92-10-66T-34-54z',
            '#7fb577',
          ) +
          line('M-44-188A88 88 0 0 1 36-34', '#d9a441', 7),
      ),
  )

/**
 * Has to be declared before bamboo, which reads it while the module is loading; moved below, it
 * would throw.
 */
const ink = '#26252b'

/**
 * Stem segments climb by 92 but are 86 high, leaving a gap of 6 as the joint, and shift 3 sideways
 * each time for a slight lean. The thinner stem does the same with 78 and 72. Leaves are listed as
 * x, y and turn; the leaf path starts at 0, 0, so that point stays on the stem whatever its angle.
 */
const bamboo = fade(
  0.9,
  repeat(4, (i) => rect(-58 + i * 3, 90 - i * 92, 20, 86, across('#4a4a52', ink), 6)) +
    repeat(3, (i) => rect(44 - i * 2, 60 - i * 78, 12, 72, '#6f7078', 5)) +
    [
      [-30, -150, 40],
      [-34, -140, 96],
      [-46, -60, -70],
      [-40, -54, -110],
      [-28, 20, 70],
      [60, -90, 60],
      [58, -80, 110],
      [40, -20, -60],
      [54, 10, 80],
    ]
      .map(([x = 0, y = 0, turn = 0]) =>
        at(x, y, shape('M0 0Q17-44 0-98Q-15-44 0 0', ink), 1, turn),
      )
      .join(''),
)

/**
 * The pale far range is painted first so that the darker one overlaps it. Like bamboo it is drawn
 * around 0, 0, to suit the single placement in writing.
 */
const mountains =
  fade(0.5, shape('M-120 60Q-60-90-20-60T40-120T124 60Q0 84-120 60z', '#8f9098')) +
  fade(0.85, shape('M-120 110Q-80 10-40 30T30-20T120 110Q0 130-120 110z', '#3f3f47')) +
  line('M-100 142Q-40 128 10 142T104 138M-60 160H40', '#6f7078', 4) +
  at(66, -130, circle(0, 0, 19, '#c9382c'))

/**
 * The shadow is inside the rotated group and turns with the handle. Unrotated, the tip points
 * down, from y 72 to 146.
 */
const brush = (turn: number) =>
  at(
    0,
    0,
    fade(0.3, rect(8, -168, 20, 250, '#1c1a2e', 10)) +
      rect(-9, -180, 18, 240, across('#d9b27c', '#9a6b3a'), 7) +
      rect(-11, 50, 22, 22, '#8b949b', 4) +
      shape('M-11 72H11Q14 110 0 146Q-14 110-11 72z', ink),
    1,
    turn,
  )

/**
 * The art is placed at 376, 300, close to the sheet's middle, and enlarged 1.32 times. The lowest
 * stroke of mountains, at 160, thus lands near y 511, above the rod at 546. The rods are painted
 * after the paper to cover its ends, and the seal after the art so that it stays on top.
 */
const writing = (art: string, wood: string) =>
  frame(
    boards(wood) +
      fade(0.4, rect(226, 46, 330, 530, '#1c1a2e', 8)) +
      rect(212, 30, 330, 530, across('#fffdf4', '#efe7d2'), 4) +
      rect(212, 30, 330, 18, '#b98557', 5) +
      rect(212, 546, 330, 18, '#b98557', 5) +
      at(376, 300, art, 1.32) +
      rect(488, 494, 30, 30, '#c9382c', 5) +
      at(650, 270, brush(16)) +
      at(
        116,
        180,
        fade(0.5, rect(-70, -90, 160, 210, '#1c1a2e', 18)) +
          rect(-80, -104, 160, 208, across('#5a5f68', '#33363d'), 18) +
          rect(-64, -88, 128, 120, '#1b1b20', 14) +
          fade(0.3, oval(-16, -50, 30, 12, '#ffffff')) +
          rect(-64, 46, 128, 42, '#26282e', 12),
      ) +
      at(
        116,
        430,
        fade(0.4, oval(8, 12, 70, 68, glow('#1c1a2e'))) +
          circle(0, 0, 60, ball('#ffffff', '#c9d3d6')) +
          circle(0, 0, 46, '#9fb9c4') +
          fade(0.5, oval(-12, -16, 16, 8, '#ffffff')),
      ),
  )

/**
 * Built once and shared by the full view and its close-up, which therefore cannot drift apart;
 * first and scroll work the same way.
 */
const sums = board('#3d6b5c', geometry, '#efe3cc')

const first = english(['#d9614c', '#4f93a8', '#e0a13e'], '#c3d4d2')

const scroll = writing(bamboo, '#9a7a5c')

/**
 * Each list holds two variants from one builder, then a close-up of the first.
 */
export const classroom: Record<string, Scene[]> = {
  blackboard: [sums, board('#3b4a55', flower, '#d9e2dd'), close(sums, 110, 60, 400)],
  'english-books': [
    first,
    english(['#5d9a72', '#c86a7a', '#56687a'], '#ead9c3'),
    close(first, 400, 280, 360),
  ],
  calligraphy: [scroll, writing(mountains, '#8a8578'), close(scroll, 230, 90, 300, 400)],
}
