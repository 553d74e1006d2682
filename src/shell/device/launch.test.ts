/*
 * Pins what is cut on both sides of the "#": whole parameter names only, so `sale_scene` and an
 * encoded `ref` inside a value stay.
 */
import { expect, test } from 'vitest'
import { withoutInvitation } from './launch'

test.each([
  ['/?invite_code=A&channel=poster#/pages/home/index', '/#/pages/home/index'],
  ['/?utm=1&ref=A&x=2#/pages/a?id=5&code=B', '/?utm=1&x=2#/pages/a?id=5'],
  [
    '/#/pages/a?click_id=7&sale_scene=car&url=%2F%3Fref%3D1',
    '/#/pages/a?sale_scene=car&url=%2F%3Fref%3D1',
  ],
])('%s without its invitation is %s', (address, left) => {
  expect(withoutInvitation(address)).toBe(left)
})
