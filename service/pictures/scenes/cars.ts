/*
 * Draws five vehicles and a car interior as SVG text. A vehicle is described once as data, in
 * side-view coordinates with the ground at y 0 and the front to the right. One function turns that
 * data into a side view, and another builds the front view from a few height numbers. Scene
 * helpers then place either drawing on a background and pass the joined string to frame. Later
 * strings paint over earlier ones, so the order of concatenation is the depth order throughout.
 * The scenes are built once, when the module loads.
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
  mirror,
  oval,
  rect,
  repeat,
  ring,
  type Scene,
  shadow,
  shape,
} from '../draw'
import { cloud, fir, hills, house, peaks, sky, street, tree } from '../grounds'

/**
 * Measurements for one side view, in units local to the car: x grows toward the front, and y is
 * negative above the ground. Parts that look alike on different cars, such as lamps and wheels,
 * are not stored as paths but derived from these numbers.
 */
interface Model {
  /** Outline of the body, the front to the right, the ground at 0. */
  body: string
  /**
   * One closed path per pane. Each is filled twice, first with a glass gradient and then with a
   * faint sideways sheen, so the paths must be closed outlines and not strokes.
   */
  windows: string[]
  /**
   * Centre x of the rear wheel, then of the front one. The height is fixed in carWheel, so a body
   * has to leave room for a wheel centred near y -46.
   */
  wheels: [number, number]
  /**
   * Seams drawn as thin open strokes in a darker body colour; several subpaths may share the
   * string.
   */
  door: string
  /**
   * Left and top of each handle, a bar 26 wide and 6 high.
   */
  handles: [number, number][]
  /** Height of the line of the lamps. */
  lamps: number
  /**
   * Rear x, then front x, from which the lamps and the highlight along the side are placed. These
   * need not be the limits of the drawing: the truck has 0 as its rear although its bed reaches
   * back to -290.
   */
  ends: [number, number]
  /**
   * Additional parts, given the paint colour. They go beneath the body for the truck and above it
   * for other kinds, so the kind decides what they can cover. A model without them contributes an
   * empty string.
   */
  extra?: (color: string) => string
}

/**
 * Using satisfies checks the entries against Model yet keeps the literal keys, from which Kind is
 * derived. Annotating the table as Record<string, Model> instead would widen Kind to string and
 * lose the checks on the tables indexed by it.
 */
