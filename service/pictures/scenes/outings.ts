/*
 * Draws hiking, football and a snowy village as layered SVG strings, from sky down to foreground.
 * Depth comes from placement: figures lower in the picture get a larger scale and are painted
 * later, so they overlap those farther off. A boolean selects the season or the time of day and
 * swaps only background and ground colours. The outings record holds the finished scenes, built
 * when the module loads.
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
  rect,
  repeat,
  scatter,
  type Scene,
  shadow,
  shape,
} from '../draw'
import { cloud, fir, hills, peaks, sky, tree } from '../grounds'
import { type Look, neighbour, person } from '../people'

/**
 * A disc in the hair colour is painted over the figure's head, which turns it into a view from
 * behind, and the backpack follows for the same reason. A look without hair gets the dark brown
 * fallback. The stick comes first, so the body may cover it.
 */
const hiker = (look: Look, pack: string) =>
  at(
    0,
    0,
    line('M44-70L62 0', '#8a6244', 5) +
      person(look) +
      circle(0, -166, 22, look.hair ?? '#3a2c28') +
      rect(-25, -134, 50, 62, across(light(pack, 0.2), pack), 13) +
      rect(-17, -104, 34, 24, dark(pack, 0.18), 6) +
      rect(-27, -146, 54, 14, '#ecb548', 7),
  )

/**
 * Autumn changes just the nearer hill layer and the meadow; the firs, path and walkers stay as
 * they are.
 */
const trail = (autumn: boolean) => {
  // Both choices hold two colours, so the empty-string fallbacks further down are never reached.
  const [back, front] = autumn ? ['#d9a45a', '#b9793f'] : ['#8dbb9d', '#6fa66a']
  // The path widens from 40 at y 384 to 260 at y 600, which makes it recede. The walkers follow
  // the same perspective, at y 470, 520 and 582 with scales 0.72, 0.92 and 1.18; a new one needs a
  // scale to suit its height and a place in this order. The meadow comes after the firs and hides
  // any part of them below its edge.
  return frame(
    sky('#86c0e2', '#f5efdc') +
      cloud(620, 90) +
      cloud(130, 140, 0.7) +
      peaks(340, '#8aa9b8') +
      hills(390, ['#a9cbbd', back ?? '']) +
      fir(60, 420, 1.4) +
      fir(140, 410, 0.9) +
      fir(640, 420, 1.1) +
      fir(740, 430, 1.7) +
      shape('M0 400Q300 350 800 420V600H0z', down(front ?? '', dark(front ?? '', 0.15))) +
      shape(
        'M430 384Q520 410 430 450T330 520 380 600H640Q520 540 560 480T470 384z',
        down('#f0e0bf', '#d9c197'),
      ) +
      at(452, 470, hiker({ shirt: '#d9705a' }, '#4f7f93'), 0.72) +
      at(392, 520, hiker({ shirt: '#ecb548', long: true }, '#c8503f'), 0.92) +
      at(480, 582, hiker({ shirt: '#5fa3a8', hair: '#2b2a30' }, '#3d6b5c'), 1.18) +
      [
        [130, 540],
        [690, 560],
        [230, 470],
      ]
        .map(([x = 0, y = 0]) =>
          at(
            x,
            y,
            shadow(0, 2, 60, 10) +
              shape('M-48 0L-34-34 6-46 40-24 50 0z', '#b9b4aa') +
              shape('M-34-34L6-46 14-18-20-8z', '#d4cfc4'),
          ),
        )
        .join('') +
      at(
        250,
        570,
        line('M0 0V-110', '#8a6244', 12) + shape('M-60-112H44L64-92 44-72H-60z', '#cf9d6a'),
      ),
  )
}

/**
 * A plain string, since nothing about the ball varies. One dark patch sits in the centre and five
 * more are copies turned by 72 degrees, a fifth of a circle. Their outer edge stays just inside
 * the radius of 44.
 */
const ballShape =
  circle(0, 0, 44, ball('#ffffff', '#cfd5da')) +
  shape('M0-17L16-5 10 14H-10L-16-5z', '#2b3036') +
  repeat(5, (i) =>
    at(
      0,
      0,
      line('M0-17V-30', '#2b3036', 3) + shape('M-10-41Q0-46 10-41L6-30H-6z', '#2b3036'),
      1,
      i * 72,
    ),
  )

/**
 * Flipping scales x by -1 around the figure's own origin, so the feet stay where the caller puts
 * them while the kick, shadow and shading turn to the left. The group opened in the first string
 * is closed by the last one, so new parts belong between the two.
 */
const player = (shirt: string, flip = false) =>
  `<g transform="scale(${flip ? -1 : 1} 1)">` +
  shadow(10, 0, 70, 10) +
  line('M-6-84L-30-46L-52-6M6-84L46-60L78-34', '#f0c4a0', 16) +
  line('M-41-24L-52-6M62-46L78-34', '#ffffff', 17) +
  line('M-56-2H-40M80-34L90-46', '#2b3036', 12) +
  shape('M-24-104H24L32-62 4-54-14-60-32-54z', '#f7f8f6') +
  line('M-20-140L-54-112M20-140L52-152', shirt, 15) +
  circle(-60, -108, 7, '#f0c4a0') +
  circle(60, -156, 7, '#f0c4a0') +
  shape('M-26-138Q0-160 26-138L22-90H-24z', across(light(shirt, 0.2), shirt)) +
  circle(6, -176, 21, '#f0c4a0') +
  shape('M-16-174Q-20-204 8-204T30-178Q10-192-4-184T-16-174z', '#2b2a30') +
  '</g>'

