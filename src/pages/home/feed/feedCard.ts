/*
 * Brings used items, restaurants, produce and lessons into the one shape that the home feed sorts,
 * filters and prints. Each mapper picks the texts and passes them to buildCard, which adds the
 * card's key and search text and tidies time and tags; restaurants and produce share mapListing
 * before that. cardLines then reduces a card to what is printed. Texts are translated while
 * mapping, so cards made before a change of language keep the old one.
 */
import { toTimestampMs } from '~/common/dates'
import {
  formatEstateMeta,
  formatPensionPrice,
  formatPrice,
  formatRelativeTime,
  formatVehicleMeta,
  joinTexts,
  localizedText,
  pickupServiceBadgeText,
  resolveTradeStatusLabel,
} from '~/components/listing/texts'
import { kinds } from '~/config/kinds'
import { localizePlace } from '~/data/bilingual'
import type { LessonPost } from '~/data/lessons/post'
import type { AgricultureListing } from '~/data/produce/listing'
import type { PensionListing } from '~/data/restaurants/listing'
import { usedKindOf, type UsedEstateInfo, type UsedVehicleInfo } from '~/data/usedGoods/scene'
import type { UsedItem } from '~/data/usedGoods/item'
import type { LooseRecord } from '~/data/values'
import { translateText } from '~/texts/translate'
import { getFeedTypeLabel, type FeedKind } from './kinds'

/** Anything that the home feed shows, with its texts as the screen prints them. */
export interface FeedCard {
  /**
   * Kind and id together, such as lesson-7, as ids of different sources may coincide. The mixed
   * feed drops repeated cards by it.
   */
  cardId: string
  /**
   * For used items it follows from the sale scene, while their contentType is 'used' whatever the
   * kind.
   */
  feedType: FeedKind
  /** What reports call it. */
  contentType: string
  /**
   * The id within its own source: itemsId of a listing, postId of a lesson.
   */
  id: number
  /**
   * Set for used items only.
   */
  commonId?: number
  title: string
  priceText: string
  /** Year and mileage of a car, size of a flat, pay of a lesson. */
  priceSubText?: string
  /** "reserved", "completed", "application-closed" … */
  statusTone?: string
  /**
   * cardLines prints it as a ribbon only for the tones reserved and application-closed.
   */
  statusText?: string
  pickupServiceBadge?: string
  /**
   * The shortened region, or else the store name or address. With neither it is the text that asks
   * to select a location.
   */
  place: string
  /** In milliseconds. */
  sortTime: number
  /**
   * Without blanks or repeats, in the order in which the mapper gave them.
   */
  tags: readonly string[]
  /**
   * Guests, products or places to fill; blank when the count is 0.
   */
  extraMetaText?: string
  /**
   * Empty when there is no picture at all, never a list with a blank cover.
   */
  images: readonly string[]
  hasVideo?: boolean
  /** What a search looks through. */
  searchText: string

  /**
   * This and the fields down to estate are filled for used items only. The sub-filters for cars
   * and flats read vehicle and estate.
   */
  categoryId?: number
  categoryName?: string
  saleScene?: string
  vehicle?: UsedVehicleInfo | null
  estate?: UsedEstateInfo | null
  /**
   * Set for produce only, like deliveryEnabled, and read by its sub-filter.
   */
  pickupEnabled?: boolean
  deliveryEnabled?: boolean
  /**
   * Set for lessons only; the sub-filter compares it with its own values exactly.
   */
  salaryMode?: string

  // Whose it is, under the names that blocks and reports look for
  memberId: number
  sellerUniUid?: string
  storeId?: number
  storeName?: string
  /**
   * The store's name, except for lessons, which name their author.
   */
  authorName: string
  raw: LooseRecord
}

/** What the card prints, for a `ListingCard`. */
export const cardLines = (card: FeedCard) => ({
  title: card.title,
  images: card.images,
  ribbon: /^(reserved|application-closed)$/.test(card.statusTone ?? '') ? card.statusText : '',
  badge: card.pickupServiceBadge,
  hasVideo: card.hasVideo,
  price: card.priceText,
  priceNote: card.priceSubText,
  meta: joinTexts(card.place, formatRelativeTime(card.sortTime)),
  tags: card.tags,
  note: card.extraMetaText,
})

/** Makes a long place short. */
export type ShortPlace = (place: string) => string

/** A search looks through the title and these words, in the backend's order. */
type Told = Omit<FeedCard, 'cardId' | 'searchText'> & { words: readonly string[] }

/**
 * The spread stands first so that the tidied time and tags replace the given ones. The words are
 * taken out and live on only in searchText, after the title. Tags of '教育', '时薪' and '' come out as
 * the first two.
 */
const buildCard = ({ words, ...told }: Told): FeedCard => ({
  ...told,
  cardId: `${told.feedType}-${told.id}`,
  sortTime: toTimestampMs(told.sortTime),
  tags: [...new Set(told.tags)].filter(Boolean),
  searchText: [told.title, ...words].filter(Boolean).join(' '),
})

/** Only a region can be told by its last word. */
const placeOf = (shortPlace: ShortPlace, region: string, otherwise = ''): string =>
  region ? shortPlace(region) : localizePlace(otherwise) || translateText('homeUI.location.select')

/**
 * Serves things, cars and flats alike. A free item prints the word for free whatever its price,
 * and the second line takes the vehicle before the estate. For pictures the first list with a
 * usable first entry wins: high resolution, then normal, then the cover alone.
 */
