/*
 * Draws blocks of flats in a landscape and furnished floor plans seen from above. Both kinds rely
 * on paint order: the landscape goes from the sky to the foreground, and a plan goes from floors
 * to walls, then windows and doors, then furniture. The colours and a size or layout choice are
 * passed in, so the variants share one composition.
 */
import {
  across,
  at,
  circle,
  dark,
  down,
  fade,
  frame,
  light,
  line,
  oval,
  rect,
  repeat,
  type Scene,
  shadow,
  shape,
} from '../draw'
import { cloud, fir, hills, peaks, sky, tree } from '../grounds'

/**
 * The block stands on base and grows upwards. The door and its canopy are painted after the
 * windows, so they cover any balcony in their way.
 */
const flatHouse = (
  x: number,
  base: number,
  floors: number,
  columns: number,
  wall: string,
  balcony: string,
) => {
  // Five columns make 306. Windows are 48 wide at steps of 58 and start at 13, so the last one
  // ends at 293 and leaves 13 on the right as well.
  const width = columns * 58 + 16
  // Leaves 36 below the lowest window whatever the number of floors, just enough for the canopy,
  // which begins 35 above base.
  const height = floors * 46 + 34
  return (
    rect(x, base - height, width, height, across(light(wall, 0.25), dark(wall, 0.05))) +
    rect(x - 6, base - height - 9, width + 12, 13, dark(wall, 0.25), 2) +
    repeat(floors, (floor) =>
      repeat(columns, (column) => {
        const left = x + 13 + column * 58
        const top = base - height + 18 + floor * 46
        // A fixed pattern: floor 0 lights column 0, floor 1 column 3 and floor 3 column 2, while
        // floor 2 has no lit window within five columns.
        const warm = (floor * 5 + column * 3) % 7 === 0
        return (
          rect(left, top, 48, 26, warm ? '#ffe4a3' : down('#8fb6c9', '#d3e6ea'), 2) +
          rect(left + 23, top, 2, 26, '#f7f4ec') +
          (column % 2 ? rect(left - 3, top + 18, 54, 15, balcony, 2) : '')
        )
      }),
    ) +
    rect(x + width / 2 - 17, base - 28, 34, 28, '#4a5a60', 2) +
    rect(x + width / 2 - 27, base - 35, 54, 7, dark(wall, 0.3), 2)
  )
}

/**
 * Nine floors are the most that fit: the roof then reaches y 29, and a tenth floor would push it
 * above the canvas. The far block has two floors fewer, so floors must be above 2. The lawn starts
 * at 480 and covers the foot of the near block.
 */
const building = (wall: string, balcony: string, floors: number) =>
  frame(
    sky('#8ec6e4', '#f5eedb') +
      cloud(150, 110) +
      cloud(640, 70, 0.8) +
      peaks(390, '#a9c3c9') +
      hills(430, ['#a6c9b2', '#8ab58a']) +
      fade(0.85, flatHouse(590, 470, floors - 2, 3, light(wall, 0.3), light(balcony, 0.3))) +
      flatHouse(210, 486, floors, 5, wall, balcony) +
      rect(0, 480, 800, 120, down('#9cc67c', '#86b56b')) +
      shape('M330 486H390L470 600H250z', '#e6dcc8') +
      tree(110, 504, 1.15) +
      tree(600, 510, 0.95, '#86b56b') +
      tree(730, 520, 1.2) +
      fir(190, 500, 0.6) +
      [
        [300, 540],
        [470, 534],
        [520, 552],
      ]
        .map(
          ([x = 0, y = 0]) =>
            shadow(x, y, 40, 8) +
            circle(x - 14, y - 14, 17, '#6fa66a') +
            circle(x + 12, y - 16, 20, '#7fb577'),
        )
        .join(''),
  )

/**
 * Square caps lengthen each end by half the stroke, 6.5, which closes the joints where walls meet.
 * The path goes into the attribute unchanged, so it must not contain a double quote.
 */
const wallLine = (d: string) =>
  `<path d="${d}" fill="none" stroke="#3a434c" stroke-width="13" stroke-linecap="square"/>`

/**
 * The white strip wipes a gap into the wall, so doorways must come after the walls. (x, y) is the
 * hinge and turn rotates leaf and gap around it: at (330, 356) without a turn the door spans x 330
 * to 384.
 */
const doorway = (x: number, y: number, turn: number) =>
  at(
    x,
    y,
    rect(-2, -8, 58, 16, '#ffffff') + line('M0 0V-54A54 54 0 0 1 54 0', '#9aa6ae', 2.5),
    1,
    turn,
  )

