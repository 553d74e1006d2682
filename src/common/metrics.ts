import { platform } from '~/platform/current'

/** The height that the status bar takes from a page with a bar of its own. */
function getSafeTopInset(minimum = 0): number {
  try {
    const { statusBarHeight, safeAreaInsets } = platform().device.windowInfo()
    return Math.max(statusBarHeight || 0, safeAreaInsets?.top || 0, minimum)
  } catch {
    return minimum
  }
}

function menuButton(): { top: number; bottom: number } | undefined {
  try {
    const rect = platform().device.menuButtonRect?.()
    return rect && rect.top >= 0 && rect.bottom > rect.top ? rect : undefined
  } catch {
    return undefined
  }
}

/** Below a floating menu button the bar leaves as much room as there is above it. */
export function getNavBarHeight(minimum = 0): number {
  const inset = getSafeTopInset(minimum)
  const button = menuButton()
  if (!button) return inset
  const gap = Math.max(button.top - inset, 4)
  return Math.ceil(Math.max(inset, button.bottom + gap))
}
