/*
 * Keeps the likes, scores and comments of community entries and answers the calls that read or
 * change them. The rows lie in flat lists in the world's state and point to their entry by a
 * target string. A handler first finds the entry through askedTarget, then changes the lists, and
 * counts afterwards so that its answer includes the change. New comments and likes also send a
 * notice to the entry's author.
 */
import { timeText } from '../days'
import { memberById, type Member } from '../members'
import { notify, titled } from '../notices'
import { person } from '../people'
import { writtenText } from '../reviews'
import {
  flag,
  members,
  number,
  open,
  paged,
  refuse,
  text,
  type Actions,
  type Call,
  type Names,
} from '../wire'
import { now, stateOf, type World } from '../world'
import { community, findEntry, kindNames, pageOf, type Entry } from './entries'
import { sampleReactions } from './samples/reactions'

/**
 * The target holds the kind as well as the number because each kind numbers its own entries: a
 * life post and a meeting may both be 24.
 */
interface Reaction {
  /** Type and number, such as "life:24". */
  target: string
  memberId: number
  /**
   * In seconds, which is what timeText and the sample offsets work with.
   */
  time: number
}

export interface Comment extends Reaction {
  content: string
}

export interface Score extends Reaction {
  /** 0.5 to 5. */
  score: number
}

/**
 * The shape of the samples. Comments have no number here; the state below gives them one.
 */
export interface Reactions {
  likes: Reaction[]
  scores: Score[]
  comments: Comment[]
}

/**
 * Sample comments are numbered by position, from 1. lastId is kept apart from the list's length so
 * that deleting a comment never frees its number: after 12 samples the next is 13, even if some
 * are gone.
 */
const state = stateOf(({ startedAt }) => {
  const { comments, ...others } = sampleReactions(startedAt)
  return {
    ...others,
    comments: comments.map((comment, index) => ({ id: index + 1, ...comment })),
    lastId: comments.length,
  }
})

type Kept = Comment & { id: number }

/**
 * Both stored rows and lookups depend on this exact form, so changing it cuts existing rows off
 * from their entries.
 */
const targetOf = ({ kind, id }: Entry) => `${kindNames[kind].target}:${id}`

/** A cafe that belongs to a meeting is liked and talked about there, as it shares its members. */
const ratedEntry = (world: World, entry: Entry): Entry =>
  entry.kind === 'cafe' && typeof entry.membership === 'number'
    ? findEntry(world, 'meeting', entry.membership)
    : entry

/** What a call wants to comment on or like. */
function askedTarget(call: Call): Entry {
  // Builds the same form as targetOf, so that one comparison checks kind and number together.
  const target = `${text(call, 'target_type')}:${number(call, 'target_id')}`
  // Businesses are passed over, so the handlers here cannot comment on, like or rate them.
  const found = community(call.world).list.find(
    (entry) => entry.kind !== 'business' && targetOf(entry) === target,
  )
  if (!found) return refuse('内容不存在或已删除', '없거나 삭제된 글이에요')
  // A cafe of a meeting becomes the meeting here, before anything is stored, so new rows carry the
  // meeting's target.
  return ratedEntry(call.world, found)
}

/**
 * The filter gives a new array, which callers may sort without reordering the state. The rows in
 * it are still the stored objects, so changing one changes the state.
 */
const on = <Row extends Reaction>(entry: Entry, rows: readonly Row[]): Row[] =>
  rows.filter(({ target }) => target === targetOf(entry))

/**
 * Adds the likes recorded here to the number that the entry itself may carry: 10 on the entry and
 * 2 rows make 12.
 */
function likeCount(world: World, shown: Entry) {
  const entry = ratedEntry(world, shown)
  return (entry.likes ?? 0) + on(entry, state(world).likes).length
}

const commentCount = (world: World, shown: Entry) =>
  on(ratedEntry(world, shown), state(world).comments).length