const models = {
  sedan: {
    body: 'M-268-62Q-276-128-238-142L-170-152Q-116-212-46-216H34Q92-214 146-156L228-142Q272-130 274-78Q275-44 252-42H-246Q-266-44-268-62z',
    windows: ['M6-204H34Q80-202 122-156H6z', 'M-8-204H-44Q-96-202-142-156H-8z'],
    wheels: [-168, 172],
    door: 'M-1-210V-58M-124-152L-112-62M126-154Q132-100 112-60',
    handles: [
      [-34, -134],
      [84, -134],
    ],
    lamps: -122,
    ends: [-268, 268],
  },
  suv: {
    body: 'M-262-64V-164Q-252-244-204-256H30Q84-254 138-178L232-164Q274-152 276-90Q277-50 254-48H-244Q-262-50-262-64z',
    windows: [
      'M-2-242H28Q70-240 116-178H-2z',
      'M-16-242H-124V-178H-16z',
      'M-138-242H-198Q-226-234-238-178H-138z',
    ],
    wheels: [-166, 174],
    door: 'M-9-248V-64M-131-248V-118L-112-66M120-174Q128-110 112-66',
    handles: [
      [-42, -156],
      [80, -156],
    ],
    lamps: -140,
    ends: [-262, 270],
    // Roof rails, their feet, and a dark lower band. The band repeats the curves of the body's
    // bottom edge, from 276 round to -262, so that the two outlines coincide; reshape the bottom
    // of the body and this path has to follow.
    extra: (color: string) =>
      line('M-190-268H20', '#59626b', 6) +
      line('M-170-262V-256M0-262V-256', '#59626b', 6) +
      shape('M-262-76H276Q277-50 254-48H-244Q-262-50-262-76z', dark(color, 0.6)),
  },
  van: {
    body: 'M-268-62V-254Q-266-284-236-286H104Q158-284 206-180L254-152Q276-138 276-84Q277-46 254-44H-250Q-268-46-268-62z',
    windows: [
      'M74-268H102Q142-264 178-184H74z',
      'M-66-268H58V-188H-66z',
      'M-240-268H-82V-188H-240z',
    ],
    wheels: [-172, 178],
    door: 'M66-280V-62M-74-280V-62M-240-176H-74',
    handles: [
      [88, -156],
      [-50, -156],
    ],
    lamps: -128,
    ends: [-268, 270],
  },
  hatchback: {
    body: 'M-222-62Q-230-150-206-170Q-184-226-132-232H18Q74-230 126-166L190-150Q228-138 230-84Q231-46 210-44H-204Q-220-46-222-62z',
    windows: ['M-6-218H16Q62-216 104-166H-6z', 'M-20-218H-126Q-160-212-178-166H-20z'],
    wheels: [-138, 140],
    door: 'M-13-224V-60M-122-164L-92-62M108-162Q112-106 88-60',
    handles: [
      [-46, -142],
      [66, -142],
    ],
    lamps: -126,
    ends: [-222, 224],
  },
  truck: {
    body: 'M70-58V-238Q72-258 96-260H178Q214-256 238-176L262-150Q274-138 274-84V-58Q274-48 260-48H80Q70-48 70-58z',
    windows: ['M96-240H174Q198-238 216-174H96z'],
    wheels: [-166, 184],
    door: 'M86-250V-66M226-170V-110',
    handles: [[106, -150]],
    lamps: -110,
    ends: [0, 268],
    // Builds the load from back to front: chassis rail, bed, four ribs, rim, then boxes. The ribs
    // start at -204 and step by 87, so the last one, at 57 to 61, still fits inside the bed, which
    // ends at 62. The lower boxes end at y -158, just inside the rim's top at -160, and the third
    // ends at -214, exactly the top of the first, so it rests on it.
    extra: () =>
      rect(-284, -92, 360, 26, '#4a525b', 4) +
      rect(-290, -154, 352, 66, down('#e9edf0', '#b4bec6'), 4) +
      repeat(4, (i) => rect(-204 + i * 87, -154, 4, 66, '#929da6')) +
      rect(-290, -160, 352, 9, '#8b969f', 3) +
      rect(-258, -214, 74, 56, across('#d9ac74', '#b8854f'), 3) +
      rect(-176, -200, 66, 42, across('#e0b881', '#c08f5a'), 3) +
      rect(-228, -256, 62, 42, across('#d2a269', '#ab7a47'), 3) +
      rect(46, -236, 10, 84, '#59626b', 3),
  },
} satisfies Record<string, Model>

/**
 * A new model widens this union, so it also needs an entry in sizes and a height in the table
 * inside face.
 */
type Kind = keyof typeof models

/**
 * The largest disc is the dark wheel arch, centred 2 higher than the tyre so that more of it shows
 * above. The tyre reaches from y -93 to 1, which puts it on the ground. Five spokes turned by 72
 * degrees complete the circle, and the hub comes last to cover their inner ends.
 */
const carWheel = (x: number) =>
  circle(x, -48, 61, '#20242a') +
  circle(x, -46, 47, '#2d3238') +
  circle(x, -46, 31, across('#eef1f3', '#a3adb5')) +
  repeat(5, (i) => at(x, -46, shape('M-4-8L-7-28H7L4-8z', '#5f6972'), 1, i * 72)) +
  circle(x, -46, 7, '#5f6972')

/**
 * Paints the side view from shadow to wheels. The truck's bed must precede the cab, while the
 * suv's rails and lower band must follow the body or its fill would hide them. Glass and seams
 * come next, and wheels go last because their arches have to cut into the body and the trim.
 */