/**
 * Seven grass stripes are 170 wide at y 320 and 330 wide at y 600, both centred on x 400, so their
 * edges converge in the distance. The net lines are 25 apart: 13 across the 300 width and 7 down
 * the 150 height, both ends included, which must follow any change to the goal. The keeper is
 * painted after the net to stand in front of it. The far player is flipped to face the near one,
 * with the ball between them.
 */
const football = () =>
  frame(
    sky() +
      cloud(180, 90) +
      peaks(280, '#a3bcc2') +
      hills(310, ['#a9cbbd', '#8dbb9d']) +
      tree(70, 330, 0.8) +
      tree(720, 330, 0.9) +
      repeat(7, (i) =>
        shape(
          `M${400 + (i - 3.5) * 170} 320h170L${400 + (i - 2.5) * 330} 600h-330z`,
          i % 2 ? '#86bf6a' : '#78b25d',
        ),
      ) +
      rect(250, 190, 300, 150, '#ffffff44') +
      repeat(13, (i) => fade(0.6, line(`M${250 + i * 25} 190V340`, '#ffffff', 1.5))) +
      repeat(7, (i) => fade(0.6, line(`M250 ${190 + i * 25}H550`, '#ffffff', 1.5))) +
      line('M250 340V190H550V340', '#ffffff', 9) +
      line('M120 410H680L730 352H70z', '#f4f8ee', 5) +
      at(400, 352, neighbour(3), 0.68) +
      at(560, 470, player('#4f93a8', true), 1) +
      at(230, 556, player('#d9503f'), 1.45) +
      at(404, 520, shadow(0, 42, 46, 8) + ballShape, 0.8),
  )

/**
 * Evening recolours the sky, peaks and snow, while house walls and lit windows keep their colours.
 * The house rows mix numbers and text, hence the conversions. The glow circles centre on (-44,
 * -52) and (44, -52), the middles of the two windows, so move them together. The front snowbank
 * goes on after the houses and firs to bury their bases, and before the snowman and the two
 * people, who stand on it. The 90 flakes come last and fall in front of everything.
 */
const village = (evening: boolean) =>
  frame(
    (evening ? sky('#34496f', '#d9a9a8') : sky('#9cc3de', '#eef3f3')) +
      peaks(300, evening ? '#66789a' : '#a3bccb', '#f7f9fb') +
      shape('M0 300Q240 250 480 300T800 280V600H0z', evening ? '#aebcd6' : '#e9f1f5') +
      [
        [150, 420, 1, '#c8705a'],
        [400, 390, 0.8, '#d9b27c'],
        [640, 440, 1.15, '#7fa7a0'],
      ]
        .map(([x, y, scale, wall]) =>
          at(
            Number(x),
            Number(y),
            shadow(0, 4, 130, 14) +
              rect(-90, -100, 180, 100, across(light(String(wall), 0.2), String(wall))) +
              shape('M-116-94L-70-166H70L116-94z', '#7b6a68') +
              shape(
                'M-124-96Q-118-112-104-122L-76-176Q0-190 76-176L104-122Q118-112 124-96Q96-82 70-96Q36-84 0-96Q-40-84-70-96Q-100-82-124-96z',
                '#ffffff',
              ) +
              rect(-64, -72, 40, 40, '#ffdf94', 3) +
              rect(24, -72, 40, 40, '#ffdf94', 3) +
              rect(-14, -64, 28, 64, '#7a4f3a', 3) +
              fade(
                0.6,
                circle(-44, -52, 50, glow('#ffe3a1')) + circle(44, -52, 50, glow('#ffe3a1')),
              ) +
              rect(40, -204, 22, 40, '#a0685a') +
              rect(36, -210, 30, 10, '#ffffff', 5) +
              fade(0.5, line('M52-218q-14-20 0-40t4-36', '#ffffff', 11)),
            Number(scale),
          ),
        )
        .join('') +
      fir(40, 450, 1.2) +
      fir(280, 420, 0.8) +
      fir(520, 430, 0.9) +
      fir(770, 460, 1.3) +
      shape(
        'M0 460Q300 410 800 480V600H0z',
        down(evening ? '#dbe2f0' : '#ffffff', evening ? '#a9b9d6' : '#d9e6ee'),
      ) +
      at(
        330,
        560,
        shadow(0, 2, 70, 10) +
          circle(0, -40, 48, ball('#ffffff', '#d3e0ea')) +
          circle(0, -112, 34, ball('#ffffff', '#d3e0ea')) +
          circle(-11, -118, 4, '#2b3036') +
          circle(11, -118, 4, '#2b3036') +
          shape('M0-110L34-102 0-100z', '#ee8a3c') +
          line('M-30-84Q0-70 30-84M16-78L24-46', '#d9503f', 12) +
          line('M-44-56L-86-86M44-56L84-90', '#7a5a45', 6) +
          rect(-26, -158, 52, 18, '#4f8577', 6) +
          rect(-34, -146, 68, 8, '#3d6b5c', 4),
      ) +
      at(470, 556, neighbour(0), 0.85) +
      at(540, 562, neighbour(1), 0.72) +
      scatter(90, 4, (chance) =>
        fade(0.85, circle(chance() * 800, chance() * 600, 2 + chance() * 4, '#ffffff')),
      ),
  )

/**
 * Here football() runs twice, once for the full view and once for the close-up, in place of a
 * shared constant.
 */
export const outings: Record<string, Scene[]> = {
  hiking: [trail(false), trail(true)],
  football: [football(), close(football(), 90, 230, 420)],
  snow: [village(false), village(true)],
}
