/*
 * Keeps comments and ratings for items of every domain and answers the actions that list, write,
 * change and delete them. Domains register their first rows, which are copied into a world's state
 * when that is built. Rows are stored under a subject id, and each lookup passes through
 * `subjectOf()`, so several item ids can share one set of comments. Changes go through
 * `ownComment()`, which lets only the writer on.
 */
import { dayText } from './days'
import { pictureUrl, videoUrl } from './files'
import { findItem } from './items'
import { memberById, type Member } from './members'
import { commentsPage, itemPage, notify, titled } from './notices'
import { storedPersonName } from './people'
import { flag, members, number, open, refuse, text, type Actions, type Call } from './wire'
import { now, stateOf, type World } from './world'

interface Written {
  /**
   * The subject's id, as `subjectOf()` gives it. `about()` compares it exactly, so first rows must
   * carry that id already: they are stored as they come.
   */
  itemId: number
  memberId: number
  content: string
  time: number
  anonymous?: boolean
}

/** A question or remark under an item, with the seller's answer. */
export interface Comment extends Written {
  reply?: string
}

/** What a buyer thinks of an item. */
export interface Rating extends Written {
  /** 1 to 5. */
  score: number
  /** Names of pictures, and of videos with their ending. */
  pictures?: readonly string[]
}

type Samples = (world: World) => { comments?: Comment[]; ratings?: Rating[] }

/** The id under which comments are kept, where several ids stand for one thing. */
type Subject = (world: World, itemId: number) => number | undefined

/**
 * Keyed by domain, so registering a domain again replaces its first rows. They are read when a
 * world's state is built; what is registered later doesn't reach that world.
 */
const samples = new Map<string, Samples>()
const subjects: Subject[] = []

/** Each domain gives its items their first comments: `registerComments('pension', (world) => …)`. */
export function registerComments(domain: string, seed: Samples, subject?: Subject) {
  samples.set(domain, seed)
  if (subject) subjects.push(subject)
}

/**
 * The first subject function that answers with an id wins. If none knows the item, its own id is
 * used: 1002 stays 1002.
 */
const subjectOf = (world: World, itemId: number) =>
  subjects.map((subject) => subject(world, itemId)).find(Boolean) ?? itemId

type Kept<Row> = Row & { id: number }

/**
 * Comments and ratings draw on one counter, so an id is never used twice across both: a domain
 * with two comments and one rating gives 1, 2 and 3.
 */
const state = stateOf((world) => {
  const kept = { lastId: 0, comments: [] as Kept<Comment>[], ratings: [] as Kept<Rating>[] }
  for (const seed of samples.values()) {
    const { comments = [], ratings = [] } = seed(world)
    for (const comment of comments) kept.comments.push({ id: ++kept.lastId, ...comment })
    for (const rating of ratings) kept.ratings.push({ id: ++kept.lastId, ...rating })
  }
  return kept
})

const newest = (one: Written, other: Written) => other.time - one.time

function about<Row extends Written>(world: World, rows: readonly Row[], itemId: number): Row[] {
  const subject = subjectOf(world, itemId)
  // `filter()` makes a new array, so sorting leaves the stored order as it is. Rows of the same
  // second keep the order in which they were added.
  return rows.filter((row) => row.itemId === subject).sort(newest)
}

export const commentsOn = (world: World, itemId: number) =>
  about(world, state(world).comments, itemId)

export const commentsBy = (world: World, member: Member) =>
  state(world)
    .comments.filter((comment) => comment.memberId === member.member_id)
    .sort(newest)

export const ratingsOf = (world: World, itemId: number) =>
  about(world, state(world).ratings, itemId)

export function addRating(world: World, rating: Rating) {
  const kept = state(world)
  const itemId = subjectOf(world, rating.itemId)
  // `itemId` stands after the spread, so that the subject's id replaces the one the caller gave.
  kept.ratings.push({ id: ++kept.lastId, ...rating, itemId })
}

const showMedia = (call: Call, name: string) =>
  name.endsWith('.mp4')
    ? { url: videoUrl(call, name), file_name: name, file_type: 'video' }
    : { url: pictureUrl(call, name), file_type: 'image' }

/** An anonymous writer has no name here: clients have a word for it. */
const writerName = (call: Call, { memberId, anonymous }: Written) => {
  const member = anonymous ? undefined : memberById(call.world, memberId)
  return member ? storedPersonName(member) : ''
}

/**
 * Someone not signed in owns nothing, as `undefined` equals no member id. An anonymous writer gets
 * the real id back and may edit, but the name stays empty even then.
 */
export function showComment(call: Call, comment: Kept<Comment>) {
  const own = Number(comment.memberId === call.member?.member_id)
  return {
    consult_id: comment.id,
    consult_content: comment.content,
    consult_reply: comment.reply ?? '',
    consult_addtime: comment.time,
    member_id: comment.anonymous && !own ? 0 : comment.memberId,
    member_name: writerName(call, comment),
    can_edit: own,
    can_delete: own,
    is_owner: own,
  }
}

