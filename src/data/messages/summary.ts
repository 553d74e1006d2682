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
  /** Of the newest notice, where the category's own name says too little. */
  title: string
  preview: string
  /** As the backend words it. */
  time: string
  /** Only compared. */
  sortTime: number
  /** What the category opens, where it has no list of notices. */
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

/** What waits for the member. Whoever shows it follows every poll. */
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

/** The lines of all chats, where the backend has no category for them. */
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

/** Nothing of one member may wait for the next. */
export function forgetSummary() {
  state().turns.cancel()
  state().summary.value = { categories: {} }
  setMessageBadgeCount(0)
}

export interface SummaryRefreshResult {
  /** None when there was no answer, or a newer one. */
  summary?: MessageSummary
  count: number
  /** Another request was under way, and this one not made. */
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
 * The answer tells what still waits; older ones that are under way don't know of it yet. Nor may one
 * that was asked for meanwhile: then a fresh one settles it.
 */
async function readAndCount(action: string, params = {}) {
  const { turns } = state()
  const isNewest = turns.next()
  const { summary } = asRecord((await postWithAuth(MESSAGE_CENTER, action, params)).data)
  if (isNewest() && summary) applySummaryBadge(toSummary(summary))
  else await refreshMessageSummary({ force: true })
}

/** Marks the notices of a category as read: on the screen at once. Rejects when they aren't. */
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

/** All notices, and all chats that the backend counts. */
export async function readEverything() {
  await readAndCount('mark_all_read')
  setMessageBadgeCount(0)
}
