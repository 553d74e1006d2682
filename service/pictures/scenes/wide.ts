/*
 * Paints wide pictures: banners of 1200 by 400 and covers of 1200 by 640. The scene functions
 * return loose strings, and the exported table wraps each in a frame, so the size given there must
 * match the one painted here. Backgrounds get the width of 1200 passed in, since the other scenes
 * are narrower. Each picture is layered from the sky or wall to the foreground, and much of it
 * reuses drawings from other scene modules.
 */
import {
  across,
  at,
  circle,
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
  shape,
} from '../draw'
import { boards, cloud, fir, hills, house, peaks, plant, shopFront, sky, tree } from '../grounds'
import { car } from './cars'
import { bibimbap, chopsticks, coldNoodles, friedDumplings } from './dishes'
import { hotpot } from './hotpot'
import { lamp, sofa } from './household'
import { bookStack } from './leisure'
import { bicycle } from './outdoors'

const marketBanner = () =>
  rect(0, 0, 1200, 400, down('#f6e6c6', '#efd2a4')) +
  fade(0.8, circle(260, 120, 330, glow('#fff8e6'))) +
  rect(0, 318, 1200, 82, down('#c99a68', '#dcb083')) +
  rect(0, 316, 1200, 6, '#ecc99d') +
  `<path d="M0 20Q600 120 1200 20" fill="none" stroke="#a8845f" stroke-width="3"/>` +
  repeat(20, (i) => {
    // The flags hang 60 apart from 30 to 1170, which leaves the same margin at both ends.
    const x = 30 + i * 60
    // The string's control point is halfway along, at 600, so x grows evenly and this share is
    // also the curve's own parameter.
    const t = x / 1200
    // The y value is the string's curve worked out: 20 at the ends and 70 in the middle. At x =
    // 630, t is 0.525 and y about 69.9. Changing the path's numbers without this formula would
    // detach the flags.
    return at(
      x,
      20 + 200 * t * (1 - t),
      shape('M-18 0H18L0 34z', ['#d9705a', '#ecb548', '#5d9a82', '#4f93a8'][i % 4] ?? ''),
    )
  }) +
  at(240, 366, bicycle('#d2553f'), 0.96) +
  at(610, 366, sofa('#5f9384', 2), 0.98) +
  at(826, 364, plant(0, 0, 1.35)) +
  at(985, 366, bookStack(0, 3), 0.66) +
  at(960, 292, lamp('#3f7fa6'), 0.52)

/**
 * Houses come before the shop fronts, and the road before the cars, so that each nearer layer
 * covers the one behind.
 */
const carBanner = () =>
  sky('#a8d3e8', '#f6eedb', 1200, 400) +
  cloud(240, 70) +
  cloud(900, 60, 0.8) +
  at(0, 0, peaks(240, '#a9c3c9'), 1.5) +
  repeat(7, (i) =>
    house(
      i * 178 - 20,
      290,
      170,
      130 + ((i * 53) % 90),
      ['#e0b48c', '#c9d6cf', '#d99a7c', '#e8d5a9', '#a9c0c9'][i % 5] ?? '',
      i,
    ),
  ) +
  shopFront(160, 290, 160, '#3d8b7a') +
  shopFront(700, 290, 160, '#c8604f') +
  rect(0, 288, 1200, 22, '#d8d3c8') +
  [40, 400, 800, 1160].map((x) => tree(x, 296, 0.8)).join('') +
  rect(0, 308, 1200, 92, down('#737b85', '#939aa2')) +
  repeat(8, (i) => rect(i * 160 + 20, 384, 90, 7, '#eee9d8', 3)) +
  at(210, 366, car('hatchback', '#e8b23f'), 0.76) +
  at(600, 370, car('suv', '#4d7f6c'), 0.8) +
  at(1000, 368, car('sedan', '#d2553f'), 0.76)

const foodBanner = () =>
  boards('#a87e58', 1200, 400) +
  at(170, 190, bibimbap(), 0.82) +
  at(560, 214, hotpot(), 0.9) +
  at(930, 180, coldNoodles(), 0.76) +
  at(1170, 330, friedDumplings(), 0.62) +
  chopsticks(340, 190, 12) +
  at(760, 60, circle(0, 0, 40, '#f4efe5') + circle(0, 0, 32, '#c33f2a')) +
  at(350, 382, circle(0, 0, 46, '#4f7f8a') + circle(0, 0, 37, '#f0e3c4'))

/**
 * The bark marks alternate between the left and right half of the trunk. Each highlight is shifted
 * by a quarter of the radius and is 0.6 as large, so it stays inside its leaf circle.
 */
const birch = (x: number, base: number, leaves: string, scale = 1) =>
  at(
    x,
    base,
    line('M0 0Q-8-150 6-320', '#f3efe6', 13) +
      line('M0-170L-44-230M3-220L46-280', '#f3efe6', 6) +
      repeat(7, (i) => line(`M${-7 + (i % 2) * 7} ${-30 - i * 40}h7`, '#6b6f76', 4)) +
      [
        [6, -340, 56],
        [-46, -262, 42],
        [50, -304, 44],
        [16, -262, 38],
      ]
        .map(
          ([cx = 0, cy = 0, r = 0]) =>
            circle(cx, cy, r, leaves) +
            circle(cx - r * 0.25, cy - r * 0.25, r * 0.6, light(leaves, 0.2)),
        )
        .join(''),
    scale,
  )

/**
 * The peaks are first lifted by 330, then scaled and set down at 390, so their level of 330 lands
 * there whatever the scale. The water reuses the sky's colours in reverse, like a reflection. The
 * first land colour is for the far hills, the second for the near shore.
 */
