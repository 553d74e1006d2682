/*
 * Paints shoes, a backpack, headphones and a T-shirt, using the stands and the three-picture
 * helper of the shop scenes. Each drawing has its base near y = 0 and derives most shades from the
 * colours passed in, so one function serves both versions of a product. Only the shoes use the low
 * stand; the others are tall.
 */
import {
  across,
  at,
  circle,
  dark,
  down,
  fade,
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
import { low, range, shown } from './shop'

/**
 * The sole is painted after the upper and hides its lower edge. The laces step by 25 and 18 at one
 * end and by 27 and 16 at the other, following the slope of the front.
 */
const shoe = (color: string) =>
  shape(
    'M-190-24Q-204-100-176-158Q-150-180-120-150Q-86-130-50-166Q-30-176-14-160Q40-90 130-76Q196-66 198-24z',
    down(light(color, 0.25), dark(color, 0.06)),
  ) +
  shape('M-186-130Q-150-110-118-60T-60-24H-190Q-200-80-186-130z', dark(color, 0.22)) +
  shape('M110-78Q196-70 198-24H100Q96-60 110-78z', light(color, 0.45)) +
  shape('M-30-60Q30-34 100-50L96-36Q20-16-44-44z', '#ffffff') +
  repeat(4, (i) =>
    line(`M${-28 + i * 25} ${-144 + i * 18}L${-58 + i * 27} ${-116 + i * 16}`, '#ffffff', 8),
  ) +
  shape('M-196-30H202Q214 0 186 4H-178Q-206 2-196-30z', '#fffdf6') +
  rect(-190, -6, 390, 10, '#d9cfbf', 5) +
  repeat(15, (i) => rect(-176 + i * 25, -4, 3, 7, '#a89c8a'))

/**
 * The far shoe comes first, darker, smaller and raised by 70. The offsets of 50 and -30 balance
 * the pair at about 255 to each side.
 */
const shoes = (color: string) =>
  shadow(20, 0, 280, 22) +
  at(50, -70, shoe(dark(color, 0.08)), 0.95, -5) +
  at(-30, 0, shoe(color), 1.1)

/**
 * The side pockets are 60 wide, but the body painted over them leaves only 28 showing on each
 * side.
 */
const backpack = (color: string, trim: string) =>
  shadow(0, 0, 210, 22) +
  line('M-46-388Q-46-436 0-436T46-388', dark(color, 0.35), 16) +
  rect(-178, -180, 60, 150, dark(color, 0.2), 26) +
  rect(118, -180, 60, 150, dark(color, 0.2), 26) +
  shape(
    'M-150-30V-270Q-150-400 0-400T150-270V-30Q150 0 120 0H-120Q-150 0-150-30z',
    across(light(color, 0.28), dark(color, 0.12)),
  ) +
  line('M-122-210Q-116-366 0-368T122-210', dark(color, 0.35), 5) +
  rect(110, -240, 12, 34, trim, 5) +
  rect(-112, -186, 224, 160, down(light(color, 0.16), dark(color, 0.06)), 26) +
  line('M-92-148H92', dark(color, 0.4), 5) +
  rect(66, -150, 11, 36, trim, 5) +
  rect(-36, -306, 72, 56, trim, 10) +
  shape('M-22-264L-6-290 4-276 12-286 24-264z', '#ffffff') +
  rect(-132, -214, 264, 11, trim)

/**
 * The two sides are mirrored through their x values rather than by flipping one drawing: the
 * cushion spans 2 to 46 on the left and -46 to -2 on the right. This lets the shading differ, with
 * the left cup lighter.
 */
const headphones = (color: string) =>
  shadow(0, 0, 210, 18) +
  line('M-150-150Q-160-390 0-390T150-150', dark(color, 0.15), 32) +
  line('M-146-190Q-140-380 0-382T146-190', light(color, 0.4), 7) +
  line('M-84-364Q0-408 84-364', light(color, 0.1), 42) +
  [-1, 1]
    .map((side) =>
      at(
        side * 140,
        -104,
        rect(side > 0 ? -46 : 2, -84, 44, 168, '#3a3f45', 22) +
          rect(
            side > 0 ? -8 : -44,
            -78,
            52,
            156,
            across(light(color, side > 0 ? 0.1 : 0.35), dark(color, side > 0 ? 0.15 : 0)),
            26,
          ) +
          rect(side > 0 ? 18 : -28, -40, 10, 80, light(color, 0.55), 5),
      ),
    )
    .join('')

/**
 * The hills in the print end in an arc of radius 66 that follows the disc behind them, centred at
 * 0, -196. Their corners at -62 and 62, -174 lie on its edge, so moving or resizing the disc means
 * changing this path as well.
 */
const tshirt = (color: string, print: string) =>
  line('M0-420V-446Q0-462 16-458', '#8b949b', 7) +
  line('M-90-362L0-416L90-362', '#b98d61', 12) +
  fade(0.35, oval(14, -190, 200, 220, glow('#1c1a2e'))) +
  shape(
    'M-70-376L-156-340-226-226-154-182-122-226V-14Q0 10 122-14V-226L154-182 226-226 156-340 70-376Q0-322-70-376z',
    across(light(color, 0.3), dark(color, 0.08)),
  ) +
  line('M-70-376Q0-314 70-376', dark(color, 0.2), 9) +
  fade(
    0.25,
    line(
      'M-122-226Q-116-110-104-20M122-226Q110-130 114-20M-40-60Q-10-30 60-50',
      dark(color, 0.5),
      5,
    ),
  ) +
  circle(0, -196, 66, light(print, 0.6)) +
  circle(22, -216, 15, '#fff3c4') +
  `<path d="M-62-174L-20-222 6-194 26-208 62-174A66 66 0 0 1-62-174z" fill="${print}"/>`

export const wear: Record<string, Scene[]> = {
  shoes: range(low('#d9e3ea', shoes('#4f93b8')), low('#efdccf', shoes('#d9614c')), 80, 300, 420),
  backpack: range(
    shown('#efe2cb', backpack('#4f7f74', '#ecb548')),
    shown('#d9e2e6', backpack('#56687a', '#e08a6a')),
    200,
    110,
    400,
  ),
  headphones: range(
    shown('#e6dfd6', headphones('#3f5163')),
    shown('#dde6e0', headphones('#e8dccb')),
    150,
    110,
    400,
  ),
  't-shirt': range(
    shown('#dfe6e3', tshirt('#f7f4ec', '#4f8577')),
    shown('#f0e3d3', tshirt('#4f7f93', '#ecb548')),
    230,
    170,
    400,
  ),
}
