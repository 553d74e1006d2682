/*
 * Draws a living room, a bedroom and a kitchen as SVG text, painted from the back wall to the
 * nearest objects. The scene builders start with a room, add the window, lamp and furniture at
 * fixed positions, and take a few colours that are reused across several objects so each variant
 * matches. Positions are tied to each other by plain numbers, so moving one piece often means
 * moving what stands on it. The finished scenes are built at load time and grouped by name.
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
import { hills, picture, plant, room, tree } from '../grounds'
import { sofa } from './household'

/** A window with curtains and the hills of the region behind it. */
const outlook = (x: number, y: number, w: number, h: number, curtain: string) => {
  // The nested svg element cuts its content at w by h, and the content relies on that: the grass
  // starts at 0.8 of the height and is a full h tall, so it runs far below the window. The inner
  // shift of -200 takes away the 200 given to hills, and the outer one then sets that level at
  // 0.78 of the height, 156 for a window 200 high.
  const view = at(
    x,
    y,
    rect(0, 0, w, h, down('#a9d6ea', '#f7efd9')) +
      `<svg width="${w}" height="${h}">${at(0, h * 0.78, at(0, -200, hills(200, ['#9fc4bd', '#82b08c'], w * 1.1)), 1) + rect(0, h * 0.8, w, h, '#9cc67c') + tree(w * 0.24, h * 0.9, 0.5) + tree(w * 0.8, h * 0.94, 0.65)}</svg>`,
  )
  // Curtains come last so that they hang over the frame and the rod. Each has four folds 17 wide
  // at steps of 16, and the overlap of 1 avoids gaps. The left one covers 11 of the glass and the
  // right one 8.
  return (
    rect(x - 12, y - 12, w + 24, h + 24, '#fbf9f3', 4) +
    view +
    rect(x + w / 2 - 4, y, 8, h, '#fbf9f3') +
    rect(x - 20, y + h + 8, w + 40, 12, '#efe9dc', 3) +
    rect(x - 60, y - 34, w + 120, 9, '#b08a5b', 5) +
    [x - 54, x + w - 8]
      .map((left) =>
        repeat(4, (i) =>
          rect(
            left + i * 16,
            y - 28,
            17,
            h + 70,
            across(light(curtain, 0.25), dark(curtain, 0.06)),
            5,
          ),
        ),
      )
      .join('')
  )
}

/**
 * Takes positions in the frame and hangs from its top edge. The shade is painted over the bulb and
 * ends at the bulb's middle, so just the lower half shows: for a length of 60 both meet at y =
 * 104.
 */
const pendant = (x: number, length: number, color: string) =>
  line(`M${x} 0V${length}`, '#59626b', 3) +
  fade(0.7, circle(x, length + 46, 90, glow('#fff0bf'))) +
  oval(x, length + 44, 24, 9, '#fff8dc') +
  shape(
    `M${x - 52} ${length + 44}Q${x - 44} ${length} ${x} ${length - 4}T${x + 52} ${length + 44}z`,
    across(light(color, 0.25), color),
  )

/**
 * The rug narrows from 660 in front to 440 at the back to suggest depth, and its inner part takes
 * a pale form of the sofa colour. The table follows the sofa because it stands in front of it; its
 * two ovals, 5 apart, give the top its thickness, and the vase and book must come after them.
 */
const livingRoom = (wall: string, color: string, curtain: string) =>
  frame(
    room(wall, '#cda67c') +
      outlook(300, 84, 250, 200, curtain) +
      picture(110, 110, 96, 120, '#d98f6a') +
      pendant(640, 60, '#e0a13e') +
      shape('M90 560L200 468H640L750 560z', '#eee6d6') +
      shape('M126 550L218 478H622L714 550z', light(color, 0.65)) +
      at(330, 490, sofa(color, 3), 1.08) +
      plant(700, 470, 1.6) +
      shadow(430, 572, 170, 14) +
      line('M330 548V574M530 548V574', '#8a6244', 9) +
      oval(430, 544, 140, 19, '#b98557') +
      oval(430, 539, 140, 19, '#dcae7d') +
      at(
        400,
        538,
        shape('M-16-28H16L12 0H-12z', '#f7f3ea') +
          circle(0, -40, 15, '#d9705a') +
          circle(-13, -32, 11, '#ecb548') +
          circle(13, -32, 11, '#5d9a72'),
      ) +
      rect(450, 524, 60, 9, '#4f8577', 2),
  )

