/*
 * Stores what members report and whom they block, and hands each member their own entries. Both
 * kinds are built by `complaint()` from the fields of the call and differ only in what is added.
 * They share one counter, which starts at the highest sample id, so the first new entry gets 3.
 */
import { days } from './days'
import type { Member } from './members'
import { members, number, ok, text, type Actions, type Call } from './wire'
import { now, stateOf, type World } from './world'

/** What a member complains of, and whose it is. */
interface Complaint {
  id: number
  memberId: number
  contentType: string
  contentId: number
  contentTitle: string
  authorId: string
  authorName: string
  route: string
  reason: string
  time: number
}

export interface Report extends Complaint {
  message: string
  state: 'open' | 'done' | 'withdrawn'
  /** What the moderators wrote back. */
  answer: string
}

export interface Block extends Complaint {
  released: boolean
}

const sample = (start: number) => ({
  memberId: 101,
  contentType: 'community',
  contentId: 0,
  contentTitle: '在家打字，日结三百，名额有限',
  authorId: '104',
  authorName: '13900005678',
  route: '',
  time: start - 9 * days,
})

/** Kept and listed, nothing more: clients hide the content themselves. */
const state = stateOf((world) => ({
  lastId: 2,
  reports: [
    {
      ...sample(world.startedAt),
      id: 1,
      reason: '虚假兼职，要先交押金',
      message: '',
      state: 'done',
      answer: '内容已删除，谢谢你告诉我们。',
    },
  ] as Report[],
  blocks: [
    { ...sample(world.startedAt), id: 2, reason: '反复发送广告', released: false },
  ] as Block[],
}))

/** Newest first. */
export const reportsBy = (world: World, member: Member): Report[] =>
  state(world)
    .reports.filter((report) => report.memberId === member.member_id)
    .reverse()

/**
 * Released blocks stay stored but are left out here. `filter()` has made a copy, so `reverse()`
 * doesn't turn the stored array around.
 */
export const blocksBy = (world: World, member: Member): Block[] =>
  state(world)
    .blocks.filter((block) => block.memberId === member.member_id && !block.released)
    .reverse()

const complaint = (call: Call, member: Member): Complaint => ({
  id: ++state(call.world).lastId,
  memberId: member.member_id,
  contentType: text(call, 'content_type'),
  contentId: number(call, 'content_id'),
  contentTitle: text(call, 'content_title'),
  authorId: text(call, 'target_author_id', 'author_id'),
  authorName: text(call, 'target_author_name', 'author_name'),
  route: text(call, 'route'),
  reason: text(call, 'reason'),
  time: now(),
})

export const safetyActions: Actions = {
  'member_inform/inform_add': members((call, member) => {
    const message = text(call, 'message')
    const report: Report = { ...complaint(call, member), message, state: 'open', answer: '' }
    state(call.world).reports.push(report)
    return ok
  }),

  'member_ugc_block/block_add': members((call, member) => {
    const block: Block = { ...complaint(call, member), released: false }
    // A new block replaces the member's older one for the same author, so that one release is
    // enough. This must come before the push, or the new block would release itself. Blocks
    // without an author id are never matched and stand side by side.
    for (const older of blocksBy(call.world, member)) {
      if (older.authorId && older.authorId === block.authorId) older.released = true
    }
    state(call.world).blocks.push(block)
    return ok
  }),

  'member_ugc_block/block_release': members((call, member) => {
    // Only the member's own unreleased blocks are searched. An unknown id, or one released before,
    // changes nothing and still gets an ok.
    const block = blocksBy(call.world, member).find(({ id }) => id === number(call, 'block_id'))
    if (block) block.released = true
    return ok
  }),
}
