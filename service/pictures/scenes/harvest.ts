/*
 * Draws three harvest pictures, each as layers of SVG text on a wooden table, with later layers
 * covering earlier ones. Small builders make a single root, cob or berry around its own origin,
 * and the scene builders place copies of them by lists of position and turn. Colours come in as
 * parameters, so one scene function yields several variants for the exported record, which is
 * filled when the module loads.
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
import { boards } from '../grounds'

/**
 * Each root path is drawn twice, first at full width and then as a pale streak at 0.3 of it, so 22
 * gets a streak of 6.6. String and Number are needed because the rows mix text and numbers, which
 * leaves both values typed as either.
 */
const ginseng = () =>
  shape(
    'M-26-150Q-44-90-40-20T-16 60Q0 78 16 60T40-20T26-150Q0-170-26-150z',
    across('#f3deb0', '#d2ab6c'),
  ) +
  [
    ['M-20 40Q-50 110-40 180T-70 270', 22],
    ['M18 40Q40 120 34 190T62 290', 24],
    ['M0 60Q2 140-8 200T6 280', 13],
    ['M-38-10Q-90 40-96 110', 12],
    ['M38-30Q88 20 104 84', 11],
    ['M-40 180Q-16 220-22 262', 7],
    ['M34 180Q16 220 22 262', 7],
    ['M-62 240Q-90 262-98 300', 5],
    ['M58 262Q84 282 92 316', 5],
    ['M-94 96Q-116 126-112 158', 5],
    ['M102 76Q122 98 120 130', 5],
  ]
    .map(
      ([d, width]) =>
        line(String(d), '#dfbd82', Number(width)) +
        fade(0.4, line(String(d), '#f9ebc9', Number(width) * 0.3)),
    )
    .join('') +
  repeat(7, (i) =>
    line(
      `M${-32 + (i % 3) * 6} ${-120 + i * 24}q${18 + (i % 2) * 14} 6 ${34 + (i % 3) * 6} 0`,
      '#b98f52',
      2.5,
    ),
  ) +
  rect(-10, -190, 20, 46, '#b98f52', 8) +
  line('M0-186Q-4-220 8-250M0-196Q20-214 26-236', '#7f9a52', 6)

/**
 * Each shadow has its own at, moved by 8 and 12 before the turn, so it falls the same way however
 * the root is tilted. Berries are laid three to a row: k = 4 lands in the second row at (26, 31).
 */
const ginsengTray = (cloth: string, wood: string) =>
  frame(
    boards(wood) +
      fade(0.4, rect(94, 66, 640, 490, '#1c1a2e', 16)) +
      rect(80, 46, 640, 500, down(light(cloth, 0.15), cloth), 14) +
      repeat(30, (i) => rect(80, 60 + i * 16, 640, 1.5, dark(cloth, 0.1))) +
      [
        [210, 250, -8, 0.92],
        [400, 262, 5, 1.05],
        [590, 250, 12, 0.9],
      ]
        .map(
          ([x = 0, y = 0, turn = 0, scale = 1]) =>
            at(x + 8, y + 12, fade(0.4, oval(0, 40, 80, 210, glow('#1c1a2e'))), scale, turn) +
            at(x, y, ginseng(), scale, turn),
        )
        .join('') +
      [
        [126, 480],
        [676, 90],
        [688, 490],
      ]
        .map(([x = 0, y = 0], i) =>
          at(
            x,
            y,
            shape('M0-36Q30-12 16 18Q0 36-16 18Q-30-12 0-36z', '#6f9a52') +
              repeat(5, (k) =>
                circle(
                  14 + (k % 3) * 12,
                  18 + Math.floor(k / 3) * 13,
                  8,
                  ball('#f2675a', '#b9281f'),
                ),
              ),
            1,
            i * 80,
          ),
        )
        .join(''),
  )

/**
 * The husk leaves are painted after the kernels and wrap the lower part of the cob, so moving them
 * up would bury them under the grains.
 */
