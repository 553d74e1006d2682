import { shallowRef, type ShallowRef } from 'vue'
import { useTurns } from '~/common/loader'
import { hasMemberSession } from '~/common/memberSession'
import { v1Request } from '~/common/v1Api'
import { tabBar } from '~/config/app'
import { events } from '~/config/signals'
import { emitEvent } from '~/platform/bus'
import { perPhone, platform } from '~/platform/current'
import { postWithAuth } from '../request'
import { asRecord, numberIn, textIn, toFiniteNumber } from '../values'

export const MESSAGE_CENTER = 'member_message_center'

const MESSAGES_TAB = tabBar.items.findIndex(({ route }) => route === 'pages/message/message')

/** The newest notice of a category, and how many wait there. */
export interface CategorySummary {
  count: number
  /** The title of the newest notice, for a category whose own name says too little. */
  title: string
  preview: string
  /** As the backend words it. */
  time: string
  /** Never shown, only compared. */
  sortTime: number
  /** The page that the category opens, if it has no list of notices. */
  url: string
}

export interface MessageSummary {
  categories: Readonly<Record<string, CategorySummary>>
}

const toBadgeCount = (value: unknown): number => Math.max(0, Math.floor(toFiniteNumber(value)))

export const badgeText = (count: number): string => (count > 99 ? '99+' : String(count))

export const toSummary = (value: unknown): MessageSummary => ({
  categories: Object.fromEntries(
    Object.entries(asRecord(asRecord(value).categories)).map(([key, category]) => [
      key,
      {
        count: toBadgeCount(asRecord(category).count),
        title: textIn(category, 'title').trim(),
        preview: textIn(category, 'preview').trim(),
        time: textIn(category, 'display_time'),
        sortTime: numberIn(category, 'sort_time', 'sortTime'),
        url: textIn(category, 'url').trim(),
      },
    ]),
  ),
})

const state = perPhone(() => ({
  summary: shallowRef<MessageSummary>({ categories: {} }),
  count: 0,
  turns: useTurns({ closed: false }),
  isBusy: false,
}))

/** What waits for the member, category by category. It changes with every answer of the backend. */
export const messageSummary = (): Readonly<ShallowRef<MessageSummary>> => state().summary

export const currentMessageBadgeCount = (): number => state().count

/** Shows the number on the messages tab and on the app's icon. */
export function setMessageBadgeCount(value: unknown): number {
  const count = toBadgeCount(value)
  state().count = count
  const { bars, push } = platform()
  for (const show of [
    () => bars.setTabBadge(MESSAGES_TAB, count ? badgeText(count) : ''),
    () => push.setIconBadge?.(count),
  ]) {
    try {
      show()
    } catch {
      // There may be no tab bar, and not every icon has a badge.
    }
  }
  emitEvent(events.unreadCount, count)
  return count
}

/** How many lines of all chats are unread. Needed where the backend has no category for chats. */
function unreadLines(): number {
  const talks = platform().chat.conversations?.list ?? []
  const counts = talks.map(({ hidden, unread_count }) => (hidden ? 0 : toBadgeCount(unread_count)))
  return counts.reduce((sum, count) => sum + count, 0)
}

const totalOf = ({ categories }: MessageSummary): number =>
  Object.values(categories).reduce(
    (sum, { count }) => sum + count,
    'chat' in categories ? 0 : unreadLines(),
  )

export function applySummaryBadge(summary: MessageSummary): number {
  state().summary.value = summary
  return setMessageBadgeCount(totalOf(summary))
}

/** Forgets the numbers of a member who has logged out: the next one must not see them. */
export function forgetSummary() {
  state().turns.cancel()
  state().summary.value = { categories: {} }
  setMessageBadgeCount(0)
}

export interface SummaryRefreshResult {
  /** Missing when no answer came, or a newer request has overtaken this one. */
  summary?: MessageSummary
  count: number
  /** Nothing was asked, as another request was under way. */
  skipped: boolean
}

/** Asks what waits for the member. Never rejects. */
export async function refreshMessageSummary(
  options: { force?: boolean; clearOnError?: boolean } = {},
): Promise<SummaryRefreshResult> {
  const kept = state()
  const told = (summary?: MessageSummary) => ({ summary, count: kept.count, skipped: false })
  if (kept.isBusy && !options.force) return { count: kept.count, skipped: true }
  if (!hasMemberSession()) {
    forgetSummary()
    return told(kept.summary.value)
  }
  const isNewest = kept.turns.next()
  kept.isBusy = true
  try {
    const { data } = await v1Request(MESSAGE_CENTER, 'summary', {}, { withAuth: true })
    if (!isNewest()) return told()
    applySummaryBadge(toSummary(data))
    return told(kept.summary.value)
  } catch {
    if (!isNewest() || !options.clearOnError) return told()
    forgetSummary()
    return told(kept.summary.value)
  } finally {
    kept.isBusy = false
  }
}

export const refreshMessageBadgeCount = async (
  options?: Parameters<typeof refreshMessageSummary>[0],
): Promise<number> => (await refreshMessageSummary(options)).count

/**
 * Marks something as read, and shows the numbers that the answer brings. Answers to older requests
 * still count what was just read, so they are dropped. If the numbers were asked for meanwhile,
 * nobody knows which answer is newer, and they are asked for once more.
 */
async function readAndCount(action: string, params = {}) {
  const { turns } = state()
  const isNewest = turns.next()
  const { summary } = asRecord((await postWithAuth(MESSAGE_CENTER, action, params)).data)
  if (isNewest() && summary) applySummaryBadge(toSummary(summary))
  else await refreshMessageSummary({ force: true })
}

/** Marks a category's notices as read, on the screen at once. Rejects when the backend didn't. */
export async function readCategory(key: string) {
  const { categories } = state().summary.value
  const category = categories[key]
  if (category?.count) {
    state().summary.value = { categories: { ...categories, [key]: { ...category, count: 0 } } }
  }
  try {
    await readAndCount('mark_read', { type: key })
  } catch (failure) {
    void refreshMessageSummary({ force: true })
    throw failure
  }
}

/** Marks all notices as read, and all chats that the backend counts. */
export async function readEverything() {
  await readAndCount('mark_all_read')
  setMessageBadgeCount(0)
}
