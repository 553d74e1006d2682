import { events } from '~/config/signals'
import { emitEvent } from '~/platform/bus'
import { postWithAuth } from '../request'
import type { LooseRecord } from '../values'
import {
  readBlockedAuthors,
  readModerationReports,
  writeSafetyList,
  type BlockRecord,
  type ModerationReport,
} from './lists'
import { isSameSafetyTarget } from './matching'
import { buildSafetyTarget } from './target'

/** Hides an author from the viewer at once. The backend hears of it through `reportContent`. */
export function blockAuthor(target: unknown, reason = ''): BlockRecord {
  const block = { ...buildSafetyTarget(target), reason: reason.trim(), blockedAt: Date.now() }
  const others = readBlockedAuthors().filter(({ authorKey }) => authorKey !== block.authorKey)
  writeSafetyList('UGC_BLOCKED_AUTHORS', [block, ...others])
  emitEvent(events.authorBlocked, block)
  return block
}

/** Moderators read this in their mail. */
const reportMessage = ({ type, reason, target }: ModerationReport): string =>
  [
    '[UGC moderation report]',
    `Action: ${type}`,
    `Reason: ${reason}`,
    `Content type: ${target.contentType}`,
    `Content ID: ${target.contentId}`,
    `Author ID: ${target.authorId}`,
    `Author name: ${target.authorName}`,
    `Title: ${target.contentTitle}`,
    `Text: ${target.contentText}`,
    `Route: ${target.route}`,
    'Required action: review within 24 hours, remove objectionable content, and eject the offending user if confirmed.',
  ].join('\n')

const isTaken = (controller: string, action: string, params: LooseRecord): Promise<boolean> =>
  postWithAuth(controller, action, params).then(
    () => true,
    () => false,
  )

async function sendReport(report: ModerationReport): Promise<boolean> {
  const { type, reason, target } = report
  const about = {
    action_type: type,
    reason,
    content_type: target.contentType,
    content_id: target.contentId || 0,
    content_title: target.contentTitle,
    content_text: target.contentText,
    route: target.route,
  }
  const sent = await isTaken('member_inform', 'inform_add', {
    ...about,
    author_id: target.authorId || 0,
    author_name: target.authorName,
    message: reportMessage(report),
  })
  if (type.toLowerCase().includes('block')) {
    await isTaken('member_ugc_block', 'block_add', {
      ...about,
      target_author_id: target.authorId || 0,
      target_author_name: target.authorName,
      block_state: 1,
    })
  }
  return sent
}

/**
 * Hides the content from the viewer at once, then tells the moderators. Never rejects: `sent` says
 * whether the report has reached them. A type that names a block registers the block as well.
 */
export async function reportContent(
  target: unknown,
  reason = '',
  options: { type?: string } = {},
): Promise<ModerationReport & { sent: boolean }> {
  const report = {
    type: options.type?.trim() || 'report',
    reason: reason.trim(),
    target: buildSafetyTarget(target),
    createdAt: Date.now(),
  }
  writeSafetyList('UGC_MODERATION_REPORTS', [report, ...readModerationReports()])
  emitEvent(events.contentReported, report.target)
  return { ...report, sent: await sendReport(report) }
}

/**
 * Lets an author's things show again. Blocking also reported the card that it began with: those
 * reports go, too, or that card would stay away.
 */
export function unblockAuthor(block: unknown) {
  const isOther = (entry: unknown) => !isSameSafetyTarget(block, entry)
  writeSafetyList('UGC_BLOCKED_AUTHORS', readBlockedAuthors().filter(isOther))
  writeSafetyList(
    'UGC_MODERATION_REPORTS',
    readModerationReports().filter(
      ({ type, target }) => !type.toLowerCase().includes('block') || isOther(target),
    ),
  )
  emitEvent(events.authorUnblocked, buildSafetyTarget(block))
}

/** What was reported shows again on this phone. */
export function restoreReport(report: ModerationReport) {
  const others = readModerationReports().filter((entry) => !isSameSafetyTarget(report, entry))
  writeSafetyList('UGC_MODERATION_REPORTS', others)
  emitEvent(events.reportRestored, report.target)
}
