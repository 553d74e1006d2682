/*
 * Draws people and animal heads as SVG strings and builds the avatar scenes from them. Standing
 * figures have their feet at 0, while busts and animal heads have origins of their own, so face
 * and heads each apply a matching offset and scale. Both hand the result to portrait, which adds
 * the coloured ground and the 400 by 400 frame. The avatar list is built while the module loads,
 * so the helpers and accessories it uses must be declared above it.
 */
import {
  across,
  at,
  ball,
  circle,
  dark,
  down,
  fade,
  frame,
  glow,
  light,
  line,
  oval,
  repeat,
  shadow,
  shape,
  type Scene,
} from './draw'

/**
 * Every field may be left out; person and bust then fill in the same default skin, hair and shirt.
 */
export interface Look {
  skin?: string
  hair?: string
  shirt?: string
  trousers?: string
  /**
   * Long hair is an extra shape painted before the body, so that it falls behind the shoulders.
   */
  long?: boolean
}

/** Somebody standing, 200 high, the feet at 0. */
export const person = ({
  skin = '#f0c4a0',
  hair = '#3a2c28',
  shirt = '#4f93a8',
  trousers = '#3f5163',
  long,
}: Look = {}) =>
  shadow(0, 0, 44, 8) +
  (long ? shape('M-24-166Q-32-118-20-112H20Q32-118 24-166z', hair) : '') +
  line('M-10-72V-6M10-72V-6', trousers, 17) +
  line('M-14-2H-6M8-2H16', '#2b3036', 10) +
  line('M-24-124Q-36-96-30-72M24-124Q36-96 30-72', dark(shirt, 0.1), 13) +
  circle(-30, -68, 6.5, skin) +
  circle(30, -68, 6.5, skin) +
  shape('M-28-122Q-26-138 0-138T28-122L24-62H-24z', across(light(shirt, 0.15), shirt)) +
  shape('M-7-146H7V-134Q0-128-7-134z', dark(skin, 0.1)) +
  circle(0, -164, 21, skin) +
  shape('M-22-162Q-26-192 0-192T22-162Q14-178-4-176T-22-162z', hair) +
  circle(-7, -163, 2.2, '#2b2a33') +
  circle(8, -163, 2.2, '#2b2a33') +
  line('M-4-154Q0-151 5-154', '#a8503f', 2)

/** Somebody sitting behind a table: the upper half. */
export const bust = (look: Look = {}) => {
  // Trousers are not read here, as the figure ends below the shoulders.
  const { skin = '#f0c4a0', hair = '#3a2c28', shirt = '#4f93a8', long } = look
  return (
    (long ? shape('M-42-130Q-58-30-36-10H36Q58-30 42-130z', hair) : '') +
    shape('M-70 20Q-70-38-20-42H20Q70-38 70 20z', across(light(shirt, 0.18), shirt)) +
    shape('M-13-66H13V-42Q0-28-13-42z', dark(skin, 0.12)) +
    circle(-37, -100, 8, skin) +
    circle(37, -100, 8, skin) +
    shape('M-37-112Q-37-148 0-148T37-112V-96Q34-58 0-56T-37-96z', skin) +
    shape('M-42-104Q-50-162 0-162T42-104Q36-130 16-134Q-10-122-30-132Q-38-122-42-104z', hair) +
    circle(-14, -100, 4, '#2b2a33') +
    circle(14, -100, 4, '#2b2a33') +
    fade(0.45, circle(-24, -86, 7, '#f08a7a') + circle(24, -86, 7, '#f08a7a')) +
    line('M-9-78Q0-70 9-78', '#a8503f', 3.5)
  )
}

/** People who turn up in many pictures. */
export const neighbours: Look[] = [
  { shirt: '#d9705a', hair: '#3a2c28', long: true },
  { shirt: '#4f93a8', hair: '#2b2a30' },
  { shirt: '#ecb548', hair: '#6b4030', long: true, trousers: '#6b5a77' },
  { shirt: '#5d9a72', hair: '#8b8f96', trousers: '#5b5048' },
  { shirt: '#f0ebe0', hair: '#2b2a30', trousers: '#3d6b5c' },
  { shirt: '#8a78a8', hair: '#4a342c', long: true },
]
/**
 * The remainder wraps round, so index 6 gives the first neighbour again. Indexes should not be
 * negative: -1 finds no entry, and person then draws its default look.
 */
