import { readStored, writeStored } from '~/platform/store'
import { asRecord, isRecord, numberIn, parseJsonArray, textIn, textOf } from '../values'
import { safetyViewer } from '../viewer'
import { buildSafetyTarget, type SafetyTarget } from './target'

export interface BlockRecord extends SafetyTarget {
  reason: string
  /** In milliseconds. */
  blockedAt: number
}

export interface ModerationReport {
  type: string
  reason: string
  target: SafetyTarget
  /** In milliseconds. */
  createdAt: number
}

export type SafetyList = 'UGC_BLOCKED_AUTHORS' | 'UGC_MODERATION_REPORTS'

const MOST_ENTRIES = 200

const readList = (base: SafetyList): unknown[] =>
  parseJsonArray(readStored(base + safetyViewer().suffix)).filter(isRecord)

/** An entry of these lists has its keys with it: feeds read up to 400 of them at every drawing. */
export function readTarget(stored: unknown): SafetyTarget {
  const entry = asRecord(stored)
  const { matchKeys } = entry
  const text = (name: keyof SafetyTarget) => textOf(entry[name])
  if (!text('authorKey') || !Array.isArray(matchKeys)) return buildSafetyTarget(stored)
  return {
    authorId: text('authorId'),
    authorName: text('authorName'),
    authorKey: text('authorKey'),
    contentKey: text('contentKey'),
    matchKeys: matchKeys.map(textOf),
    contentId: text('contentId'),
    contentType: text('contentType') || 'ugc',
    contentTitle: text('contentTitle'),
    contentText: text('contentText'),
    route: text('route'),
  }
}

/** Newest first, like the reports. */
export const readBlockedAuthors = (): BlockRecord[] =>
  readList('UGC_BLOCKED_AUTHORS').map((stored) => ({
    ...readTarget(stored),
    reason: textIn(stored, 'reason'),
    blockedAt: numberIn(stored, 'blockedAt'),
  }))

export const readModerationReports = (): ModerationReport[] =>
  readList('UGC_MODERATION_REPORTS').map((stored) => ({
    type: textIn(stored, 'type'),
    reason: textIn(stored, 'reason'),
    target: readTarget(asRecord(stored).target ?? stored),
    createdAt: numberIn(stored, 'createdAt'),
  }))

/** Each viewer has their own lists. */
export function writeSafetyList(base: SafetyList, list: readonly unknown[]) {
  writeStored(base + safetyViewer().suffix, list.slice(0, MOST_ENTRIES))
}
