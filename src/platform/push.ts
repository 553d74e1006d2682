export interface PushMessage {
  title?: string
  content?: string
  body?: string
  payload?: Record<string, unknown> | string
}

export interface Push {
  pushClientId?(): Promise<{ cid: string }>
  onPush(handler: (message: PushMessage, tapped: boolean) => void): void
  notifyLocally?(notice: {
    title: string
    content: string
    payload?: Record<string, unknown>
    category?: string
    channelId?: string
    sound?: string
  }): Promise<void>
  setPushChannel?(channel: Record<string, unknown>): void
  setIconBadge?(count: number): void
  pushSwitch?: { isOn(): boolean | undefined; on(): void; off(): void }
  overlay?(options: OverlayOptions): Overlay
}

export interface OverlayOptions {
  id: string
  left: number
  top: number
  width: number
  height: number
  items: readonly Record<string, unknown>[]
  onTap(): void
}

/** A view above all pages that outlives page changes. */
export interface Overlay {
  show(slideMs?: number): void
  hide(): void
  close(): void
}