export function showRating(call: Call, rating: Kept<Rating>) {
  // Looked up apart from the name, because the picture must stay away too when the rating is
  // anonymous.
  const member = rating.anonymous ? undefined : memberById(call.world, rating.memberId)
  return {
    geval_id: rating.id,
    geval_frommembername: writerName(call, rating),
    geval_addtime_date: dayText(rating.time),
    geval_scores: rating.score,
    geval_content: rating.content,
    geval_media: (rating.pictures ?? []).map((name) => showMedia(call, name)),
    member_avatar: pictureUrl(call, member?.avatar ?? ''),
  }
}

/** As the filter of a rating list numbers them. */
const moods = [
  () => true,
  (rating: Rating) => rating.score >= 4,
  (rating: Rating) => rating.score > 1 && rating.score < 4,
  (rating: Rating) => rating.score <= 1,
]

/**
 * The names follow the order of `moods`. Scores 5, 4, 2 and 1 give all 4, good 2, normal 1 and bad
 * 1.
 */
export function ratingCounts(world: World, itemId: number) {
  const ratings = ratingsOf(world, itemId)
  const [all, good, normal, bad] = moods.map((mood) => ratings.filter(mood).length)
  return { all, good, normal, bad }
}

export function writtenText(call: Call): string {
  return text(call, 'content') || refuse('请输入评论内容', '댓글 내용을 입력해 주세요')
}

/** The member's own comment; nobody else's can be changed. */
function ownComment(call: Call, member: Member): Kept<Comment> {
  // Both ids must fit: a comment's id together with another subject's item finds nothing. Callers
  // use the result unchecked and rely on `refuse()` not returning.
  const comment = state(call.world).comments.find(
    (each) =>
      each.id === number(call, 'consult_id') &&
      each.itemId === subjectOf(call.world, number(call, 'items_id')),
  )
  if (!comment) return refuse('评论不存在或已删除', '없거나 삭제된 댓글이에요')
  if (comment.memberId !== member.member_id) {
    return refuse('只能管理自己的评论', '내가 쓴 댓글만 관리할 수 있어요')
  }
  return comment
}

export const reviewActions: Actions = {
  'items/items_evaluate': open((call) => {
    const id = number(call, 'items_id')
    // The type is the place in `moods`: 1 keeps scores of 4 and 5, and a number without a mood
    // keeps all. `count` is that of the filtered rows, while the counts by mood cover all ratings
    // of the item.
    const rows = ratingsOf(call.world, id).filter(moods[number(call, 'type')] ?? (() => true))
    return {
      data: {
        list: rows.map((row) => showRating(call, row)),
        count: rows.length,
        ...ratingCounts(call.world, id),
      },
    }
  }),

  'items/items_consult': open((call) => {
    const rows = commentsOn(call.world, number(call, 'items_id'))
    return {
      data: { consult_list: rows.map((row) => showComment(call, row)), count: rows.length },
    }
  }),

  'items/items_consult_add': members((call, member) => {
    const kept = state(call.world)
    const itemId = number(call, 'items_id')
    const item = findItem(call.world, itemId)
    if (!item) return refuse('商品不存在或已删除', '없거나 삭제된 상품이에요')
    // The item is looked up by the id that was asked for, but the comment is kept under its
    // subject. An empty text is refused while this object is being built, before anything is
    // stored or anyone notified.
    const comment = {
      id: ++kept.lastId,
      itemId: subjectOf(call.world, itemId),
      memberId: member.member_id,
      content: writtenText(call),
      time: now(),
      anonymous: flag(call, 'is_anonymous'),
    }
    kept.comments.push(comment)
    notify(call.world, item.memberId, {
      category: 'interaction',
      by: member.member_id,
      title: titled(item.title, '{}有新留言', '{}에 새 댓글이 달렸어요'),
      preview: comment.content,
      url: commentsPage(item),
      image: item.cover,
      action: { label: ['查看商品', '상품 보기'], url: itemPage(item) },
      content: {
        identity: 'item_comment',
        id: comment.id,
        authorId: comment.anonymous ? 0 : member.member_id,
      },
    })
    return {
      data: {
        consult: showComment(call, comment),
        consult_count: commentsOn(call.world, itemId).length,
      },
    }
  }),

  'items/items_consult_edit': members((call, member) => {
    const comment = ownComment(call, member)
    // Changes the stored row itself. Its time stays, so it keeps its place in the list.
    comment.content = writtenText(call)
    // The stored id is already a subject's and goes through `subjectOf()` again here, so a subject
    // function must leave its own results unchanged.
    return {
      data: {
        consult: showComment(call, comment),
        consult_count: commentsOn(call.world, comment.itemId).length,
      },
    }
  }),

  'items/items_consult_delete': members((call, member) => {
    const { id, itemId } = ownComment(call, member)
    const kept = state(call.world)
    // This puts a new array into the state; a reference to the old one would miss it. The count
    // below is taken afterwards and no longer includes the comment.
    kept.comments = kept.comments.filter((comment) => comment.id !== id)
    return { data: { consult_id: id, consult_count: commentsOn(call.world, itemId).length } }
  }),
}
