/*
 * Turns loosely shaped restaurant records into fixed shapes, one for lists and one for the detail
 * view with its calendar. Both mappers start from the same basics, so a field they share is read
 * under the same names and with the same fallbacks, and each then adds its own part. Tables and
 * menus are handed to their own mappers. The same value may arrive under several spellings, so
 * most fields are read through a list of names in order of preference. The detail also feeds the
 * host's edit form, so what is dropped or defaulted here shows up there.
 */
import {
  mapBumpTiming,
  mapFavoriteState,
  mapListingIdentity,
  type BumpTiming,
  type FavoriteState,
  type ListingIdentity,
} from '../listing'
import { collectMediaUrls, textsIn } from '../media'
import { maskMobileName } from '../names'
import {
  asArray,
  asRecord,
  fields,
  firstSet,
  firstText,
  numberIn,
  parseJsonArray,
  recordIn,
  textIn,
  toBool,
  toNumber,
  type LooseRecord,
} from '../values'
import { mapPensionMenu, type PensionMenu } from './menus'
import { buildTableLayouts, type PensionTableLayout } from './tables'

interface PensionBasics extends ListingIdentity {
  title: string
  subtitle: string
  defaultPrice: number
  maxGuestCount: number
  /**
   * Taken from the record's own count and not from the length of tableLayouts, so the two can
   * differ: laid-out tables without seats are left out of the layouts but not out of this number.
   */
  tableCount: number
  /** Seats a table, where the host has laid out no single tables. */
  tableCapacity: number
  seatOptions: string[]
  /** Never empty. */
  tableLayouts: PensionTableLayout[]
  /** Guests can order set menus along with their table. */
  preOrderEnabled: boolean
  /**
   * Kept apart from addressText because the edit form shows one text alone and needs both parts to
   * send the stored place back unchanged.
   */
  regionText: string
  addressText: string
  contactName: string
  contactMobile: string
  bookingNotice: string
}

/** A restaurant as lists show it. */
export interface PensionListing extends PensionBasics, BumpTiming {
  body: string
  cover: string
  /** Opens and closes; empty when the host has set no hours. */
  checkinTime: string
  /**
   * Unlike in the detail, no default hour is filled in here, so a list can tell that none is set.
   */
  checkoutTime: string
  memberId: number
  /** "available" or "hidden". */
  status: string
  statusLabel: string
  /**
   * Reads updated_at as the second choice after created_at.
   */
  createdAt: number
  videoSources: string[]
  raw: LooseRecord
}

/**
 * The order of the names is the order of preference, so a new spelling belongs behind those that
 * should win over it.
 */
const textOfFirst = (row: unknown, ...names: string[]): string =>
  firstText(...fields(row, ...names))

const mediaIn = (row: unknown, ...names: string[]): string[] =>
  collectMediaUrls(...fields(row, ...names))

/**
 * Seats a table fall back in two steps: a record with max_guest_count 6 and no table_capacity
 * gives 6, and one with neither gives 1. The whole row goes to buildTableLayouts beside the
 * layouts, because without usable layouts it makes up tables from the counts. With table_count 3
 * and the seat options hall and room, that yields table_1 hall, table_2 room and table_3 hall.
 */
function mapBasics(row: unknown): PensionBasics {
  const record = asRecord(row)
  return {
    ...mapListingIdentity(row),
    title: textOfFirst(row, 'title', 'items_name', 'itemsName', 'name'),
    subtitle: textOfFirst(row, 'subtitle', 'items_jingle', 'itemsJingle'),
    defaultPrice: toNumber(
      textOfFirst(
        row,
        ...['default_price', 'defaultPrice', 'price', 'items_price', 'itemsPrice'],
        ...['min_price', 'display_price'],
      ),
    ),
    maxGuestCount: toNumber(record.max_guest_count, 1),
    tableCount: toNumber(record.table_count, 1),
    tableCapacity: toNumber(record.table_capacity, toNumber(record.max_guest_count, 1)),
    seatOptions: textsIn(row, 'seat_options', 'seatOptions'),
    tableLayouts: buildTableLayouts(
      firstSet(...fields(row, 'table_layouts', 'tableLayouts', 'table_layout_list', 'tableList')),
      row,
    ),
    preOrderEnabled: toBool(textOfFirst(row, 'pre_order_enabled', 'preOrderEnabled')),
    regionText: textOfFirst(
      row,
      ...['region_text', 'regionText', 'personal_region_text', 'area_info', 'areaInfo'],
    ),
    addressText: textOfFirst(
      row,
      ...['address_text', 'addressText', 'addressinfo', 'address', 'full_address', 'fullAddress'],
    ),
    contactName: textIn(row, 'contact_name', 'contactName'),
    contactMobile: textIn(row, 'contact_mobile', 'contactMobile'),
    bookingNotice: textOfFirst(row, 'booking_notice', 'bookingNotice', 'notice'),
  }
}

/**
 * The cover is the first address found across its names, or empty when there is no picture. A
 * record without a status counts as "available", so hiding a restaurant takes an explicit value.
 */
export const mapPensionListing = (row: unknown): PensionListing => ({
  ...mapBasics(row),
  ...mapBumpTiming(row),
  body: textOfFirst(
    row,
    ...['body', 'description', 'items_body', 'itemsBody', 'mobile_body', 'mobileBody'],
  ),
  cover: mediaIn(row, 'cover', 'cover_url', 'items_image', 'image_path', 'images')[0] ?? '',
  checkinTime: textOfFirst(row, 'checkin_time', 'checkinTime'),
  checkoutTime: textOfFirst(row, 'checkout_time', 'checkoutTime'),
  memberId: numberIn(row, 'member_id'),
  status: textIn(row, 'status', 'personal_trade_status') || 'available',
  statusLabel: textIn(row, 'status_label', 'statusLabel'),
  createdAt: numberIn(row, 'created_at', 'updated_at'),
  videoSources: mediaIn(
    row,
    ...['video_sources', 'videoSources', 'video_list', 'items_mvurl', 'items_vurl'],
    ...['video_url', 'video_path'],
  ),
  raw: asRecord(row),
})

