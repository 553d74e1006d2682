import type { WindowInfo } from '~/platform/device'

/** On a desktop the app stands in a phone's width: pages measure that, not the window. */
const appFrame = () => document.getElementById('app') ?? document.documentElement

function measureSafeArea(): { top: number; bottom: number } {
  const probe = document.createElement('div')
  probe.style.cssText =
    'position:fixed;visibility:hidden;padding:env(safe-area-inset-top) 0 env(safe-area-inset-bottom)'
  document.body.append(probe)
  const { paddingTop, paddingBottom } = getComputedStyle(probe)
  probe.remove()
  return { top: parseFloat(paddingTop) || 0, bottom: parseFloat(paddingBottom) || 0 }
}

let safeArea: ReturnType<typeof measureSafeArea> | undefined

/** Another way to hold the phone puts its notch elsewhere. */
window.addEventListener('resize', () => {
  safeArea = undefined
})

/** Only what is read is measured: each size makes the browser lay out the page at once. */
export function windowInfo(): WindowInfo {
  return {
    get windowWidth() {
      return appFrame().clientWidth
    },
    get screenWidth() {
      return appFrame().clientWidth
    },
    get windowHeight() {
      return appFrame().clientHeight
    },
    get statusBarHeight() {
      return this.safeAreaInsets.top
    },
    get safeAreaInsets() {
      return (safeArea ??= measureSafeArea())
    },
  }
}
