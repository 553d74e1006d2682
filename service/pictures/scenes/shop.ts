/*
 * Paints goods on a plain ground in square pictures of 800 by 800. Each product function returns a
 * string drawn around a base at y = 0, then one of two stands, for tall or for low things, places
 * it and wraps it in a frame. A third helper turns two finished scenes into a list of three by
 * adding a close view of the first. The stands and that helper are exported, so their numbers also
 * shape pictures built elsewhere.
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
import { studio } from '../grounds'

/**
 * At scale 1.35 with the base at 660, a thing may reach about 296 to each side and 488 upwards
 * before it leaves the picture.
 */
export const shown = (ground: string, thing: string) =>
  frame(studio(ground) + at(400, 660, thing, 1.35), 800, 800)

/** Low things stand nearer and higher, so that they fill their picture as well. */
export const low = (ground: string, thing: string) =>
  frame(studio(ground) + at(400, 590, thing, 1.34), 800, 800)

/**
 * The handle and the spout precede the body, which hides where they join it.
 */
const kettle = (color: string) =>
  shadow(0, 0, 200, 20) +
  line('M118-270Q214-290 206-170 200-80 128-70', '#2b3036', 26) +
  shape('M-104-250L-186-286Q-204-286-196-268L-128-170z', across(light(color, 0.15), color)) +
  shape(
    'M-104-300H104L140-30Q140-14 120-14H-120Q-140-14-140-30z',
    across(light(color, 0.45), dark(color, 0.14)),
  ) +
  rect(-148, -20, 296, 20, '#2b3036', 9) +
  shape('M-106-296Q0-350 106-296z', '#2b3036') +
  circle(0, -332, 15, '#2b3036') +
  rect(-108, -302, 216, 10, '#b4bec6', 4) +
  rect(-16, -210, 32, 130, '#2b3036', 16) +
  rect(-9, -160, 18, 72, '#7fd0e0', 9) +
  fade(0.45, shape('M-88-280H-62L-84-40H-112z', '#ffffff')) +
  fade(0.5, line('M-206-306q-20-26 0-50t0-50', '#ffffff', 12))

/**
 * Each towel lies 76 above the last, nudged 4 left or right by turns, and the roll on top is
 * placed from the number of colours. Four towels and the roll reach 390, which fits the low stand;
 * a fifth would make it 466, past the roughly 440 available there.
 */
const towels = (colors: string[]) =>
  shadow(0, 0, 240, 20) +
  colors
    .map((color, i) =>
      at(
        (i % 2) * 8 - 4,
        -i * 76,
        rect(-190, -76, 380, 74, down(light(color, 0.25), dark(color, 0.08)), 34) +
          line('M-160-40H150', dark(color, 0.14), 4) +
          rect(96, -75, 14, 72, light(color, 0.55)) +
          rect(118, -75, 6, 72, light(color, 0.55)),
      ),
    )
    .join('') +
  at(
    0,
    -76 * colors.length,
    shape('M-120 0Q-132-84-60-86H60Q132-84 120 0z', down('#ffffff', '#e6ddd0')) +
      ring(-62, -42, 28, '#d9cfbf', 5) +
      ring(-62, -42, 14, '#d9cfbf', 5) +
      rect(-6, -86, 22, 86, '#c98d6a', 3),
  ) +
  at(
    206,
    -4,
    repeat(7, (i) =>
      at(
        0,
        -20,
        shape('M0 0Q-12-40 0-70Q12-40 0 0', i % 2 ? '#7fb577' : '#5d9a72'),
        1,
        i * 20 - 60,
      ),
    ),
  )

/**
 * Has no shadow of its own; the caller draws one for both bottles. The five petals start at the
 * flower's centre and turn by 72 degrees each, a full circle, and the disc painted last covers
 * where they meet.
 */
const bottle = (color: string, label: string) =>
  rect(-10, -300, 20, 36, '#d5dade') +
  shape('M-58-324H22Q34-324 34-312V-296H-26Q-30-306-58-306z', '#f4f6f7') +
  rect(-34, -272, 68, 26, '#f4f6f7', 6) +
  shape(
    'M-44-248H44Q86-232 86-190V-22Q86 0 64 0H-64Q-86 0-86-22V-190Q-86-232-44-248z',
    across(light(color, 0.4), dark(color, 0.12)),
  ) +
  rect(-60, -170, 120, 120, light(label, 0.75), 12) +
  repeat(5, (i) => at(0, -104, shape('M0 0Q-16-22 0-44Q16-22 0 0', label), 1, i * 72)) +
  circle(0, -104, 8, '#f3c65a') +
  fade(0.45, rect(-72, -200, 12, 170, '#ffffff', 6))

const shampoo = (color: string, label: string) =>
  shadow(0, 0, 250, 20) +
  at(-74, 0, bottle(color, label), 1.25) +
  at(122, 4, bottle(light(color, 0.45), label), 0.95) +
  [
    [-200, -24, 24],
    [-214, -70, 14],
    [230, -22, 22],
    [214, -66, 12],
    [246, -90, 8],
  ]
    .map(([x = 0, y = 0, r = 0]) =>
      fade(0.8, circle(x, y, r, ball('#ffffff', '#cfe3ee')) + ring(x, y, r, '#ffffff', 2)),
    )
    .join('')

/**
 * A finished string, not a function, because its colours are fixed. It is centred on 0, 0 with a
 * radius of 36, so at half size it fits the packet's disc of 24.
 */