export const car = (kind: Kind, color: string) => {
  // Widening the entry to Model makes the optional extra readable whatever the kind; on the
  // literal types, entries without it have no such property.
  const model: Model = models[kind]
  // For the sedan these are -268 and 268 with lamps at -122. The highlight then runs from -238 to
  // 208 at y -126, the headlamp spans x 230 to 268, and the tail lamp starts at -267, y -134. The
  // truck's tail lamp uses a fixed x of -290 instead, at the end of its bed.
  const [rear, front] = model.ends
  return (
    shadow(0, -2, 320, 24, 0.75) +
    (kind === 'truck' ? (model.extra?.(color) ?? '') : '') +
    shape(model.body, down(light(color, 0.22), dark(color, 0.16))) +
    (kind === 'truck' ? '' : (model.extra?.(color) ?? '')) +
    model.windows.map((d) => shape(d, down('#b9d6e2', '#5b7689'))).join('') +
    fade(0.35, model.windows.map((d) => shape(d, across('#ffffff', '#5b7689'))).join('')) +
    fade(0.45, line(model.door, dark(color, 0.5), 2.5)) +
    fade(0.55, line(`M${rear + 30} ${model.lamps - 4}H${front - 60}`, light(color, 0.6), 3)) +
    model.handles.map(([x, y]) => rect(x, y, 26, 6, dark(color, 0.35), 3)).join('') +
    shape(
      `M${front - 38} ${model.lamps - 10}Q${front - 4} ${model.lamps - 6} ${front} ${model.lamps + 16}H${front - 30}z`,
      '#fff6d2',
    ) +
    (kind === 'truck'
      ? rect(-290, -126, 10, 28, '#c9362e', 3)
      : rect(rear + 1, model.lamps - 12, 16, 30, '#c9362e', 5)) +
    rect(front - 30, -72, 34, 9, '#d5dade', 4) +
    model.wheels.map(carWheel).join('')
  )
}

/** The same car from its front. */
const face = (kind: Kind, color: string) => {
  // Extra roof height over the sedan, the only measure that varies between kinds in the front
  // view.
  const tall = { sedan: 0, hatchback: 6, suv: 26, truck: 34, van: 42 }[kind]
  // The roof takes the full extra height: -226 for the sedan, -268 for the van.
  const top = -226 - tall
  // The waist rises by only 0.7 of it, so the glass grows as well as the lower body. The van's
  // waist is -165.4, which leaves 102.6 between waist and roof against the sedan's 90.
  const waist = -136 - tall * 0.7
  // Tyres are painted before the body so that it covers their upper parts. Lamps, grille and
  // mirrors hang from waist and move with it, whereas the bumper and plate keep fixed heights near
  // the ground.
  return (
    shadow(0, 0, 240, 26, 0.8) +
    rect(-158, -66, 48, 66, '#23282d', 12) +
    rect(110, -66, 48, 66, '#23282d', 12) +
    shape(
      `M-120 ${waist}L-94 ${top + 14}Q-90 ${top} -70 ${top}H70Q90 ${top} 94 ${top + 14}L120 ${waist}z`,
      light(color, 0.1),
    ) +
    shape(
      `M-108 ${waist + 2}L-84 ${top + 18}Q-82 ${top + 12}-74 ${top + 12}H74Q82 ${top + 12} 84 ${top + 18}L108 ${waist + 2}z`,
      down('#c3dde6', '#5b7689'),
    ) +
    fade(0.35, shape(`M-30 ${top + 12}H20L-30 ${waist}H-84z`, '#ffffff')) +
    rect(-166, waist - 14, 34, 24, dark(color, 0.15), 9) +
    rect(132, waist - 14, 34, 24, dark(color, 0.15), 9) +
    shape(
      `M-122 ${waist}H122Q160 ${waist + 12} 164 ${waist + 50}V-44Q164-26 146-26H-146Q-164-26-164-44V${waist + 50}Q-160 ${waist + 12}-122 ${waist}z`,
      down(light(color, 0.25), dark(color, 0.14)),
    ) +
    fade(
      0.5,
      line(
        `M-92 ${waist + 8}L-76 ${waist + 40}M92 ${waist + 8}L76 ${waist + 40}`,
        dark(color, 0.35),
        3,
      ),
    ) +
    shape(`M-156 ${waist + 48}L-92 ${waist + 58}L-100 ${waist + 82}H-152z`, '#fff8dc') +
    shape(`M156 ${waist + 48}L92 ${waist + 58}L100 ${waist + 82}H152z`, '#fff8dc') +
    rect(-80, waist + 56, 160, 30, '#2b3138', 9) +
    repeat(3, (i) => rect(-74, waist + 62 + i * 8, 148, 2.5, '#89939b')) +
    circle(0, waist + 70, 12, '#dfe4e7') +
    rect(-128, -62, 256, 24, '#2b3138', 10) +
    rect(-42, -62, 84, 22, '#3f6fb0', 3)
  )
}

