import { platform } from './current'

export interface ConfirmOptions {
  title?: string
  text?: string
  confirmText?: string
  /** null leaves the button out. */
  cancelText?: string | null
  /** "var(--danger)" for what takes something away. */
  confirmColor?: string
}

export interface PromptOptions {
  title: string
  placeholder?: string
  initial?: string
  masked?: boolean
  confirmText?: string
  cancelText?: string
}

/** Plain texts above all pages. None of the questions rejects: dismissed means no. */
export interface Feedback {
  toast(text: string, options?: { icon?: 'none' | 'success'; ms?: number }): void
  hideToast(): void
  confirm(options: ConfirmOptions): Promise<boolean>
  /** The text, also an empty one; null when cancelled. */
  prompt(options: PromptOptions): Promise<string | null>
  /** The index of the chosen text; -1 when dismissed. `danger` is the one that removes something. */
  actionSheet(texts: readonly string[], options?: { danger?: number }): Promise<number>
  showLoading(text: string, options?: { blocking?: boolean }): void
  hideLoading(): void
  /** For a moment no tap reaches anything: what it was meant for has just gone, or only just come. */
  holdTaps(): void
}

export function toast(text: string, options?: { icon?: 'none' | 'success'; ms?: number }) {
  platform().feedback.toast(text, options)
}