/** Liked and talked about beats looked at. */
export const hotScore = (world: World, entry: Entry) =>
  likeCount(world, entry) * 5 + commentCount(world, entry) * 10 + Math.round(entry.views / 20)

/**
 * The ratings as the caller sees them. Scores of 5 and 4.5 add up to 9.5, and the average of 4.75
 * is shown as 4.8.
 */
export function showRated(call: Call, shown: Entry) {
  const entry = ratedEntry(call.world, shown)
  const { likes, scores } = state(call.world)
  // Without a member the right side is undefined, which equals no number, so the viewer's fields
  // come out as 0.
  const own = ({ memberId }: Reaction) => memberId === call.member?.member_id
  // May be empty, hence the check before dividing below. A viewer_score of 0 can stand for "not
  // rated" because the lowest score that rate_post takes is 0.5.
  const given = on(entry, scores)
  const sum = given.reduce((total, { score }) => total + score, 0)
  return {
    like_count: likeCount(call.world, entry),
    viewer_liked: Number(on(entry, likes).some(own)),
    comment_count: commentCount(call.world, entry),
    rating_average: given.length ? Number((sum / given.length).toFixed(1)) : 0,
    rating_count: given.length,
    viewer_score: given.find(own)?.score ?? 0,
  }
}

function showComment(call: Call, comment: Kept) {
  // If the writer is not found, the spread below adds nothing and the comment is shown without a
  // person.
  const writer = memberById(call.world, comment.memberId)
  const own = Number(comment.memberId === call.member?.member_id)
  return {
    comment_id: comment.id,
    content: comment.content,
    display_time: timeText(comment.time),
    created_at: comment.time,
    can_edit: own,
    can_delete: own,
    viewer_is_owner: own,
    ...(writer && person(call, writer)),
  }
}

/**
 * Hands out the stored comment itself, so that edit_comment can write to it directly.
 */
function ownComment(call: Call, member: Member, entry: Entry): Kept {
  const id = number(call, 'comment_id')
  // Searches only this entry's comments: a number that belongs to another entry is answered as
  // missing.
  const comment = on(entry, state(call.world).comments).find((each) => each.id === id)
  if (!comment) return refuse('评论不存在或已删除', '없거나 삭제된 댓글이에요')
  if (comment.memberId === member.member_id) return comment
  return refuse('只能管理自己的评论', '내가 쓴 댓글만 관리할 수 있어요')
}

/**
 * Call it after the change, as it counts the comments anew.
 */
const changed = (call: Call, entry: Entry, comment: Kept) => ({
  data: {
    comment: showComment(call, comment),
    comment_count: commentCount(call.world, entry),
  },
})

/** What a member liked, the latest first. */
export const likedBy = (world: World, member: Member) =>
  state(world)
    .likes.filter(({ memberId }) => memberId === member.member_id)
    .sort((one, other) => other.time - one.time)
    .flatMap(({ target, time }) => {
      // Likes whose entry is no longer in the list are left out, so the result can be shorter than
      // the stored rows.
      const entry = community(world).list.find((each) => targetOf(each) === target)
      return entry ? [{ entry, time }] : []
    })

/** Its author hears what neighbours think of it. */
function tellAuthor(call: Call, entry: Entry, { memberId }: Reaction, what: Names, comment?: Kept) {
  // With a comment, the notice shows its text and points to it and its writer. Without one, it
  // falls back to the entry's title, number and author.
  notify(call.world, entry.memberId, {
    category: 'interaction',
    by: memberId,
    title: what,
    preview: comment?.content ?? entry.title,
    url: pageOf(entry),
    image: entry.pictures[0],
    content: comment
      ? { identity: 'community_comment', id: comment.id, authorId: memberId }
      : { identity: kindNames[entry.kind].identity, id: entry.id, authorId: entry.memberId },
  })
}