/**
 * The bay lines fan out from x 400 to suggest depth: one starting at 60 ends at -110, and one at
 * 560 ends at 640. Each widens from 9 at the top to 16 at the bottom.
 */
const lot = () =>
  sky() +
  cloud(180, 100) +
  peaks(300, '#a3bcc2') +
  hills(360, ['#9cc2ab', '#86b184']) +
  fir(60, 400, 1.1) +
  fir(130, 396, 0.8) +
  tree(700, 404, 1) +
  tree(780, 410, 0.8, '#dca65a') +
  rect(0, 396, 800, 204, down('#8b929a', '#a7adb2')) +
  rect(0, 394, 800, 12, '#d8d3c8') +
  [60, 300, 560, 780]
    .map((x) => shape(`M${x} 406h9L${x + (x - 400) * 0.5} 600h-16z`, '#f1eee2'))
    .join('')

/**
 * Paving joints spread from the centre in the same way, 170 apart at the far edge and 300 at the
 * near one, so the middle joint stays vertical at 400.
 */
const yard = () =>
  sky('#bcd7e2', '#f8e8cf') +
  house(-10, 410, 330, 330, '#dcc3a5', 2) +
  house(330, 410, 230, 260, '#b9c9c4', 4) +
  house(570, 410, 250, 350, '#d8a58a', 3) +
  tree(330, 418, 0.95, '#dca65a') +
  tree(590, 418, 0.8, '#c98a4a') +
  rect(0, 408, 800, 192, down('#aaa79f', '#c9c5ba')) +
  rect(0, 406, 800, 9, '#e3ded2') +
  repeat(5, (i) => line(`M${400 + (i - 2) * 170} 415L${400 + (i - 2) * 300} 600`, '#98948a', 2))

/**
 * Side-view scale per kind, balancing length and height in the picture. The hatchback, 446 between
 * its ends, gets 1.34 and spans about 598; the van, 286 tall, gets 1.14 and stands about 326 high.
 */
const sizes: Record<Kind, number> = {
  sedan: 1.24,
  suv: 1.2,
  van: 1.14,
  hatchback: 1.34,
  truck: 1.12,
}

/**
 * The car's local ground line lands at y 556, so scaling grows it upward from the road.
 */
const inStreet = (kind: Kind, color: string) =>
  frame(street() + at(400, 556, car(kind, color), sizes[kind]))

/**
 * Only the car goes through mirror, so the houses keep their places. It stands at 400, the middle
 * of the 800-wide canvas.
 */
const inYard = (kind: Kind, color: string) =>
  frame(yard() + mirror(at(400, 546, car(kind, color), sizes[kind]), 800))

/**
 * One scale serves each kind here, since face already builds in the height differences; applying
 * sizes too would count them twice.
 */
const frontal = (kind: Kind, color: string) => frame(lot() + at(400, 556, face(kind, color), 1.45))

/**
 * Layers the view from far to near: landscape and road, then roof and pillars whose gaps form the
 * windscreen, then the dashboard, which hides the lower end of the road. Controls, steering wheel
 * and seat follow, and a faint glow lies over everything. The vents are listed as plain number
 * arrays, so the defaults in the destructuring keep x and y from being undefined; each pair
 * supplies both.
 */
