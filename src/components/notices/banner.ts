import { openNoticeRoute } from '~/common/openNoticeRoute'
import { perPhone, platform } from '~/platform/current'
import type { WindowInfo } from '~/platform/device'
import { toast } from '~/platform/feedback'
import type { Overlay, OverlayItem } from '~/platform/push'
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

function windowInfo(): Partial<WindowInfo> {
  try {
    return platform().device.windowInfo()
  } catch {
    return {}
  }
}

const GREEN = '#2f7d6d'

/** What the banner shows, in points from its upper left corner. */
function drawNotice({ title, content, payload }: PushNotice, width: number): OverlayItem[] {
  const src = noticeImage(payload)
  const button = noticeButton(payload)
  const letter = { top: 18, left: 16, width: 40, height: 40 }
  const pill = { top: 74, left: width - 116, width: 96, height: 24 }
  const line = { left: 68, width: width - 88 }
  return [
    {
      ...{ kind: 'box', top: 0, left: 0, width, height: button ? 110 : 76 },
      ...{ color: 'rgb(16 32 28 / 96%)', radius: 16 },
    },
    ...(src
      ? [{ kind: 'image' as const, top: 16, left: 16, width: 44, height: 44, src, radius: 10 }]
      : [
          { kind: 'box' as const, ...letter, color: GREEN, radius: 10 },
          ...[{ kind: 'text' as const, ...letter, text: 'K', color: '#fff', size: 18 }].map(
            (item) => ({ ...item, bold: true, centered: true }),
          ),
        ]),
    {
      ...{ kind: 'text', ...line, top: 12, height: 24, color: '#fff', size: 15, bold: true },
      text: clipNoticeText(title, word('notice'), 28),
    },
    {
      ...{ kind: 'text', ...line, top: 40, height: 22, color: '#bdd0ca', size: 13 },
      text: clipNoticeText(content, word('open'), 44),
    },
    ...(button
      ? [
          { kind: 'box' as const, ...pill, color: '#fff', radius: 12 },
          {
            ...{ kind: 'text' as const, ...pill, color: '#1d4a40', size: 12 },
            ...{ bold: true, centered: true },
            text: clipNoticeText(button, word('details'), 10),
          },
        ]
      : []),
  ]
}

/** Takes the banner away: at once, or so that one sees it go. */
export function hideInAppNotice(animate = false) {
  const shown = state()
  clearTimeout(shown.timer)
  try {
    shown.view?.close(animate ? SLIDE_MS : undefined)
  } catch {
    // It has gone with its window.
  }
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
  const width = Math.max(windowWidth - 24, 260)
  const items = drawNotice(notice, width)
  const shown = state()
  shown.view = push.overlay({
    id: 'quilmarPushNotice',
    ...{ left: 12, top: statusBarHeight + 8, width, height: items[0]?.height ?? 0 },
    items,
    onTap() {
      hideInAppNotice()
      void openNoticeRoute(resolveNoticeRoute(notice.payload))
    },
  })
  shown.view.show(SLIDE_MS)
  shown.timer = setTimeout(() => hideInAppNotice(true), SHOWN_MS)
}
