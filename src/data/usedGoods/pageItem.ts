import { resolveAvatarUrl } from '../media'
import { firstText, isRecord, numberIn, textIn, toNumber, type LooseRecord } from '../values'
import { collectVideoUrls } from '../videoSources'
import type { UsedItemDetail } from './detail'
import type { UsedItem } from './item'
import type { ItemPickupService } from './pickupService'
import {
  normalizeUsedSaleScene,
  type SaleScene,
  type UsedEstateInfo,
  type UsedVehicleInfo,
} from './scene'

export interface PageSeller {
  storeId: number
  memberId: number
  /** The account name: often a mobile number, so never the one to show. */
  memberName: string
  nickname: string
  /** The seller's user at the chat service. */
  uniUid: string
  /** "-" when nobody knows it. */
  name: string
  avatar: string
  region: string
  lastActivity: string
}

/** A used thing, a car or a flat as its own page knows it, from a list or from its detail. */
export interface PageItem {
  id: number
  commonId: number
  categoryId: number
  categoryName: string
  title: string
  desc: string
  /** Can hold simple markup. */
  detailBody: string
  price: number
  views: number
  likes: number
  comments: number
  /** As sent: not every phone plays each of them. */
  videos: string[]
  /** The video isn't ready yet. */
  videoProcessing: boolean
  images: string[]
  /** Where it is: a flat seldom lies where its seller lives. */
  region: string
  saleScene: SaleScene
  /** "available", "reserved", "paused" or "completed". */
  tradeStatus: string
  tradeStatusLabel: string
  pickupService: ItemPickupService
  pickupServiceEnabled: boolean
  vehicle: UsedVehicleInfo | null
  estate: UsedEstateInfo | null
  /** The viewer has it among the favourites. */
  isLiked: boolean
  seller: PageSeller
  raw: LooseRecord
}

/** What lists and details call the same. */
const mapCommon = (item: UsedItem | UsedItemDetail) => ({
  id: toNumber(item.id),
  commonId: item.commonId,
  categoryId: item.categoryId,
  categoryName: item.categoryName,
  title: item.title,
  price: item.price,
  views: item.views,
  videoProcessing: item.videoProcessing,
  tradeStatus: item.tradeStatus,
  pickupService: item.pickupService,
  pickupServiceEnabled: item.pickupServiceEnabled,
  vehicle: item.vehicle,
  estate: item.estate,
  isLiked: item.favorite,
  raw: item.raw,
})

export function pageItemFromList(item: UsedItem): PageItem {
  const { raw } = item
  const region = item.regionText || textIn(raw, 'area_info')
  const videos = item.videoSources.map((video) => firstText(video)).filter(Boolean)
  const images = [item.highImages, item.images].find((list) => list.length) ?? [item.cover]
  return {
    ...mapCommon(item),
    desc: item.desc,
    detailBody: item.desc,
    likes: item.reviewCount,
    comments: item.commentCount,
    videos: videos.length ? videos : collectVideoUrls(raw),
    images: images.filter(Boolean),
    region,
    saleScene: resolveSaleScene(item) || 'personal_used',
    tradeStatusLabel: textIn(raw, 'personal_trade_status_label'),
    seller: {
      storeId: item.storeId,
      memberId: item.memberId,
      memberName: textIn(raw, 'member_name'),
      nickname: textIn(raw, 'nickname', 'nick_name', 'member_nickname', 'member_truename'),
      uniUid: item.sellerUniUid,
      name: item.storeName || '-',
      avatar: resolveAvatarUrl(item.sellerAvatar),
      region,
      lastActivity: textIn(raw, 'items_edittime'),
    },
  }
}

/** `pageScene` serves a detail that tells of no scene. */
export function pageItemFromDetail(detail: UsedItemDetail, pageScene = ''): PageItem {
  const { raw, seller } = detail
  // The things that are recommended beside it have videos of their own.
  const own = { ...raw, items_commend_list: undefined }
  return {
    ...mapCommon(detail),
    desc: detail.subtitle || detail.body,
    detailBody: detail.body,
    likes: detail.likes,
    comments: detail.comments,
    videos: detail.videos.length ? detail.videos : collectVideoUrls(own),
    images: detail.images.filter(Boolean),
    region: detail.regionText || detail.region,
    saleScene:
      normalizeUsedSaleScene(detail.saleScene) ||
      normalizeUsedSaleScene(pageScene) ||
      'personal_used',
    tradeStatusLabel: detail.tradeStatusLabel,
    seller: {
      storeId: toNumber(detail.storeId),
      memberId: toNumber(detail.memberId),
      memberName: detail.memberName,
      nickname: seller.nickname,
      uniUid: detail.sellerUniUid || seller.uniUid,
      name: seller.name || '-',
      avatar: resolveAvatarUrl(seller.avatar),
      region: detail.region,
      lastActivity: detail.lastActivity,
    },
  }
}

/** The scene that a record names; without one, the facts that only cars or only flats have tell it. */
function resolveSaleScene(item: { saleScene: string; raw: LooseRecord }): SaleScene | '' {
  const named = normalizeUsedSaleScene(item.saleScene)
  if (named) return named
  const row = isRecord(item.raw.items_info) ? item.raw.items_info : item.raw
  if (textIn(row, 'car_model_year', 'car_mileage_km')) return 'used_car'
  if (textIn(row, 'estate_trade_kind') || numberIn(row, 'estate_supply_area_sqm')) {
    return 'real_estate'
  }
  return ''
}

export const filterBySaleScene = <Item extends { saleScene: string; raw: LooseRecord }>(
  items: readonly Item[],
  scene: SaleScene | '',
): Item[] => items.filter((item) => !scene || resolveSaleScene(item) === scene)
