/*
 * Draws a guitar, a winter coat, books and toy blocks, each in its own setting, as SVG text where
 * later parts cover earlier ones. The guitar and the coat stand in upright frames of 600 by 800,
 * while the other scenes keep the default frame. Irregular details such as book sizes come from
 * remainders of the index, so they repeat exactly on each run, and the fur uses scatter. The
 * exported record gathers full views, close-ups and colour variants.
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
  ring,
  scatter,
  type Scene,
  shadow,
  shape,
} from '../draw'
import { picture, plant, room } from '../grounds'

/**
 * The origin is the bottom of the body, and the neck rises to about -633. Frets start at -526 and
 * their gaps shrink by 2 each time, 30, 28, 26 and so on, because i * (31 - i) grows ever more
 * slowly; the last is at -306. The strings spread from 4.4 apart at the head to 5.2 at the bridge
 * and are painted last, over the hole and the frets.
 */
const guitar = (wood: string) =>
  shape(
    'M0 0C-120 2-128-116-86-158C-66-180-84-196-80-226C-74-274-30-280 0-272C30-280 74-274 80-226C84-196 66-180 86-158C128-116 120 2 0 0z',
    dark(wood, 0.5),
  ) +
  shape(
    'M0-8C-110-6-118-112-78-154C-56-178-76-198-72-226C-66-266-28-270 0-263C28-270 66-266 72-226C76-198 56-178 78-154C118-112 110-6 0-8z',
    across(light(wood, 0.3), wood),
  ) +
  ring(0, -172, 37, '#6b4328', 4) +
  circle(0, -172, 32, '#2f1f18') +
  shape('M34-166Q66-150 54-112Q34-120 26-142z', '#5b3422') +
  rect(-15, -540, 30, 372, across('#7a4d33', '#4e2f20')) +
  repeat(12, (i) => rect(-15, -526 + i * (31 - i), 30, 2.5, '#d9cba9')) +
  repeat(3, (i) => circle(0, -434 + i * 54, 3.5, '#f3ead2')) +
  shape('M-15-538L-23-626Q0-640 23-626L15-538z', dark(wood, 0.45)) +
  repeat(
    3,
    (i) =>
      rect(-36, -618 + i * 25, 13, 9, '#d7dbde', 4) + rect(23, -618 + i * 25, 13, 9, '#d7dbde', 4),
  ) +
  rect(-36, -80, 72, 13, '#4e2f20', 4) +
  repeat(6, (i) => line(`M${-11 + i * 4.4} -600L${-13 + i * 5.2} -74`, '#f1ecdd', 1.1))

/**
 * Width and height are given both to room and to frame and must agree. At a scale of 1.12 the
 * guitar nearly reaches the top edge, so there is little space to enlarge it.
 */
const guitarScene = (wood: string, wall: string) =>
  frame(
    room(wall, '#b98d65', 600, 800, 620) +
      picture(400, 130, 120, 150, '#6d93a8') +
      oval(300, 728, 270, 46, '#d9705a') +
      oval(300, 728, 240, 38, '#ecd9b4') +
      plant(506, 690, 1.3) +
      shadow(280, 736, 130, 16) +
      line('M210 740L262 600M350 740L300 600M224 690H330', '#3a4149', 10) +
      at(276, 722, guitar(wood), 1.12, -5),
    600,
    800,
  )

/**
 * Sleeves are painted before the body, which hides their inner edges, and the hood and fur go over
 * the collar. Seams on the body widen by 3 a row on each side, from 116 to 137, to follow the
 * flare towards the hem at 138.
 */
