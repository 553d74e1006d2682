/*
 * Turns the loosely typed reply for one thing's page into a flat `UsedItemDetail`. The reply has
 * three layers, its top level, the item in `items_info` and the seller's store in `store_info`,
 * and a field that may sit in more than one is looked up in the top level before the item. Ids
 * that the reply leaves out come from the request. The seller's name, chat user and ids are worked
 * out once and then put both on the detail and in `seller`. The whole reply travels along as
 * `raw`, where `pageItem.ts` and `publish.ts` read what has no field here.
 */
import { pickLocaleHalf } from '../bilingual'
import { collectImageUrls, resizeImageUrl } from '../media'
import { memberDisplayName, pickUniUid } from '../names'
import {
  asArray,
  asRecord,
  fields,
  firstPresent,
  firstSet,
  firstText,
  isRecord,
  numberIn,
  numberOrDefault,
  priceIn,
  recordIn,
  textIn,
  textOf,
  toBool,
  toNumber,
  type LooseRecord,
} from '../values'
import { FAVORITE_FLAGS } from './item'
import { mapPickupService, type ItemPickupService } from './pickupService'
import { mapScene, type UsedScene } from './scene'

/** As sent: some replies write ids as texts. */
export type SentId = number | string

/**
 * The name, chat user and both ids repeat those of the detail around it, so a change to how they
 * are found has to reach both.
 */
export interface UsedSeller {
  name: string
  nickname: string
  badge: string
  /** As sent: an address or a path. */
  avatar: string
  uniUid: string
  memberId: SentId
  storeId: SentId
}

/** A used thing, a car or a flat as its own page shows it. */
export interface UsedItemDetail extends UsedScene {
  id: SentId
  commonId: number
  categoryId: number
  categoryName: string
  title: string
  subtitle: string
  price: number
  marketPrice: number
  views: number
  likes: number
  comments: number
  shares: number
  images: string[]
  videos: string[]
  /** The video isn't ready yet. */
  videoProcessing: boolean
  body: string
  storeId: SentId
  memberId: SentId
  memberName: string
  /** The seller's user at the chat service. */
  sellerUniUid: string
  /** Where the seller is. */
  region: string
  /** Where the thing is. */
  regionText: string
  /**
   * "available" when the reply names none.
   */
  tradeStatus: string
  tradeStatusLabel: string
  pickupService: ItemPickupService
  pickupServiceEnabled: boolean
  pickupServiceBadge: string
  favorite: boolean
  lastActivity: string
  /** The seller's warmth; everybody starts at body temperature. */
  mannerTemp: number
  seller: UsedSeller
  /** Rows as the backend sends them. */
  recommendList: unknown[]
  raw: LooseRecord
}

/**
 * Default for `mannerTemp` alone: `badge` shows the same credit as text and has no such default.
 */
const BODY_TEMPERATURE = 36.5

/**
 * A number stays a number and everything else goes through `textOf`, so whoever needs a number
 * must convert, as `pageItem.ts` does.
 */
const asSent = (value: unknown): SentId => (typeof value === 'number' ? value : textOf(value))

/**
 * An entry may be a record, whose address is sought under `names`, or the address itself. Blank
 * results stay in the list until `mapImages` filters them out.
 */
const largeImages = (list: unknown, ...names: string[]): string[] =>
  asArray(list).map((entry) =>
    resizeImageUrl(isRecord(entry) ? textIn(entry, ...names) : entry, true),
  )

/**
 * Pictures of both lists are joined, those of `image_list` first; `items_image` and the cover
 * serve when neither list gives an address.
 */
