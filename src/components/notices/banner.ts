/*
 * Draws a notice as a banner over the pages, or falls back to a toast where the platform has no
 * overlay. `showInAppNotice` first takes away the banner before, then builds the new one from
 * boxes, texts and a picture and starts the timer that ends it. View and timer are kept per phone,
 * so that a replacement, a tap and the timeout can all end the banner through `hideInAppNotice`.
 */
import { openNoticeRoute } from '~/common/openNoticeRoute'
import { perPhone, platform } from '~/platform/current'
import type { WindowInfo } from '~/platform/device'
import { toast } from '~/platform/feedback'
import type { Overlay, OverlayItem, Place } from '~/platform/push'
import {
  clipNoticeText,
  noticeButton,
  noticeImage,
  resolveNoticeRoute,
  type PushNotice,
} from './pushNotice'
import { word } from './words'

const SLIDE_MS = 220
const SHOWN_MS = 5000

const state = perPhone(() => ({
  view: undefined as Overlay | undefined,
  timer: undefined as ReturnType<typeof setTimeout> | undefined,
}))

/**
 * A failing call gives an empty object, so the caller's default sizes apply.
 */
function windowInfo(): Partial<WindowInfo> {
  try {
    return platform().device.windowInfo()
  } catch {
    return {}
  }
}

const ground = 'rgb(16 32 28 / 96%)'
const green = '#2f7d6d'
const darkGreen = '#1d4a40'
const paleGreen = '#bdd0ca'
const white = '#fff'

const box = (place: Place, color: string, radius: number): OverlayItem => ({
  ...place,
  kind: 'box',
  color,
  radius,
})
const label = (
  place: Place,
  text: string,
  color: string,
  size: number,
): Extract<OverlayItem, { kind: 'text' }> => ({
  ...place,
  kind: 'text',
  text,
  color,
  size,
  bold: true,
  centered: true,
})

/**
 * Without a picture, a green tile with a letter fills the same corner.
 */
function drawPicture(src: string): OverlayItem[] {
  if (src) return [{ kind: 'image', top: 16, left: 16, width: 44, height: 44, src, radius: 10 }]
  const tile = { top: 18, left: 16, width: 40, height: 40 }
  return [box(tile, green, 10), { ...label(tile, 'K', white, 18), silent: true }]
}

function drawButton(text: string, width: number): OverlayItem[] {
  if (!text) return []
  // The pill ends 20 points before the right edge: at a width of 351 it runs from 235 to 331.
  const pill = { top: 74, left: width - 116, width: 96, height: 24 }
  const shown = clipNoticeText(text, word('details'), 10)
  return [box(pill, white, 12), label(pill, shown, darkGreen, 12)]
}

/** What the banner shows, in points from its upper left corner. */
function drawNotice({ title, content, payload }: PushNotice, width: number, height: number) {
  // Starts 8 points right of the picture, which ends at 60, and leaves 20 free on the right: 263
  // of 351.
  const line = { kind: 'text' as const, left: 68, width: width - 88 }
  const items: OverlayItem[] = [
    box({ top: 0, left: 0, width, height }, ground, 16),
    ...drawPicture(noticeImage(payload)),
    {
      ...{ ...line, top: 12, height: 24, color: white, size: 15, bold: true },
      text: clipNoticeText(title, word('notice'), 28),
    },
    {
      ...{ ...line, top: 40, height: 22, color: paleGreen, size: 13 },
      text: clipNoticeText(content, word('open'), 44),
    },
    ...drawButton(noticeButton(payload), width),
  ]
  return items
}

/** Takes the banner away: at once, or so that one sees it go. */
export function hideInAppNotice(animate = false) {
  const shown = state()
  // Without this, the timer of a replaced banner would close its successor too early.
  clearTimeout(shown.timer)
  try {
    shown.view?.close(animate ? SLIDE_MS : undefined)
  } catch {
    // It has gone with its window.
  }
  // Forgotten even when closing has failed, so a dead view isn't closed again.
  shown.view = undefined
}

/** Tells the member above all pages. The newest notice takes the place of the one before. */
export function showInAppNotice(notice: PushNotice) {
  const { push } = platform()
  if (!push.overlay) {
    toast(clipNoticeText(notice.content || notice.title, word('notice'), 30))
    return
  }
  hideInAppNotice()
  const { windowWidth = 375, statusBarHeight = 0 } = windowInfo()
  // Twelve points stay free on either side: 375 gives 351. Below a window of 284 the width stays
  // at 260.
  const width = Math.max(windowWidth - 24, 260)
  // The button sits between 74 and 98, so only a banner with one needs the greater height.
  const height = noticeButton(notice.payload) ? 110 : 76
  const shown = state()
  // Kept before it is shown, so that the next `hideInAppNotice` can still close it if `show`
  // throws.
  shown.view = push.overlay({
    id: 'quilmarPushNotice',
    ...{ left: 12, top: statusBarHeight + 8, width, height },
    items: drawNotice(notice, width, height),
    onTap() {
      // Goes first, so that the banner doesn't lie over the page it opens and its timer is
      // stopped.
      hideInAppNotice()
      void openNoticeRoute(resolveNoticeRoute(notice.payload))
    },
  })
  shown.view.show(SLIDE_MS)
  shown.timer = setTimeout(() => hideInAppNotice(true), SHOWN_MS)
}