/** One day on which guests may or may not book. */
export interface PensionCalendarDay {
  /** YYYY-MM-DD */
  date: string
  /** "open", "blocked" or "booked". */
  dayState: string
  customPrice: number
  displayPrice: number
  guestLimit: number
  /** The host has decided about this very day. */
  hasRule: boolean
  /**
   * Anything but 0 marks the day as taken by a guest; the edit form then leaves the day out of the
   * host's rules.
   */
  reservationId: number
  /** Times that are taken at every table, where the tables aren't told apart. */
  bookedTimes: string[]
  /** By the table's id. */
  bookedTableTimes: Readonly<Record<string, string[]>>
  stateNote: string
  raw: LooseRecord
}

/**
 * A day without a state counts as open, so blocking takes an explicit "blocked".
 */
function mapCalendarDay(row: unknown): PensionCalendarDay {
  // The keys of this record are table ids and can't be known beforehand, so each id serves as the
  // field name for reading its own times: { table_1: ['18:00'] } keeps table_1 as the key of that
  // list.
  const tableTimes = recordIn(row, 'booked_table_times', 'bookedTableTimes')
  return {
    date: textIn(row, 'date'),
    dayState: textIn(row, 'day_state') || 'open',
    customPrice: numberIn(row, 'custom_price'),
    displayPrice: numberIn(row, 'display_price'),
    guestLimit: numberIn(row, 'guest_limit'),
    hasRule: toBool(firstSet(...fields(row, 'has_rule', 'hasRule'))),
    reservationId: numberIn(row, 'reservation_id'),
    bookedTimes: textsIn(row, 'booked_times', 'bookedTimes'),
    bookedTableTimes: Object.fromEntries(
      Object.keys(tableTimes).map((table) => [table, textsIn(tableTimes, table)]),
    ),
    stateNote: textIn(row, 'state_note'),
    raw: asRecord(row),
  }
}

/** A restaurant with all that its guests, or its host while editing, need. */
export interface PensionDetail extends PensionBasics, FavoriteState {
  description: string
  /**
   * Kept apart from the description, which the edit form prefers; this one stands in when that is
   * empty.
   */
  mobileBody: string
  minGuestCount: number
  minStayNights: number
  maxStayNights: number
  /**
   * Never empty here: 14:00 stands in for a missing opening time and 12:00 for a missing closing
   * time, the same hours that a new form starts with.
   */
  checkinTime: string
  checkoutTime: string
  hostMemberId: number
  hostName: string
  createdAt: number
  cover: string
  images: string[]
  /** The stored files, sent back when the host edits. */
  imageNames: string[]
  videoName: string
  videoSources: string[]
  packageMenus: PensionMenu[]
  calendarDays: PensionCalendarDay[]
  /**
   * True for the number 1 alone; a missing flag counts as a guest's view.
   */
  viewerIsHost: boolean
}

/**
 * Missing fields get fallbacks, so even an answer without a restaurant comes out looking complete,
 * with one made-up table and default hours. A caller that will save the result must check the ids
 * first, as readRestaurant does.
 */
export function mapPensionDetail(info: unknown): PensionDetail {
  const record = asRecord(info)
  // One list is picked among these names; they are not merged. It may also arrive as JSON text,
  // hence parseJsonArray below, where menus without a name are dropped.
  const menus = firstSet(
    ...fields(info, 'package_menus', 'packageMenus', 'pension_package_menus'),
    ...fields(info, 'package_menu_list', 'menu_list', 'preorder_menus'),
  )
  return {
    ...mapBasics(info),
    ...mapFavoriteState(info),
    description: textOfFirst(info, 'description', 'body', 'items_body', 'itemsBody'),
    mobileBody: textOfFirst(info, 'mobile_body', 'mobileBody'),
    minGuestCount: toNumber(record.min_guest_count, 1),
    minStayNights: toNumber(record.min_stay_nights, 1),
    maxStayNights: toNumber(record.max_stay_nights, 30),
    checkinTime: textOfFirst(info, 'checkin_time', 'checkinTime') || '14:00',
    checkoutTime: textOfFirst(info, 'checkout_time', 'checkoutTime') || '12:00',
    hostMemberId: numberIn(info, 'host_member_id'),
    hostName: maskMobileName(textIn(info, 'host_name')),
    createdAt: numberIn(info, 'created_at'),
    cover: mediaIn(info, 'cover', 'items_image', 'image_path', 'cover_path')[0] ?? '',
    images: mediaIn(
      info,
      ...['images', 'image_list', 'image_paths', 'items_image', 'image_path'],
      ...['cover', 'cover_path'],
    ),
    imageNames: textsIn(info, 'image_names', 'imageNames'),
    videoName: textIn(info, 'items_video', 'video_name'),
    videoSources: mediaIn(
      info,
      ...['video_sources', 'video_list', 'items_mvurl', 'items_vurl', 'items_video'],
      ...['video_path', 'video_url'],
    ),
    packageMenus: parseJsonArray(menus)
      .map(mapPensionMenu)
      .filter(({ menuName }) => menuName),
    calendarDays: asArray(record.calendar_days).map(mapCalendarDay),
    viewerIsHost: numberIn(info, 'viewer_is_host') === 1,
  }
}
