import { formatMoney } from '~/common/amount'
import { monthDayText } from '~/common/dates'
import {
  cafePage,
  lessonManagePage,
  myContentPage,
  postPage,
  produceManagePage,
  restaurantManagePage,
} from '~/common/routes'
import { findKind, kinds, type KindName } from '~/config/kinds'
import { localizePlace } from '~/data/bilingual'
import type { CafeSummary, MyCommunityPost } from '~/data/community/memberships/own'
import type { LessonPost } from '~/data/lessons/post'
import type { BumpTiming } from '~/data/listing'
import type { MyUsedCarItem } from '~/data/myListings'
import type { AgricultureListing } from '~/data/produce/listing'
import type { PensionListing } from '~/data/restaurants/listing'
import type { UsedItem } from '~/data/usedGoods/item'
import { usedKindOf } from '~/data/usedGoods/scene'
import { openUsedItemDetail } from '~/data/visits'
import { platform } from '~/platform/current'
import { t } from '~/texts/translate'

/** Something that the member has published or joined. Times are in seconds, 0 for none. */
export interface ContentCard extends BumpTiming {
  /** Kinds number their own: a car and a lesson can share an id. */
  key: string
  kind: KindName
  /** The text that names its kind. */
  typeKey: string
  /** One of the two can be 0. */
  id: number
  commonId: number
  title: string
  cover: string
  price: number
  /** Where it is, or what is said of it first. */
  line: string
  /** Empty for what has none. */
  status: string
  /** As the backend calls it. */
  statusLabel: string
  /** Where and how a post of the community opens, and what its editor begins with. */
  post?: MyCommunityPost
}

const noTimes: BumpTiming = {
  sortTime: 0,
  lastBumpTime: 0,
  nextBumpTime: 0,
  bumpIntervalSeconds: 0,
}

const timesOf = ({ sortTime, lastBumpTime, nextBumpTime, bumpIntervalSeconds }: BumpTiming) => ({
  sortTime,
  lastBumpTime,
  nextBumpTime,
  bumpIntervalSeconds,
})

/** Used things and flats come in one list. */
export function cardOfUsed(item: UsedItem): ContentCard {
  const kind = usedKindOf(item.saleScene)
  const time = item.sortTime || item.publishTime
  return {
    ...noTimes,
    key: `used-${kind === 'flat' ? 'realEstate' : 'used'}-${item.id || item.commonId}`,
    kind,
    typeKey: kind === 'flat' ? kinds.flat.textKey : 'mine.publishTypes.used',
    id: item.id,
    commonId: item.commonId,
    title: item.title,
    cover: item.images[0] || item.cover || item.thumb,
    price: item.price,
    line: localizePlace(item.regionText) || item.desc,
    status: item.tradeStatus,
    statusLabel: '',
    sortTime: time,
    lastBumpTime: item.lastBumpTime || time,
  }
}

export const cardOfCar = (car: MyUsedCarItem): ContentCard => ({
  ...timesOf(car),
  key: `used-usedCar-${car.itemsId || car.itemsCommonid}`,
  kind: 'car',
  typeKey: 'mine.publishTypes.usedCar',
  id: car.itemsId,
  commonId: car.itemsCommonid,
  title: car.title,
  cover: car.cover,
  price: car.price,
  line: localizePlace(car.regionText) || car.subtitle,
  status: car.tradeStatus,
  statusLabel: car.tradeStatusLabel,
})

export function cardOfPost(post: MyCommunityPost): ContentCard {
  const kind = findKind(post.identity) ?? findKind(post.postType) ?? 'article'
  return {
    ...noTimes,
    key: `community-${kinds[kind].wire[0]}-${post.id}`,
    kind,
    typeKey: kind === 'lifePost' ? 'communityUI.sections.life' : 'mine.publishTypes.community',
    id: post.id,
    commonId: 0,
    title: post.title,
    cover: post.images[0] || post.cover,
    price: 0,
    line: post.desc || localizePlace(post.place),
    status: '',
    statusLabel: '',
    sortTime: post.sortTime,
    lastBumpTime: post.sortTime,
    post,
  }
}

