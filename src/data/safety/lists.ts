import { readStored, writeStored } from '../../platform/store'
import { asArray, asRecord, isRecord, numberIn, parseListField, textIn, textOf } from '../values'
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
  asArray(readStored(base + safetyViewer().suffix)).filter(isRecord)

/** What was known of the author and the content when the entry was made stays known. */
export function readTarget(stored: unknown): SafetyTarget {
  const target = buildSafetyTarget(stored)
  const known = parseListField(asRecord(stored).matchKeys).map(textOf)
  return { ...target, matchKeys: [...new Set([...known, ...target.matchKeys])] }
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
