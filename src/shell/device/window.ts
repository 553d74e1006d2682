import type { WindowInfo } from '~/platform/device'

/** On a desktop the app stands in a phone's width: pages measure that, not the window. */
const appFrame = () => document.getElementById('app') ?? document.documentElement

function safeArea(): { top: number; bottom: number } {
  const probe = document.createElement('div')
  probe.style.cssText =
    'position:fixed;visibility:hidden;padding:env(safe-area-inset-top) 0 env(safe-area-inset-bottom)'
  document.body.append(probe)
  const { paddingTop, paddingBottom } = getComputedStyle(probe)
  probe.remove()
  return { top: parseFloat(paddingTop) || 0, bottom: parseFloat(paddingBottom) || 0 }
}

export function windowInfo(): WindowInfo {
  const { clientWidth, clientHeight } = appFrame()
  const safeAreaInsets = safeArea()
  return {
    windowWidth: clientWidth,
    screenWidth: clientWidth,
    windowHeight: clientHeight,
    statusBarHeight: safeAreaInsets.top,
    safeAreaInsets,
  }
}
