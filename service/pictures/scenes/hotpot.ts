/*
 * Draws a divided pot seen from above and a table around it, using the dish and leaf builders from
 * the dishes scenes. The pot and the rolls are drawn around their own origin, and the table
 * function places them in the frame, the pot first and the side dishes after it.
 */
import {
  across,
  at,
  ball,
  circle,
  fade,
  frame,
  glow,
  light,
  line,
  oval,
  rect,
  repeat,
  ring,
  scatter,
  shape,
} from '../draw'
import { boards } from '../grounds'
import { dish, greens } from './dishes'

/**
 * The pale half and the metal divider follow the same two arcs of radius 94, so a change to one
 * path needs the same change in the other. The divider is painted later and, at 12 wide, hides the
 * seam between the broths.
 */
export const hotpot = () =>
  fade(0.6, oval(14, 26, 238, 236, glow('#1c1a2e'))) +
  rect(-238, -26, 476, 52, '#59626b', 24) +
  circle(0, 0, 206, across('#eef1f3', '#96a1a9')) +
  circle(0, 0, 188, '#c33a26') +
  circle(0, 0, 188, ball('#e3593a', '#b02f20')) +
  shape('M0-188A188 188 0 0 0 0 188A94 94 0 0 0 0 0A94 94 0 0 1 0-188z', '#f5e8c9') +
  line('M0-188A94 94 0 0 0 0 0A94 94 0 0 1 0 188', '#c3ccd2', 12) +
  scatter(34, 9, (chance) => {
    // Bubble centres run from 30 to 140 across and from -120 to 60 down. The farthest corner is
    // about 184 from the middle, just inside the pan's 188.
    const x = 30 + chance() * 110
    return circle(x, chance() * 180 - 120, 4 + chance() * 8, '#f08a4d')
  }) +
  [
    [90, -80, 20],
    [130, 10, 80],
    [70, -130, 120],
    [100, 80, 50],
    [50, -40, 0],
  ]
    .map(([x = 0, y = 0, turn = 0]) =>
      at(
        x,
        y,
        shape('M-28 0Q0-26 28 0Q0 10-28 0z', '#8f1d17') + line('M28 0L36-4', '#5d8a46', 5),
        0.8,
        turn,
      ),
    )
    .join('') +
  [
    [-120, -50],
    [-70, 60],
    [-110, 40],
    [-50, 120],
  ]
    .map(([x = 0, y = 0], i) =>
      i % 2
        ? circle(x, y, 21, ball('#ffffff', '#d9cdb2'))
        : at(
            x,
            y,
            shape('M-24 4Q-26-24 0-26T24 4z', '#a9764d') + rect(-8, 2, 16, 20, '#f3e6cc', 6),
          ),
    )
    .join('') +
  [
    [-70, -100],
    [-30, 60],
    [-140, 0],
  ]
    .map(([x = 0, y = 0]) =>
      at(x, y, shape('M0-26Q22-10 12 12Q0 24-12 12Q-22-10 0-26z', '#6fa65a'), 1, 40),
    )
    .join('')

/**
 * Fills a grid of three by three: i = 5 gives column 2, row 1, at (44, 0). Rolls are 42 wide, so
 * they just fit the steps of 44 and 42.
 */
const meatRolls = (color: string) =>
  repeat(9, (i) =>
    at(
      -44 + (i % 3) * 44,
      -42 + Math.floor(i / 3) * 42,
      circle(0, 0, 21, color) +
        ring(0, 0, 14, light(color, 0.6), 5) +
        circle(0, 0, 5, light(color, 0.5)),
    ),
  )

/**
 * The seven pieces at 0.9 radians and the six at 1.05 both add up to 6.3, almost a full circle, so
 * a different count needs a different step.
 */
export const hotpotTable = (wood: string) =>
  frame(
    boards(wood) +
      at(400, 300, hotpot(), 1.02) +
      at(96, 110, dish(106, '#f4efe5') + meatRolls('#c9574c')) +
      at(706, 116, dish(100, '#f4efe5') + greens(7, 58, ['#7fb069', '#5d9a52'])) +
      at(
        92,
        478,
        dish(98, '#5f93a3', '#eef3ee') +
          repeat(7, (i) =>
            at(
              Math.cos(i * 0.9) * 42,
              Math.sin(i * 0.9) * 42,
              shape('M-24 6Q-26-24 0-26T24 6z', '#b98658') + rect(-8, 4, 16, 20, '#f6ead2', 6),
              0.9,
              i * 24,
            ),
          ),
      ) +
      at(
        712,
        480,
        dish(92, '#f4efe5') +
          repeat(6, (i) =>
            at(
              Math.cos(i * 1.05) * 36,
              Math.sin(i * 1.05) * 36,
              rect(-20, -20, 40, 40, '#fffaf0', 6) + rect(-20, 12, 40, 8, '#e3d7bd', 4),
            ),
          ),
      ),
  )

export const pot = hotpotTable('#a87e58')