const coat = (color: string, fur: string) =>
  line('M0-392V-420Q0-440 16-436', '#8b949b', 6) +
  line('M-100-336L0-392L100-336', '#b98d61', 13) +
  shape(
    'M-108-326Q-196-296-214 66Q-178 84-146 70L-112-150z',
    across(light(color, 0.1), dark(color, 0.1)),
  ) +
  shape('M108-326Q196-296 214 66Q178 84 146 70L112-150z', across(color, dark(color, 0.25))) +
  repeat(7, (i) =>
    line(
      `M${-186 - i * 3} ${-200 + i * 38}Q-160 ${-186 + i * 38} ${-126 - i * 2} ${-194 + i * 38}M${186 + i * 3} ${-200 + i * 38}Q160 ${-186 + i * 38} ${126 + i * 2} ${-194 + i * 38}`,
      dark(color, 0.35),
      3,
    ),
  ) +
  shape(
    'M-112-326Q0-376 112-326L138 96Q0 122-138 96z',
    across(light(color, 0.22), dark(color, 0.08)),
  ) +
  repeat(8, (i) =>
    line(
      `M${-116 - i * 3} ${-262 + i * 45}Q0 ${-242 + i * 45} ${116 + i * 3} ${-262 + i * 45}`,
      dark(color, 0.32),
      3,
    ),
  ) +
  repeat(8, (i) =>
    fade(
      0.35,
      line(
        `M${-108 - i * 3} ${-252 + i * 45}Q-60 ${-240 + i * 45}-20 ${-241 + i * 45}`,
        '#ffffff',
        5,
      ),
    ),
  ) +
  rect(-5, -330, 10, 436, dark(color, 0.5), 4) +
  line('M-92-40L-50-10M92-40L50-10', dark(color, 0.55), 6) +
  shape('M-98-318Q-112-420 0-424T98-318Q50-282 0-280T-98-318z', dark(color, 0.25)) +
  scatter(56, 9, (chance) => {
    // Tufts sit on the edge of an oval of 86 by 62, not inside it, so one draw for the angle is
    // enough. The dark opening painted afterwards covers their inner parts.
    const angle = Math.PI * 2 * chance()
    return circle(
      Math.cos(angle) * 86,
      -346 + Math.sin(angle) * 62,
      15 + chance() * 10,
      light(fur, chance() * 0.5),
    )
  }) +
  oval(0, -342, 62, 42, dark(color, 0.5))

/**
 * The coat is placed so that its hook, about 440 above its origin, reaches the rail at y = 172 to
 * 198. Moving one without the other leaves it hanging in the air.
 */
const coatScene = (color: string, fur: string, wall: string) =>
  frame(
    room(wall, '#b99a7a', 600, 800, 700) +
      rect(90, 172, 420, 26, '#c3976a', 6) +
      repeat(3, (i) => circle(156 + i * 144, 185, 9, '#7b5a3d')) +
      shadow(330, 420, 250, 330, 0.4) +
      at(300, 600, coat(color, fur)) +
      line('M444 188V250', '#d9705a', 18) +
      shape('M420 244H470L480 430H412z', '#d9705a') +
      repeat(4, (i) => rect(416, 280 + i * 38, 60, 10, '#f4e5cc')),
    600,
    800,
  )

/**
 * Shared by the stack and the shelf. The shelf moves through it in steps of 3, which reaches all
 * seven colours before repeating; a length divisible by 3 would leave some out.
 */
const spines = ['#c8604f', '#4f8577', '#e0b04e', '#56687a', '#d98f6a', '#7d6b96', '#7fa7a0']

/**
 * Grows upwards from y = 0, the surface it stands on, with i = 0 as the lowest book.
 */
export const bookStack = (start: number, count: number) =>
  shadow(0, 0, 190, 16) +
  repeat(count, (i) => {
    // Wraps around the list: start 3 with i = 5 gives index 1. A negative start could miss the
    // list and end in the fallback.
    const color = spines[(start + i) % spines.length] ?? ''
    // Widths stay between 231 and 290; the first three are 290, 253 and 276.
    const width = 290 - ((i * 37) % 60)
    // Centres the book and then moves it sideways by -14 to 15, so the pile looks uneven.
    const x = -width / 2 + ((i * 23) % 30) - 14
    // Steps of 38 for books 36 high leave a gap of 2 between them.
    const y = -38 * (i + 1)
    // The pages stick out 2 beyond the cover on the right and are painted over it.
    return (
      rect(x, y, width, 36, down(light(color, 0.12), dark(color, 0.12)), 5) +
      rect(x + width - 26, y + 5, 28, 26, '#f6efdf') +
      repeat(4, (k) => rect(x + width - 26, y + 9 + k * 5, 28, 1.2, '#d5c9b0')) +
      rect(x + 22, y, 7, 36, light(color, 0.5)) +
      rect(x + 52, y + 15, 90, 6, light(color, 0.6), 3)
    )
  })

const shelfBooks = (x: number, base: number, count: number, start: number) =>
  repeat(count, (i) => {
    const color = spines[(start + i * 3) % spines.length] ?? ''
    // Heights vary from 128 to 171, starting with 128, 157 and 142. The book is then drawn upwards
    // from the shelf, which is why base is its lower edge.
    const height = 128 + ((i * 29) % 44)
    return at(
      x + i * 36,
      base,
      rect(0, -height, 34, height, across(light(color, 0.15), color), 3) +
        rect(5, -height + 18, 24, 5, light(color, 0.6)) +
        rect(5, -height + 28, 24, 3, light(color, 0.6)) +
        rect(12, -40, 10, 18, light(color, 0.5), 3),
    )
  })