const lakeside = (top: string, bottom: string, land: [string, string], leaves: string) =>
  sky(top, bottom, 1200, 640) +
  fade(0.9, circle(820, 230, 240, glow('#fff6dc'))) +
  circle(820, 230, 34, '#fffaf0') +
  at(160, 390, at(0, -330, peaks(330, mixed(top)), 1.1)) +
  hills(400, [light(land[0], 0.35), land[0]], 1200) +
  rect(0, 410, 1200, 230, down(light(bottom, 0.1), dark(top, 0.05))) +
  fade(0.5, line('M740 446h160M770 470h104M796 494h56M120 456h120M330 486h90', '#ffffff', 5)) +
  fir(70, 424, 1) +
  fir(130, 420, 0.7) +
  fir(190, 424, 0.85) +
  shape('M0 560Q300 490 640 566T1200 530V640H0z', land[1]) +
  birch(1040, 580, leaves) +
  birch(1120, 590, light(leaves, 0.12), 0.8) +
  birch(110, 590, leaves, 0.7)

/**
 * Used by the lakeside function above its declaration. That works because the function first runs
 * when the exported table is built, further down; calling it before this line would throw.
 */
const mixed = (top: string) => dark(light(top, 0.05), 0.22)

const terraces = () =>
  sky('#9ccbe0', '#fbeed2', 1200, 640) +
  cloud(260, 120, 1.2) +
  cloud(900, 90) +
  at(200, 0, peaks(320, '#9cb9be')) +
  hills(390, ['#a9cbbd', '#8dbb9d'], 1200) +
  repeat(6, (i) => {
    // Levels run from 370 to 590. Each band is filled down to 640, so the next one covers all but
    // a strip of it.
    const y = 370 + i * 44
    return shape(
      `M0 ${y + (i % 2) * 22}Q320 ${y - 36} 640 ${y + 12}T1200 ${y - 6}V640H0z`,
      down(
        ['#c9d87a', '#a9c95f', '#d9d27a'][i % 3] ?? '',
        ['#a9c95f', '#86b04f', '#b9b95a'][i % 3] ?? '',
      ),
    )
  }) +
  [
    [260, 420],
    [330, 416],
    [830, 440],
  ]
    .map(([x = 0, y = 0], i) =>
      at(
        x,
        y,
        rect(-34, -40, 68, 40, '#f4ead6') +
          shape('M-48-38L-30-66H30L48-38z', i % 2 ? '#c8705a' : '#5b6b78') +
          rect(-8, -28, 16, 28, '#8a6244'),
      ),
    )
    .join('') +
  tree(420, 432, 0.6) +
  tree(1020, 470, 0.9) +
  tree(120, 480, 0.8, '#86b56b') +
  scatter(70, 3, (chance) => {
    const x = chance() * 1200
    const y = 590 + chance() * 50
    // The stem ends 16 above the ground and the flower is centred at 18 with a radius of 4.5, so
    // the two overlap.
    return (
      line(`M${x} ${y}v-16`, '#6b9440', 3) +
      circle(x, y - 18, 4.5, chance() > 0.5 ? '#ffffff' : '#f3c65a')
    )
  })

/**
 * The same remainder sets a fir's height on the slope and its size: 430 at 1, 446 at 1.35, 462 at
 * 1.7, so lower trees look nearer. The gap between 300 and 860 leaves room for the hut. Snow comes
 * last and falls in front of everything.
 */
const winter = () =>
  sky('#7fa6c9', '#f3dcd3', 1200, 640) +
  at(150, 0, peaks(360, '#8aa3ba'), 1.1) +
  shape('M0 400Q300 330 700 400T1200 370V640H0z', down('#ffffff', '#d3e0ec')) +
  [60, 130, 210, 300, 860, 940, 1030, 1130]
    .map((x, i) => fir(x, 430 + (i % 3) * 16, 1 + (i % 3) * 0.35, i % 2 ? '#4f7f80' : '#3f6f72'))
    .join('') +
  at(
    570,
    450,
    rect(-74, -76, 148, 76, across('#b98563', '#8f6044')) +
      shape('M-104-70L-60-134H60L104-70z', '#ffffff') +
      rect(-50, -56, 32, 30, '#ffdf94', 2) +
      rect(16, -56, 32, 56, '#6b4a35', 2) +
      fade(0.7, oval(-34, -40, 60, 44, glow('#ffe3a1'))) +
      fade(0.6, line('M44-146q-14-22 0-44t4-40', '#ffffff', 13)),
  ) +
  shape('M0 520Q400 450 1200 560V640H0z', down('#fbfdfe', '#dfe8f0')) +
  scatter(110, 6, (chance) =>
    fade(0.85, circle(chance() * 1200, chance() * 620, 2 + chance() * 4, '#ffffff')),
  )

export const wide: Record<string, Scene[]> = {
  'banner-market': [frame(marketBanner(), 1200, 400)],
  'banner-cars': [frame(carBanner(), 1200, 400)],
  'banner-food': [frame(foodBanner(), 1200, 400)],
  cover: [
    frame(lakeside('#8fc4da', '#f6ecd2', ['#86b184', '#4f8576'], '#8fbf6f'), 1200, 640),
    frame(lakeside('#a99fc4', '#fbd3b0', ['#c99a5f', '#7d5f4b'], '#e8a33d'), 1200, 640),
    frame(terraces(), 1200, 640),
    frame(winter(), 1200, 640),
  ],
}