function mapImages(data: LooseRecord, info: LooseRecord): string[] {
  const images = [
    ...largeImages(
      data.image_list,
      ...['_big', 'levelD', 'levelC', '_mid', 'levelB', '_small', 'levelA'],
    ),
    ...largeImages(data.items_image_newstyle, 'bimg', 'mimg', 'simg'),
  ].filter(Boolean)
  // A set keeps the first place of each address: a, b from one list and b, c from the other become
  // a, b, c.
  if (images.length) return [...new Set(images)]
  const cover = firstSet(...fields(info, 'items_image_url', 'items_image'))
  return collectImageUrls(data.items_image, cover, true)
}

/** `asked` stands in for the ids that the reply leaves out. */
export function mapUsedItemDetail(
  value: unknown,
  asked: { itemsId: SentId; commonId: SentId },
): UsedItemDetail {
  const data = asRecord(value)
  const info = asRecord(data.items_info)
  const store = asRecord(data.store_info)
  const pickup = mapPickupService(firstSet(data.pickup_service, info.pickup_service))
  const { credit } = recordIn(asRecord(store.store_credit), 'desccredit')
  const memberName = memberDisplayName(store, '')
  const sellerUniUid = pickUniUid(data) || pickUniUid(info)
  // With `|| 0` a missing, null or empty id becomes the number 0 instead of a text; an id sent as
  // "0" is truthy and goes on to `asSent`.
  const memberId = asSent(store.member_id || 0)
  const storeId = asSent(store.store_id || 0)
  // An `items_id` of 0 or "" gives way to the asked one, since `||` skips both. The market price
  // loses all but digits and dots before it is converted: "1,280.50" becomes "1280.50". The spread
  // of `mapScene` stands in the middle, so fields written after it win over equal names in it.
  return {
    id: asSent(info.items_id || asked.itemsId),
    commonId: toNumber(info.items_commonid || asked.commonId),
    categoryId: numberIn(info, 'gc_id'),
    categoryName: pickLocaleHalf(
      textIn(info, 'category_name', 'gc_name', 'gc_name_1', 'gc_name_2'),
    ),
    title: textIn(info, 'items_name'),
    subtitle: textIn(info, 'items_jingle'),
    price: priceIn(info, 'items_price'),
    marketPrice: toNumber(textIn(info, 'items_marketprice').replace(/[^\d.]/g, '')),
    views: numberIn(info, 'items_click'),
    likes: numberIn(info, 'evaluation_count'),
    comments: toNumber(
      firstSet(data.consult_count, ...fields(info, 'consult_count', 'comment_count')),
    ),
    shares: 0,
    images: mapImages(data, info),
    videos: [...new Set(asArray(data.video_sources).map((video) => firstText(video)))].filter(
      Boolean,
    ),
    videoProcessing: toNumber(firstSet(data.video_processing, info.video_processing)) === 1,
    body: textIn(info, 'items_body'),
    storeId,
    memberId,
    memberName,
    sellerUniUid,
    region: textIn(store, 'area_info', 'store_address'),
    regionText: textIn(info, 'personal_region_text'),
    ...mapScene(info),
    tradeStatus: textIn(info, 'personal_trade_status') || 'available',
    tradeStatusLabel: textIn(info, 'personal_trade_status_label'),
    pickupService: pickup,
    pickupServiceEnabled: pickup.enabled,
    pickupServiceBadge: textIn(info, 'pickup_service_badge') || pickup.badgeText,
    favorite: toBool(
      firstPresent(...fields(data, ...FAVORITE_FLAGS), ...fields(info, ...FAVORITE_FLAGS)),
    ),
    lastActivity: textIn(store, 'last_logintime'),
    mannerTemp: numberOrDefault(credit, BODY_TEMPERATURE),
    seller: {
      name: memberName,
      nickname: textIn(store, 'nickname', 'nick_name', 'member_nickname', 'member_truename'),
      badge: textOf(credit),
      avatar: textIn(store, 'store_avatar_url', 'store_logo_url', 'store_logo', 'store_avatar'),
      uniUid: sellerUniUid,
      memberId,
      storeId,
    },
    recommendList: asArray(data.items_commend_list),
    raw: data,
  }
}
