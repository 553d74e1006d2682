/*
 * Draws a rice sack, a jar and plate of kimchi, and a honey still life. The food builders return
 * SVG strings based near y 0; rice and kimchi go through onTable, while honey arranges its own
 * table and props. Scattered grains and leaf flecks add texture, with limits that hold them to the
 * shape beneath. Paint order does the hiding, as front rims and plates are added after their
 * contents. Finished scenes are shared between full views and close-ups in pantry.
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
import { table } from '../grounds'
import { onTable } from './produce'

/**
 * The weave is 15 upright threads that bulge with the sides and 11 sagging cross threads, faded as
 * one group to stay faint. The rolled rim is painted after the heap and the loose grains, so it
 * hides the lower ones and the rice seems to sit inside. On the badge, i % 2 picks the side and
 * Math.floor(i / 2) the height: i = 5 gives a right-hand grain at y 6.
 */
const sack = (cloth: string) =>
  shadow(0, 4, 210, 20) +
  shape(
    'M-150-250Q-196-110-164-14Q0 16 164-14Q196-110 150-250z',
    across(light(cloth, 0.25), dark(cloth, 0.12)),
  ) +
  fade(
    0.28,
    repeat(15, (i) =>
      line(
        `M${-150 + i * 21} -236Q${-172 + i * 25} -110 ${-148 + i * 21} -8`,
        dark(cloth, 0.4),
        1.6,
      ),
    ) +
      repeat(11, (i) =>
        line(
          `M-166 ${-214 + i * 20}Q0 ${-196 + i * 20} 166 ${-214 + i * 20}`,
          dark(cloth, 0.4),
          1.6,
        ),
      ),
  ) +
  oval(0, -252, 158, 42, dark(cloth, 0.3)) +
  shape('M-140-256Q-80-330 0-332T140-256Q0-214-140-256z', '#fffdf5') +
  scatter(90, 3, (chance) => {
    // For draws from 0 to 1 this spans -115 to 115, narrower than the opening, whose half-width is
    // 158.
    const x = chance() * 230 - 115
    // The permitted height shrinks towards the sides so that the grains follow the mound: up to 62
    // at the centre, 29 at x 60. At x 115 the formula would give -1.25, and grains would drop
    // below the base line, so Math.max holds it at 6.
    return at(
      x,
      -250 - chance() * Math.max(6, 62 - Math.abs(x) * 0.55),
      oval(0, 0, 7, 3, chance() > 0.5 ? '#e4dcc6' : '#f5efe0'),
      1,
      chance() * 180,
    )
  }) +
  shape(
    'M-162-256Q0-196 162-256Q174-226 156-214Q0-160-156-214Q-174-226-162-256z',
    light(cloth, 0.3),
  ) +
  at(
    0,
    -96,
    circle(0, 0, 52, '#f7f0df') +
      line('M0 34V-20', '#6f9a4d', 6) +
      repeat(6, (i) =>
        at(
          i % 2 ? 10 : -10,
          -26 + Math.floor(i / 2) * 16,
          oval(0, 0, 6, 12, '#dba53c'),
          1,
          i % 2 ? 36 : -36,
        ),
      ) +
      oval(0, -40, 6, 12, '#dba53c'),
  )

/**
 * The rice ends at y -60, where the rim of the bowl begins, so the two join without a gap.
 */
const riceBowl = () =>
  shadow(0, 0, 90, 12) +
  shape('M-70-60Q-40-92 0-92T70-60z', '#fffdf5') +
  shape('M-80-60H80Q72-4 30 0H-30Q-72-4-80-60z', across('#d9a873', '#b07f49'))

/** A quarter of a pickled cabbage: pale stem on the left, red frilled leaves on the right. */
const pickled = () =>
  shape(
    'M-150 0Q-172-40-136-62Q-40-92 60-84Q96-104 112-76Q146-84 148-54Q174-40 154-18Q150 6 110 2Q-40 18-150 0z',
    across('#f3d9a4', '#c2301f'),
  ) +
  repeat(5, (i) =>
    line(
      `M${-142 + i * 4} ${-12 - i * 10}Q-20 ${-20 - i * 12} ${96 + (i % 2) * 24} ${-12 - i * 13}`,
      i % 2 ? '#b92c1c' : '#f6c99a',
      5,
    ),
  ) +
  scatter(46, 6, (chance) => {
    const x = chance() * 250 - 110
    // Flecks lie between 8 and 70 above the base and tilt at most 30 degrees either way. Three of
    // the four colours are red, which leaves green as the rarer one.
    return at(
      x,
      -8 - chance() * 62,
      oval(
        0,
        0,
        8,
        3.5,
        ['#a81f16', '#e2492f', '#d63a25', '#7fa856'][Math.floor(chance() * 4)] ?? '',
      ),
      1,
      chance() * 60 - 30,
    )
  })

/**
 * The plate reaches left to -26 and the jar right to 24, so they overlap, and the plate has to
 * come second to stand in front. The smaller, higher cabbage piece goes behind the larger one, and
 * the plate's front is painted last to cover their lower edges.
 */