export const neighbour = (i: number) => person(neighbours[i % neighbours.length])

/**
 * The figure must already be in canvas coordinates, because nothing is moved or scaled here.
 */
const portrait = (ground: string, figure: string) =>
  frame(
    shape('M0 0H400V400H0z', down(light(ground, 0.3), ground)) +
      circle(200, 190, 170, glow(light(ground, 0.6))) +
      figure,
    400,
    400,
  )

/**
 * At scale 1.95 the top of the hair lands near y 48 and the shoulders end at 403, just past the
 * lower edge, so no gap shows beneath them. The extra goes into the same group, so it uses bust
 * coordinates and is painted over the face.
 */
const face = (ground: string, look: Look, extra = '') =>
  portrait(ground, at(200, 364, bust(look) + extra, 1.95))

/**
 * The highlight is shifted 3 to the left in both eyes instead of being mirrored, so the light
 * seems to come from one side.
 */
const eyes = (x: number, y: number) =>
  [-x, x]
    .map((side) => oval(side, y, 11, 14, '#2b2a33') + circle(side - 3, y - 5, 4, '#ffffff'))
    .join('')

/**
 * y is the line where the nose begins. The nose is 14 high, and the mouth hangs from a short
 * stroke below it, so moving y moves them together.
 */
const snout = (y: number, nose: string) =>
  shape(`M-13 ${y}Q0 ${y - 9} 13 ${y}Q8 ${y + 13} 0 ${y + 14}Q-8 ${y + 13}-13 ${y}z`, nose) +
  line(
    `M0 ${y + 14}V${y + 22}M0 ${y + 22}Q-10 ${y + 34}-22 ${y + 26}M0 ${y + 22}Q10 ${y + 34} 22 ${y + 26}`,
    nose,
    4,
  )

/**
 * Multiplying x by side mirrors one ear into two. The minus sign of the y value also separates the
 * numbers, as in M-30-76, so a positive y would need a space before it. The ears come first, so
 * that the head covers their roots.
 */
export const catHead = (fur: string) =>
  [-1, 1]
    .map(
      (side) =>
        shape(`M${side * 30}-76L${side * 84}-130Q${side * 104}-70 ${side * 92}-20z`, fur) +
        shape(`M${side * 50}-74L${side * 80}-108Q${side * 88}-70 ${side * 82}-44z`, '#f0a99a'),
    )
    .join('') +
  shape('M-100 4Q-104-84 0-86T100 4Q96 78 0 80T-100 4z', ball(light(fur, 0.25), fur)) +
  line(
    'M0-80V-50M-22-78L-18-54M22-78L18-54M-96 8L-70 6M96 8L70 6M-92 28L-68 22M92 28L68 22',
    dark(fur, 0.35),
    8,
  ) +
  oval(-20, 38, 30, 24, '#fff8ec') +
  oval(20, 38, 30, 24, '#fff8ec') +
  eyes(42, -4) +
  snout(18, '#c9685e') +
  line('M-58 34L-116 26M-58 44L-112 50M58 34L116 26M58 44L112 50', '#fffaf0', 3)

/**
 * Unlike the cat's, these ears are painted after the head, because they hang down over its sides.
 */
export const dogHead = (fur: string) =>
  shape('M-92 0Q-96-92 0-94T92 0Q90 84 0 88T-92 0z', ball(light(fur, 0.3), fur)) +
  [-1, 1]
    .map((side) =>
      shape(
        `M${side * 54}-80Q${side * 126}-96 ${side * 124} 10Q${side * 118} 52 ${side * 88} 34Q${side * 84}-30 ${side * 54}-80z`,
        dark(fur, 0.28),
      ),
    )
    .join('') +
  shape('M-14-94Q-24-20-50 20Q-50 80 0 84T50 20Q24-20 14-94z', '#fff6e6') +
  eyes(40, -12) +
  shape('M-16 50H16Q20 88 0 90T-16 50z', '#e8766c') +
  snout(14, '#33292b')

/**
 * The ears turn by 9 degrees in opposite directions, and the head then covers their lower ends.
 */
const rabbit = () =>
  [-1, 1]
    .map((side) =>
      at(
        side * 42,
        -70,
        oval(0, -56, 24, 70, '#f4efe8') + oval(0, -50, 12, 50, '#f3b9b0'),
        1,
        side * 9,
      ),
    )
    .join('') +
  oval(0, 0, 98, 84, ball('#ffffff', '#e6ddd2')) +
  eyes(40, -8) +
  snout(14, '#d9827a') +
  fade(0.5, circle(-62, 24, 14, '#f3a59a') + circle(62, 24, 14, '#f3a59a'))

