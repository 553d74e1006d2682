/*
 * Draws bicycles, a stroller, a tent and skis, each set in an outdoor background or before a wall.
 * The object builders draw upward from a ground line near y 0, and the scenes place and enlarge
 * them with at. Colours are parameters, with lighter and darker shades derived from one base, so a
 * single argument recolours an object. Scenes needed both whole and in close-up are stored first
 * and then reused in outdoors.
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
  glow,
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
import { bricks, fir, hills, park, peaks, sky, snowfield } from '../grounds'

/**
 * The hub is 95 above the ground and the tyre, of radius 90 and width 11, reaches about 95.5, so
 * the wheel just touches y 0. Twelve spokes at steps of 30 degrees fill the circle; rims and hub
 * come afterwards and cover their ends.
 */
const wheel = (x: number) =>
  at(
    x,
    -95,
    repeat(12, (i) => at(0, 0, line('M0-10L5-82', '#b9c0c5', 1.6), 1, i * 30)) +
      ring(0, 0, 90, '#2b3036', 11) +
      ring(0, 0, 82, '#cfd5d9', 5) +
      circle(0, 0, 9, '#7b848b'),
  )

/**
 * With city left at true the bicycle gets mudguards, a rear rack, raised handlebars and a basket;
 * false leaves those off and gives it dropped handlebars. The flag is tested in three places
 * because the layers differ: mudguards go under the frame, the basket over it. Frame and fork end
 * at (-128, -95) and (132, -95), the hubs set by the wheel calls, so these numbers must move
 * together. The basket slats shorten by 3 at each end per step to follow its taper.
 */
export const bicycle = (color: string, city = true) =>
  shadow(0, 0, 240, 16) +
  wheel(-128) +
  wheel(132) +
  (city
    ? line('M-222-128A100 100 0 0 1-34-128M44-148A100 100 0 0 1 214-154', dark(color, 0.1), 9) +
      line('M-184-204H-92M-128-95L-170-200', '#59626b', 6)
    : '') +
  line('M-128-95L-18-90L-56-212L-128-95M-18-90L92-196M-54-200L86-212', color, 13) +
  line('M-50-196L84-209', light(color, 0.35), 3) +
  line('M82-238L98-186Q104-140 132-95', light(color, 0.1), 11) +
  line('M-56-212L-64-240', '#8b949b', 8) +
  shape('M-112-252Q-80-262-32-246Q-30-238-44-236L-84-232Q-110-234-112-252z', '#4a3a33') +
  (city
    ? line('M82-238L78-262Q74-276 40-270L14-262', '#8b949b', 8) +
      line('M34-269L10-261', '#4a3a33', 13)
    : line('M82-238L80-256L112-262Q140-258 130-232L112-226', '#2b3036', 9)) +
  (city
    ? shape('M108-258H196L184-188H118z', down('#d9b27c', '#b3854f')) +
      repeat(3, (i) => line(`M${111 + i * 3} ${-242 + i * 18}H${193 - i * 3}`, '#93693b', 3)) +
      repeat(5, (i) => line(`M${124 + i * 14}-256L${128 + i * 11}-190`, '#93693b', 2)) +
      rect(104, -262, 96, 8, '#a87946', 4)
    : '') +
  line('M-128-102L-20-110M-128-88L-20-72', '#5b646b', 3) +
  ring(-18, -90, 20, '#5b646b', 6) +
  line('M-18-90L4-50', '#8b949b', 7) +
  line('M-8-48H18', '#2b3036', 9)

/**
 * The hood is three shapes sharing one left edge, reaching right to 146, 94 and 46 and growing
 * lighter. They must be painted widest first, or the broad one would hide the others. Each spoke
 * line crosses the whole wheel, so three lines, 60 degrees apart, make six spokes.
 */
const stroller = (color: string) =>
  shadow(0, 0, 200, 16) +
  line('M-84-44L90-176M92-44L-90-176M-130-196L-192-262', '#59626b', 9) +
  line('M-206-252L-180-274', '#3a2f2a', 15) +
  shape('M-70-90H78L62-56H-54z', dark(color, 0.35)) +
  shape('M-140-206H146Q142-112 52-104H-48Q-136-112-140-206z', down(color, dark(color, 0.15))) +
  shape('M4-206L-2-346A144 144 0 0 1 146-206z', light(color, 0.12)) +
  shape('M4-206L-2-346Q60-340 94-206z', light(color, 0.28)) +
  shape('M4-206L-2-346Q24-330 46-206z', light(color, 0.42)) +
  rect(-148, -214, 300, 15, light(color, 0.55), 8) +
  shape('M-120-214Q-70-246-8-214z', '#fbf4e4') +
  circle(-40, -226, 14, '#f2b45c') +
  [-88, 94]
    .map(
      (x) =>
        ring(x, -44, 38, '#2b3036', 11) +
        ring(x, -44, 20, '#cfd5d9', 4) +
        circle(x, -44, 8, '#cfd5d9') +
        repeat(3, (i) => at(x, -44, line('M0-34V34', '#cfd5d9', 3), 1, i * 60)),
    )
    .join('')

/**
 * The ropes come first so that the canvas hides their upper ends. The glow is laid over the dark
 * doorway, and the open flap after it, so the light seems to come from inside. The lit left side
 * and darker right side share the apex at (0, -236).
 */
