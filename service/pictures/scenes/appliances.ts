/*
 * Builds kitchen and laundry scenes out of appliances drawn around their own origin. Each
 * appliance stands on y 0 with x 0 at its middle, and a scene function places and scales it on a
 * ground from the grounds module. Within a scene the ground comes first and things nearer the
 * viewer later, because later parts cover earlier ones. The scenes are put together once, while
 * the module loads.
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
  type Scene,
  shadow,
  shape,
} from '../draw'
import { plant, room, table } from '../grounds'

/**
 * The cabinet ends 6 above the ground, and the two feet fill the rest. The dark strip at -352
 * divides the upper door from the lower one, each with its own handle.
 */
const fridgeBody = (color: string) =>
  shadow(0, 0, 190, 20) +
  rect(-132, -540, 264, 534, across(light(color, 0.3), dark(color, 0.1)), 16) +
  rect(-132, -352, 264, 5, dark(color, 0.4)) +
  rect(-112, -470, 9, 92, dark(color, 0.45), 5) +
  rect(-112, -322, 9, 130, dark(color, 0.45), 5) +
  fade(0.3, shape('M40-534H96L20-12H-40z', '#ffffff')) +
  rect(-110, -10, 30, 10, '#4a4f57') +
  rect(80, -10, 30, 10, '#4a4f57')

/**
 * y is the top of the shelf, and both kinds of food rest on it: a ball of radius 18 is centred at
 * y - 18. The tallest jar reaches 56 above the shelf.
 */
const shelfFood = (y: number, colors: string[]) =>
  colors
    .map((color, i) => {
      // Five items fill the shelf, from -84 to 84. A sixth would be at 126, outside the inner wall
      // at 116.
      const x = -84 + i * 42
      // Odd places get round food and even ones a jar with a lid, so the order of the colours also
      // decides the shapes.
      return i % 2
        ? circle(x + 8, y - 18, 18, ball(light(color, 0.3), color))
        : rect(x - 10, y - 48, 28, 48, across(light(color, 0.3), color), 6) +
            rect(x - 5, y - 56, 18, 10, dark(color, 0.2), 3)
    })
    .join('')

/**
 * Uses the same outer box as the closed fridge, so either one fits the same spot in the kitchen.
 * Shelves come before their food and drawers before their fruit. The open door swings out to x
 * 236, and its three racks sit at the same heights as the bottles on them.
 */
const fridgeOpen = (color: string) =>
  shadow(0, 0, 250, 20) +
  rect(-132, -540, 264, 534, dark(color, 0.1), 16) +
  rect(-116, -526, 232, 500, down('#ffffff', '#dcebf2'), 8) +
  fade(0.8, oval(0, -500, 110, 60, glow('#fff6cf'))) +
  [-410, -300, -190].map((y) => rect(-116, y, 232, 7, '#a9c4d0')).join('') +
  shelfFood(-410, ['#f3f0e4', '#d94f45', '#6fa66a', '#e8a33d']) +
  shelfFood(-300, ['#c8604f', '#f0c04a', '#7fb0d0', '#d94f45', '#7aa557']) +
  shelfFood(-190, ['#88b06a', '#ef9b4b', '#f6e3b0', '#8c5a86']) +
  rect(-104, -160, 208, 60, fadeBlue, 6) +
  rect(-104, -92, 208, 58, fadeBlue, 6) +
  repeat(5, (i) => circle(-74 + i * 37, -122, 17, ball('#b5d98a', '#5f9a54'))) +
  repeat(4, (i) => circle(-62 + i * 41, -54, 18, ball('#f7b17c', '#d9623f'))) +
  shape('M132-536L236-566V26L132-8z', across(dark(color, 0.05), light(color, 0.4))) +
  shape('M146-516L222-538V-6L146-26z', '#eef5f8') +
  [-400, -270, -140]
    .map((y) => shape(`M146 ${y}L222 ${y - 8}v40L146 ${y + 26}z`, '#b9d0da'))
    .join('') +
  [-400, -270, -140]
    .map(
      (y, i) =>
        rect(160, y - 44, 18, 44, ['#e2574c', '#f3c14e', '#5d9a72'][i] ?? '', 5) +
        rect(188, y - 38, 16, 36, '#a6693f', 5),
    )
    .join('')

/**
 * Read only when fridgeOpen runs, which is why it may be declared below it. Calling fridgeOpen at
 * load time above this line would throw a ReferenceError.
 */
