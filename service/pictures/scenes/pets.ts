/*
 * Paints cats in a room and dogs in a park by joining strings of drawn parts. Each body is drawn
 * around a ground point at 0, 0, with negative y going up, and a scene function then moves and
 * scales it onto its floor. Parts joined later cover earlier ones, so the order of each sum is the
 * depth order.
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
  type Scene,
  shadow,
  shape,
} from '../draw'
import { park, plant, room, tree } from '../grounds'
import { catHead, dogHead } from '../people'

/**
 * The tail comes first so that the body hides its root. Its darker tip is a second stroke that
 * ends at the same point, 168, -168.
 */
const catBody = (fur: string) =>
  shadow(0, 4, 210, 20) +
  line('M110-40Q220-30 206-130Q200-176 168-168', fur, 34) +
  line('M204-120Q200-172 168-168', dark(fur, 0.3), 34) +
  shape('M-110 0Q-134-190-50-250H50Q134-190 110 0z', across(light(fur, 0.2), dark(fur, 0.06))) +
  shape('M-46-220H46Q60-90 30-30H-30Q-60-90-46-220z', '#fff8ec') +
  line('M-104-110L-74-104M-108-70L-78-68M104-110L74-104M108-70L78-68', dark(fur, 0.3), 9) +
  rect(-54, -130, 44, 130, light(fur, 0.12), 22) +
  rect(10, -130, 44, 130, light(fur, 0.12), 22) +
  oval(-34, -8, 34, 18, '#fff8ec') +
  oval(34, -8, 34, 18, '#fff8ec') +
  at(0, -296, catHead(fur), 1.05)

export function dogBody(fur: string) {
  return (
    shadow(0, 4, 210, 20) +
    line('M96-60Q190-90 186-160', fur, 30) +
    shape('M-104 0Q-130-180-54-250H54Q130-180 104 0z', across(light(fur, 0.2), dark(fur, 0.08))) +
    shape('M-48-230H48Q64-110 30-40H-30Q-64-110-48-230z', '#fff6e6') +
    rect(-60, -140, 48, 140, light(fur, 0.1), 22) +
    rect(12, -140, 48, 140, light(fur, 0.1), 22) +
    oval(-38, -8, 36, 18, '#fff6e6') +
    oval(38, -8, 36, 18, '#fff6e6') +
    line('M-56-232Q0-200 56-232', '#c8503f', 17) +
    circle(0, -204, 15, '#ecb548') +
    at(0, -304, dogHead(fur), 1.05)
  )
}

/**
 * The tree goes between the window pane and the glazing bar at 590, so it appears to stand
 * outside. The rug precedes the cat, whose feet land on it at 552.
 */
const catRoom = (fur: string, wall: string) =>
  frame(
    room(wall, '#c79d74') +
      rect(470, 60, 250, 250, '#fbf9f3', 5) +
      rect(484, 74, 222, 222, down('#a9d6ea', '#f7efd9')) +
      tree(560, 300, 0.8) +
      rect(590, 74, 8, 222, '#fbf9f3') +
      rect(460, 306, 270, 14, '#efe9dc', 3) +
      oval(390, 548, 340, 46, '#d98f6a') +
      oval(390, 548, 306, 36, '#f0d9b4') +
      plant(690, 500, 1.3) +
      at(360, 552, catBody(fur), 1.12) +
      at(
        120,
        552,
        shadow(0, 2, 50, 8) +
          circle(0, -34, 36, ball('#f08a7a', '#b9403a')) +
          line('M-32-44Q0-20 33-40M-22-60Q4-30 26-14M-34-28Q-6-8 20-4', '#f6b3a5', 3.5) +
          line('M30-14Q70 14 110-4', '#d9614c', 4),
      ),
  )

const dogPark = (fur: string) =>
  frame(
    park() +
      at(390, 560, dogBody(fur), 1.14) +
      at(
        650,
        552,
        shadow(0, 2, 40, 8) +
          circle(0, -28, 29, ball('#f3e07a', '#b5c23f')) +
          line('M-24-42Q0-28 0 0M24-44Q10-30 16-4', '#ffffff', 4),
      ),
  )

/**
 * Kept as a constant so that the first cat picture and its close view use one scene.
 */
const tabby = catRoom('#e2a05a', '#e3e0d3')

const spaniel = dogPark('#c98d56')

export const pets: Record<string, Scene[]> = {
  cat: [tabby, close(tabby, 200, 60, 330, 330), catRoom('#8f949c', '#f0dccb')],
  dog: [spaniel, close(spaniel, 220, 60, 340, 340), dogPark('#e3c48f')],
}
