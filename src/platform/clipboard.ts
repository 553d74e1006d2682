/** A web page that members pass on. */
export interface SharedPage {
  href: string
  title: string
  summary?: string
  image?: string
  /** The app that it goes to, and where in there; without them the phone's own sheet asks. */
  provider?: string
  scene?: string
}

/** Call these in the same turn as the tap: browsers refuse them later. */
export interface Clipboard {
  writeClipboard(text: string): Promise<void>
  readClipboard(): Promise<string>
  callPhone(number: string): Promise<void>
  /**
   * Rejects at once where the phone has no such app or sheet, so that the same tap can still copy the
   * link; with "cancel" in `errMsg` when the member thinks better of it.
   */
  share(page: SharedPage): Promise<void>
  /** Opens a web address outside of the app. */
  openLink(address: string): void
}