const cabin = (seat: string, trim: string) =>
  frame(
    sky('#9fd0e6', '#f6ecd6') +
      peaks(250, '#8fb0bb') +
      hills(290, ['#a3c8ad', '#84b184']) +
      tree(90, 300, 0.7) +
      tree(700, 300, 0.8) +
      shape('M340 262H440L640 420H130z', '#858c95') +
      shape('M386 270h8l8 130h-24z', '#f1eee2') +
      shape('M0 0H800V56Q400 20 0 56z', dark(trim, 0.5)) +
      shape('M0 0H60L16 330H0zM800 0H740L784 330H800z', dark(trim, 0.5)) +
      rect(352, 44, 116, 40, '#23282d', 12) +
      rect(360, 50, 100, 28, down('#9cc0ce', '#dce6e4'), 8) +
      shape('M0 330Q400 250 800 330V600H0z', down(light(trim, 0.12), dark(trim, 0.3))) +
      line('M0 372Q400 296 800 372', light(trim, 0.4), 4) +
      rect(360, 336, 170, 108, '#1d2126', 12) +
      rect(369, 345, 152, 90, down('#3e6f86', '#8fc0b0'), 6) +
      line('M380 420L420 384 450 400 510 358', '#ffe39c', 6) +
      [
        [332, 390],
        [560, 390],
        [744, 396],
      ]
        .map(
          ([x = 0, y = 0]) =>
            circle(x, y, 21, '#1d2126') +
            repeat(3, (i) => rect(x - 15, y - 9 + i * 8, 30, 3, '#5f6972')),
        )
        .join('') +
      rect(370, 466, 150, 134, '#2a2f35', 16) +
      circle(445, 520, 24, '#14171a') +
      circle(445, 512, 20, across('#f1f3f4', '#8f989f')) +
      repeat(3, (i) => circle(398 + i * 47, 456, 9, '#aab3b9')) +
      rect(92, 312, 210, 74, '#1d2126', 34) +
      circle(146, 350, 26, '#2f3740') +
      circle(248, 350, 26, '#2f3740') +
      line('M146 350L132 332M248 350L266 338', '#ff8a65', 4) +
      ring(196, 462, 132, '#23282d', 28) +
      ring(196, 458, 134, light(trim, 0.25), 3) +
      line('M78 462H314M196 480V580', '#2d333a', 26) +
      circle(196, 468, 42, '#353c44') +
      circle(196, 468, 14, '#cfd5d9') +
      shape('M560 600Q560 470 620 462H760Q800 466 800 500V600z', down(light(seat, 0.2), seat)) +
      line('M600 600Q606 500 640 494H750', light(seat, 0.5), 4) +
      fade(0.3, oval(420, 300, 340, 60, glow('#fff4d0'))),
  )

/**
 * Kept in a constant because the finished scene is used twice, whole and as the source of a
 * close-up.
 */
const beige = cabin('#c79b6b', '#7d7468')

/**
 * The first two scenes of each vehicle share a paint colour, so the side and front views read as
 * the same car. The keys are typed as plain strings, so a misspelt lookup compiles and gives
 * undefined.
 */
export const cars: Record<string, Scene[]> = {
  sedan: [
    inStreet('sedan', '#e4e7e8'),
    frontal('sedan', '#e4e7e8'),
    inYard('sedan', '#3d6e95'),
    inStreet('sedan', '#3a4048'),
  ],
  suv: [
    inYard('suv', '#4d7f6c'),
    frontal('suv', '#4d7f6c'),
    inStreet('suv', '#b94a3f'),
    inYard('suv', '#eceeee'),
  ],
  truck: [inStreet('truck', '#3f78b0'), frontal('truck', '#3f78b0'), inYard('truck', '#e9e6de')],
  van: [inYard('van', '#f0eee8'), frontal('van', '#f0eee8'), inStreet('van', '#8b969f')],
  hatchback: [
    inStreet('hatchback', '#e8b23f'),
    frontal('hatchback', '#e8b23f'),
    inYard('hatchback', '#5fa3a8'),
    inStreet('hatchback', '#d2694f'),
  ],
  'car-interior': [beige, cabin('#7a3f3a', '#4a525b'), close(beige, 300, 290, 330)],
}