export const cardOfLesson = (lesson: LessonPost): ContentCard => ({
  ...timesOf(lesson),
  key: `lesson-${lesson.postId}`,
  kind: 'lesson',
  typeKey: 'mine.publishTypes.lesson',
  id: lesson.postId,
  commonId: 0,
  title: lesson.title,
  cover: lesson.cover,
  price: lesson.salaryAmount,
  line: lesson.subtitle || localizePlace(lesson.locationText),
  status: lesson.postStatus,
  statusLabel: lesson.postStatusLabel,
})

const cardOfListing = (listing: AgricultureListing | PensionListing) => ({
  ...timesOf(listing),
  id: listing.itemsId,
  commonId: listing.itemsCommonId,
  title: listing.title,
  cover: listing.cover,
  line: listing.subtitle || localizePlace(listing.regionText || listing.addressText),
  status: listing.status,
  statusLabel: listing.statusLabel,
})

export const cardOfProduce = (listing: AgricultureListing): ContentCard => ({
  ...cardOfListing(listing),
  key: `agriculture-${listing.itemsId || listing.itemsCommonId}`,
  kind: 'produce',
  typeKey: 'mine.publishTypes.agriculture',
  price: listing.minPrice,
})

export const cardOfRestaurant = (listing: PensionListing): ContentCard => ({
  ...cardOfListing(listing),
  key: `pension-${listing.itemsId || listing.itemsCommonId}`,
  kind: 'restaurant',
  typeKey: 'mine.publishTypes.pension',
  price: listing.defaultPrice,
})

export const cardOfCafe =
  (list: 'joinedCafes' | 'createdGroups') =>
  (cafe: CafeSummary): ContentCard => ({
    ...noTimes,
    key: `cafe-${cafe.id}`,
    kind: 'cafe',
    typeKey: `mine.publishTypes.${list}`,
    id: cafe.id,
    commonId: 0,
    title: cafe.title,
    cover: cafe.cover,
    price: 0,
    line: localizePlace(cafe.place) || cafe.desc,
    status: '',
    statusLabel: '',
    sortTime: cafe.updatedAt || cafe.createdAt,
  })

// What a card says

export const isUsed = ({ kind }: ContentCard): boolean =>
  kind === 'usedThing' || kind === 'car' || kind === 'flat'

export const typeText = ({ typeKey }: ContentCard): string => t(typeKey)

export function statusText(card: ContentCard): string {
  if (card.statusLabel || !card.status || !isUsed(card)) return card.statusLabel
  const key = `usedCar.manage.actions.${card.status}`
  const text = t(key)
  return text === key ? card.status : text
}

/** Used things are given away, too; elsewhere 0 stands for a price that nobody has named. */
export function priceText(card: ContentCard): string {
  if (card.price) return `¥ ${formatMoney(card.price)}`
  return isUsed(card) ? t('publish.form.priceSheet.free') : ''
}

export const dateText = ({ sortTime }: ContentCard): string => monthDayText(sortTime)

// Where it leads

/** What others book has a page where its owner looks after it; empty for the rest. */
function managePageOf({ kind, id }: ContentCard): string {
  if (kind === 'lesson') return lessonManagePage({ post_id: id })
  if (kind === 'produce') return produceManagePage({ items_id: id })
  return kind === 'restaurant' ? restaurantManagePage({ items_id: id }) : ''
}

/** A tap on the card. */
export async function openCard(card: ContentCard): Promise<void> {
  const { id, commonId, title, cover, price, post } = card
  const { router } = platform()
  if (!id && !commonId) return
  if (isUsed(card)) return openUsedItemDetail({ id, commonId, title, cover, price })
  await router.openPage(managePageOf(card) || (post ? postPage(post) : cafePage(id)))
}

/** From elsewhere: the page that looks after it, else my content with this card at its top. */
export const contentPageOf = (card: ContentCard): string =>
  managePageOf(card) ||
  myContentPage({
    mode: isUsed(card) ? 'used' : 'community',
    target_id: card.id,
    target_common_id: card.commonId,
    target_type: card.kind,
  })