/**
 * The cover has to follow the pillows: they reach down to about 404 and it starts at 396, so it
 * tucks them in. The pale fold repeats the upper edge of the cover's path, so both paths must be
 * changed together. The same colour also tints the curtains and the picture. At the bedside the
 * lampshade is painted after its pole and hides the top of it.
 */
const bedroom = (wall: string, cover: string) =>
  frame(
    room(wall, '#c9a27b') +
      outlook(520, 92, 170, 190, light(cover, 0.4)) +
      picture(210, 70, 150, 104, cover) +
      oval(360, 560, 390, 50, light(wall, 0.55)) +
      shadow(300, 558, 300, 22) +
      rect(100, 216, 370, 240, down('#c9996a', '#a87748'), 24) +
      rect(118, 236, 334, 120, light('#c9996a', 0.18), 14) +
      rect(92, 400, 386, 140, '#f7f2e7', 18) +
      rect(106, 536, 18, 24, '#8a6244') +
      rect(446, 536, 18, 24, '#8a6244') +
      at(196, 366, rect(-74, -38, 148, 76, down('#ffffff', '#e6dfd0'), 26), 1, -3) +
      at(374, 366, rect(-74, -38, 148, 76, down('#ffffff', '#e6dfd0'), 26), 1, 3) +
      shape(
        'M84 430Q84 396 120 396H450Q486 396 486 430V536Q400 552 285 540T84 540z',
        down(light(cover, 0.25), dark(cover, 0.1)),
      ) +
      shape(
        'M84 430Q84 396 120 396H450Q486 396 486 430L484 440Q280 424 86 440z',
        light(cover, 0.6),
      ) +
      fade(
        0.35,
        line(
          'M170 452Q160 500 176 538M300 452Q310 500 296 538M410 450Q402 500 414 540',
          dark(cover, 0.4),
          4,
        ),
      ) +
      shadow(570, 546, 80, 12) +
      rect(512, 430, 116, 112, down('#d6a878', '#b48455'), 6) +
      rect(520, 476, 100, 3, '#8f643c') +
      circle(570, 456, 5, '#8f643c') +
      circle(570, 506, 5, '#8f643c') +
      fade(0.8, circle(570, 350, 120, glow('#fff0bf'))) +
      rect(565, 370, 10, 54, '#8b949b') +
      oval(570, 428, 28, 6, '#8b949b') +
      shape('M540 374L552 318H588L600 374z', down('#fff6da', '#f3d695')) +
      plant(726, 520, 1.2),
  )

/**
 * Cupboards are 112 apart, and the list of positions skips 336 to 576 to leave room for the hood
 * and the oven. That list appears twice, for the upper and lower row, and must stay in step.
 * Handles sit on the right where x divides by 224, at 0 and 224, and on the left elsewhere, so the
 * doors at 0 and 112 open from the middle. Tiles end at 332, just above the worktop at 336. Pans
 * stand at 330 on the hob and the other things near 336 on the worktop, so they are painted after
 * both.
 */