const kimchi = (jar: string) =>
  at(
    -120,
    -16,
    shadow(0, 0, 170, 18) +
      shape(
        'M-86-290H86Q150-240 144-130T76 0H-76Q-138-40-144-130T-86-290z',
        across(light(jar, 0.25), dark(jar, 0.25)),
      ) +
      rect(-102, -308, 204, 26, light(jar, 0.12), 12) +
      shape('M-110-308Q0-356 110-308z', dark(jar, 0.1)) +
      circle(0, -342, 14, jar) +
      fade(0.3, shape('M-104-220Q-120-130-90-60Q-96-150-72-236z', '#ffffff')) +
      line('M-132-190Q0-160 132-190M-140-164Q0-134 140-164', light(jar, 0.2), 4),
  ) +
  at(
    160,
    14,
    shadow(0, 0, 200, 18) +
      at(10, -92, pickled(), 0.86, -4) +
      at(-8, -40, pickled(), 1.04, 2) +
      shape('M-186-38Q0-14 186-38Q150 6 70 8H-70Q-150 6-186-38z', down('#fbf8f0', '#cfc7b8')),
  )

/**
 * The honey starts at -190 and the glass at -230, which leaves a pale band below the lid. The dots
 * on the cloth follow a sine arch: the outer ones sit at y -246 and the middle one, i = 3, at
 * -260.
 */
const honeyJar = (honey: string) =>
  shadow(0, 2, 160, 18) +
  shape(
    'M-104-230H104Q134-214 134-180V-30Q134 0 104 0H-104Q-134 0-134-30V-180Q-134-214-104-230z',
    '#f7ead0',
  ) +
  shape(
    'M-122-190H122V-32Q122-12 102-12H-102Q-122-12-122-32z',
    across(light(honey, 0.3), dark(honey, 0.15)),
  ) +
  fade(0.55, shape('M-104-180H-82V-40H-104z', '#ffffff')) +
  rect(-58, -150, 116, 100, '#fdf6e3', 12) +
  [
    [-20, -112],
    [20, -112],
    [0, -78],
  ]
    .map(([x = 0, y = 0]) => at(x, y, shape('M0-20L17-10V10L0 20-17 10V-10z', honey)))
    .join('') +
  rect(-112, -262, 224, 40, across('#d8dde0', '#99a4ab'), 8) +
  shape('M-128-262Q0-312 128-262L136-226Q0-204-136-226z', '#c8604f') +
  repeat(7, (i) => circle(-96 + i * 32, -246 - Math.sin((i / 6) * Math.PI) * 14, 5, '#fbeedb'))

/**
 * The honey colour tints the jar's contents and the drop from the dipper; the comb keeps fixed
 * colours. Seven petals turned by 51.4 degrees come to roughly a full circle.
 */
const honeyScene = (honey: string, back: string) =>
  frame(
    table('#cf9f6a', back) +
      at(330, 524, honeyJar(honey), 1.28) +
      at(
        610,
        548,
        shadow(0, -4, 130, 14) +
          repeat(14, (i) => {
            // Rows hold five cells, and with 14 in total the last one has four.
            const row = Math.floor(i / 5)
            // Odd rows shift by 21, half the 42 spacing, so the cells interlock. Cell 7 is in row
            // 1 at x -84 + 84 + 21 = 21 and y -67. Changing the cell size means changing both
            // spacings.
            return at(
              -84 + (i % 5) * 42 + (row % 2) * 21,
              -104 + row * 37,
              shape('M0-25L22-12V12L0 25-22 12V-12z', '#c9821f') +
                shape('M0-18L15-9V9L0 18-15 9V-9z', i % 4 ? '#f5b840' : '#fbdc8c'),
            )
          }),
      ) +
      at(
        560,
        330,
        line('M0 0L96-120', '#b07f49', 11) +
          repeat(5, (i) =>
            at(-i * 7, i * 9, line('M-18-16L18 16', i % 2 ? '#a87340' : '#c99258', 11)),
          ) +
          shape('M-34 36Q-48 70-34 92Q-20 70-34 36z', honey),
      ) +
      [
        [80, 530],
        [130, 552],
      ]
        .map(([x = 0, y = 0]) =>
          at(
            x,
            y,
            repeat(7, (i) => at(0, 0, oval(0, -22, 8, 17, '#ffffff'), 1, i * 51.4)) +
              circle(0, 0, 11, '#f0b53c'),
          ),
        )
        .join(''),
  )

/**
 * Leaves out the two colours that the other onTable scenes pass, and so takes that function's
 * defaults.
 */
const rice = onTable(at(-60, 0, sack('#d9bf94')) + at(200, 10, riceBowl()))

const jars = onTable(kimchi('#7a4a35'), '#cfa577', '#d9cdb8')

/**
 * The close-up starts at x 430 and is 350 wide, which takes in the dipper at 560 and the whole
 * comb, from about 504 to 737.
 */
const gold = honeyScene('#eda22e', '#c7d7bd')

export const pantry: Record<string, Scene[]> = {
  'rice-sack': [
    rice,
    close(rice, 150, 90, 330),
    onTable(at(-70, 0, sack('#e9e2d2')) + at(200, 10, riceBowl()), '#b98f69', '#cfd9dc'),
  ],
  kimchi: [jars, close(jars, 400, 250, 380), onTable(kimchi('#4a4f57'), '#b98f69', '#c3d4c0')],
  honey: [gold, honeyScene('#c9751f', '#e6d2b8'), close(gold, 430, 220, 350)],
}
