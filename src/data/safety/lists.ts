/*
 * Keeps the viewer's blocked authors and reported content in two stored lists and reads them back
 * as typed entries. Reading skips what isn't a record, maps the rest and sorts it by time; writing
 * replaces a whole list, so callers read it, change it and write it back.
 */
import { maskMobileName } from '../names'
import { ownList } from '../ownStore'
import { asRecord, isRecord, numberIn, textIn, textOf } from '../values'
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

/**
 * Writing cuts the list at its end. Callers put a new entry in front of the sorted ones, so with
 * 201 entries the oldest is lost.
 */
const MOST_ENTRIES = 200

const lists = {
  UGC_BLOCKED_AUTHORS: ownList('UGC_BLOCKED_AUTHORS'),
  UGC_MODERATION_REPORTS: ownList('UGC_MODERATION_REPORTS'),
}

/** Newest first, also where the viewer's lists lie under several names. */
const readList = <Entry>(
  name: SafetyList,
  map: (stored: unknown) => Entry,
  timeOf: (entry: Entry) => number,
): Entry[] =>
  lists[name]
    .read()
    .filter(isRecord)
    .map(map)
    .sort((one, other) => timeOf(other) - timeOf(one))

/** An entry of these lists has its keys with it: feeds read up to 400 of them at every drawing. */
export function readTarget(stored: unknown): SafetyTarget {
  const entry = asRecord(stored)
  const { matchKeys } = entry
  const text = (name: keyof SafetyTarget) => textOf(entry[name])
  // Entries stored without an author key or without match keys get their target built anew, which
  // costs more than copying the fields below.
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

/**
 * The name is masked at reading, because matching compares it with masked names of other records.
 */
function readBlock(stored: unknown): BlockRecord {
  const target = readTarget(stored)
  return {
    ...target,
    authorName: maskMobileName(target.authorName),
    reason: textIn(stored, 'reason'),
    blockedAt: numberIn(stored, 'blockedAt'),
  }
}

/**
 * A report without a nested target is taken as being the target itself.
 */
const readReport = (stored: unknown): ModerationReport => ({
  type: textIn(stored, 'type'),
  reason: textIn(stored, 'reason'),
  target: readTarget(asRecord(stored).target ?? stored),
  createdAt: numberIn(stored, 'createdAt'),
})

export const readBlockedAuthors = (): BlockRecord[] =>
  readList('UGC_BLOCKED_AUTHORS', readBlock, ({ blockedAt }) => blockedAt)

export const readModerationReports = (): ModerationReport[] =>
  readList('UGC_MODERATION_REPORTS', readReport, ({ createdAt }) => createdAt)

export function writeSafetyList(name: SafetyList, list: readonly unknown[]) {
  lists[name].write(list.slice(0, MOST_ENTRIES))
}