const kitchen = (cupboard: string, wall: string) =>
  frame(
    room(wall, '#b8a58c') +
      repeat(3, (row) =>
        repeat(20, (i) =>
          rect(i * 40 + 1, 214 + row * 40, 38, 38, light(wall, 0.5 + ((i + row) % 3) * 0.12), 2),
        ),
      ) +
      [0, 112, 224, 576, 688]
        .map(
          (x) =>
            rect(x + 3, 44, 106, 164, down(light(cupboard, 0.12), cupboard), 5) +
            rect(x + (x % 224 ? 14 : 88), 160, 6, 34, '#e9d9b4', 3),
        )
        .join('') +
      shape('M392 60H500L540 172H352z', across('#eef1f3', '#a9b3ba')) +
      rect(344, 170, 204, 26, '#c5cdd2', 4) +
      fade(0.6, shape('M360 196H532L570 330H322z', down('#fff3c8', '#fbeec2'))) +
      rect(0, 336, 800, 22, down('#f3ece0', '#d9ccb6')) +
      rect(0, 358, 800, 176, dark(cupboard, 0.06)) +
      rect(0, 534, 800, 16, dark(cupboard, 0.5)) +
      [0, 112, 224, 576, 688]
        .map(
          (x) =>
            rect(x + 3, 364, 106, 164, down(light(cupboard, 0.16), cupboard), 5) +
            rect(x + 36, 380, 40, 6, '#e9d9b4', 3),
        )
        .join('') +
      rect(346, 362, 216, 168, across('#e3e7ea', '#aab3ba'), 6) +
      rect(366, 408, 176, 96, down('#3a434c', '#5b6670'), 8) +
      fade(0.5, oval(454, 470, 70, 30, glow('#ffb86b'))) +
      rect(366, 392, 176, 7, '#6b757d', 3) +
      repeat(4, (i) => circle(390 + i * 42, 377, 8, '#4a525b')) +
      rect(350, 330, 208, 7, '#2b3036', 3) +
      at(
        400,
        330,
        shape('M-42-50H42L38 0H-38z', across('#e8765c', '#c4513e')) +
          rect(-48, -56, 96, 9, '#f0937d', 4) +
          circle(0, -62, 7, '#2b3036') +
          fade(0.5, line('M-12-78q-10-14 0-28M12-80q-10-14 0-28', '#ffffff', 6)),
      ) +
      at(508, 330, rect(-34, -26, 68, 26, '#59626b', 5) + rect(30, -22, 54, 8, '#2b3036', 4)) +
      rect(80, 330, 150, 8, '#b4bec6', 3) +
      line('M150 334V282Q152 258 176 260 194 262 192 284', '#aab3ba', 9) +
      plant(288, 338, 0.62) +
      at(
        640,
        336,
        rect(-26, -74, 24, 74, across('#9fc79a', '#5d9a72'), 7) +
          rect(6, -58, 30, 58, across('#f3d38a', '#dba53c'), 6) +
          rect(6, -64, 30, 10, '#b08a5b', 3),
      ) +
      at(
        724,
        336,
        shape('M-48-26H48Q40 0 20 0H-20Q-40 0-48-26z', '#f7f3ea') +
          circle(-22, -32, 16, ball('#f6a35c', '#dc6f35')) +
          circle(10, -34, 17, ball('#f2786a', '#c23b38')) +
          circle(30, -28, 13, ball('#c7d96f', '#8fae46')),
      ),
  )

/**
 * Shared by the full view and the close-up, which therefore show the same furniture and colours.
 */
const bright = livingRoom('#ece3d3', '#5f9384', '#e8c48a')

const sunny = kitchen('#7fa79a', '#efe6d6')

const calm = bedroom('#dbe3df', '#5f8fa3')

/**
 * The living room and the kitchen have two full views followed by a close-up of the first; the
 * bedroom has three full views and no close-up.
 */
export const homes: Record<string, Scene[]> = {
  'living-room': [bright, livingRoom('#d3dfe0', '#d08a5a', '#f0ebe0'), close(bright, 230, 30, 400)],
  bedroom: [calm, bedroom('#f0dfd0', '#c97f6b'), bedroom('#e5e3d3', '#7f9a6b')],
  kitchen: [sunny, kitchen('#f0ebe2', '#c3d6d8'), close(sunny, 330, 160, 400)],
}