export function mapUsedFeedCard(item: UsedItem, shortPlace: ShortPlace): FeedCard {
  const { regionText, storeName, categoryName, vehicle, estate } = item
  // In lower case, as the status is later compared with lower-case names for the ribbon.
  const saleScene = item.saleScene.toLowerCase()
  const tradeStatus = item.tradeStatus.toLowerCase()
  const feedType = usedKindOf(saleScene)
  return buildCard({
    feedType,
    contentType: 'used',
    id: item.id,
    commonId: item.commonId,
    title: item.title,
    priceText: item.isFree
      ? translateText('publish.form.priceSheet.free')
      : formatPrice(item.price),
    priceSubText: vehicle ? formatVehicleMeta(vehicle) : estate ? formatEstateMeta(estate) : '',
    statusTone: tradeStatus,
    statusText: resolveTradeStatusLabel(tradeStatus, feedType),
    pickupServiceBadge: pickupServiceBadgeText(item),
    place: placeOf(shortPlace, regionText, storeName),
    sortTime: item.sortTime,
    tags: [categoryName, getFeedTypeLabel(feedType)],
    images: [item.highImages, item.images, [item.cover]].find(([first]) => first) ?? [],
    hasVideo: item.videoSources.length > 0,
    words: [categoryName, getFeedTypeLabel(feedType), regionText, storeName],
    categoryId: item.categoryId,
    categoryName,
    saleScene,
    vehicle,
    estate,
    memberId: item.memberId,
    sellerUniUid: item.sellerUniUid,
    storeId: item.storeId,
    storeName,
    authorName: storeName,
    raw: item.raw,
  })
}

/** What restaurants and produce have in common. */
const mapListing = (
  listing: PensionListing | AgricultureListing,
  feedType: 'restaurant' | 'produce',
  shortPlace: ShortPlace,
) => ({
  feedType,
  contentType: kinds[feedType].wire[0],
  id: listing.itemsId,
  title: listing.title,
  place: placeOf(shortPlace, listing.regionText, listing.addressText),
  sortTime: listing.sortTime,
  images: [listing.cover].filter(Boolean),
  hasVideo: listing.videoSources.length > 0,
  words: [listing.regionText, listing.addressText, getFeedTypeLabel(feedType)],
  memberId: listing.memberId,
  storeId: listing.storeId,
  storeName: listing.storeName,
  authorName: listing.storeName,
  raw: listing.raw,
})

/**
 * Everything but price, tags and guests comes from mapListing. With 4 guests the extra text is 4人
 * or 4인, depending on the language.
 */
export function mapPensionFeedCard(listing: PensionListing, shortPlace: ShortPlace): FeedCard {
  const { defaultPrice, maxGuestCount: guests } = listing
  return buildCard({
    ...mapListing(listing, 'restaurant', shortPlace),
    priceText: formatPensionPrice(defaultPrice),
    tags: [getFeedTypeLabel('restaurant')],
    extraMetaText: guests > 0 ? localizedText(`${guests}人`, `${guests}인`) : '',
  })
}

/**
 * A way of delivery that isn't offered gives a blank tag, which buildCard removes. The two flags
 * also go onto the card itself, so that filtering doesn't depend on translated tags.
 */
export function mapAgricultureFeedCard(
  listing: AgricultureListing,
  shortPlace: ShortPlace,
): FeedCard {
  const { minPrice, pickupEnabled, deliveryEnabled, produceCount: count } = listing
  return buildCard({
    ...mapListing(listing, 'produce', shortPlace),
    priceText: formatPrice(minPrice),
    tags: [
      getFeedTypeLabel('produce'),
      pickupEnabled ? localizedText('自提', '직거래') : '',
      deliveryEnabled ? localizedText('配送', '배송') : '',
    ],
    extraMetaText: count > 0 ? localizedText(`${count}个商品`, `${count}개 상품`) : '',
    pickupEnabled,
    deliveryEnabled,
  })
}

/**
 * Lessons have no store, no address to fall back on and no video, so those fields stay unset and
 * the place is either the region or the text asking for one.
 */
export function mapLessonFeedCard(post: LessonPost, shortPlace: ShortPlace): FeedCard {
  const { locationText, salaryModeLabel, applicationClosed, hiringCount: places } = post
  const postStatus = post.postStatus.toLowerCase()
  // The backend's own label comes first. The same text serves as status and as tag, so the two
  // can't differ.
  const closedText = post.applicationClosedLabel || translateText('job.detail.applicationClosed')
  // Closed applications outrank the post's status: a post that is still 'open' but closed to
  // applicants gets the closed tone. An open post has a tone but no text, and any other status
  // shows the backend's label.
  const status = applicationClosed
    ? { statusTone: 'application-closed', statusText: closedText }
    : { statusTone: postStatus, statusText: postStatus === 'open' ? '' : post.postStatusLabel }
  return buildCard({
    feedType: 'lesson',
    contentType: 'lesson',
    id: post.postId,
    title: post.title,
    priceText: formatPrice(post.salaryAmount),
    priceSubText: salaryModeLabel,
    ...status,
    place: placeOf(shortPlace, locationText),
    sortTime: post.sortTime,
    tags: [getFeedTypeLabel('lesson'), salaryModeLabel, applicationClosed ? closedText : ''],
    extraMetaText: places > 0 ? localizedText(`${places}人招募`, `${places}명 모집`) : '',
    images: [post.cover].filter(Boolean),
    words: [locationText, getFeedTypeLabel('lesson'), salaryModeLabel],
    salaryMode: post.salaryMode,
    memberId: post.memberId,
    authorName: post.authorName,
    raw: post.raw,
  })
}
