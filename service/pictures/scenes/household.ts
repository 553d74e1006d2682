/*
 * Draws a sofa, a desk lamp and an office chair, and the rooms they stand in, as layers of SVG
 * text. Each piece of furniture has its origin on the floor or desk and grows upwards into
 * negative y, so a scene places it by the point where it stands. The scene builders add wall,
 * floor and props around it, and the exported record collects the variants.
 */
import {
  across,
  at,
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
  type Scene,
  shadow,
  shape,
} from '../draw'
import { picture, plant, room } from '../grounds'

export const sofa = (color: string, seats = 3, pillow = '#e7b865') => {
  // A seat is 140 wide, so three give 420 with the left edge at -210. The arms add 42 on each
  // side, which makes 504 in all.
  const width = seats * 140
  const left = -width / 2
  // Painted from back to front: feet, back, back cushions, base, seats, arms and then the two
  // pillows. The pillows are placed from the outer edges, so on a single seat they would lie
  // almost on each other, at -10 and 8.
  return (
    shadow(0, 2, width * 0.68, 26) +
    rect(left - 18, -26, 11, 26, '#8a6244', 3) +
    rect(left + width + 7, -26, 11, 26, '#8a6244', 3) +
    rect(left - 14, -196, width + 28, 160, down(color, dark(color, 0.18)), 30) +
    repeat(seats, (i) =>
      rect(left + i * 140 + 3, -184, 134, 104, down(light(color, 0.14), color), 20),
    ) +
    rect(left - 8, -70, width + 16, 48, dark(color, 0.24), 10) +
    repeat(seats, (i) =>
      rect(left + i * 140 + 2, -100, 136, 48, down(light(color, 0.26), color), 16),
    ) +
    [left - 42, left + width - 12]
      .map((x) => rect(x, -142, 54, 124, across(light(color, 0.1), dark(color, 0.12)), 24))
      .join('') +
    at(left + 60, -122, rect(-34, -34, 68, 68, down(light(pillow, 0.2), pillow), 14), 1, -14) +
    at(left + width - 62, -120, rect(-32, -32, 64, 64, down('#fbf4e6', '#e3d6c0'), 14), 1, 12)
  )
}

/**
 * A smaller sofa gets a larger scale so that it still fills the room: three seats become 630 wide,
 * two seats about 510.
 */
const sofaRoom = (color: string, wall: string, seats: number, pillow: string) =>
  frame(
    room(wall, '#c79d74') +
      picture(300, 60, 150, 112, '#7fa79a') +
      picture(476, 88, 84, 84, '#d69a72') +
      oval(380, 532, 370, 48, light(wall, 0.5)) +
      oval(380, 532, 340, 40, light(wall, 0.25)) +
      plant(740, 478, 1.5) +
      at(372, 520, sofa(color, seats, pillow), seats > 2 ? 1.25 : 1.4),
  )

/**
 * The beam is painted after the arm and before the head, so the head covers the place where the
 * light starts.
 */
export const lamp = (color: string) =>
  shadow(0, 2, 110, 14) +
  line('M0-14L-74-164 40-302', dark(color, 0.15), 11) +
  circle(-74, -164, 12, '#e9dfcc') +
  oval(0, -8, 74, 15, dark(color, 0.25)) +
  oval(0, -14, 74, 15, light(color, 0.1)) +
  fade(0.75, shape('M24-270L138-318 300 4H-10z', down('#fff0b8', '#f7dc94'))) +
  at(
    56,
    -306,
    oval(12, 34, 58, 17, '#fffbe4') +
      shape('M-46 34Q-40-34-4-44H24Q66-28 70 34 12 52-46 34z', across(light(color, 0.3), color)) +
      rect(-6, -58, 30, 18, dark(color, 0.2), 6),
    1,
    -22,
  )

/**
 * The books are stacked by matching edges: the top one ends at 468, where the next begins, and
 * that one ends at 492, where the lowest begins. Changing one height means moving the others.
 */
