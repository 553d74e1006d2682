/*
 * Gives pages their toasts, dialogs and loading sign. Dialogs go through `openDialog` and resolve
 * with a fixed value when dismissed; the loading sign is shared state in `notices`, so a later
 * call replaces the earlier one.
 */
import type { Feedback } from '~/platform/feedback'
import ActionSheet from './ActionSheet.vue'
import { openDialog } from './dialogs'
import { hideToast, holdTaps, notices, showToast } from './notices'
import QuestionDialog from './QuestionDialog.vue'

/** Two seconds, and more for what takes longer to read. */
const readingTime = (text: string) => Math.min(6000, Math.max(2000, text.length * 80))

export const feedback: Feedback = {
  // 50 characters stay for 4000 ms, unless the caller sets `ms`.
  toast: (text, { icon, ms = readingTime(text) } = {}) => showToast(text, icon === 'success', ms),
  hideToast,
  async confirm(options) {
    // Only null means dismissed: an empty text would still count as a yes.
    return (await openDialog<string | null>(QuestionDialog, { ...options }, null)) !== null
  },
  prompt: (options) => openDialog<string | null>(QuestionDialog, { ...options, asks: true }, null),
  actionSheet: (texts, options) => openDialog(ActionSheet, { texts, ...options }, -1),
  showLoading(text, { blocking = false } = {}) {
    notices.loading = { text, blocking }
  },
  hideLoading() {
    notices.loading = null
  },
  holdTaps,
}
