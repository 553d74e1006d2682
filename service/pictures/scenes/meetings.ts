/*
 * Draws the book club and coffee pictures from SVG strings joined back to front. The book club is
 * seen from the front, with sitters behind a table, while the coffee scene looks straight down on
 * a tabletop. Each builder takes two colours and returns a finished Scene, so the variants differ
 * only in those colours. The full scenes used for close-ups are held in constants, and meetings
 * lists the results by subject.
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
  ring,
  type Scene,
  shadow,
  shape,
} from '../draw'
import { boards, room } from '../grounds'
import { bust, neighbours } from '../people'

/**
 * The two pages mirror each other around the spine at x 0, with the right one slightly darker. The
 * coloured cover edge is painted last, along the bottom.
 */
const openBook = (color: string) =>
  shape('M0 0Q-30-16-62-4V-46Q-30-58 0-40z', '#fffdf6') +
  shape('M0 0Q30-16 62-4V-46Q30-58 0-40z', '#f3ecdc') +
  line('M-66-2Q-30-12 0 4Q30-12 66-2', color, 6)

/**
 * Book heights, gaps and colours come from remainders, so the shelves are uneven yet repeatable.
 * Book 1 on the top shelf is 44 + 13 = 57 tall and starts at 50 + 66 - 57 = 59. The height formula
 * appears twice, for top and for size, and both must match or books leave the shelf. Heights stay
 * between 44 and 63, under the 66 available. The sitters come before the table so that it cuts
 * them off at the edge; books share their x positions, and the cups stand about halfway between.
 */
const bookClub = (wall: string, cloth: string) =>
  frame(
    room(wall, '#b98d65') +
      rect(120, 40, 560, 250, across('#c99a68', '#a87748'), 6) +
      [50, 134, 218]
        .map(
          (y, row) =>
            rect(132, y, 536, 66, '#7b5638') +
            repeat(23, (i) =>
              (i * 7 + row * 5) % 11 === 0
                ? ''
                : rect(
                    136 + i * 23,
                    y + 66 - (44 + ((i * 13 + row * 7) % 20)),
                    20,
                    44 + ((i * 13 + row * 7) % 20),
                    ['#c8604f', '#4f8577', '#e0b04e', '#56687a', '#d98f6a', '#7fa7a0'][
                      (i + row * 2) % 6
                    ] ?? '',
                    2,
                  ),
            ),
        )
        .join('') +
      [110, 302, 496, 690]
        .map((x, i) => at(x, 440, bust(neighbours[[0, 3, 1, 5][i] ?? 0]), 1.12))
        .join('') +
      rect(0, 462, 800, 138, down(light(cloth, 0.2), cloth)) +
      rect(0, 460, 800, 8, light(cloth, 0.45)) +
      [110, 302, 496, 690]
        .map((x, i) =>
          at(x, 496, openBook(['#c8604f', '#4f8577', '#e0b04e', '#56687a'][i] ?? ''), 1.1),
        )
        .join('') +
      [206, 400, 594]
        .map((x) =>
          at(
            x,
            556,
            shadow(0, 0, 44, 8) +
              shape('M-26-44H26L20 0H-20z', '#ffffff') +
              oval(0, -44, 26, 6, '#8f5f3c') +
              ring(30, -26, 10, '#ffffff', 5),
          ),
        )
        .join(''),
  )

/**
 * The handle is painted before the cup, so the cup hides its inner end. Saucer, cup and coffee are
 * circles of shrinking radius, 210, 146 and 126, and must go on from largest to smallest. Three
 * hearts, in milk, coffee and milk colours, then nest to form the pattern. The beans are listed as
 * x, y and turn; with three numbers in each row, the zero defaults never apply.
 */
const coffee = (cup: string, wood: string) =>
  frame(
    boards(wood) +
      at(
        430,
        310,
        fade(0.6, oval(18, 26, 240, 236, glow('#1c1a2e'))) +
          circle(0, 0, 210, ball('#ffffff', '#ddd6c8')) +
          circle(0, 0, 150, '#cfc7b8') +
          rect(120, -22, 110, 44, cup, 20) +
          circle(0, 0, 146, ball(light(cup, 0.4), dark(cup, 0.1))) +
          circle(0, 0, 126, ball('#b9793f', '#8a5530')) +
          shape('M0 88C-90 40-92-40-50-54Q-14-62 0-28Q14-62 50-54C92-40 90 40 0 88z', '#fbeed6') +
          shape('M0 58C-58 22-60-22-34-32Q-10-36 0-12Q10-36 34-32C60-22 58 22 0 58z', '#c48a52') +
          shape('M0 34C-34 12-34-10-20-16Q-6-18 0-4Q6-18 20-16C34-10 34 12 0 34z', '#fbeed6'),
      ) +
      at(
        112,
        190,
        fade(0.4, oval(8, 14, 110, 108, glow('#1c1a2e'))) +
          circle(0, 0, 100, ball('#ffffff', '#ddd6c8')) +
          at(
            0,
            4,
            shape(
              'M-70 26Q-64-40 0-46T70 26Q48 6 30 14Q0-14-30 14Q-48 6-70 26z',
              ball('#f0bd72', '#b9752f'),
            ) + line('M-40-14L-26 10M-14-34L-10 0M14-34L10 0M40-14L26 10', '#a8652a', 5),
          ),
      ) +
      at(
        140,
        460,
        fade(0.3, rect(-70, -90, 170, 200, '#1c1a2e', 6)) +
          rect(-80, -100, 164, 196, '#4f8577', 6) +
          rect(-64, -100, 6, 196, '#7fb5a8') +
          rect(-34, -60, 90, 36, '#f4efe4', 4),
        1,
        -9,
      ) +
      [
        [690, 70, 20],
        [730, 110, 80],
        [660, 540, 130],
        [710, 520, 40],
      ]
        .map(([x = 0, y = 0, turn = 0]) =>
          at(
            x,
            y,
            oval(0, 0, 20, 14, ball('#8a5a3c', '#4a2e20')) + line('M-17 0Q0 6 17 0', '#331f16', 3),
            1,
            turn,
          ),
        )
        .join(''),
  )

/**
 * The saucer is centred on (430, 310) with radius 210, so it fills the square from (220, 100) with
 * side 420. The close-up below uses exactly those numbers; move the cup and they must change as
 * well.
 */
const latte = coffee('#5f93a3', '#a9825f')

/**
 * Shared by the full view and the close-up, whose left edge at 210 and width of 400 take in the
 * two middle sitters at x 302 and 496.
 */
const club = bookClub('#ecdcc2', '#b98557')

export const meetings: Record<string, Scene[]> = {
  'book-club': [club, bookClub('#cfdcd6', '#8a6a52'), close(club, 210, 260, 400)],
  coffee: [latte, close(latte, 220, 100, 420, 420), coffee('#d9705a', '#8a9a94')],
}