/**
 * The eyes are drawn by hand here: the dark ovals from eyes would hardly show on the dark patches,
 * so each pupil gets a white disc behind it.
 */
const panda = () =>
  circle(-74, -70, 34, '#33363d') +
  circle(74, -70, 34, '#33363d') +
  oval(0, 0, 106, 92, ball('#ffffff', '#e3e1dc')) +
  at(-44, -4, oval(0, 0, 25, 33, '#33363d'), 1, 24) +
  at(44, -4, oval(0, 0, 25, 33, '#33363d'), 1, -24) +
  [-40, 40].map((x) => circle(x, -6, 10, '#ffffff') + circle(x, -5, 7, '#17181c')).join('') +
  snout(22, '#33363d')

const tiger = () =>
  [-76, 76].map((x) => circle(x, -68, 32, '#e8963c') + circle(x, -66, 17, '#fbe5c7')).join('') +
  oval(0, 0, 106, 92, ball('#f9bb66', '#e38d33')) +
  line(
    'M0-88V-50M-26-84L-18-58M26-84L18-58M-104-6L-76-2M104-6L76-2M-98 22L-72 16M98 22L72 16',
    '#4a3328',
    10,
  ) +
  oval(-22, 38, 34, 27, '#fff6e6') +
  oval(22, 38, 34, 27, '#fff6e6') +
  eyes(42, -6) +
  snout(18, '#8f4638')

/**
 * Two circles of radius 14 centred on the bust's eyes at (-14, -100) and (14, -100). They have to
 * move with the eyes.
 */
const glasses = line(
  'M-28-100a14 14 0 1 0 28 0a14 14 0 1 0-28 0M0-100a14 14 0 1 0 28 0a14 14 0 1 0-28 0',
  '#3a3f45',
  3.5,
)
const cap =
  shape('M-46-116Q-46-170 0-170T46-116z', '#c8604f') +
  shape('M-46-122H46Q76-118 78-106Q40-114-46-112z', '#a8463a')
/**
 * The colour equals the hair of the one avatar that wears it; change both together.
 */
const bun = circle(0, -170, 18, '#4a342c')
/**
 * The beard covers the mouth drawn by bust, so it brings a lighter one of its own.
 */
const beard =
  shape('M-36-92Q-34-52 0-50T36-92Q22-80 12-84Q0-90-12-84Q-22-80-36-92z', '#6b6f76') +
  line('M-9-74Q0-68 9-74', '#f6d9cc', 4)

/**
 * The heads are drawn around their own centre, so this places them near the middle of the canvas.
 */
const heads = (head: string) => at(200, 226, head, 1.18)

/**
 * The flower in the last portrait has three petals at steps of 2.1 radians, close to a third of a
 * turn, and its centre is painted last.
 */
export const avatars: Record<string, Scene[]> = {
  avatar: [
    face('#f2c6a5', { hair: '#3a2c28', shirt: '#4f8577', long: true }),
    face('#a9cfd6', { hair: '#2b2a30', shirt: '#56687a' }, glasses),
    portrait('#f3d9a0', heads(catHead('#e8a860'))),
    face('#c9d8b6', { hair: '#4a342c', shirt: '#e0a13e' }, bun),
    face('#d3d6e6', { hair: '#8b8f96', shirt: '#7a4f45', skin: '#e8b690' }, beard),
    portrait('#b9d9cc', heads(dogHead('#c98d56'))),
    face('#f0d6cf', { hair: '#6b4030', shirt: '#c86a7a', long: true }, glasses),
    face('#cfe0e6', { hair: '#2b2a30', shirt: '#3f7fa6', skin: '#e8b690' }, cap),
    portrait('#e6cfd9', heads(rabbit())),
    portrait('#bfdcc0', heads(panda())),
    portrait('#a9cfd6', heads(tiger())),
    face(
      '#f6e3b8',
      { hair: '#33282a', shirt: '#d9705a', long: true },
      repeat(3, (i) =>
        at(34, -138, circle(Math.cos(i * 2.1) * 7, Math.sin(i * 2.1) * 7, 7, '#f7f3ea')),
      ) + circle(34, -138, 5, '#ecb548'),
    ),
  ],
}
