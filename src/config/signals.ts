import type { Signal } from '~/platform/bus'

/*
 * What pages tell each other, each name once. A signal's `read` answers undefined for what can't be
 * used: then nobody hears of it. Some have only one end in this app: the other is the shell's, or
 * still to come. Keys that one file alone reads and writes stand in that file.
 */

type Loose = Readonly<Record<string, unknown>>

const fieldOf = (value: unknown, ...names: string[]): unknown => {
  const record = (typeof value === 'object' && value) || {}
  return names.map((name) => (record as Loose)[name]).find(Boolean)
}
const textOf = (value: unknown): string =>
  typeof value === 'string' || typeof value === 'number' ? String(value).trim() : ''
const numberOf = (value: unknown): number => Number(textOf(value)) || 0

const text = (name: string): Signal<string> => ({
  name,
  read: (value) => (typeof value === 'string' ? value : undefined),
})
const record = (name: string): Signal<object> => ({
  name,
  read: (value) =>
    typeof value === 'object' && value && !Array.isArray(value) ? value : undefined,
})
/** Any value but an empty one says it. What is written is the time. */
const mark = (name: string): Signal<number> => ({
  name,
  read: (value) => (value ? numberOf(value) || Date.now() : undefined),
})

export interface TradeStatusChange {
  /** Both can be 0: then the other one names the things. */
  itemsId: number
  commonId: number
  tradeStatus: string
  tradeStatusLabel: string
}

export interface CommunityTarget {
  /** "post", "life", "meeting" or "cafe". */
  targetType: string
  targetId: number
}
export interface CommunityLike extends CommunityTarget {
  liked: boolean
  likeCount: number
}
export interface CommunityCommentCount extends CommunityTarget {
  commentCount: number
}

const aboutPost =
  <More extends object>(readMore: (value: unknown) => More) =>
  (value: unknown): (CommunityTarget & More) | undefined => {
    const targetType = textOf(fieldOf(value, 'targetType', 'target_type'))
    const targetId = numberOf(fieldOf(value, 'targetId', 'target_id'))
    return targetType && targetId ? { targetType, targetId, ...readMore(value) } : undefined
  }
const readLike = aboutPost((value) => {
  const liked = fieldOf(value, 'liked', 'viewer_liked')
  return {
    liked: liked === true || numberOf(liked) > 0,
    likeCount: Math.max(0, numberOf(fieldOf(value, 'likeCount', 'like_count'))),
  }
})
const readCommentCount = aboutPost((value) => ({
  commentCount: Math.max(0, numberOf(fieldOf(value, 'commentCount', 'comment_count'))),
}))
const readPostText = aboutPost((value) => ({
  title: textOf(fieldOf(value, 'title')),
  desc: textOf(fieldOf(value, 'desc')),
  place: textOf(fieldOf(value, 'place')),
}))

export interface CommunityRefresh {
  section: 'life' | 'business' | 'meeting' | 'cafe'
  /** What was published: the name of its form. */
  typeKey: string
  postId: number
  /** In milliseconds. */
  publishedAt: number
}

const SECTIONS: readonly (readonly [CommunityRefresh['section'], ...string[]])[] = [
  ['life', 'postMain', 'lifePost'],
  ['business', 'store', 'merchant'],
  ['meeting', 'groupCreate', 'group', 'activity', 'event'],
  ['cafe', 'cafePost'],
]
const readRefresh = (value: unknown): CommunityRefresh | undefined => {
  if (!value) return undefined
  const typeKey = textOf(fieldOf(value, 'typeKey'))
  const names = [textOf(value), textOf(fieldOf(value, 'section')), typeKey]
  const sections = names.map((name) => SECTIONS.find((known) => known.includes(name))?.[0])
  return {
    section: sections.find(Boolean) ?? 'life',
    typeKey,
    postId: numberOf(fieldOf(value, 'postId')),
    publishedAt: numberOf(fieldOf(value, 'publishedAt')),
  }
}

export interface RecordedVideo {
  path: string
  /** In bytes. */
  size: number
  durationMs: number
  mimeType: string
  /** An address of the first picture; empty without one. */
  thumbTempFilePath: string
  confirmedForUpload: true
  /** In milliseconds. */
  confirmedAt: number
}

const readVideo = (value: unknown): RecordedVideo | undefined => {
  const path = textOf(fieldOf(value, 'path'))
  if (!path || fieldOf(value, 'confirmedForUpload') !== true) return undefined
  return {
    path,
    size: numberOf(fieldOf(value, 'size')),
    durationMs: numberOf(fieldOf(value, 'durationMs')),
    mimeType: textOf(fieldOf(value, 'mimeType')),
    thumbTempFilePath: textOf(fieldOf(value, 'thumbTempFilePath')),
    confirmedForUpload: true,
    confirmedAt: numberOf(fieldOf(value, 'confirmedAt')),
  }
}

