import type { ApiReply } from '~/common/v1Api'
import { bumpLessonPost } from '~/data/lessons/calls'
import type { LessonPost } from '~/data/lessons/post'
import { bumpUsedItem, type MyUsedCarItem } from '~/data/myListings'
import { bumpAgricultureListing } from '~/data/produce/calls'
import type { AgricultureListing } from '~/data/produce/listing'
import { bumpPensionListing } from '~/data/restaurants/calls'
import type { PensionListing } from '~/data/restaurants/listing'
import { wordsOf } from '~/texts/words'
import type { Bumpable } from './rule'

/** How entries of one kind move up in their lists. */
export interface BumpKind<Entry extends Bumpable> {
  idOf: (entry: Entry) => string | number
  /** Only what can be had. */
  mayBump: (entry: Entry) => boolean
  send: (entry: Entry) => Promise<ApiReply>
  /** What a tap on an entry says that can't move up; without it nothing. */
  closedText?: () => string
  /** The home feed shows it as well, and loads anew. */
  inHomeFeed?: boolean
}

const word = wordsOf({
  offSale: ['已下架', '판매중지'],
  paused: ['暂停', '판매중지'],
})

export const bumpRestaurant: BumpKind<PensionListing> = {
  idOf: ({ itemsId }) => itemsId,
  mayBump: ({ itemsId, status }) => itemsId > 0 && status === 'available',
  send: ({ itemsId, itemsCommonId }) =>
    bumpPensionListing({ items_id: itemsId, items_commonid: itemsCommonId }),
}

export const bumpProduce: BumpKind<AgricultureListing> = {
  idOf: ({ itemsId, itemsCommonId }) => `${itemsId}_${itemsCommonId}`,
  mayBump: ({ status }) => status === 'available',
  send: ({ itemsId, itemsCommonId }) =>
    bumpAgricultureListing({ items_id: itemsId, items_commonid: itemsCommonId }),
  closedText: () => word('offSale'),
  inHomeFeed: true,
}

export const bumpCar: BumpKind<MyUsedCarItem> = {
  idOf: ({ itemsId, itemsCommonid }) => `${itemsId}_${itemsCommonid}`,
  mayBump: ({ tradeStatus }) => tradeStatus === 'available',
  send: ({ itemsId, itemsCommonid }) =>
    bumpUsedItem({ items_commonid: itemsCommonid, items_id: itemsId }),
  closedText: () => word('offSale'),
  inHomeFeed: true,
}

export const bumpLesson: BumpKind<LessonPost> = {
  idOf: ({ postId }) => postId,
  mayBump: ({ postStatus }) => postStatus === 'open',
  send: ({ postId }) => bumpLessonPost({ post_id: postId }),
  closedText: () => word('paused'),
  inHomeFeed: true,
}
