import { t } from '~/texts/translate'
import { textsIn } from '~/data/media'
import { buildAuthorDisplay, maskMobileName, type AuthorDisplay } from '~/data/names'
import {
  fields,
  firstText,
  numberIn,
  textIn,
  toNumber,
  whenPresent,
  type LooseRecord,
} from '~/data/values'
import { mapChatUser, mapCommunityPerson, type ChatUser, type CommunityPerson } from '../people'

// What the pages of meetings and cafes have in common

export interface GroupMember extends CommunityPerson {
  id: number
  rawName: string
  /** What the viewer calls this friend. */
  friendAlias: string
  /** "none", "accepted" or "blocked". */
  friendStatus: string
}

/** The two kinds of group name the member's id in another order. */
export function mapGroupMember(row: unknown, ...idNames: string[]): GroupMember {
  const person = mapCommunityPerson(row)
  const friendAlias = textIn(row, 'friend_alias', 'friendAlias')
  return {
    ...person,
    id: numberIn(row, ...idNames),
    name: friendAlias || person.name,
    rawName: maskMobileName(textIn(row, 'raw_name', 'rawName', 'name')),
    friendAlias,
    friendStatus: textIn(row, 'friend_status', 'friendStatus').trim().toLowerCase() || 'none',
  }
}

export interface GroupPost extends AuthorDisplay, ChatUser {
  id: number
  /** The code of the board that it stands on. */
  category: string
  title: string
  content: string
  thumb: string
  videos: string[]
  likes: number
  /** As the backend words it. */
  date: string
  /** The same as `authorName`. */
  author: string
  memberId: number
  cafeId: number
}

export function mapGroupPost(
  row: unknown,
  group: { cover: string; cafeId: number; category: string },
): GroupPost {
  const author = buildAuthorDisplay(row, t('groupMain.defaultAuthor'))
  return {
    ...author,
    ...mapChatUser(row),
    id: numberIn(row, 'post_id'),
    category: textIn(row, 'category_code') || group.category,
    title: textIn(row, 'post_title'),
    content: textIn(row, 'post_content'),
    thumb: textsIn(row, 'post_images')[0] || group.cover,
    videos: textsIn(row, 'post_videos'),
    likes: numberIn(row, 'like_count'),
    date: textIn(row, 'display_time'),
    author: author.authorName,
    memberId: numberIn(row, 'member_id'),
    cafeId: group.cafeId,
  }
}

/** When a meeting takes place; a cafe's rows tell its opening hours and its phone number. */
export interface GroupSchedule {
  id: number | string
  title: string
  date: string
  place: string
  attendeeCount: number
  attendeeLimit: number
}

export interface GroupDetail {
  id: number
  title: string
  subtitle: string
  detailText: string
  joinNoticeTitle: string
  joinNoticeBody: string
  rating: number
  ratingCount: number
  /** The viewer's own rating. */
  viewerScore: number
  reviewCount: number
  /** The same as `reviewCount`. */
  commentCount: number
  likeCount: number
  liked: boolean
  clickCount: number
  location: string
  /** The cover, then the rest of the album. */
  images: string[]
  album: string[]
  memberCount: number
  postCount: number
  members: GroupMember[]
  posts: GroupPost[]
  schedules: GroupSchedule[]
  joined: boolean
  /** "free" or "approval". */
  joinType: string
  /** 0: not joined, 1: joined, 2: waiting for approval. */
  viewerJoinState: number
  viewerJoinStatus: string
  pendingReview: boolean
  /** "guest", "member", "manager" or "owner". */
  viewerRole: string
  canManage: boolean
  pendingJoinCount: number
  /** The reply's data. */
  raw: LooseRecord
}

/** Both kinds of group are rated and liked alike. */
export function mapGroupCounts(info: unknown) {
  const commentCount = numberIn(info, 'comment_count', 'commentCount')
  return {
    rating: numberIn(info, 'rating_average', 'rating'),
    ratingCount: numberIn(info, 'rating_count', 'review_count'),
    viewerScore: numberIn(info, 'viewer_score', 'score'),
    reviewCount: commentCount,
    commentCount,
    likeCount: numberIn(info, 'like_count', 'likeCount'),
    liked: toNumber(whenPresent(...fields(info, 'viewer_liked', 'liked', 'is_liked'))) > 0,
    clickCount: numberIn(info, 'page_view', 'view_count', 'browse_count'),
    memberCount: numberIn(info, 'member_count'),
  }
}

const NOTICE_TITLE = ['join_notice_title', 'joinNoticeTitle']
const NOTICE_BODY = ['join_notice_body', 'joinNoticeBody', 'join_notice', 'joinNotice']

/** What the managers tell everybody who joins; without it, what the notice post says. */
export const mapJoinNotice = (info: unknown, data: unknown, post?: GroupPost) => ({
  joinNoticeTitle: firstText(
    ...fields(info, ...NOTICE_TITLE),
    ...fields(data, ...NOTICE_TITLE),
    post?.title,
  ),
  joinNoticeBody: firstText(
    ...fields(info, ...NOTICE_BODY),
    ...fields(data, ...NOTICE_BODY),
    post?.content,
  ),
})

export function mapGroupImages(cover: string, data: LooseRecord) {
  const album = textsIn(data, 'album')
  return { album, images: [...new Set([cover, ...album])].filter(Boolean) }
}
