import { v1PostJson, type ApiReply } from '~/common/v1Api'
import {
  fields,
  firstPresent,
  isRecord,
  numberIn,
  numberOrDefault,
  textIn,
  type LooseRecord,
} from '~/data/values'
import { mapComment, type CommunityComment } from './comments'
import { hubData } from './reply'

/** What a member does to a target or its comments. Either form of a name will do. */
export interface HubAction {
  /** "post", "life", "meeting" or "cafe". */
  targetType?: string
  target_type?: string
  targetId?: number | string
  target_id?: number | string
  commentId?: number | string
  comment_id?: number | string
  id?: number | string
  content?: string
  /** The wanted state. */
  liked?: boolean | number
}

const act = (action: string, request: HubAction, params: LooseRecord = {}): Promise<ApiReply> =>
  v1PostJson(
    'member_neighborhood_hub',
    action,
    {
      target_type: textIn(request, 'targetType', 'target_type'),
      target_id: numberIn(request, 'targetId', 'target_id'),
      ...params,
    },
    { withAuth: true },
  )

const commentIdOf = (request: HubAction): number =>
  numberIn(request, 'commentId', 'comment_id', 'id')

const newCount = (data: LooseRecord): number => numberIn(data, 'comment_count', 'count')

export interface CommentMutationResult {
  comment: CommunityComment | null
  /** The target's new number of comments. */
  count: number
  raw: LooseRecord
}

function toMutationResult(reply: ApiReply): CommentMutationResult {
  const data = hubData(reply)
  return {
    comment: isRecord(data.comment) ? mapComment(data.comment) : null,
    count: newCount(data),
    raw: reply.raw,
  }
}

export const addComment = async (request: HubAction): Promise<CommentMutationResult> =>
  toMutationResult(await act('add_comment', request, { content: request.content ?? '' }))

export const editComment = async (request: HubAction): Promise<CommentMutationResult> =>
  toMutationResult(
    await act('edit_comment', request, {
      comment_id: commentIdOf(request),
      content: request.content ?? '',
    }),
  )

export async function removeComment(
  request: HubAction,
): Promise<{ commentId: number; count: number; raw: LooseRecord }> {
  const commentId = commentIdOf(request)
  const reply = await act('delete_comment', request, { comment_id: commentId })
  const data = hubData(reply)
  return {
    commentId: numberIn(data, 'comment_id', 'reply_id') || commentId,
    count: newCount(data),
    raw: reply.raw,
  }
}

export interface LikeToggleResult {
  liked: boolean
  /** NaN when the reply names none: the shown count then stays. */
  likeCount: number
  raw: LooseRecord
}

export async function toggleHubLike(request: HubAction): Promise<LikeToggleResult> {
  const wanted = request.liked ? 1 : 0
  const reply = await act('toggle_like', request, { liked: wanted })
  const data = hubData(reply)
  const liked = firstPresent(...fields(data, 'viewer_liked', 'liked', 'is_liked'))
  const count = firstPresent(...fields(data, 'like_count', 'likeCount', 'count'))
  return {
    liked: numberOrDefault(liked, wanted) > 0,
    likeCount: numberOrDefault(count, NaN),
    raw: reply.raw,
  }
}

export interface RatingResult {
  /** The viewer's own. */
  score: number
  /** Of everybody; 0 when the reply names none, as for the count. */
  rating: number
  ratingCount: number
}

/** In half stars; 0 for what is no score. */
function toHalfStars(score: number): number {
  const rounded = Math.round(score * 2) / 2
  return rounded >= 0.5 && rounded <= 5 ? rounded : 0
}

/** `score` is a number of half stars from 0.5 to 5. */
export async function rateCommunityPost(
  request: HubAction & { score: number },
): Promise<RatingResult> {
  const data = hubData(await act('rate_post', request, { score: request.score }))
  return {
    score: toHalfStars(numberIn(data, 'viewer_score', 'score')) || request.score,
    rating: numberIn(data, 'rating_average', 'rating_avg', 'rating'),
    ratingCount: numberIn(data, 'rating_count', 'review_count', 'count'),
  }
}
