/*
 * Checks where slides stand in a circle and which step a released finger means.
 */
import { expect, test } from 'vitest'
import { placeOfSlide, slideAt, slideStep } from './slides'

const places = (count: number, place: number, towards = 1) =>
  Array.from({ length: count }, (_, slide) =>
    placeOfSlide(slide, { count, place, circular: true, towards }),
  )

test('a circle has a neighbour on both sides of every place', () => {
  expect(places(4, 0)).toEqual([0, 1, 2, -1])
  // At place -1 of 4, slide 2 is 3 ahead; 6 is more than 4, so it stands at 3 - 4 = -1 from there:
  // -2.
  expect(places(4, -1)).toEqual([0, 1, -2, -1])
  expect(places(3, 7)).toEqual([6, 7, 8])
  expect(slideAt(-1, 4)).toBe(3)
})

test('of two slides the other one waits where the finger goes', () => {
  expect(places(2, 1, 1)).toEqual([2, 1])
  expect(places(2, 1, -1)).toEqual([0, 1])
})

test.each([
  ['far enough', -100, 800, 1],
  ['a flick back', 30, 200, -1],
  ['too slow for a flick', -30, 400, 0],
])('%s', (_name, dx, ms, step) => {
  expect(slideStep({ dx, dy: 0, ms }, 390)).toBe(step)
})