/** Heard at once, by every open page, also by the one that tells: `emitEvent`, `onEvent`. */
export const events = {
  theme: {
    name: 'app-theme-change',
    read: (value) => (value === 'dark' || value === 'light' ? value : undefined),
  } satisfies Signal<'dark' | 'light'>,
  appLanguage: text('changeLanguage'),
  contentLanguage: text('contentLanguageFilterChange'),
  /** The place's name; empty for all places. */
  homePlace: text('home-location-change'),
  communityPlace: text('community-location-change'),

  tradeStatus: {
    name: 'trade-status-updated',
    read(value) {
      const tradeStatus = textOf(fieldOf(value, 'tradeStatus', 'status', 'trade_status'))
      if (!tradeStatus) return undefined
      return {
        itemsId: numberOf(fieldOf(value, 'itemsId', 'items_id')),
        commonId: numberOf(fieldOf(value, 'commonId', 'itemsCommonId', 'items_commonid')),
        tradeStatus: tradeStatus.toLowerCase(),
        tradeStatusLabel: textOf(
          fieldOf(value, 'tradeStatusLabel', 'statusLabel', 'trade_status_label'),
        ),
      }
    },
  } satisfies Signal<TradeStatusChange>,
  itemComments: {
    name: 'used-comment-updated',
    read(value) {
      const itemsId = numberOf(fieldOf(value, 'itemsId', 'items_id'))
      const count = Math.max(0, numberOf(fieldOf(value, 'count', 'commentCount')))
      return itemsId ? { itemsId, count } : undefined
    },
  } satisfies Signal<{ itemsId: number; count: number }>,
  favorite: {
    name: 'mall-favorite-count-changed',
    read: (value) => ({
      itemsId: textOf(fieldOf(value, 'itemsId')),
      liked: fieldOf(value, 'liked') === true,
    }),
  } satisfies Signal<{ itemsId: string; liked: boolean }>,

  /** Its lines have been ordered. */
  cartOrdered: mark('mall-cart-ordered'),
  /** The seller's login has run out. */
  sellerLeft: mark('mall-seller-left'),

  // What `data/safety` stores: a block, a report's target.
  authorBlocked: record('ugc-author-blocked'),
  authorUnblocked: record('ugc-author-unblocked'),
  contentReported: record('ugc-content-reported'),
  reportRestored: record('ugc-content-report-restored'),

  communityLike: { name: 'community-like-updated', read: readLike },
  communityComments: { name: 'community-comment-updated', read: readCommentCount },
  communityRefresh: { name: 'community-feed-refresh', read: readRefresh },
  /** What a post says since it was edited. */
  communityPost: { name: 'community-post-edited', read: readPostText },
  homeFeedChanged: mark('home-feed-refresh'),
  myContentChanged: mark('my-content-refresh'),

  videoRecorded: { name: 'publish-video-recorded', read: readVideo },
  /** A record as `normalizeLocationRecord` reads it. */
  tradePlaceChosen: record('used-trade-address-selected'),
  addressChosen: record('mall-address-selected'),

  unreadCount: {
    name: 'message-badge-change',
    read: (value) => Math.max(0, Math.trunc(numberOf(value))),
  } satisfies Signal<number>,
  updateState: record('wgt-update-state-change'),
}

/** Lie in the storage until their page comes to look: `leaveNote`, `readNote`, `takeNote`. */
export const notes = {
  homeFeedChanged: mark('HOME_FEED_NEEDS_REFRESH'),
  /** The kind whose tab the home page opens. */
  homeTab: text('HOME_BROWSE_TARGET'),
  myContentChanged: mark('MY_CONTENT_NEEDS_REFRESH'),
  communityRefresh: { name: 'COMMUNITY_FEED_NEEDS_REFRESH', read: readRefresh },
  communityLike: { name: 'COMMUNITY_LIKE_UPDATED', read: readLike },
  communityComments: { name: 'COMMUNITY_COMMENT_UPDATED', read: readCommentCount },

  /** A word whose finds the item page shows. */
  itemSearch: text('HOME_DETAIL_PENDING_SEARCH_KEYWORD'),
  videoRecorded: { name: 'PUBLISH_RECORDED_VIDEO_PAYLOAD', read: readVideo },
  tradePlaceChosen: record('QM_USED_TRADE_SELECTED_ADDRESS_V1'),
  addressChosen: record('SELECTED_MALL_ADDRESS_KEY'),
  checkoutDraft: record('CHECKOUT_DRAFT_KEY'),
  /** A payment that waits for its member to turn fingerprint or face on. */
  paymentWaiting: record('QUILMAR_PAYMENT_BIOMETRIC_RESUME'),
}
