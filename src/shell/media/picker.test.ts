// @vitest-environment happy-dom
import { afterEach, beforeEach, describe, expect, it, test, vi } from 'vitest'
import { closeTopOverlay, isWindowHidden } from '../overlays'
import { pickFiles } from './picker'

const pick = () => pickFiles({ accept: 'image/*', multiple: true, camera: false })

test.each([
  ['closed', () => document.querySelector('input')?.dispatchEvent(new Event('cancel'))],
  ['left by system back', closeTopOverlay],
])('a picker that is %s says "cancel" and leaves nothing behind', async (_how, leave) => {
  const picked = pick()
  expect(isWindowHidden()).toBe(true)
  leave()
  await expect(picked).rejects.toMatchObject({ errMsg: expect.stringContaining('cancel') })
  expect(isWindowHidden()).toBe(false)
  expect(document.querySelector('input')).toBeNull()
})

test('a picker that the browser blocks is no cancelled one', async () => {
  vi.stubGlobal('navigator', { userActivation: { isActive: false } })
  await expect(pick()).rejects.toMatchObject({ errMsg: expect.not.stringContaining('cancel') })
  vi.unstubAllGlobals()
})

describe('an older phone, which says nothing of a closed dialog', () => {
  beforeEach(() => void vi.stubGlobal('CSS', { supports: () => false }))
  afterEach(() => void vi.unstubAllGlobals())
  const touch = (target: EventTarget) =>
    target.dispatchEvent(new Event('pointerdown', { bubbles: true }))

  it('still brings the photos that it prepares, though the app is touched meanwhile', async () => {
    const picked = pick()
    const input = document.querySelector('input')!
    const photo = new File(['content'], 'photo.jpg')
    touch(document.body)
    expect(isWindowHidden()).toBe(false)
    Object.defineProperty(input, 'files', { value: [photo] })
    input.dispatchEvent(new Event('change'))
    await expect(picked).resolves.toEqual([photo])
  })

  it('leaves a button free at once that asks for the dialog again', async () => {
    const button = document.body.appendChild(document.createElement('button'))
    vi.stubGlobal('event', { currentTarget: button })
    vi.useFakeTimers()
    const picked = pick()
    touch(button)
    vi.advanceTimersByTime(50)
    vi.useRealTimers()
    await expect(picked).rejects.toMatchObject({ errMsg: expect.stringContaining('cancel') })
  })
})
