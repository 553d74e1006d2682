/*
 * Builds top-down pictures of food as strings of SVG markup, joined with + so that whatever is
 * added later is painted over what came before. The food builders draw around their own origin,
 * and plated then sets one of them in the middle of a wooden table with side dishes and
 * chopsticks. Random details draw from the chance function that scatter hands to its callback, so
 * the number and order of draws shape the result. The scenes are made once, when the module loads,
 * and are looked up by name in the exported record.
 */
import {
  across,
  at,
  ball,
  circle,
  close,
  dark,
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
import { boards } from '../grounds'

/** A spot inside a circle, by chance. */
const inside = (chance: () => number, r: number) => {
  const angle = chance() * Math.PI * 2
  // The square root spreads spots evenly over the area. A draw of 0.25 gives half the radius, and
  // that half-size circle holds a quarter of the area; without the root, spots would crowd the
  // middle.
  const away = Math.sqrt(chance()) * r
  // The const assertion keeps this a pair of two numbers, so callers can unpack x and y without
  // defaults.
  return [Math.cos(angle) * away, Math.sin(angle) * away] as const
}

/**
 * Sits around the origin and must come before its food, which it would otherwise cover. With r =
 * 200 the dark disc is 172 wide from the centre and the well 168, moved down by 2.4, so the dark
 * edge is 6.4 thick at the top and 1.6 at the bottom.
 */
export const dish = (r: number, rim: string, well = light(rim, 0.4)) =>
  fade(0.6, oval(r * 0.08, r * 0.14, r * 1.18, r * 1.16, glow('#1c1a2e'))) +
  circle(0, 0, r, ball(light(rim, 0.4), dark(rim, 0.12))) +
  circle(0, 0, r * 0.86, dark(rim, 0.12)) +
  circle(0, r * 0.012, r * 0.84, well)

/**
 * The gold ends are 15 wide and cover sticks that are 14 wide there. The faint copy is painted
 * first and inside the same at, so it turns with the sticks.
 */
export const chopsticks = (x: number, y: number, turn: number, color = '#7a3f2e') =>
  at(
    x,
    y,
    fade(0.3, shape('M6-150h9L22 170H8zM34-150h9L50 170H36z', '#1c1a2e')) +
      shape('M0-160h9L15 160H1zM28-160h9L43 160H29z', across(light(color, 0.25), color)) +
      rect(0, 100, 15, 60, '#d9a441', 2) +
      rect(28, 100, 15, 60, '#d9a441', 2),
    1,
    turn,
  )

const halfEgg = (x: number, y: number, scale = 1) =>
  at(
    x,
    y,
    oval(2, 4, 37, 45, '#d8d0c0') +
      oval(0, 0, 36, 44, '#fffdf8') +
      circle(0, 6, 20, ball('#ffc95e', '#ec9a2d')),
    scale,
    24,
  )

/**
 * The number of seeds stays 34 whatever the radius, so a small r looks denser.
 */
export const sesame = (r: number, seed: number) =>
  scatter(34, seed, (chance) => {
    const [x, y] = inside(chance, r)
    // Half a turn is enough, because an oval looks the same after 180 degrees.
    return at(x, y, oval(0, 0, 4, 2.2, '#fbf0d3'), 1, chance() * 180)
  })

export const bibimbap = (pot = '#3a3836') => {
  // Eight colours go with the 45 degree step below. A ninth heap would land exactly on the first.
  const heaps = [
    '#ea8a3c',
    '#4f8a4a',
    '#f3e3b4',
    '#8a5a3c',
    '#a9cf6f',
    '#7d4a35',
    '#f0d48a',
    '#d5573f',
  ]
  // Heaps sit 98 from the centre and overlap their neighbours, the last one lying over the first.
  // The egg follows to hide where they meet, and the seeds come last.
  return (
    dish(200, pot, '#f7f1e2') +
    heaps
      .map((color, i) =>
        at(
          0,
          0,
          at(
            0,
            -98,
            oval(0, 6, 54, 64, dark(color, 0.3)) +
              oval(0, 0, 54, 62, color) +
              scatter(44, i + 3, (chance) => {
                // The limit of 46, stretched by 1.15 to about 53 downwards, keeps strand centres
                // inside the 54 by 62 heap, though strand ends may pass its edge.
                const [x, y] = inside(chance, 46)
                return at(
                  x,
                  y * 1.15,
                  line(
                    'M-15 0Q0-5 15 0',
                    chance() > 0.5 ? light(color, 0.3) : dark(color, 0.16),
                    5,
                  ),
                  1,
                  chance() * 90 - 45,
                )
              }),
          ),
          1,
          i * 45,
        ),
      )
      .join('') +
    shape('M-62-14Q-54-66-4-58T60-20Q72 40 16 60T-56 30Q-70 10-62-14z', '#fffdf7') +
    circle(2, 2, 30, ball('#ffcf62', '#ee9226')) +
    oval(-8, -8, 8, 5, '#fff3cf') +
    sesame(150, 12)
  )
}

/**
 * The replace call binds to the joined squares alone, since a method call comes before +, so white
 * in the other parts keeps its colour.
 */
export const coldNoodles = (bowl = '#d3dadd') =>
  dish(205, bowl, '#c9a06f') +
  circle(0, 2, 170, ball('#dcb985', '#b98754')) +
  repeat(34, (i) => {
    // Radii run from 40 to 123 and look random but are fixed: i = 0, 1, 2, 3 gives 40, 77, 114,
    // 67. As 37 and 84 share no factor, the 34 strands all differ.
    const r = 40 + ((i * 37) % 84)
    // Offsets reach at most about 26 from the centre, so even the widest strand stays inside the
    // 170 circle beneath it.
    return at(
      ((i * 13) % 30) - 15,
      ((i * 19) % 30) - 8,
      `<path d="M${-r} 0A${r} ${r * 0.82} 0 0 1 ${r} 0" fill="none" stroke="${['#7d5f4b', '#94735a', '#a98a6e'][i % 3]}" stroke-width="6" stroke-linecap="round"/>`,
      1,
      i * 47,
    )
  }) +
  [
    [-104, 62, 10],
    [-124, 20, 40],
    [110, 74, -20],
  ]
    .map(([x = 0, y = 0, turn = 0]) =>
      at(
        x,
        y,
        rect(-24, -20, 48, 40, '#ffffff', 9) + rect(-18, -14, 22, 12, '#eaf6fa', 5),
        0.85,
        turn,
      ),
    )
    .join('')
    .replace(/#ffffff/g, '#e3f1f5') +
  repeat(5, (i) =>
    at(
      -66 + i * 24,
      -74 + i * 5,
      oval(0, 0, 34, 30, '#4f8a4a') +
        oval(0, 0, 30, 26, '#d7eab0') +
        repeat(5, (k) => at(0, 0, oval(0, -12, 2.5, 6, '#f4f8dc'), 1, k * 72)),
      0.9,
      i * 8,
    ),
  ) +
  repeat(4, (i) =>
    at(
      64 + i * 15,
      -26 + i * 20,
      rect(-44, -17, 88, 34, '#8f5f49', 14) + rect(-40, -13, 80, 9, '#b07f66', 5),
      1,
      28 + i * 5,
    ),
  ) +
  halfEgg(-18, 22, 1.15) +
  shape('M-84 60Q-70 34-44 54T-30 92Q-66 108-84 60z', '#c9382c') +
  fade(0.5, oval(-62, 64, 12, 6, '#f08a6d')) +
  sesame(120, 21)

/**
 * The radius limits leaf centres; a leaf can reach 27 further out. Listing a colour twice makes it
 * twice as likely.
 */
export const greens = (seed: number, r: number, colors: string[]) =>
  scatter(26, seed, (chance) => {
    const [x, y] = inside(chance, r)
    // With three colours, a draw of 0.7 gives 2.1 and so index 2. An empty list ends in the
    // fallback.
    const color = colors[Math.floor(chance() * colors.length)] ?? ''
    return at(
      x,
      y,
      shape('M0-30Q26-14 18 14Q0 30-18 14Q-26-14 0-30z', color) +
        line('M0-22V18', light(color, 0.35), 2.5),
      0.9,
      chance() * 360,
    )
  })

/**
 * Seven folds fan out from -81 to 81 degrees, and the small disc is painted last to hide where
 * they meet.
 */
const dumpling = (skin: string) =>
  shape('M-50 18Q-54-34 0-40T50 18Q30 40 0 40T-50 18z', ball(light(skin, 0.6), dark(skin, 0.1))) +
  repeat(7, (i) => at(0, -6, line('M0-4Q6-18 0-30', dark(skin, 0.22), 3.5), 1, (i - 3) * 27)) +
  circle(0, -8, 7, dark(skin, 0.14))

const steamer = (skin: string) =>
  fade(0.6, oval(16, 30, 236, 232, glow('#1c1a2e'))) +
  circle(0, 0, 212, across('#e3ba7c', '#b98548')) +
  ring(0, 0, 200, '#a06f38', 4) +
  circle(0, 0, 184, '#8f6030') +
  circle(0, 0, 180, '#e7cf9e') +
  repeat(13, (i) => {
    const y = -156 + i * 26
    // Half the chord of the 180 circle at this height, so slats end at the rim: about 90 at y =
    // -156 and 180 at y = 0. A y beyond 180 would give NaN.
    const half = Math.sqrt(180 * 180 - y * y)
    return line(`M${-half + 4} ${y}H${half - 4}`, '#c7a365', 5)
  }) +
  greens(2, 130, ['#9cc684', '#88b56e']) +
  at(0, 0, shadow(4, 10, 66, 56) + dumpling(skin), 1.08) +
  repeat(6, (i) =>
    at(
      Math.cos((i * Math.PI) / 3) * 112,
      Math.sin((i * Math.PI) / 3) * 112,
      shadow(4, 10, 66, 56) + dumpling(skin),
      1.08,
      i * 40,
    ),
  )

/**
 * Nine steps of 0.7 radians make almost a full circle. The turn of 40 degrees matches that step,
 * and the extra 90 points the browned side at the sauce in the middle.
 */
export const friedDumplings = () =>
  dish(200, '#5f93a3', '#f2f5ef') +
  repeat(9, (i) =>
    at(
      Math.cos(i * 0.7) * 104,
      Math.sin(i * 0.7) * 104,
      shadow(2, 8, 54, 34) +
        shape('M-54 12Q-46-38 0-38T54 12Q0 34-54 12z', ball('#fbe8bd', '#d79a4d')) +
        shape('M-44 12Q0 30 44 12Q26 2 0 2T-44 12z', '#b96f30') +
        repeat(6, (k) => line(`M${-36 + k * 14} -14L${-32 + k * 13} -26`, '#c98c48', 3)),
      1,
      i * 40 + 90,
    ),
  ) +
  circle(0, 0, 50, '#f7f2e6') +
  circle(0, 0, 42, '#6b3a22') +
  sesame(28, 4)

/**
 * Food is scaled by 1.12 around (400, 306), so a dish of radius 200 spans 82 to 530 and fits the
 * mat, which runs from 60 to 550.
 */
const plated = (food: string, wood: string, stick = '#7a3f2e') =>
  frame(
    boards(wood) +
      rect(150, 60, 500, 490, light(wood, 0.5), 10) +
      repeat(12, (i) => rect(150, 96 + i * 38, 500, 2, light(wood, 0.3))) +
      at(400, 306, food, 1.12) +
      at(98, 120, dish(84, '#f4efe5') + greens(8, 46, ['#d5573f', '#ea8a3c', '#f0c48a'])) +
      at(716, 494, dish(78, '#4f7f8a', '#f0e3c4') + sesame(48, 17)) +
      chopsticks(688, 190, 8, stick),
  )

/**
 * Kept in a constant, like the next two, because the full view and its close-up share one scene.
 */
const mixed = plated(bibimbap(), '#a9825f')

const noodles = plated(coldNoodles(), '#8fa3a0')

const steamed = plated(steamer('#f4ead6'), '#7f8f8a')

const porkBelly = () =>
  dish(200, '#f4efe5', '#fbf8f1') +
  repeat(6, (i) =>
    at(
      i % 2 ? 6 : -6,
      -112 + i * 44,
      fade(0.3, rect(-118, -10, 240, 40, '#6b2f28', 16)) +
        rect(-120, -18, 240, 40, across('#e0857a', '#c9665c'), 14) +
        rect(-114, -9, 228, 7, '#fbe4dc', 4) +
        rect(-114, 7, 228, 5, '#fbe4dc', 3),
      1,
      i % 2 ? 3 : -3,
    ),
  ) +
  greens(5, 40, ['#7fb069', '#5d9a52'])

/**
 * The handle is painted before the cup, which hides its near end, and its far end passes over the
 * rim of the bowl.
 */
const riceWine = () =>
  dish(204, '#8a6a4a', '#f7f1e0') +
  circle(0, 2, 166, ball('#fdfaf0', '#e6dcc2')) +
  fade(0.7, oval(-56, -66, 54, 26, '#ffffff')) +
  at(
    34,
    20,
    fade(0.3, oval(8, 12, 66, 62, '#6b5a3a')) +
      rect(30, -14, 190, 28, across('#c99a5f', '#a9763f'), 14) +
      circle(0, 0, 62, ball('#d9ad72', '#a9763f')) +
      circle(0, 0, 46, '#f3ead2'),
    1,
    -32,
  )

/**
 * The close-up windows are set around the food at (400, 306), so moving the food in plated means
 * changing their numbers too.
 */
export const dishes: Record<string, Scene[]> = {
  'pork-belly': [plated(porkBelly(), '#8f7a64')],
  'rice-wine': [plated(riceWine(), '#7f8f8a')],
  'cold-noodles': [
    noodles,
    close(noodles, 210, 110, 400, 400),
    plated(coldNoodles('#c9574c'), '#c9a27a'),
  ],
  dumplings: [steamed, plated(friedDumplings(), '#b98f69'), close(steamed, 210, 120, 380)],
  bibimbap: [mixed, close(mixed, 210, 120, 380, 380), plated(bibimbap('#c9a54f'), '#7f9a90')],
}
