/*
 * Turns what the backend and this phone know of blocks and reports into rows for two lists.
 * Entries of the shop are dropped from both sources first. Blocks are merged: a local one that
 * means the same target as a server block on the list is left out, while reports of both sources
 * simply follow one another. A row also carries what undoing it takes: the block's id and target,
 * or the local report itself.
 */
import { minuteText } from '~/common/dates'
import { authorWords, sellerWords } from '~/components/cardSafety/words'
import { findKind, kinds } from '~/config/kinds'
import type { BlockRecord, ModerationReport } from '~/data/safety/lists'
import { isSameSafetyTarget } from '~/data/safety/matching'
import type { ServerReportRecord } from '~/data/safety/server'
import { buildSafetyTarget } from '~/data/safety/target'
import type { ServerBlockRecord } from '~/data/support'
import { asRecord, fields } from '~/data/values'
import { t } from '~/texts/translate'
import { shownWord } from '~/texts/words'

const text = (name: string) => t(`mine.safety.${name}`)

/**
 * Looked up on the entry itself and on its target; the raw record is searched by the backend's own
 * names below.
 */
const TOLD = ['contentType', 'targetType', 'type', 'actionType', 'reason', 'route', 'url']
const TOLD_BY_BACKEND = [
  ...['content_type', 'target_content_type', 'inform_type', 'inform_subject_type'],
  ...['inform_subject_type_name', 'action_type', 'route', 'url'],
]

/** The shop has its own place for these. */
export function isMallSafetyEntry(entry: unknown): boolean {
  const { target, raw } = asRecord(entry)
  const told = [...fields(entry, ...TOLD), ...fields(target, ...TOLD)]
  // A match anywhere inside a value is enough, in either case: the type 'Store' counts, and so
  // does the route '/pages/mall/detail?id=5'.
  return /mall|store/i.test([...told, ...fields(raw, ...TOLD_BY_BACKEND)].join(' '))
}

const choices = [...sellerWords.reasons, ...authorWords.reasons]

/** Only what members can choose themselves; moderators get notes that say nothing to anybody else. */
function reasonText(reason: string): string {
  // The choice has to include the stored reason, not the other way round. A note such as
  // 'blocked_used_seller' is in none of them and leaves the row without a reason.
  const word = choices.find((each) => each.includes(reason))
  return word ? shownWord(word) : ''
}

function kindText(type: string): string {
  const kind = findKind(type)
  return kind ? t(kinds[kind].textKey) : ''
}

/** Whom the member doesn't want to see. */
export interface BlockEntry {
  /**
   * Also the name under which the release runs, so it has to differ from row to row.
   */
  key: string
  /** 0 for one that only this phone knows. */
  blockId: number
  name: string
  about: string
  reason: string
  time: string
  target: unknown
}

export function blockEntries(
  server: readonly ServerBlockRecord[],
  local: readonly BlockRecord[],
): BlockEntry[] {
  // The target is built once, because it is compared with the local blocks here and then handed on
  // in the row for the release.
  const known = server
    .filter((block) => !isMallSafetyEntry(block))
    .map((block) => ({ block, target: buildSafetyTarget(block) }))
  // Where both sides know a block, the server's row stays: it has the id that the backend needs to
  // release it.
  const own = local.filter(
    (block) =>
      !isMallSafetyEntry(block) && !known.some(({ target }) => isSameSafetyTarget(block, target)),
  )
  return [
    ...known.map(({ block, target }) => ({
      key: `server-${block.blockId}`,
      blockId: block.blockId,
      name: block.authorName || text('unknownTarget'),
      about: block.contentTitle || kindText(block.contentType),
      reason: reasonText(block.reason),
      time: block.createdAtText || minuteText(block.createdAt),
      target,
    })),
    ...own.map((block) => ({
      key: `local-${block.authorKey || block.contentKey}-${block.blockedAt}`,
      blockId: 0,
      name: block.authorName || text('unknownTarget'),
      about: block.contentTitle || block.contentText || kindText(block.contentType),
      reason: reasonText(block.reason),
      time: minuteText(block.blockedAt),
      target: block,
    })),
  ]
}

export interface ReportEntry {
  key: string
  title: string
  state: string
  /**
   * True for state 2 of the backend alone; a local report never gets there.
   */
  isDone: boolean
  reason: string
  reply: string
  source: string
  time: string
  /** Only what this phone hides can be shown again. */
  local?: ModerationReport
}

/**
 * A state that is missing here shows the backend's own words, or 'pending' if there are none.
 */
const states: Readonly<Record<number, string>> = {
  1: 'statePending',
  2: 'stateDone',
  3: 'stateCancelled',
}

export function reportEntries(
  server: readonly ServerReportRecord[],
  local: readonly ModerationReport[],
): ReportEntry[] {
  // Nothing is matched between the two sources, so a report that both know takes two rows, of
  // which the local one can be restored. Server reports with an itemsId are left out like those of
  // the shop.
  return [
    ...server
      .filter((report) => !isMallSafetyEntry(report) && !report.itemsId)
      .map((report) => ({
        key: `server-${report.id}`,
        title: report.title || text('unknownReport'),
        state: states[report.state]
          ? text(states[report.state] ?? '')
          : report.stateText || text('pending'),
        isDone: report.state === 2,
        reason: reasonText(report.subject),
        reply: report.reply,
        source: text('serverReport'),
        time: report.date,
      })),
    ...local
      .filter((report) => !isMallSafetyEntry(report))
      .map((report) => ({
        key: `local-${report.target.contentKey || report.target.authorKey}-${report.createdAt}`,
        title: report.target.contentTitle || report.target.authorName || text('unknownReport'),
        state: text('localPending'),
        isDone: false,
        reason: reasonText(report.reason),
        reply: '',
        source: text('localReport'),
        time: minuteText(report.createdAt),
        local: report,
      })),
  ]
}
