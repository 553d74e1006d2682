/*
 * Turns one row of a list into a `UsedItem`. Several fields are sought under more than one name,
 * and the order of the names decides which one wins. The price and the cover are read first
 * because more than one field depends on them. The row goes along as `raw`, from which
 * `pageItem.ts` takes the texts that have no field here, such as the label of the trade status.
 */
import { pickLocaleHalf } from '../bilingual'
import { collectImageUrls, resizeImageUrl } from '../media'
import { displayNameFromFields, maskMobileName, pickUniUid } from '../names'
import {
  asArray,
  asRecord,
  fields,
  firstPresent,
  firstSet,
  numberIn,
  priceIn,
  textIn,
  toBool,
  type LooseRecord,
} from '../values'
import { mapPickupService, type ItemPickupService } from './pickupService'
import { mapScene, type UsedScene } from './scene'

/** A used thing, a car or a flat as lists show it. Times are in seconds. */
export interface UsedItem extends UsedScene {
  /**
   * Always a number here, while the detail keeps ids as they were sent.
   */
  id: number
  commonId: number
  title: string
  desc: string
  body: string
  price: number
  cover: string
  thumb: string
  images: string[]
  /**
   * Same sources as `images`, the image list and the cover, but asked for in the large size.
   */
  highImages: string[]
  views: number
  storeName: string
  storeId: number
  memberId: number
  /** The seller's user at the chat service. */
  sellerUniUid: string
  /** As sent: an address or a path. */
  sellerAvatar: string
  regionText: string
  categoryId: number
  categoryName: string
  /**
   * True for a flag of 1, and also for any price of 0 or less, whatever the flag says.
   */
  isFree: boolean
  /** "available", "reserved", "paused" or "completed". */
  tradeStatus: string
  pickupService: ItemPickupService
  pickupServiceEnabled: boolean
  pickupServiceBadge: string
  commentCount: number
  reviewCount: number
  favorite: boolean
  /** The video isn't ready yet. */
  videoProcessing: boolean
  publishTime: number
  sortTime: number
  /**
   * The later of the last bump and the publishing: a bump of 0 and a publishing time of 1700000000
   * give 1700000000.
   */
  lastBumpTime: number
  /**
   * Entries as sent, without the falsy ones; `pageItemFromList` takes the addresses out of them.
   */
  videoSources: unknown[]
  raw: LooseRecord
}

/**
 * The names under which the favourite flag is sought. `detail.ts` uses the same list, first on the
 * reply and then on its item, so a new spelling added here works for both.
 */
export const FAVORITE_FLAGS = ['is_favorite', 'is_favorate', 'favorite', 'isFavorite']

/**
 * Helpers read from `row` directly; `record` is the same row in a form whose properties can be
 * reached without a check.
 */
export function mapUsedItemRecord(row: unknown): UsedItem {
  const record = asRecord(row)
  const price = priceIn(row, 'items_price')
  const pickup = mapPickupService(record.pickup_service)
  // The cover tries the full picture's address before the thumbnail's, and `thumb` below tries
  // them the other way round, so a row with both gives two different pictures.
  const cover = firstSet(...fields(row, 'items_image_url', 'items_thumb'))
  // The store's name is masked before it stands in for a missing display name, as it may be a
  // mobile number. For the category, `gc_id_2` goes before `gc_id`. The sort time follows the
  // order of its names, whereas the bump time compares two values and takes the larger.
  return {
    id: numberIn(row, 'items_id'),
    commonId: numberIn(row, 'items_commonid'),
    title: textIn(row, 'items_name'),
    desc: textIn(row, 'items_jingle'),
    body: textIn(row, 'items_body'),
    price,
    cover: resizeImageUrl(cover, false),
    thumb: resizeImageUrl(textIn(row, 'items_thumb', 'items_image_url'), false),
    images: collectImageUrls(record.image_list, cover, false),
    highImages: collectImageUrls(record.image_list, cover, true),
    views: numberIn(row, 'click_count'),
    storeName:
      displayNameFromFields(row, ['nickname', 'member_truename'], ['member_name'], '') ||
      maskMobileName(textIn(row, 'store_name')),
    storeId: numberIn(row, 'store_id'),
    memberId: numberIn(row, 'member_id'),
    sellerUniUid: pickUniUid(row),
    sellerAvatar: textIn(
      row,
      'store_avatar_url',
      'store_logo_url',
      'member_avatar_url',
      'store_avatar',
      'store_logo',
    ),
    regionText: textIn(row, 'personal_region_text'),
    categoryId: numberIn(row, 'gc_id_2', 'gc_id'),
    categoryName: pickLocaleHalf(textIn(row, 'category_name')),
    isFree: numberIn(row, 'personal_is_free') === 1 || price <= 0,
    ...mapScene(row),
    tradeStatus: textIn(row, 'personal_trade_status') || 'available',
    pickupService: pickup,
    pickupServiceEnabled: pickup.enabled,
    pickupServiceBadge: textIn(row, 'pickup_service_badge') || pickup.badgeText,
    commentCount: numberIn(row, 'consult_count', 'comment_count', 'commentCount'),
    reviewCount: numberIn(row, 'evaluation_count', 'review_count', 'reviewCount'),
    favorite: toBool(firstPresent(...fields(row, ...FAVORITE_FLAGS))),
    videoProcessing: numberIn(row, 'video_processing') === 1,
    publishTime: numberIn(row, 'items_addtime'),
    sortTime: numberIn(row, 'sort_time', 'personal_bump_time', 'items_addtime'),
    lastBumpTime: Math.max(numberIn(row, 'personal_bump_time'), numberIn(row, 'items_addtime')),
    videoSources: asArray(record.video_sources).filter(Boolean),
    raw: record,
  }
}