/**
 * The same start goes to shelf and stack, so both begin with the same colour. Nine books end at
 * 772, inside the frame's 800.
 */
const booksScene = (start: number, wall: string) =>
  frame(
    rect(0, 0, 800, 600, down(light(wall, 0.2), wall)) +
      rect(420, 190, 400, 18, '#b98a5f') +
      shelfBooks(450, 190, 9, start) +
      rect(0, 430, 800, 170, down('#b98557', '#d9ae80')) +
      at(300, 522, bookStack(start, 6), 1.22) +
      at(
        620,
        530,
        shadow(0, 0, 80, 12) +
          circle(0, -48, 48, ball('#f0806a', '#bf3f38')) +
          line('M0-92Q2-112 14-118', '#6b4a35', 6) +
          shape('M10-108Q40-130 56-108Q34-92 10-108', '#6fa66a'),
      ),
  )

/**
 * Here y is the lower edge, as it is for roof and arch, so a piece rests on another when its y
 * equals the lower one's y minus its height.
 */
const block = (x: number, y: number, w: number, h: number, color: string) =>
  rect(x, y - h, w, h, across(light(color, 0.22), color), 5) +
  rect(x + 4, y - h + 4, w - 8, 5, light(color, 0.5), 2)

const roof = (x: number, y: number, w: number, h: number, color: string) =>
  shape(
    `M${x} ${y}L${x + w / 2} ${y - h}L${x + w} ${y}z`,
    across(light(color, 0.25), dark(color, 0.05)),
  )

/**
 * The size is fixed at 140 by 80, with feet 35 wide and a round opening of 70 between them.
 */
const arch = (x: number, y: number, color: string) =>
  shape(`M${x} ${y}v-80h140v80h-35a35 35 0 0 0-70 0z`, across(light(color, 0.2), color))

/**
 * The middle tower shows the sums: the arch stands at 530 and is 80 high, the next block starts at
 * 450, the one above at 414 and the roof at 346. Changing a height shifts all that follows. The
 * result has already been through close, so even the full view is a section of the frame.
 */
const blocks = (wall: string, [a = '', b = '', c = '', d = '']: string[]) =>
  close(
    frame(
      room(wall, '#d0ab80') +
        oval(400, 530, 380, 66, '#cfe0da') +
        oval(400, 530, 340, 54, '#e4eee9') +
        shadow(390, 530, 290, 22) +
        block(200, 530, 80, 80, a) +
        block(200, 448, 80, 80, b) +
        roof(194, 368, 92, 66, c) +
        arch(292, 530, d) +
        block(292, 450, 140, 36, a) +
        block(328, 414, 68, 68, c) +
        roof(316, 346, 92, 76, b) +
        block(444, 530, 80, 80, c) +
        block(444, 448, 80, 80, d) +
        roof(438, 368, 92, 66, a) +
        circle(590, 500, 34, ball(light(b, 0.4), b)) +
        at(664, 530, block(-30, 0, 60, 60, c), 1, 8) +
        at(110, 540, roof(-40, 0, 80, 70, d), 1, -4),
    ),
    60,
    130,
    620,
  )

const brown = guitarScene('#d08a45', '#dbe2d6')

const olive = coatScene('#5c7a63', '#c9a883', '#ece4d8')

const novels = booksScene(0, '#cddad3')

const castle = blocks('#f0dfca', ['#d9614c', '#4f93a8', '#ecb548', '#6fa66a'])

/**
 * The close-up of the blocks narrows a scene that was already cropped once, unlike the other
 * three, which start from a whole frame.
 */
export const leisure: Record<string, Scene[]> = {
  guitar: [brown, close(brown, 140, 420, 290), guitarScene('#a8492f', '#ecdcc2')],
  'winter-coat': [
    olive,
    close(olive, 150, 160, 300, 300),
    coatScene('#b9493f', '#efe6d8', '#d3dfe0'),
  ],
  books: [novels, close(novels, 100, 250, 420), booksScene(3, '#e8d6c0')],
  'toy-blocks': [
    castle,
    close(castle, 270, 250, 280, 280),
    blocks('#d5e2e4', ['#e39a86', '#8fbcae', '#f3d38a', '#94a8cf']),
  ],
}