const cob = (color: string) =>
  shape('M-46 130Q-66-60-20-176Q0-204 20-176Q66-60 46 130z', dark(color, 0.3)) +
  repeat(17, (row) =>
    repeat(7, (i) => {
      // Half the width of the row, growing from about 14 at the tip to about 44 at row 7. The cap
      // at 1 holds that width from there down; without it the sine would pass its peak and the cob
      // would narrow again.
      const half = 44 * Math.sin(Math.min(1, (row + 2) / 9) * 1.45)
      // Kernels run from -half to +half in six steps. At full width they are about 13.7 wide but
      // 14.6 apart, which lets the dark cob show between them. The remainder picks exactly one
      // brightest kernel in a row, since 3 and 7 share no factor: i = 0 in row 0, i = 3 in row 1.
      return oval(
        -half + (i * half) / 3,
        -176 + row * 18,
        half / 6.4,
        8.4,
        (i * 3 + row * 5) % 7 ? light(color, i < 3 ? 0.28 : 0.06) : light(color, 0.5),
      )
    }),
  ) +
  shape('M0 190Q-110 130-74-70Q-50 40 0 110z', '#8fb85c') +
  shape('M0 190Q110 130 74-70Q50 40 0 110z', '#78a44c') +
  shape('M-30 180Q-40 90 0 60Q40 90 30 180Q0 206-30 180z', '#a5c972') +
  line('M0 184V90M-50 110Q-30 150-6 180M50 110Q30 150 6 180', '#6d9744', 3) +
  rect(-11, 180, 22, 34, '#94b56b', 7)

/**
 * Shadow and cob are painted pair by pair from left to right, so a shadow can also fall on the cob
 * before it.
 */
const cornScene = (color: string, wood: string) =>
  frame(
    boards(wood) +
      [
        [150, 300, -18],
        [310, 290, -5],
        [480, 300, 7],
        [650, 296, 19],
      ]
        .map(
          ([x = 0, y = 0, turn = 0]) =>
            at(x + 12, y + 14, fade(0.5, oval(0, 0, 90, 220, glow('#1c1a2e'))), 1.15, turn) +
            at(x, y, cob(color), 1.15, turn),
        )
        .join(''),
  )

/**
 * The number changes just the shading, with a pattern that repeats after six. The last disc fills
 * the middle of the five points.
 */
const blueberry = (i: number) =>
  circle(0, 0, 26, ball(i % 3 ? '#8499cf' : '#96a8d8', i % 2 ? '#2f3d75' : '#394a87')) +
  repeat(5, (k) => at(4, -4, shape('M-4-5L0-13 4-5z', '#24305e'), 1, k * 72)) +
  circle(4, -4, 5, '#24305e')

/**
 * Rings are painted from the outside in, so inner berries lie on top and the bowl looks heaped.
 * Loose berries and leaves use positions in the frame, not in the bowl.
 */
const berryBowl = (bowl: string, wood: string) =>
  frame(
    boards(wood) +
      at(
        400,
        300,
        fade(0.6, oval(18, 30, 270, 264, glow('#1c1a2e'))) +
          circle(0, 0, 238, ball(light(bowl, 0.5), dark(bowl, 0.1))) +
          circle(0, 0, 208, dark(bowl, 0.35)) +
          [170, 128, 86, 42, 0]
            .map((r, layer) =>
              repeat(r ? Math.round(r / 7.2) : 1, (i) => {
                // The rings hold 24, 18, 12, 6 and 1 berries. For the centre, where r is 0, the
                // fallback to 1 avoids 0 / 0, which would put NaN in the position. Adding 0.4
                // radians a layer keeps the rings from lining up.
                const angle = (i / Math.round(r / 7.2 || 1)) * Math.PI * 2 + layer * 0.4
                return at(
                  Math.cos(angle) * r,
                  Math.sin(angle) * r,
                  circle(3, 6, 27, '#1c234a') + blueberry(i + layer),
                  1.06,
                  i * 70,
                )
              }),
            )
            .join(''),
      ) +
      [
        [80, 110],
        [130, 500],
        [700, 90],
        [730, 500],
        [60, 460],
      ]
        .map(([x = 0, y = 0], i) => at(x, y, shadow(4, 8, 34, 30) + blueberry(i)))
        .join('') +
      [
        [100, 160, 40],
        [690, 460, -30],
        [745, 140, 120],
      ]
        .map(([x = 0, y = 0, turn = 0]) =>
          at(
            x,
            y,
            shape('M0-52Q36-10 0 52Q-36-10 0-52z', '#6fa65a') + line('M0-44V44', '#a9cf8a', 3),
            1,
            turn,
          ),
        )
        .join(''),
  )

const roots = ginsengTray('#c9463c', '#b08a68')

const yellow = cornScene('#f3c03f', '#a98560')

const berries = berryBowl('#eee8dc', '#b59a7c')

/**
 * The first scene of each list is also the source of its close-up, so a change to its layout can
 * move the subject out of that window.
 */
export const harvest: Record<string, Scene[]> = {
  ginseng: [roots, close(roots, 270, 60, 270, 360), ginsengTray('#e9dfc8', '#8a9a94')],
  corn: [yellow, close(yellow, 200, 60, 380), cornScene('#efe3c0', '#8a9a94')],
  blueberries: [berries, close(berries, 230, 130, 350, 350), berryBowl('#7fa7a0', '#8f7358')],
}