const tent = (color: string) =>
  shadow(0, 4, 320, 20) +
  line('M-150-150L-290 6M150-150L290 6', '#f3ead6', 3) +
  shape('M-250 0Q-190-220 0-236Q190-220 250 0z', across(light(color, 0.25), dark(color, 0.1))) +
  shape('M60 0Q70-160 0-236Q190-220 250 0z', dark(color, 0.14)) +
  shape('M-250 0Q-190-220 0-236Q-96-180-112 0z', light(color, 0.3)) +
  shape('M-70 0Q-56-140 0-196Q56-140 70 0z', '#4a3b38') +
  fade(0.7, oval(0, -30, 60, 70, glow('#ffd98a'))) +
  shape('M-70 0Q-56-140 0-196Q-30-90-96 0z', light(color, 0.6)) +
  line('M0-236V-196', light(color, 0.6), 4) +
  rect(-54, -14, 108, 14, '#d9705a', 6)

/**
 * The evening flag changes the sky, peaks, hills and grass, while the tent, firs and fire look the
 * same in both. The grass is painted after the firs and covers whatever part of them lies below y
 * 404.
 */
const camp = (color: string, evening: boolean) =>
  frame(
    (evening ? sky('#5d7ba6', '#f7c49a') : sky()) +
      peaks(330, evening ? '#7d83a3' : '#8fb0bb', evening ? '#fbe3d0' : '#f7f8f4') +
      hills(390, evening ? ['#6d8a86', '#5a7f6d'] : ['#9cc2ab', '#7fae85']) +
      fir(70, 424, 1.5) +
      fir(150, 410, 1) +
      fir(720, 420, 1.6) +
      fir(640, 404, 0.9) +
      rect(0, 404, 800, 196, evening ? down('#6f9566', '#4c7350') : down('#98c07a', '#74a45f')) +
      at(370, 512, tent(color), 1.1) +
      at(
        680,
        552,
        oval(0, 0, 56, 12, '#8b8378') +
          line('M-34-4L30-16M34-4L-30-16', '#6b4a35', 12) +
          shape('M0-96Q46-46 22-14H-22Q-46-40-14-62Q-8-40 0-96z', '#f0853e') +
          shape('M2-60Q22-34 10-14H-12Q-20-34 2-60z', '#ffd873') +
          fade(0.5, circle(0, -36, 90, glow('#ffc670'))),
      ),
  )

/**
 * Stands upright with the tail at y 0 and the tip at -462. The slanted stripes end exactly at ±17,
 * the edges of the ski, since nothing trims them.
 */
const ski = (color: string) =>
  shape('M-17 0V-400Q-17-452 0-462Q17-452 17-400V0z', across(light(color, 0.3), color)) +
  shape('M-17-120L17-160V-220L-17-180zM-17-300L17-340V-366L-17-326z', light(color, 0.75)) +
  rect(-14, -250, 28, 70, '#2b3036', 5) +
  rect(-18, -228, 36, 12, '#59626b', 4)

const pole = (color: string) =>
  rect(-3, -360, 6, 360, '#59626b') +
  rect(-7, -384, 14, 48, color, 6) +
  oval(0, -34, 18, 6, '#2b3036')

/**
 * The snow mound is painted after the poles and skis, so their lower ends at y 540 and 556 look
 * stuck in the snow. The opposite turns spread each pair apart towards the top.
 */
const skiScene = (color: string, strap: string) =>
  frame(
    snowfield() +
      at(290, 540, pole(strap), 1, -11) +
      at(530, 540, pole(strap), 1, 9) +
      at(372, 556, ski(color), 1.05, -5) +
      at(440, 556, ski(color), 1.05, 5) +
      shape(
        'M230 556Q300 518 400 530T590 554Q500 596 400 590T230 556z',
        down('#ffffff', '#dfeaf1'),
      ) +
      scatter(36, 2, (chance) =>
        circle(chance() * 800, chance() * 420, 2 + chance() * 3, '#ffffff'),
      ),
  )

/**
 * At scale 1.32 the top of the basket lies at 540 - 262 × 1.32, about y 194, just below the
 * close-up's upper edge of 190.
 */
const red = frame(park() + at(400, 540, bicycle('#d2553f'), 1.32))

/**
 * Scaled by 1.25, the hood reaches up to about y 108 and the body spans x 225 to 600, inside the
 * 450 square that the close-up takes from (190, 80).
 */
const pram = frame(park() + at(410, 540, stroller('#4f7f93'), 1.25))

const orange = camp('#e08a3c', false)

const carving = skiScene('#d9503f', '#ecb548')

export const outdoors: Record<string, Scene[]> = {
  bicycle: [
    red,
    close(red, 460, 190, 290),
    frame(bricks() + at(400, 540, bicycle('#3f7fa6', false), 1.32)),
    frame(bricks('#d8c5a8') + at(400, 540, bicycle('#3d8b7a'), 1.32)),
  ],
  stroller: [
    pram,
    close(pram, 190, 80, 450, 450),
    frame(bricks('#e3d2ba') + at(410, 540, stroller('#c86a5a'), 1.25)),
  ],
  tent: [orange, camp('#4f93a0', true), close(orange, 220, 240, 340)],
  skis: [carving, skiScene('#3f7fa6', '#d9614c'), close(carving, 250, 150, 300, 300)],
}
