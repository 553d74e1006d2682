/*
 * Asks the backend what waits for the member and shows a banner for the newest unread category
 * when the count has grown. `pollMessageCenter` compares the badge count before and after the
 * refresh, `newestCategory` picks what to tell, and `tell` turns it into a notice. The flags live
 * per phone, and `forgetPolls` must run when the member changes.
 */
import { noticesPage } from '~/common/routes'
import {
  currentMessageBadgeCount,
  refreshMessageSummary,
  type MessageSummary,
} from '~/data/messages/summary'
import { perPhone } from '~/platform/current'
import { logger } from '~/platform/log'
import { showInAppNotice } from './banner'
import { word } from './words'

const fresh = () => ({ isPolling: false, hasPolled: false, lastShown: '' })
const state = perPhone(() => ({ polls: fresh() }))

/** The next member's first poll is silent again, and waits for nobody else's. */
export function forgetPolls() {
  // A new object instead of cleared fields: a poll still under way goes on writing to the old one,
  // so it can neither block nor unlock the next member's.
  state().polls = fresh()
}

/** The category with the newest notice that hasn't been read. */
function newestCategory({ categories }: MessageSummary) {
  // Latest first, and at equal times the greater count; undefined when nothing is unread.
  const [newest] = Object.entries(categories)
    .map(([key, category]) => ({ key, ...category }))
    .filter(({ count }) => count > 0)
    .sort((one, other) => other.sortTime - one.sortTime || other.count - one.count)
  return newest
}

function tell(category: NonNullable<ReturnType<typeof newestCategory>>, before: number) {
  const { key, count, title, preview, url } = category
  const isInteraction = key === 'interaction'
  showInAppNotice({
    title: title || word(isInteraction ? 'interaction' : 'notice'),
    content: preview || word(isInteraction ? 'newInteraction' : 'newNotice'),
    payload: {
      route: url || noticesPage({ type: key }),
      type: 'message_center_poll',
      unread_before: before,
      unread_count: count,
    },
  })
}

/** Asks what waits for the member, and tells them when it has grown. Never rejects. */
export async function pollMessageCenter({ allowBanner = false } = {}): Promise<void> {
  const { polls } = state()
  if (polls.isPolling) return
  polls.isPolling = true
  // Read before the refresh, which moves the badge count itself.
  const before = currentMessageBadgeCount()
  const { summary, count } = await refreshMessageSummary({ force: true })
  const newest = summary && newestCategory(summary)
  // From 2 to 5 may be told; a first poll, or a count that stays or falls, may not.
  const mayTell = allowBanner && polls.hasPolled && count > before
  polls.hasPolled = true
  polls.isPolling = false
  if (!mayTell || !newest) return
  // Says which state of which category was told, such as `system:130:4:` with an empty preview, so
  // that the same one isn't shown twice.
  const shown = [newest.key, newest.sortTime, newest.count, newest.preview].join(':')
  const isNew = shown !== polls.lastShown
  // Noted before the banner is tried: one that fails isn't tried again, but a different one is.
  polls.lastShown = shown
  try {
    if (isNew) tell(newest, before)
  } catch (failure) {
    logger.error('[push] show notice failed', failure)
  }
}