const fadeBlue = '#cfe0ea'

/**
 * The horizon is given as 640, since the default would be 576 for this height. The cupboards end
 * at 662, so they stand on the floor. The fridge comes last because its open door reaches x 468,
 * over cupboards that begin at 390.
 */
const kitchenCorner = (wall: string, fridge: string) =>
  frame(
    room(wall, '#b9a083', 600, 800, 640) +
      rect(390, 130, 230, 170, '#f4efe6', 6) +
      rect(502, 142, 3, 146, '#d5cdbf') +
      rect(486, 205, 6, 30, '#b08a5b', 3) +
      rect(514, 205, 6, 30, '#b08a5b', 3) +
      rect(390, 434, 230, 18, '#d9cdb8', 4) +
      rect(398, 452, 222, 210, '#f4efe6') +
      rect(398, 520, 222, 3, '#d5cdbf') +
      rect(480, 482, 60, 6, '#b08a5b', 3) +
      rect(480, 545, 60, 6, '#b08a5b', 3) +
      plant(490, 436, 0.8, '#d99a7c') +
      at(232, 716, fridge),
    600,
    800,
  )

/**
 * (x, y) is the foot of the left wisp, which rises 92; the right one starts 34 further along and 6
 * lower.
 */
const steam = (x: number, y: number) =>
  fade(0.5, line(`M${x} ${y}q-18-24 0-46t0-46M${x + 34} ${y + 6}q-16-20 0-40t0-36`, '#ffffff', 8))

/**
 * The mound of rice reaches down to -54 and the bowl begins at -56, so painting the bowl
 * afterwards hides the flat bottom of the rice.
 */
const bowlOfRice = (x: number, y: number, color = '#4f8fa8') =>
  at(
    x,
    y,
    shadow(0, 2, 78, 12) +
      shape('M-54-54Q-40-92 0-94T54-54z', '#fffdf6') +
      repeat(9, (i) => oval(-36 + i * 9, -64 - (i % 3) * 8, 6, 3, '#ece6d6')) +
      shape('M-62-56H62Q56-6 22 0H-22Q-56-6-62-56z', down(light(color, 0.25), color)) +
      rect(-62, -60, 124, 7, light(color, 0.5), 3),
  )

const cooker = (color: string, open = false) => {
  // The raised lid reaches 338 above the foot and the closed one 262, which matters for what a
  // scene puts above the cooker.
  const lid = open
    ? shape('M-128-176Q-150-330 0-338T128-176Q0-210-128-176z', down('#d4d9dc', '#9aa4ab')) +
      oval(0, -250, 92, 56, '#e9edef')
    : shape('M-134-172Q-126-252 0-254T134-172z', down(light(color, 0.35), color)) +
      rect(-46, -262, 92, 16, dark(color, 0.35), 8) +
      circle(74, -226, 9, dark(color, 0.4))
  // The lid is painted before the body, so the body overlaps its lower edge. Grains are spread by
  // remainders, which look irregular but stay the same each time: i = 4 gives x -80 and y -160,
  // inside the oval of rice.
  return (
    shadow(0, 0, 200, 20) +
    lid +
    shape(
      'M-138-172H138Q158-60 120-12 112 0 96 0H-96Q-112 0-120-12-158-60-138-172z',
      across(light(color, 0.25), dark(color, 0.08)),
    ) +
    (open
      ? oval(0, -172, 138, 36, '#8c959b') +
        oval(0, -170, 122, 29, '#fffdf5') +
        repeat(22, (i) => oval(-96 + ((i * 53) % 196), -180 + ((i * 17) % 24), 7, 3, '#e6e0cf'))
      : rect(-140, -180, 280, 12, '#c9ced2', 6)) +
    rect(-62, -128, 124, 88, '#2b3138', 16) +
    rect(-48, -116, 96, 36, '#9fd6c7', 6) +
    rect(-36, -104, 44, 5, '#2f5d55', 2) +
    rect(-36, -94, 66, 5, '#2f5d55', 2) +
    circle(-34, -60, 9, '#e8ebed') +
    circle(0, -60, 11, '#e2674f') +
    circle(34, -60, 9, '#e8ebed')
  )
}

/**
 * Steam has to follow the lid. At scale 1.2 the closed lid tops out near y 186, so the wisps start
 * above it at 168; with the lid open they start at 250, over the rice, and are painted on top of
 * the raised lid.
 */
