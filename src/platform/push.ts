export interface PushMessage {
  title?: string
  content?: string
  body?: string
  payload?: Record<string, unknown> | string
  [field: string]: unknown
}

export interface LocalNotice {
  title: string
  content: string
  payload?: Record<string, unknown>
  category?: string
  channelId?: string
  sound?: string
}

export interface Push {
  pushClientId?(): Promise<{ cid: string }>
  /** Starts late. A push whose tap has started the app is kept until then. */
  onPush(handler: (message: PushMessage, tapped: boolean) => void): void
  notifyLocally?(notice: LocalNotice): Promise<void>
  setPushChannel?(channel: Record<string, unknown>): void
  setIconBadge?(count: number): void

  /** iOS: which kinds of notices the member lets through; 0 for none. */
  notificationTypes?(): number
  /** iOS: only the member can let them through, in the app's settings. */
  openAppSettings?(): void
  /** All other systems: the app switches its pushes by itself. */
  isPushOn?(): boolean
  turnPushOn?(): void
  turnPushOff?(): void

  overlay?(options: OverlayOptions): Overlay
}

/** In points, from the upper left corner. */
export interface Place {
  left: number
  top: number
  width: number
  height: number
}

export type OverlayItem = Place &
  (
    | { kind: 'box'; color: string; radius: number }
    | { kind: 'image'; src: string; radius: number }
    | {
        kind: 'text'
        text: string
        color: string
        size: number
        bold?: boolean
        centered?: boolean
        /** Part of the drawing: nobody reads it out. */
        silent?: boolean
      }
  )

export interface OverlayOptions extends Place {
  id: string
  /** From the bottom up. */
  items: readonly OverlayItem[]
  onTap(): void
}

/** A view above all pages that outlives page changes. Without a time it comes and goes at once. */
export interface Overlay {
  show(slideMs?: number): void
  close(slideMs?: number): void
}