const cookie =
  circle(0, 0, 36, ball('#ebbd78', '#b9793f')) +
  [
    [-12, -10],
    [12, -14],
    [4, 12],
    [-16, 14],
    [20, 8],
  ]
    .map(([x = 0, y = 0]) => circle(x, y, 5, '#5b3422'))
    .join('')

const packet = (color: string) =>
  shape('M-44-110H44L40-98 48 0H-48L-40-98z', across(light(color, 0.3), dark(color, 0.08))) +
  circle(0, -52, 24, light(color, 0.75)) +
  at(0, -52, cookie, 0.5) +
  line('M-42-104H42M-46-6H46', light(color, 0.5), 3)

/**
 * The packets go between the dark inside and the front panel. Their bases at -130 and -152 lie
 * below the panel's top edge at -180, so they seem to stand in the box. The offsets centre exactly
 * five: they run from -158 to 158, and a sixth at 237 would stick out of the side.
 */
const snackBox = (color: string) =>
  shadow(0, 0, 270, 22) +
  shape('M-210-190L-250-290H250L210-190z', across(dark(color, 0.1), dark(color, 0.28))) +
  rect(-210, -200, 420, 40, dark(color, 0.5)) +
  ['#d9503f', '#ecb548', '#5d9a72', '#4f93a8', '#d98f6a']
    .map((tint, i) => at(-158 + i * 79, -130 - (i % 2) * 22, packet(tint), 1.14, (i - 2) * 5))
    .join('') +
  shape('M-210-180H210V-12Q210 0 198 0H-198Q-210 0-210-12z', across(light(color, 0.28), color)) +
  rect(-210, -110, 420, 34, light(color, 0.6)) +
  shape('M0-94Q-62-138-66-100T0-92Q62-138 66-100T0-92L34-46 0-74-34-46z', '#d9503f') +
  at(-256, -24, cookie, 0.85) +
  at(262, -20, cookie, 0.7)

const cup = (color: string) =>
  shadow(0, 0, 60, 9) +
  shape('M-46-60H46Q44 0 16 0H-16Q-44 0-46-60z', across(light(color, 0.35), dark(color, 0.08))) +
  oval(0, -60, 46, 12, light(color, 0.5)) +
  oval(0, -58, 39, 8, '#b9793f')

/**
 * Cups at the sides stand on the tray's top at -16. The third is painted last, lower and slightly
 * larger, so it looks nearer.
 */
const teaSet = (color: string) =>
  shadow(0, 8, 310, 24) +
  rect(-280, -16, 560, 30, across('#b98557', '#8f643c'), 12) +
  repeat(9, (i) => rect(-250 + i * 60, -16, 30, 5, '#6b4a2e', 2)) +
  at(
    -30,
    -16,
    line('M112-138Q190-150 182-84 174-40 102-44', dark(color, 0.1), 19) +
      shape(
        'M-106-74Q-168-90-180-158L-156-164Q-140-120-96-124z',
        across(light(color, 0.3), color),
      ) +
      shape(
        'M-70-166H70Q126-130 118-70T58 0H-58Q-110-10-118-70T-70-166z',
        ball(light(color, 0.5), dark(color, 0.14)),
      ) +
      shape('M-74-166Q0-214 74-166z', light(color, 0.2)) +
      circle(0, -200, 14, dark(color, 0.12)) +
      line('M-20-40Q10-90 50-106M10-76Q-8-96-12-112M28-92Q46-84 62-82', light(color, 0.75), 6) +
      repeat(5, (i) => at(50, -112, circle(0, -9, 7, '#f6d9cc'), 1, i * 72)) +
      fade(0.55, line('M-182-176q-14-22 0-42t0-38', '#ffffff', 10)),
  ) +
  at(-222, -16, cup(color), 0.95) +
  at(204, -16, cup(color), 0.95) +
  at(110, 16, cup(color), 1.05)

/** A product in two colours, and a nearer look at the first. */
export const range = (first: Scene, second: Scene, x: number, y: number, width: number) => [
  first,
  second,
  close(first, x, y, width, width),
]

/**
 * The last three numbers of each entry are the left, top and side of the square close view. They
 * are in picture units, after the stand has moved and scaled the product, so they need another
 * look when a drawing or a stand changes.
 */
export const shop: Record<string, Scene[]> = {
  kettle: range(
    shown('#cfdcd6', kettle('#5f9384')),
    shown('#ecdccb', kettle('#d9dde0')),
    190,
    190,
    400,
  ),
  towel: range(
    low('#d9e2e6', towels(['#5f93a3', '#f0ebe0', '#e8b9a0'])),
    low('#efe3d3', towels(['#d98f6a', '#ecd9b4', '#8fbcae'])),
    330,
    260,
    360,
  ),
  shampoo: range(
    shown('#dce6dc', shampoo('#5d9a82', '#4f8577')),
    shown('#f0dfe0', shampoo('#d98a9a', '#c8607a')),
    130,
    290,
    380,
  ),
  'snack-box': range(
    low('#f3e0c0', snackBox('#e08a4a')),
    low('#d5e2e0', snackBox('#5f9f93')),
    130,
    220,
    400,
  ),
  'tea-set': range(
    low('#e3e0d3', teaSet('#7fa79a')),
    low('#e9d9cb', teaSet('#a8654a')),
    190,
    280,
    380,
  ),
}
