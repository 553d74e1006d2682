import { asRecord, fields, textIn } from '../values'
import { maskMobileName } from '../names'
import { currentViewer } from '../viewer'
import {
  readBlockedAuthors,
  readModerationReports,
  readTarget,
  type BlockRecord,
  type ModerationReport,
} from './lists'
import { authorIdsOf, buildSafetyTarget, channelOf, type SafetyTarget } from './target'

/*
 * Match keys hold everything that a record mentions: the viewer as its receiver, the cafe around a
 * post, the name that stands for all nameless members. A block must hide one author and a report
 * one piece of content, so most of them don't count here.
 */

const readOwnIds = (): Set<string> => new Set(currentViewer().ownIds)

const isNumber = (id: string): boolean => /^\d+$/.test(id)

/**
 * Whom a block means: the author's own number, which stands before that of their shop, and their ids
 * at the chat service, which are no numbers. "0" comes from rows that write "no author" as a text.
 */
function blockedIds({ matchKeys }: SafetyTarget, own: Set<string>): string[] {
  const ids = matchKeys
    .filter((key) => key.startsWith('id:'))
    .map((key) => key.slice(3))
    .filter((id) => id !== '0' && !own.has(id))
  const member = ids.find(isNumber)
  return ids.filter((id) => id === member || !isNumber(id))
}

/** Shown for every member without a name. */
const NO_NAMES = ['', '会员', '회원']

/** Posts without an author's name carry that of their cafe. */
function nameOfPerson(record: unknown, target: SafetyTarget): string {
  const others = [record, asRecord(record).raw].flatMap((layer) =>
    fields(layer, 'title', 'cafeName', 'cafe_name'),
  )
  return others.includes(target.authorName) ? '' : target.authorName
}

/** Tells whether a record is by somebody whom the viewer has blocked. */
function blockedAuthorTest(blocks: BlockRecord[], own: Set<string>) {
  const ids = new Set<string>()
  const names = new Set<string>()
  for (const block of blocks) {
    const known = blockedIds(block, own)
    for (const id of known) ids.add(id)
    if (!known.length && !NO_NAMES.includes(block.authorName)) names.add(block.authorName)
  }
  return (record: unknown, target: SafetyTarget): boolean =>
    authorIdsOf(record).some((id) => ids.has(id)) ||
    (names.size > 0 && names.has(maskMobileName(nameOfPerson(record, target))))
}

/** Kinds of community content that count their ids on their own: life post 7 isn't cafe 7. */
const hasOwnIds = (contentType: string): boolean => /^(?:local|community)_/.test(contentType)

const isSameKind = (one: string, other: string): boolean =>
  one === other || (channelOf(one) === channelOf(other) && !(hasOwnIds(one) && hasOwnIds(other)))

/** The ids of the content itself, without those of the family or the cafe that it belongs to. */
function contentIds(record: unknown, contentType: string): string[] {
  const own = ['contentId', 'content_id', 'postId', 'post_id', 'itemsId', 'items_id', 'id']
  const id = textIn(record, ...own).trim()
  return contentType.includes('cafe') ? [id, textIn(record, 'cafeId', 'cafe_id').trim()] : [id]
}

/** Tells whether the viewer has reported a record's content. */
function reportedContentTest(reports: ModerationReport[]) {
  const reported = new Map<string, string[]>()
  for (const { target } of reports) {
    const { contentId, contentType } = target
    if (contentId) reported.set(contentId, [...(reported.get(contentId) ?? []), contentType])
  }
  return (record: unknown, { contentType }: SafetyTarget): boolean =>
    contentIds(record, contentType).some((id) =>
      reported.get(id)?.some((type) => isSameKind(type, contentType)),
    )
}

/** The first that a card has says what it shows. */
const TYPES = ['contentType', 'identity', 'postType', 'section', 'saleScene', 'feedType']

/** The records without those of blocked authors and without reported ones. One's own always stay. */
export function filterBlockedContent<Row>(list: Row[]): Row[] {
  if (!Array.isArray(list)) return []
  const blocks = readBlockedAuthors()
  const reports = readModerationReports()
  if (!blocks.length && !reports.length) return list

  const own = readOwnIds()
  const isBlocked = blockedAuthorTest(blocks, own)
  const isReported = reportedContentTest(reports)
  return list.filter((row) => {
    const target = buildSafetyTarget({
      ...asRecord(row),
      contentType: textIn(row, ...TYPES) || 'ugc',
    })
    return own.has(target.authorId) || !(isBlocked(row, target) || isReported(row, target))
  })
}

export function isOwnSafetyTarget(value: unknown): boolean {
  const own = readOwnIds()
  return (
    own.size > 0 &&
    buildSafetyTarget(value).matchKeys.some((key) => own.has(key.replace(/^id:/, '')))
  )
}

export const isBlockedAuthor = (value: unknown): boolean =>
  !isOwnSafetyTarget(value) &&
  blockedAuthorTest(readBlockedAuthors(), readOwnIds())(value, buildSafetyTarget(value))

/** The backend knows no ids of the chat service: such a block comes back without its author. */
function isSameEntry(one: SafetyTarget, two: SafetyTarget): boolean {
  if (one.contentKey && two.contentKey) return one.contentKey === two.contentKey
  const name = maskMobileName(one.authorName)
  return !NO_NAMES.includes(name) && name === maskMobileName(two.authorName)
}

/**
 * Whether two entries of the viewer's lists, or of the backend's, stand for the same block or the
 * same report: two reports by their content, two blocks by their author.
 */
export function isSameSafetyTarget(entry: unknown, other: unknown): boolean {
  const report = asRecord(entry).target
  const one = readTarget(report ?? entry)
  const two = readTarget(asRecord(other).target ?? other)
  if (report && one.contentKey) return one.contentKey === two.contentKey
  if (one.authorKey === two.authorKey) return true
  const own = readOwnIds()
  const [ids, others] = [one, two].map((target) => blockedIds(target, own)) as [string[], string[]]
  return ids.length && others.length ? others.some((id) => ids.includes(id)) : isSameEntry(one, two)
}
