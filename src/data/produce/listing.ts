/*
 * Turns loosely typed rows into typed listings, details and products. The list and detail mappers
 * both start from the same basics and add their own fields, so a change to the basics reaches
 * both. The fetch calls pass these mappers their rows, and the edit form is later filled from the
 * detail. Missing fields become defaults instead of errors, so a mapped result is no proof that a
 * listing was sent.
 */
import {
  mapBumpTiming,
  mapFavoriteState,
  mapListingIdentity,
  type BumpTiming,
  type FavoriteState,
  type ListingIdentity,
} from '../listing'
import { textsIn } from '../media'
import { maskMobileName } from '../names'
import { asArray, asRecord, numberIn, textIn, type LooseRecord } from '../values'

/** What somebody grows or makes, sold by the piece: one listing holds several products. */
interface AgricultureBasics extends ListingIdentity {
  title: string
  subtitle: string
  regionText: string
  /**
   * Where this is empty, the edit form shows the region instead.
   */
  addressText: string
  pickupEnabled: boolean
  deliveryEnabled: boolean
  /** Of the cheapest product. */
  minPrice: number
  /**
   * Taken as sent, not counted from the products.
   */
  produceCount: number
  /** "available", "paused" or "completed". */
  status: string
  statusLabel: string
  createdAt: number
  raw: LooseRecord
}

export interface AgricultureListing extends AgricultureBasics, BumpTiming {
  cover: string
  memberId: number
  updatedAt: number
  videoSources: string[]
}

/** Any other number than 1 means that the seller has not chosen it. */
const isOne = (row: unknown, name: string): boolean => numberIn(row, name) === 1

/**
 * An empty row still gives a listing that is "available" with neither pickup nor delivery, so
 * callers have to check the ids to notice a missing one.
 */
const mapBasics = (row: unknown): AgricultureBasics => ({
  ...mapListingIdentity(row),
  title: textIn(row, 'title'),
  subtitle: textIn(row, 'subtitle'),
  regionText: textIn(row, 'region_text'),
  addressText: textIn(row, 'address_text'),
  pickupEnabled: isOne(row, 'pickup_enabled'),
  deliveryEnabled: isOne(row, 'delivery_enabled'),
  minPrice: numberIn(row, 'min_price'),
  produceCount: numberIn(row, 'produce_count'),
  status: textIn(row, 'status', 'personal_trade_status') || 'available',
  statusLabel: textIn(row, 'status_label', 'statusLabel'),
  createdAt: numberIn(row, 'created_at'),
  raw: asRecord(row),
})

export const mapAgricultureListing = (row: unknown): AgricultureListing => ({
  ...mapBasics(row),
  ...mapBumpTiming(row),
  cover: textIn(row, 'cover'),
  memberId: numberIn(row, 'member_id'),
  updatedAt: numberIn(row, 'updated_at'),
  videoSources: textsIn(row, 'video_sources'),
})

/** A product of a listing, or a line of an order. */
export interface ProduceItem {
  /**
   * The edit form builds its key from this: 12 becomes "edit_12", by which the current stock is
   * found again before saving. With 0 the product gets a newly made key.
   */
  itemId: number
  itemName: string
  /** The stored file, sent back when the seller edits. */
  imageName: string
  image: string
  /**
   * The edit form shows 0 as an empty price.
   */
  price: number
  /**
   * The edit form raises a negative stock to 0.
   */
  stock: number
  /** "斤", "箱", "kg" … */
  unitText: string
  itemStatus: string
  sortOrder: number
  raw: LooseRecord
}

/**
 * Serves both the products of a listing and the lines of an order.
 */
export const mapProduceItem = (row: unknown): ProduceItem => ({
  itemId: numberIn(row, 'item_id'),
  itemName: textIn(row, 'item_name'),
  imageName: textIn(row, 'image_name'),
  image: textIn(row, 'image'),
  price: numberIn(row, 'price'),
  stock: numberIn(row, 'stock'),
  unitText: textIn(row, 'unit_text'),
  itemStatus: textIn(row, 'item_status') || 'available',
  sortOrder: numberIn(row, 'sort_order'),
  raw: asRecord(row),
})

export interface AgricultureDetail extends AgricultureBasics, FavoriteState {
  description: string
  mobileBody: string
  contactName: string
  contactMobile: string
  /**
   * While pickup is on, an edit sends this back unchanged; otherwise the form's own notice
   * replaces it.
   */
  bookingNotice: string
  sellerMemberId: number
  sellerName: string
  images: string[]
  /** The stored files, sent back when the seller edits. */
  imageNames: string[]
  videoName: string
  videoSources: string[]
  produceItems: ProduceItem[]
  viewerIsHost: boolean
}

/**
 * The raw passed in comes last and so replaces the one from the basics: here it is what the caller
 * hands over, not the listing's own record. The seller's name is masked, while the contact number
 * stays as sent.
 */
export const mapAgricultureDetail = (info: unknown, raw: LooseRecord): AgricultureDetail => ({
  ...mapBasics(info),
  ...mapFavoriteState(info),
  description: textIn(info, 'description'),
  mobileBody: textIn(info, 'mobile_body'),
  contactName: textIn(info, 'contact_name'),
  contactMobile: textIn(info, 'contact_mobile'),
  bookingNotice: textIn(info, 'booking_notice'),
  sellerMemberId: numberIn(info, 'seller_member_id'),
  sellerName: maskMobileName(textIn(info, 'seller_name')),
  images: textsIn(info, 'images'),
  imageNames: textsIn(info, 'image_names', 'imageNames'),
  videoName: textIn(info, 'video_name', 'items_video'),
  videoSources: textsIn(info, 'video_sources'),
  produceItems: asArray(asRecord(info).produce_items).map(mapProduceItem),
  viewerIsHost: isOne(info, 'viewer_is_host'),
  raw,
})
