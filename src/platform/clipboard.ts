/** Call these in the same turn as the tap: browsers refuse them later. */
export interface Clipboard {
  writeClipboard(text: string): Promise<void>
  readClipboard(): Promise<string>
  callPhone(number: string): Promise<void>
  share?(card: { href: string; title: string; summary?: string; image?: string }): Promise<void>
  openLink?(address: string): void
}