const lampScene = (color: string, wall: string) =>
  frame(
    rect(0, 0, 800, 600, down(dark(wall, 0.18), wall)) +
      fade(0.8, oval(470, 330, 330, 290, glow('#ffe9ae'))) +
      rect(0, 440, 800, 160, down('#b98557', '#d2a373')) +
      rect(0, 440, 800, 5, '#e0b98b') +
      fade(0.7, oval(480, 520, 260, 52, glow('#fff2c4'))) +
      at(310, 510, lamp(color)) +
      rect(560, 492, 170, 24, '#4f8577', 4) +
      rect(572, 468, 150, 24, '#d8705a', 4) +
      rect(584, 448, 130, 20, '#f0d9a6', 4) +
      shadow(640, 518, 110, 10) +
      shape('M86 420H150L143 512H93z', down('#f7f3ea', '#d8cfbd')) +
      line('M104 420L92 350M118 420V336M132 420L146 346', '#d9a441', 7) +
      line('M92 350L91 343M118 336V328M146 346L148 338', '#41474e', 7),
  )

/**
 * The seat comes last to cover the joint between the column below and the bar that holds the back.
 */
const chair = (color: string) =>
  shadow(0, 4, 160, 18) +
  rect(-8, -150, 16, 90, '#59626b') +
  line('M0-62L-118-16M0-62L118-16M0-62L-46-4M0-62L54-4', '#3a4149', 14) +
  [
    [-118, -10],
    [118, -10],
    [-46, 2],
    [54, 2],
  ]
    .map(([x = 0, y = 0]) => circle(x, y, 12, '#23282d'))
    .join('') +
  line('M0-190L0-270', '#3a4149', 22) +
  rect(-92, -440, 184, 206, '#3a4149', 40) +
  rect(-80, -430, 160, 186, down(light(color, 0.2), color), 32) +
  repeat(8, (i) => fade(0.25, line(`M-68 ${-410 + i * 20}H68`, dark(color, 0.4), 3))) +
  line('M-96-176V-252H-126M96-176V-252H126', '#3a4149', 11) +
  rect(-148, -264, 58, 15, '#262b31', 7) +
  rect(90, -264, 58, 15, '#262b31', 7) +
  rect(-112, -194, 224, 46, down(light(color, 0.3), dark(color, 0.1)), 22)

/**
 * The desk runs to 830, past the right edge of the frame at 800, so it seems to go on outside the
 * picture. The chair overlaps it from 430 on and is painted later to stand in front.
 */
const chairScene = (color: string, wall: string) =>
  frame(
    room(wall, '#c4a383') +
      rect(430, 286, 400, 18, '#d8b184', 3) +
      rect(760, 304, 16, 220, '#b98d61') +
      rect(560, 160, 190, 112, '#2c3238', 8) +
      rect(568, 168, 174, 96, down('#8fc4d2', '#e9dcc0'), 4) +
      rect(646, 270, 18, 18, '#2c3238') +
      plant(490, 288, 0.55) +
      at(330, 556, chair(color), 1.08),
  )

const green = sofaRoom('#5f9384', '#e6ddcc', 3, '#e7b865')

const black = chairScene('#56687a', '#e8e2d6')

/**
 * The close-up of the lamp builds its scene anew with the same two colours as the first entry, so
 * both calls must change together. The sofa and chair close-ups reuse a constant instead.
 */
export const household: Record<string, Scene[]> = {
  sofa: [
    green,
    close(green, 60, 230, 430),
    sofaRoom('#d49a4e', '#cddad6', 2, '#5f9384'),
    sofaRoom('#8a93a6', '#ecd9cb', 3, '#c8604f'),
  ],
  'desk-lamp': [
    lampScene('#3d8b7a', '#63768a'),
    lampScene('#e0a13e', '#7d6b77'),
    close(lampScene('#3d8b7a', '#63768a'), 230, 130, 380),
  ],
  'office-chair': [black, close(black, 180, 60, 320, 320), chairScene('#d2694f', '#cfdbe0')],
}
