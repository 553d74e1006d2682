import type { PlatformFailure } from '~/platform/http'
import { openOverlay } from '../overlays'

export interface PickerOptions {
  accept: string
  multiple: boolean
  /** Opens the camera at once, on phones that have one. */
  camera: boolean
}

const cancelled: PlatformFailure = { errMsg: 'pick:fail cancel' }

/** iPhones hand several photos over some time after their dialog has gone. */
const PREPARES_MS = 5000

/** Chromium 113 and Safari 16.4 brought "cancel". No property tells of it, but these came with them. */
const tellsCancel = (): boolean =>
  CSS.supports('(transition-timing-function: linear(0, 1)) or (margin-trim: block)')

/** The browser's own file dialog, which covers the app like any sheet of ours. */
export function pickFiles({ accept, multiple, camera }: PickerOptions): Promise<[File, ...File[]]> {
  // Without a recent tap the browser opens nothing and says nothing.
  if (navigator.userActivation && !navigator.userActivation.isActive) {
    return Promise.reject({ errMsg: 'pick:fail needs a tap' } satisfies PlatformFailure)
  }
  return new Promise((resolve, reject) => {
    const input = document.createElement('input')
    Object.assign(input, { type: 'file', accept, multiple, hidden: true })
    if (camera) input.setAttribute('capture', 'environment')
    const removeOverlay = openOverlay(() => end(), true)
    function end([first, ...others]: readonly File[] = []) {
      removeOverlay()
      input.remove()
      if (first) resolve([first, ...others])
      else reject(cancelled)
    }
    input.addEventListener('change', () => end([...(input.files ?? [])]))
    input.addEventListener('cancel', () => end())
    function onTouch() {
      if (!multiple) return end()
      removeOverlay()
      setTimeout(end, PREPARES_MS)
    }
    // Who touches the app again has left the dialog, or goes on while the phone prepares the photos.
    if (!tellsCancel()) window.addEventListener('pointerdown', onTouch, { once: true })
    // Outside the document some browsers drop the field before it has answered.
    document.body.append(input)
    input.click()
  })
}
