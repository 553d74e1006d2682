import type { Item } from './items'
import type { Member } from './members'
import { sampleNotices } from './noticeSamples'
import { hasHangul, type Names } from './wire'
import { now, stateOf, type World } from './world'

/** What somebody's doing means for a member. */
export interface Notice {
  /** Under "interaction" stands what neighbours say and like, under "system" what they decide. */
  category: 'system' | 'interaction'
  /** Whose doing it is. Nobody hears of their own. */
  by: number
  title: Names
  /** A member's own words, or a line in both languages. */
  preview: string | Names
  /** The client's page for it. */
  url: string
  /** Name of a picture. */
  image?: string
  /** A button that leads elsewhere. */
  action?: { label: Names; url: string }
  /** What can be reported, and whom that concerns. */
  content?: { identity: string; id: number; authorId: number }
}

export interface KeptNotice extends Notice {
  id: number
  time: number
  isRead: boolean
}

const state = stateOf(({ startedAt }) => {
  const samples = sampleNotices(startedAt)
  const byMember = new Map<number, KeptNotice[]>()
  let lastId = 0
  for (const [memberId, notices] of samples) {
    lastId += notices.length
    byMember.set(
      memberId,
      notices.map((notice, index) => ({ ...notice, id: lastId - index })),
    )
  }
  return { lastId, byMember }
})

/** Newest first. */
export const noticesOf = (world: World, { member_id }: Member): readonly KeptNotice[] =>
  state(world).byMember.get(member_id) ?? []

const saysTheSame = (one: Notice, other: Notice): boolean =>
  one.by === other.by &&
  one.url === other.url &&
  `${one.title}${one.preview}` === `${other.title}${other.preview}`

/** Tells a member. What is undone and done again, such as a like, stands there once. */
export function notify(world: World, memberId: number, notice: Notice) {
  if (notice.by === memberId) return
  const kept = state(world)
  const others = kept.byMember.get(memberId)?.filter((each) => !saysTheSame(each, notice)) ?? []
  const added = { ...notice, id: ++kept.lastId, time: now(), isRead: false }
  kept.byMember.set(memberId, [added, ...others])
}

export function markRead(
  world: World,
  member: Member,
  isMeant: (notice: Notice) => boolean = () => true,
) {
  for (const notice of noticesOf(world, member)) if (isMeant(notice)) notice.isRead = true
}

/** Names of shop goods carry both languages; members write bars of their own: "iPhone 13|128G". */
export function halves(name: string): Names {
  const [zh = '', ko = ''] = name.split('|')
  return hasHangul(ko) && !hasHangul(zh) ? [zh, ko] : [name, name]
}

/** What has happened to it must still stand in the line. */
const LONGEST_NAME = 14

function clipped(name: string): string {
  const letters = [...name]
  return letters.length > LONGEST_NAME ? `${letters.slice(0, LONGEST_NAME - 1).join('')}…` : name
}

/** Lines with a title in them: `titled(name, '{}有新评论', '{}에 새 댓글이 달렸어요')`. */
export function titled(title: string, ...lines: Names): Names {
  const [zh, ko] = halves(title)
  return [lines[0].replace('{}', `「${clipped(zh)}」`), lines[1].replace('{}', `‘${clipped(ko)}’`)]
}

/** Where clients show what is written under an item. */
export function commentsPage({ kind, id }: Item): string {
  return kind === 'mall'
    ? `/pages/mall/consults/consults?items_id=${id}`
    : `/pages/home/detail/comments?items_id=${id}`
}

export const itemPage = ({ kind, id }: Item): string =>
  kind === 'mall' ? `/pages/mall/detail?id=${id}` : `/pages/home/detail/detail?id=${id}`
