/*
 * Draws phones and laptops on desks as SVG strings. Each device is drawn around its own origin
 * from a body colour, with lighter and darker shades derived from it, so one argument recolours
 * the whole object. Scene builders lay down the surface first, then the placed and turned device,
 * then nearby objects, and hand the string to frame.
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
import { picture, plant } from '../grounds'

/**
 * The landscape is not clipped to the screen. Its lower corners repeat the screen's radius
 * instead: 91 less 65 is 26. If the screen's size or rounding changes, both hill paths must change
 * too. The third icon takes the body colour.
 */
const phoneFace = (color: string) =>
  rect(-100, -206, 200, 412, '#20242a', 34) +
  rect(-91, -197, 182, 394, down('#7fb7cf', '#f6d9ac'), 26) +
  shape('M-91 60Q-40 0 10 50T91 30V171Q91 197 65 197H-65Q-91 197-91 171z', '#5d9a86') +
  shape('M-91 110Q-20 60 40 110T91 100V171Q91 197 65 197H-65Q-91 197-91 171z', '#3e7868') +
  circle(38, -70, 22, '#fff5d6') +
  rect(-26, -188, 52, 13, '#20242a', 7) +
  repeat(4, (i) =>
    rect(-74 + i * 39, 138, 30, 30, ['#ffffff', '#f2b45c', color, '#e36f5c'][i] ?? color, 8),
  ) +
  fade(0.16, shape('M-30-197H60L-40 197H-91V-20z', '#ffffff'))

/**
 * Uses the same 200 by 412 outline as the front, so the two match when shown side by side. The
 * three lenses fit inside the camera plate, which ends at x 6 and y -94.
 */
const phoneBack = (color: string) =>
  rect(-100, -206, 200, 412, dark(color, 0.25), 34) +
  rect(-95, -201, 190, 402, across(light(color, 0.3), color), 30) +
  rect(-80, -186, 86, 92, dark(color, 0.1), 22) +
  [
    [-58, -162],
    [-58, -118],
    [-18, -140],
  ]
    .map(
      ([x = 0, y = 0]) =>
        circle(x, y, 17, '#1d2127') +
        circle(x, y, 9, '#3c4f66') +
        circle(x - 4, y - 4, 3, '#ffffff'),
    )
    .join('') +
  circle(-18, -174, 5, '#fff2c2')

/**
 * Wood grain over a plain gradient. Each streak asks chance separately for its start x, start y
 * and length, so the three vary independently.
 */
const desk = (wood: string) =>
  rect(0, 0, 800, 600, down(light(wood, 0.12), wood)) +
  scatter(30, 6, (chance) =>
    fade(
      0.22,
      line(
        `M${chance() * 700} ${chance() * 600}q80 8 ${100 + chance() * 200} 0`,
        dark(wood, 0.4),
        2,
      ),
    ),
  )

/**
 * With both set, back and front lie side by side at opposite angles; otherwise one front is shown
 * larger. Each shadow is inside its phone's group and turns with it.
 */
const phoneScene = (color: string, wood: string, both: boolean) =>
  frame(
    desk(wood) +
      rect(520, -40, 330, 230, '#f4efe4', 8) +
      fade(
        0.4,
        repeat(6, (i) => rect(548, 24 + i * 26, 250, 3, '#aebac2')),
      ) +
      at(
        700,
        170,
        rect(-6, -90, 12, 170, '#e0a13e', 4) + shape('M-6 80H6L0 102z', '#f3dcb3'),
        1,
        58,
      ) +
      (both
        ? at(290, 318, shadow(16, 24, 150, 240, 0.6) + phoneBack(color), 1, -13) +
          at(520, 316, shadow(16, 24, 150, 240, 0.6) + phoneFace(color), 1, 9)
        : at(400, 305, shadow(16, 24, 150, 240, 0.6) + phoneFace(color), 1.18, -6)) +
      shadow(96, 510, 110, 100) +
      circle(84, 500, 84, '#efe8da') +
      circle(84, 500, 60, '#f9f5ec') +
      circle(84, 500, 52, ball('#9a6a45', '#6b4328')),
  )

/**
 * The screen half ends at y -14 and the base begins at -18, so the base, painted later, covers the
 * join. The base flares from 206 to 262 on each side, and the key rows widen with it.
 */
const laptop = (color: string, screen: string) =>
  shadow(0, 60, 320, 26) +
  rect(-206, -292, 412, 278, dark(color, 0.5), 16) +
  rect(-194, -280, 388, 248, down(light(screen, 0.35), screen), 6) +
  shape('M-194-110Q-100-190 0-120T194-150V-32H-194z', dark(screen, 0.15)) +
  shape('M-194-70Q-60-130 80-74T194-90V-32H-194z', dark(screen, 0.35)) +
  circle(90, -216, 24, '#fff4d4') +
  rect(-120, -56, 240, 16, '#f7f5ee', 8) +
  repeat(6, (i) =>
    rect(-92 + i * 34, -53, 10, 10, ['#e36f5c', '#f2b45c', '#5fb3a2'][i % 3] ?? '', 3),
  ) +
  fade(0.1, shape('M-60-280H80L-80-32H-194V-90z', '#ffffff')) +
  shape('M-206-18H206L262 52H-262z', down(light(color, 0.1), light(color, 0.4))) +
  shape('M-262 52H262L254 64H-254z', dark(color, 0.2)) +
  repeat(4, (row) =>
    repeat(13, (i) => {
      // Half the row's width, from 182 at the back to 215 at the front, which imitates
      // perspective.
      const half = 182 + row * 11
      // Thirteen equal slots fill the row: 28 wide in the first, about 33 in the last.
      const key = (half * 2) / 13
      // Each key is inset by 1.5 on both sides, leaving gaps of 3. Rows are 9.5 apart and keys 7.5
      // high, so the last row ends at y 25, clear of the trackpad at 30.
      return rect(-half + i * key + 1.5, -11 + row * 9.5, key - 3, 7.5, dark(color, 0.6), 2)
    }),
  ) +
  shape('M-62 30H62L68 48H-68z', dark(color, 0.08))

/**
 * The mug's handle is a full ring painted before the mug, which hides its inner part.
 */
const laptopScene = (color: string, screen: string, wall: string) =>
  frame(
    rect(0, 0, 800, 600, down(light(wall, 0.25), wall)) +
      picture(70, 60, 110, 140, '#c98d6a') +
      rect(0, 400, 800, 200, down('#c08f62', '#dbb083')) +
      plant(690, 446, 1.35) +
      at(390, 486, laptop(color, screen), 1.12) +
      at(
        96,
        520,
        shadow(6, 0, 70, 12) +
          ring(44, -42, 20, '#d9614c', 9) +
          shape('M-44-88H44L38 0H-38z', across('#ee8a70', '#cf5845')) +
          oval(0, -88, 44, 9, '#5f3b26'),
      ),
  )

/**
 * Held in a constant so the close-up reuses the very scene shown whole.
 */
const dawn = laptopScene('#c5cace', '#6fa5b8', '#d9cdbb')

const phone = phoneScene('#5f8f9f', '#b98a62', true)

/**
 * The second phone scene repeats the first one's colours with only the front showing.
 */
export const devices: Record<string, Scene[]> = {
  phone: [phone, phoneScene('#5f8f9f', '#b98a62', false), phoneScene('#d98a78', '#8fa3a0', true)],
  laptop: [dawn, close(dawn, 130, 330, 330), laptopScene('#767f8a', '#a87f9c', '#c3d2d4')],
}
