// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest'
import { closeTopOverlay, isWindowHidden } from '../overlays'
import { pickFiles } from './picker'

const pick = () => pickFiles({ accept: 'image/*', multiple: true, camera: false })

// Both ways out have to end alike: rejected with "cancel", the window no longer counted as hidden,
// and the input gone from the page.
test.each([
  ['closed', () => document.querySelector('input')?.dispatchEvent(new Event('cancel'))],
  ['left by system back', closeTopOverlay],
])('a picker that is %s says "cancel" and leaves nothing behind', async (_how, leave) => {
  const picked = pick()
  // True as soon as pickFiles has been called, without waiting. followWindow relies on it to pass
  // on no hide while the picker covers the page.
  expect(isWindowHidden()).toBe(true)
  leave()
  await expect(picked).rejects.toMatchObject({ errMsg: expect.stringContaining('cancel') })
  expect(isWindowHidden()).toBe(false)
  expect(document.querySelector('input')).toBeNull()
})

test('a picker that the browser blocks is no cancelled one', async () => {
  // Stands for a call without a recent tap. Its message must differ from a cancelled one, so that
  // callers can tell the two apart.
  vi.stubGlobal('navigator', { userActivation: { isActive: false } })
  await expect(pick()).rejects.toMatchObject({ errMsg: expect.not.stringContaining('cancel') })
  vi.unstubAllGlobals()
})

test('photos that an older phone still prepares arrive, though the app is touched meanwhile', async () => {
  vi.stubGlobal('CSS', { supports: () => false })
  const picked = pick()
  const input = document.querySelector('input')!
  const photo = new File(['content'], 'photo.jpg')
  // A touch shows that the picker no longer covers the app, so the window stops counting as
  // hidden. The promise has to stay open all the same: the change event below still delivers the
  // photo.
  window.dispatchEvent(new Event('pointerdown'))
  expect(isWindowHidden()).toBe(false)
  // An input's files can't be set to a plain array by assignment, so the property is defined over
  // it.
  Object.defineProperty(input, 'files', { value: [photo] })
  input.dispatchEvent(new Event('change'))
  await expect(picked).resolves.toEqual([photo])
  vi.unstubAllGlobals()
})
