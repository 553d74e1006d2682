/*
 * Builds pictures of apples, mushrooms and cabbages in three layers: a single fruit, a container
 * filled with many of them, and a setting around the container. Crates and baskets take their
 * contents as a ready string and slip it between their back and front, so the filling must already
 * be placed in the container's own coordinates. Settings then stand the result on its ground
 * point, y = 0. The exported lists pair each outdoor scene with a closer view of it and with table
 * scenes.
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
  scatter,
  type Scene,
  shadow,
  shape,
} from '../draw'
import { cloud, fir, hills, peaks, sky, table, tree } from '../grounds'

export const apple = (color: string) =>
  shape(
    'M0-34Q-20-48-40-34T-50 14Q-38 48-12 46Q0 42 12 46Q38 48 50 14T40-34Q20-48 0-34z',
    ball(light(color, 0.14), dark(color, 0.24)),
  ) +
  line('M0-32Q0-50 10-58', '#6b4a35', 5) +
  shape('M8-48Q30-70 50-52Q32-34 8-48z', '#6fa65a') +
  fade(0.4, oval(-22, -16, 7, 12, '#ffffff'))

/** Fruit heaped up in rows, the front row lowest. */
const heap = (rows: number[], step: number, draw: (index: number) => string, scale = 1) =>
  rows
    .map((count, row) =>
      repeat(count, (i) =>
        at(
          (i - (count - 1) / 2) * step,
          row * step * 0.5,
          draw(row * 7 + i),
          scale,
          ((i * 31 + row * 17) % 40) - 20,
        ),
      ),
    )
    .join('')

/**
 * The dark back is painted before the contents and the slats after them, so the contents look as
 * if they were inside. The slats start at -122, -80 and -38 and are 37 high, which leaves gaps of
 * 5. The nails use the same step of 42, so both must change together.
 */
const crate = (wood: string, inside: string) =>
  shadow(0, 4, 290, 22) +
  rect(-230, -190, 460, 90, dark(wood, 0.4), 4) +
  inside +
  repeat(
    3,
    (i) =>
      rect(-240, -122 + i * 42, 480, 37, down(light(wood, 0.2), wood), 4) +
      line(`M-200 ${-104 + i * 42}h120M20 ${-98 + i * 42}h160`, dark(wood, 0.12), 2),
  ) +
  [-240, 210]
    .map(
      (x) =>
        rect(x, -130, 30, 130, dark(wood, 0.08), 4) +
        repeat(3, (i) => circle(x + 15, -104 + i * 42, 4, '#6b5a4a')),
    )
    .join('')

/**
 * The weave has 12 pieces a row, and the sine sags the row by up to 19 in the middle and by 0 at
 * both ends. The divisor 11 is the count less one, so it must follow the count. Comparing the
 * parity of row and piece gives the chequered pattern.
 */
const basketOf = (inside: string) =>
  shadow(0, 4, 250, 20) +
  line('M-180-110Q-160-330 0-330T180-110', '#a87946', 16) +
  oval(0, -118, 204, 42, '#7b5330') +
  inside +
  shape('M-206-118Q0-60 206-118L160-12Q0 24-160-12z', down('#dcb27a', '#b07f49')) +
  repeat(3, (row) =>
    repeat(12, (i) =>
      rect(
        -176 + row * 9 + i * (29 - row),
        -82 + row * 25 + Math.sin((i / 11) * Math.PI) * 19,
        21,
        15,
        row % 2 === i % 2 ? '#c99a5f' : '#9a6b3a',
        6,
      ),
    ),
  ) +
  line('M-206-118Q0-60 206-118', '#e6c08b', 13)

/**
 * The thing must have its base at y = 0, which lands at 530. A crate reaching 240 to each side
 * spans 112 to 688 after scaling by 1.2.
 */
export const onTable = (thing: string, wood = '#cfa577', back = '#c3d4c0') =>
  frame(table(wood, back) + at(400, 530, thing, 1.2))

/**
 * The fruit is spread by remainders, not by chance, so it is the same on every run: for i = 3, 87
 * % 80 - 40 gives -33. Both offsets are multiplied by the tree's scale, which keeps the fruit in
 * the crown of the small trees too.
 */
const orchard = (thing: string) =>
  frame(
    sky() +
      cloud(560, 90) +
      hills(340, ['#a9cbbd', '#8dbb9d']) +
      rect(0, 340, 800, 260, down('#9cc67c', '#7fb069')) +
      [
        [90, 390, 1.2],
        [690, 390, 1.3],
        [260, 360, 0.7],
        [540, 360, 0.7],
      ]
        .map(
          ([x = 0, y = 0, scale = 1]) =>
            tree(x, y, scale) +
            repeat(7, (i) =>
              circle(
                x + (((i * 29) % 80) - 40) * scale,
                y - (108 + ((i * 23) % 66)) * scale,
                7 * scale,
                '#d9483b',
              ),
            ),
        )
        .join('') +
      at(400, 548, thing, 1.15),
  )

/**
 * The rows of 5, 6 and 7 lie 32 apart, so the front row is at -140 and spans -192 to 192. Its
 * lower edge dips behind the crate's top slat at -122.
 */
const apples = (color: string) =>
  crate(
    '#d2a46c',
    at(
      0,
      -204,
      heap([5, 6, 7], 64, () => apple(color), 0.86),
    ),
  )

