/*
 * Draws the piano, taekwondo and painting pictures as strings of SVG marks. Small builders draw
 * one object around its own origin, with the floor near y 0 and height as negative y. Room
 * builders place these with at and pass the joined string to frame, which gives a Scene. Strings
 * join in painting order, so whatever is added later covers what came before. The scenes are built
 * once, when the module loads, and lessons collects them by subject.
 */
import {
  across,
  at,
  ball,
  circle,
  close,
  dark,
  down,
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
import { picture, plant, room } from '../grounds'
import { person } from '../people'

/**
 * The white keys are one pale strip cut by 27 thin lines, 17.1 apart, which makes 28 keys. Black
 * keys sit over those same lines, and steps 2 and 6 of each group of seven are left out, giving
 * the usual groups of two and three: 20 black keys in all. The two repeats must share the 17.1
 * step, or the black keys drift off the gaps. The sheet music is painted last, so it lies over the
 * upper panel.
 */
const piano = (wood: string) =>
  shadow(0, 0, 310, 22) +
  rect(-250, -330, 500, 330, across(light(wood, 0.2), dark(wood, 0.12)), 8) +
  rect(-262, -342, 524, 20, light(wood, 0.18), 6) +
  rect(-226, -306, 452, 118, dark(wood, 0.2), 6) +
  rect(-226, -96, 452, 84, dark(wood, 0.2), 6) +
  rect(-274, -176, 548, 26, dark(wood, 0.35), 4) +
  rect(-240, -174, 480, 42, '#fffdf6', 2) +
  repeat(27, (i) => rect(-240 + (i + 1) * 17.1, -174, 1.5, 42, '#c9c2b3')) +
  repeat(27, (i) =>
    [2, 6].includes(i % 7) ? '' : rect(-228 + i * 17.1, -174, 10, 26, '#23262b', 1.5),
  ) +
  rect(-278, -134, 556, 20, light(wood, 0.12), 5) +
  rect(-268, -116, 26, 116, wood) +
  rect(242, -116, 26, 116, wood) +
  shape('M-92-190L-84-286H84L92-190z', '#fffdf6') +
  rect(-1, -286, 2, 96, '#c9c2b3') +
  repeat(
    4,
    (i) =>
      rect(-76, -272 + i * 20, 66, 1.6, '#8b949b') + rect(12, -272 + i * 20, 66, 1.6, '#8b949b'),
  ) +
  repeat(8, (i) => {
    // The eight notes run from x -70 to 63, and none of them crosses the spine of the booklet at
    // 0.
    const x = -70 + i * 19
    // The remainder scatters the notes without chance, so the sheet looks the same on each load.
    // Note 3 gives 81 % 62 = 19, so y is -247. The offset stays below 62, which keeps heads and
    // stems inside the page, whose edges are at -286 and -190.
    const y = -266 + ((i * 27) % 62)
    return oval(x, y, 5, 4, '#2b3036') + line(`M${x + 4} ${y}v-14`, '#2b3036', 1.8)
  }) +
  repeat(3, (i) => rect(-26 + i * 20, -10, 12, 8, '#d9a441', 3))

/**
 * The stool comes after the piano because it stands nearer the viewer. The candle's base at y 148
 * rests on the piano lid, which spans about 134 to 156 (510 - 342 × 1.1 and 22 below), so moving
 * or scaling the piano means moving the candle too.
 */
const pianoRoom = (wood: string, wall: string) =>
  frame(
    room(wall, '#c39a6f') +
      picture(556, 70, 120, 96, '#7fa79a') +
      plant(690, 470, 1.5) +
      at(340, 510, piano(wood), 1.1) +
      at(
        340,
        572,
        shadow(0, 0, 110, 12) +
          line('M-76-60V-4M76-60V-4', dark(wood, 0.2), 12) +
          rect(-96, -86, 192, 32, down('#d9705a', '#b24c3c'), 12),
      ) +
      at(
        540,
        148,
        rect(-30, -66, 14, 66, '#f7f3ea', 3) +
          shape('M-23-92Q-12-74-23-66Q-34-74-23-92z', '#f5b14c'),
      ),
  )

/**
 * Both legs are painted before the jacket so that it hides their tops, and the belt goes on after
 * the jacket. The origin is close to the standing foot, while the raised foot ends at about (204,
 * -298), so leave room to the right and above when placing the figure.
 */
const kick = (belt: string) =>
  shadow(-20, 0, 110, 12) +
  line('M-26-170L-34-6', '#e3e6e4', 40) +
  oval(-28, -6, 26, 10, '#f0c4a0') +
  line('M-14-180L96-238L186-286', '#ffffff', 38) +
  at(204, -298, oval(0, 0, 27, 12, '#f0c4a0'), 1, -58) +
  line('M40-204L90-230', '#dfe3e2', 4) +
  shape('M-84-312Q-60-334-24-324L12-190Q-16-166-56-176z', across('#ffffff', '#dfe4e6')) +
  line('M-52-324L-28-270L-34-322', '#2b3036', 7) +
  line('M-70-300L-116-256L-84-222M-34-300L14-268L40-300', '#f7f8f6', 26) +
  circle(-80, -216, 14, '#f0c4a0') +
  circle(46, -306, 14, '#f0c4a0') +
  line('M-58-194L8-208', belt, 14) +
  line('M-26-200L-40-152M-22-200L-14-154', belt, 9) +
  at(
    -62,
    -366,
    circle(0, 0, 35, '#f0c4a0') +
      shape('M-37 2Q-42-44 0-44T36-4Q20-24-4-20Q-22-18-30 4z', '#2b2a30') +
      circle(10, 0, 3.5, '#2b2a33') +
      circle(26, 0, 3.5, '#2b2a33') +
      line('M12 16H24', '#a8503f', 3.5),
  )

/**
 * The three figures at the back stand at y 446 and are painted before the large kicker at 556, who
 * may overlap them. The mats pair supplies the two colours of the chequered floor.
 */
const dojang = (belt: string, wall: string, mats: [string, string]) =>
  frame(
    rect(0, 0, 800, 430, down(light(wall, 0.3), wall)) +
      repeat(
        5,
        (i) =>
          rect(20 + i * 160, 60, 120, 200, '#fffaf0', 4) +
          rect(28 + i * 160, 68, 104, 184, down('#cfe6ee', '#f5ecd8')) +
          rect(78 + i * 160, 68, 4, 184, '#fffaf0') +
          rect(28 + i * 160, 156, 104, 4, '#fffaf0'),
      ) +
      rect(0, 340, 800, 90, '#b98a5f') +
      repeat(20, (i) => rect(i * 40, 340, 2, 90, '#a0724a')) +
      repeat(3, (row) =>
        repeat(9, (i) => {
          // Full width of a tile along its far edge: 100, 134 and 168 for the three rows.
          const half = 100 + row * 34
          const y = 430 + row * 50
          // Centring on 400 makes the tiles spread evenly to both sides. In row 0 the nine tiles
          // run from -50 to 850, past both edges of the 800 wide picture.
          const x = 400 + (i - 4.5) * half
          // The near edge uses half + 34, which is the far width of the next row, so the rows meet
          // without gaps. The last row is 70 deep instead of 50 to reach y 600.
          return shape(
            `M${x} ${y}h${half}L${400 + (i - 3.5) * (half + 34)} ${y + (row === 2 ? 70 : 50)}H${400 + (i - 4.5) * (half + 34)}z`,
            (i + row) % 2 ? mats[0] : mats[1],
          )
        }),
      ) +
      [90, 170, 690]
        .map((x, i) =>
          at(
            x,
            446,
            person({ shirt: '#f7f8f6', trousers: '#eceeed', hair: i % 2 ? '#4a342c' : '#2b2a30' }),
            0.95,
          ),
        )
        .join('') +
      at(380, 556, kick(belt), 1.2),
  )

/**
 * The landscape is painted from sky to meadow inside a margin of 10 on the sheet. Nothing clips
 * it, so the hill and meadow paths must keep their own sides at ±146 and their base at -184. The
 * flowers use i % 3 for both height and colour, so each colour keeps to its own row.
 */
const easel = (paint: string) =>
  shadow(0, 0, 190, 16) +
  line('M-20-420L-130-4M20-420L130-4M0-420V-30', '#b07f49', 14) +
  rect(-150, -176, 300, 16, '#c99a5f', 4) +
  rect(-156, -410, 312, 236, '#fffdf6', 4) +
  rect(-146, -400, 292, 216, down('#a9d6ea', '#f9e3bd')) +
  circle(66, -342, 24, '#fff3c4') +
  shape('M-146-290L-80-350-30-300 20-340 146-262V-184H-146z', '#8fa8bd') +
  shape('M-146-262Q-40-300 40-256T146-260V-184H-146z', paint) +
  shape('M-146-220Q0-256 146-214V-184H-146z', dark(paint, 0.2)) +
  repeat(12, (i) =>
    circle(-128 + i * 23, -206 + (i % 3) * 9, 6, ['#e8694a', '#f3c65a', '#ffffff'][i % 3] ?? ''),
  )

/**
 * The rows mix text and numbers, so their members have a joint type; Number and String narrow it
 * again without changing the values.
 */
const palette = () =>
  shadow(6, 8, 120, 60) +
  shape(
    'M-110 0Q-104-62 0-62T112 0Q110 48 50 44Q20 40 10 56Q-90 62-110 0z',
    across('#e6bd85', '#c4935a'),
  ) +
  oval(44, 16, 15, 10, '#8f643c') +
  [
    ['#d9483b', -70, -12],
    ['#f3c03f', -36, -36],
    ['#5fa3a8', 8, -42],
    ['#4f8577', 52, -30],
    ['#ffffff', 80, -4],
    ['#7d6b96', -60, 24],
  ]
    .map(([color, x, y]) =>
      circle(Number(x), Number(y), 15, ball(light(String(color), 0.3), String(color))),
    )
    .join('')

/**
 * The brush pot stands at y 430, the top of the side table. Its brushes start at the rim, 70 above
 * that, and so can be painted after the pot. The same palette serves twice, small by the table and
 * larger near the floor.
 */
const studioRoom = (paint: string, wall: string) =>
  frame(
    room(wall, '#b9a083') +
      picture(560, 70, 120, 150, '#d98f6a') +
      picture(700, 100, 80, 100, '#7fa79a') +
      at(330, 550, easel(paint), 1.16) +
      rect(560, 430, 220, 14, '#b98557', 4) +
      line('M584 444V570M756 444V570', '#8a6244', 12) +
      at(
        636,
        430,
        shape('M-30-70H30L26 0H-26z', across('#f7f3ea', '#cfc7b8')) +
          line('M-14-70L-28-142M2-70V-156M16-70L32-138', '#b98557', 7) +
          oval(-29, -148, 7, 13, '#d9483b') +
          oval(2, -164, 7, 13, '#3f7fa6') +
          oval(33, -144, 7, 13, '#4f8577'),
      ) +
      at(716, 416, palette(), 0.45) +
      at(110, 560, palette(), 0.7),
  )

/**
 * Kept in a constant because the full view and its close-up share this one scene. It runs on load,
 * so it has to stay below the builders it calls.
 */
const upright = pianoRoom('#6b3f2e', '#e6ddcc')

const drawing = studioRoom('#7fae62', '#e6e0d3')

export const lessons: Record<string, Scene[]> = {
  piano: [upright, close(upright, 110, 170, 400), pianoRoom('#2f343b', '#d3dfe0')],
  taekwondo: [
    dojang('#26252b', '#e3d8c3', ['#4f7f93', '#c8604f']),
    dojang('#c9382c', '#d3dfd8', ['#5d9a82', '#e0b04e']),
  ],
  painting: [drawing, close(drawing, 150, 40, 380), studioRoom('#d98f4a', '#d3dfe0')],
}