const cookerScene = (color: string, back: string, open = false) =>
  frame(
    table('#d3ac7c', back) +
      plant(96, 372, 0.9) +
      at(390, 500, cooker(color, open), 1.2) +
      steam(open ? 360 : 470, open ? 250 : 168) +
      bowlOfRice(668, 534),
  )

/**
 * Ring, seal and glass share the centre (0, -150) with radii 112, 94 and 84. The laundry must stay
 * within the inner 84, as nothing clips it. The pale reflection comes after it, so the laundry
 * seems to lie behind glass.
 */
const washer = (color: string, laundry: string) =>
  shadow(0, 0, 210, 20) +
  rect(-150, -360, 300, 354, across(light(color, 0.5), color), 14) +
  rect(-150, -360, 300, 68, light(color, 0.65), 14) +
  rect(-150, -296, 300, 4, dark(color, 0.2)) +
  rect(-134, -346, 78, 40, dark(color, 0.06), 6) +
  circle(6, -326, 20, across('#ffffff', '#aab3b9')) +
  rect(4, -344, 4, 14, '#5a646c', 2) +
  rect(48, -342, 82, 32, '#2b3138', 6) +
  rect(58, -330, 30, 8, '#7fe0c8', 2) +
  circle(0, -150, 112, across('#dfe5e9', '#8f9aa2')) +
  circle(0, -150, 94, '#39434c') +
  circle(0, -150, 84, down('#6f8ea3', '#31424f')) +
  shape('M-78-128Q-40-176-4-140T78-126Q66-68 0-66T-78-128z', laundry) +
  shape('M-70-110Q-20-140 24-108T64-96Q40-66 0-66T-70-110z', light(laundry, 0.45)) +
  fade(0.35, shape('M-62-196Q-30-232 16-230L-50-128Q-78-152-62-196z', '#ffffff')) +
  rect(-130, -8, 30, 8, '#4a4f57') +
  rect(100, -8, 30, 8, '#4a4f57')

/**
 * Each band is 20 lower and 6 narrower than the one above, from 132 down to 114, following the
 * taper of the basket. The laundry is painted first, so only its top shows.
 */
const basket = (x: number, y: number) =>
  at(
    x,
    y,
    shadow(0, 0, 90, 12) +
      shape('M-62-92Q-50-136-14-116T30-122 62-92z', '#e58a6d') +
      shape('M-30-96Q0-134 26-112T64-90z', '#f6f1e5') +
      shape('M-70-92H70L56 0H-56z', down('#dcb887', '#b98a58')) +
      repeat(4, (i) => rect(-66 + i * 3, -80 + i * 20, 132 - i * 6, 5, '#a57a4a', 2)),
  )

/**
 * Everything on the shelf ends at y 128, the shelf's upper edge, so a taller item needs a smaller
 * y.
 */
const washerScene = (color: string, wall: string, laundry: string) =>
  frame(
    room(wall, '#a9b7b5') +
      rect(470, 128, 250, 14, '#b98a5f', 3) +
      rect(500, 66, 44, 62, '#5fa3b5', 8) +
      rect(510, 52, 24, 16, '#f4f1e8', 4) +
      rect(558, 80, 52, 48, '#f0c35a', 8) +
      rect(626, 92, 70, 12, '#f6f2e8', 5) +
      rect(626, 104, 70, 12, '#e58a6d', 5) +
      rect(626, 116, 70, 12, '#8fbcae', 5) +
      at(310, 530, washer(color, laundry), 1.12) +
      basket(610, 540),
  )

const steel = cookerScene('#eceae4', '#b9cfc8')

/**
 * Kept in a constant because two pictures use it: the whole scene and the close view made from it.
 */
const white = washerScene('#dfe3e5', '#cfe0df', '#e58a6d')

export const appliances: Record<string, Scene[]> = {
  fridge: [
    kitchenCorner('#cfdcd6', fridgeBody('#c9d0d4')),
    kitchenCorner('#cfdcd6', fridgeOpen('#c9d0d4')),
    kitchenCorner('#f0dcc4', fridgeBody('#8fc3b4')),
  ],
  'rice-cooker': [
    steel,
    cookerScene('#eceae4', '#b9cfc8', true),
    cookerScene('#c8503f', '#e5cfae'),
  ],
  'washing-machine': [
    white,
    close(white, 130, 100, 350, 350),
    washerScene('#a4adb5', '#eaddca', '#5f9bb5'),
  ],
}