export const reactionActions: Actions = {
  'neighborhood_hub/comment_list': open((call) => {
    const entry = askedTarget(call)
    // Comments of the same second are ordered by number, so the later one still comes first.
    const comments = on(entry, state(call.world).comments).sort(
      (one, other) => other.time - one.time || other.id - one.id,
    )
    // The count beside the page covers all comments on the entry, not just those on the page.
    return paged(call, 'comment_list', comments, (row) => showComment(call, row), {
      beside: { comment_count: comments.length },
    })
  }),

  'member_neighborhood_hub/add_comment': members((call, member) => {
    const entry = askedTarget(call)
    const kept = state(call.world)
    // The number is taken before the text is read. If writtenText throws, that leaves a gap, which
    // does no harm, as numbers need only be unique and rising.
    const comment = {
      id: ++kept.lastId,
      target: targetOf(entry),
      memberId: member.member_id,
      content: writtenText(call),
      time: now(),
    }
    kept.comments.push(comment)
    const title = titled(entry.title, '{}有新评论', '{}에 새 댓글이 달렸어요')
    tellAuthor(call, entry, comment, title, comment)
    return changed(call, entry, comment)
  }),

  'member_neighborhood_hub/edit_comment': members((call, member) => {
    const entry = askedTarget(call)
    const comment = ownComment(call, member, entry)
    // This assignment is the whole save. The time stays, so an edited comment keeps its place in
    // the list.
    comment.content = writtenText(call)
    return changed(call, entry, comment)
  }),

  'member_neighborhood_hub/delete_comment': members((call, member) => {
    const entry = askedTarget(call)
    const { id } = ownComment(call, member, entry)
    const kept = state(call.world)
    // Replaces the array instead of changing it, so code must read comments from the state each
    // time and not hold on to an earlier array.
    kept.comments = kept.comments.filter((comment) => comment.id !== id)
    return { data: { comment_id: id, comment_count: commentCount(call.world, entry) } }
  }),

  'member_neighborhood_hub/toggle_like': members((call, member) => {
    const entry = askedTarget(call)
    const target = targetOf(entry)
    const kept = state(call.world)
    // Finds this member's like on this entry. Both branches below use it, so there is never a
    // second one to remove.
    const mine = (like: Reaction) => like.target === target && like.memberId === member.member_id
    // The wanted state, so that the same wish twice counts once.
    const wanted = flag(call, 'liked')
    // Taking back a like that was never given changes nothing and is not refused.
    if (!wanted) kept.likes = kept.likes.filter((like) => !mine(like))
    else if (!kept.likes.some(mine)) {
      // Reached only when the like is new, so repeating the call does not notify the author again.
      const like = { target, memberId: member.member_id, time: now() }
      kept.likes.push(like)
      tellAuthor(call, entry, like, ['有人喜欢你发布的内容', '내 글을 좋아하는 이웃이 있어요'])
    }
    return { data: { viewer_liked: Number(wanted), like_count: likeCount(call.world, entry) } }
  }),

  'member_neighborhood_hub/rate_post': members((call, { member_id }) => {
    const entry = askedTarget(call)
    const { scores } = state(call.world)
    const score = number(call, 'score')
    // Only half steps pass: 4.5 doubled is 9, but 4.3 doubled is 8.6 and is refused. NaN slips
    // through both comparisons and is caught by isInteger.
    if (score < 0.5 || score > 5 || !Number.isInteger(score * 2)) {
      refuse('请选择评分', '별점을 선택해 주세요')
    }
    // A member's first score is final: there is no path here to change it or take it back.
    if (on(entry, scores).some(({ memberId }) => memberId === member_id)) {
      refuse('已经评过分了', '이미 별점을 남겼어요')
    }
    // Pushing to the array taken out above reaches the state because scores, unlike likes and
    // comments, is never replaced.
    scores.push({ target: targetOf(entry), memberId: member_id, time: now(), score })
    // Read after the push, so the average and count include the new score.
    const { rating_average, rating_count } = showRated(call, entry)
    return { data: { viewer_score: score, rating_average, rating_count } }
  }),
}