/**
 * The short side is 14 in every call, just enough to cover a wall 13 thick.
 */
const pane = (x: number, y: number, w: number, h: number) => rect(x, y, w, h, '#a9d3e4')

/**
 * Drawn around its centre, so a turn keeps the bed in place; at 90 degrees it takes 116 by 92.
 */
const bedPlan = (x: number, y: number, color: string, turn = 0) =>
  at(
    x,
    y,
    rect(-46, -58, 92, 116, '#f3ead9', 7) +
      rect(-46, -20, 92, 78, color, 7) +
      rect(-38, -50, 34, 22, '#ffffff', 6) +
      rect(4, -50, 34, 22, '#ffffff', 6),
    1,
    turn,
  )

/**
 * The rooms tile the rectangle from (110, 96) to (690, 506) without gaps, so moving a wall means
 * changing the floors beside it too. With wide set, the lower right room gets a second bed,
 * otherwise a desk and a chair.
 */
const floorPlan = (rooms: string[], wide: boolean) => {
  // Colours go by position. The fourth room has no entry of its own and takes a lighter shade of
  // the second.
  const [living = '', sleep = '', wet = '', cook = ''] = rooms
  return frame(
    rect(0, 0, 800, 600, '#f4f1ea') +
      shadow(404, 312, 380, 270, 0.35) +
      rect(56, 46, 688, 508, '#ffffff', 6) +
      rect(110, 96, 380, 260, living) +
      rect(490, 96, 200, 220, sleep) +
      rect(490, 316, 200, 190, light(sleep, 0.3)) +
      rect(110, 356, 200, 150, cook) +
      rect(310, 356, 180, 150, wet) +
      repeat(9, (i) => rect(110, 122 + i * 26, 380, 1.5, dark(living, 0.1))) +
      repeat(7, (i) => rect(310 + i * 26, 356, 1.5, 150, light(wet, 0.6))) +
      repeat(5, (i) => rect(310, 382 + i * 26, 180, 1.5, light(wet, 0.6))) +
      wallLine('M110 96H690V506H110zM490 96V506M490 316H690M110 356H490M310 356V506') +
      pane(180, 89, 190, 14) +
      pane(540, 89, 100, 14) +
      pane(683, 370, 14, 90) +
      pane(150, 499, 100, 14) +
      doorway(484, 250, 90) +
      doorway(490, 430, -90) +
      doorway(330, 356, 0) +
      doorway(190, 356, 0) +
      doorway(110, 300, -90) +
      rect(140, 116, 150, 44, '#5f9384', 12) +
      rect(148, 130, 134, 34, '#86b3a6', 9) +
      rect(180, 186, 74, 40, '#d9ae80', 6) +
      rect(150, 250, 130, 12, '#59626b', 3) +
      circle(400, 220, 38, '#d9ae80') +
      repeat(4, (i) => at(400, 220, rect(-14, -66, 28, 22, '#c98d6a', 7), 1, i * 90 + 45)) +
      bedPlan(590, 180, '#e39a86') +
      (wide
        ? bedPlan(608, 430, '#8fbcae', 90)
        : rect(520, 340, 110, 44, '#c79b6b', 4) + circle(574, 408, 18, '#59626b')) +
      rect(118, 470, 130, 30, '#cfd5d9', 3) +
      circle(140, 485, 9, '#4a525b') +
      circle(166, 485, 9, '#4a525b') +
      rect(196, 474, 40, 22, '#ffffff', 5) +
      rect(270, 366, 32, 50, '#e9edf0', 4) +
      rect(400, 448, 82, 48, '#ffffff', 20) +
      rect(408, 456, 66, 32, '#bfe0ea', 15) +
      oval(336, 476, 16, 20, '#ffffff') +
      rect(322, 490, 28, 11, '#ffffff', 3) +
      [
        [470, 116],
        [666, 292],
      ]
        .map(([x = 0, y = 0]) => circle(x, y, 12, '#6fa66a') + circle(x - 3, y - 3, 6, '#9cc98a'))
        .join(''),
  )
}

export const buildings: Record<string, Scene[]> = {
  building: [
    building('#e3c39c', '#c8705a', 8),
    building('#d5dadb', '#5f93a3', 9),
    building('#d9a58a', '#f0e6d2', 6),
  ],
  'floor-plan': [
    floorPlan(['#f3e2c7', '#f6d9cd', '#cfe4ea', '#e0ead3'], true),
    floorPlan(['#e3ebdd', '#e1e3f0', '#d5e9e6', '#f5e6c8'], false),
  ],
}