const mushroom = (cap: string) =>
  shape('M-17 0Q-11-30-15-54H15Q11-30 17 0Q0 9-17 0z', across('#fdf6e6', '#dccbb0')) +
  shape('M-54-46Q-52-100 0-102T54-46Q0-30-54-46z', ball(light(cap, 0.35), dark(cap, 0.2))) +
  shape('M-54-46Q0-30 54-46Q0-58-54-46z', '#ead9ba') +
  fade(0.5, oval(-18, -80, 12, 7, '#ffffff'))

/**
 * The ground comes after the firs and the light beam, and so covers their lower ends.
 */
const forest = (thing: string) =>
  frame(
    rect(0, 0, 800, 600, down('#bcd6b4', '#6f9a72')) +
      repeat(8, (i) =>
        fade(0.55, fir(i * 115, 400, 2.2 - (i % 2) * 0.5, i % 2 ? '#5d8f74' : '#4d7f66')),
      ) +
      fade(0.5, shape('M120 0H260L420 420H160z', '#fff6d2')) +
      shape('M0 390Q300 350 800 400V600H0z', down('#7fa05f', '#5c7d46')) +
      scatter(50, 5, (chance) =>
        at(
          chance() * 800,
          410 + chance() * 190,
          oval(0, 0, 9, 4, chance() > 0.5 ? '#c98a4a' : '#94b56b'),
          1,
          chance() * 180,
        ),
      ) +
      at(400, 556, thing, 1.1),
  )

/**
 * Leaves are listed from the outside in, so the upright centre leaf covers the tilted pairs. Each
 * leaf has its base at 0, 0, the point it turns about.
 */
const cabbage = (green: string) =>
  shape(
    'M-74 0Q-120-110-84-196Q-60-240-30-230Q0-262 30-230Q60-240 84-196Q120-110 74 0Q0 24-74 0z',
    dark(green, 0.12),
  ) +
  [
    [-50, -14, 1],
    [50, 14, 1],
    [-24, -6, 1.12],
    [26, 7, 1.12],
    [0, 0, 1.2],
  ]
    .map(([x = 0, turn = 0, scale = 1], i) =>
      at(
        x,
        0,
        shape(
          'M-34 0Q-66-90-40-164Q-22-190 0-182Q22-190 40-164Q66-90 34 0Q0 14-34 0z',
          i % 2 ? green : light(green, 0.14),
        ) +
          shape('M-22 2Q-20-90 0-140Q20-90 22 2Q0 12-22 2z', '#fbfbee') +
          line('M-8-60L-34-104M8-60L34-104M-4-96L-22-142M4-96L22-142', '#eef4d3', 4),
        scale,
        turn,
      ),
    )
    .join('')

/**
 * Rows run from far to near: each is 34 lower and 0.05 larger than the last, and the middle one is
 * shifted left by 50 so that the heads do not line up.
 */
const cabbageField = (green: string) =>
  frame(
    sky('#9fd0e6', '#f8ecd2') +
      cloud(180, 80) +
      peaks(290, '#9cb9be') +
      hills(330, ['#a9cbbd', '#8dbb9d']) +
      rect(0, 330, 800, 270, down('#b08a62', '#8f6a48')) +
      repeat(3, (row) =>
        repeat(9, (i) =>
          at(i * 104 - (row % 2) * 50, 370 + row * 34, at(0, 0, cabbage(green), 0.26 + row * 0.05)),
        ),
      ) +
      at(
        400,
        566,
        crate(
          '#d2a46c',
          at(-140, -70, cabbage(green), 0.95, -6) +
            at(0, -70, cabbage(green), 1.02) +
            at(140, -70, cabbage(green), 0.95, 6),
        ),
        1.1,
      ),
  )

const redApples = orchard(apples('#d9483b'))

/**
 * The two loose mushrooms precede the basket and so stand behind it. Inside, the tilt grows with
 * the distance from the middle, from -12 to 12 in the front row, which fans the caps outwards.
 */
const pines = (cap: string) =>
  at(232, 0, mushroom(cap), 1) +
  at(-236, 6, mushroom(light(cap, 0.2)), 0.8) +
  basketOf(
    at(
      0,
      -176,
      repeat(3, (i) => at((i - 1) * 98, 0, mushroom(light(cap, 0.14)), 1.15, (i - 1) * 9)),
    ) +
      at(
        0,
        -104,
        repeat(4, (i) =>
          at((i - 1.5) * 92, 0, mushroom(i % 2 ? cap : light(cap, 0.28)), 1.2, (i - 1.5) * 8),
        ),
      ),
  )

const wild = forest(pines('#a9683f'))

const field = cabbageField('#8fc062')

export const produce: Record<string, Scene[]> = {
  apples: [
    redApples,
    close(redApples, 210, 250, 340),
    onTable(apples('#a9c94f')),
    onTable(
      basketOf(
        at(
          0,
          -136,
          heap([5, 6], 62, () => apple('#e0573f'), 0.9),
        ),
      ),
      '#b98f69',
      '#e3d3bd',
    ),
  ],
  mushrooms: [wild, close(wild, 190, 290, 400), onTable(pines('#7d5a45'))],
  cabbage: [
    field,
    close(field, 170, 240, 460),
    onTable(
      crate(
        '#d2a46c',
        at(-140, -70, cabbage('#a5cc74'), 0.95, -6) +
          at(0, -70, cabbage('#a5cc74'), 1.02) +
          at(140, -70, cabbage('#a5cc74'), 0.95, 6),
      ),
    ),
  ],
}
