/*
 * Holds the form with which a host publishes or edits a restaurant, and carries it both ways
 * between screen and backend. Reading goes through mapPensionDetail and turns the stored detail
 * into form entries with local ids and prices as text; sending turns the entries back into the
 * backend's field names and numbers. Whether `edited` is set decides between updating and
 * publishing, and also how the place is sent. The whole form goes out at each save, so it has to
 * be filled from the stored restaurant before an edit is sent.
 */
import { makeMediaItemId } from '~/common/publish'
import { unlessGone, v1PostJson, v1Request } from '~/common/v1Api'
import { t } from '~/texts/translate'
import { dateRuleKey, type DateRule } from '../dateRules'
import type { EditedListing } from '../listing'
import { joinPlace, streetOf, tradePlaceFields, type ChosenPlace } from '../places'
import {
  imageNames,
  noPicture,
  storedMedia,
  uploadedVideo,
  type PublishMediaItem,
  type SinglePicture,
} from '../publishMedia'
import { asRecord, toNumber } from '../values'
import { mapPensionDetail, type PensionDetail } from './listing'
import type { PensionTableLayout } from './tables'

/**
 * The order matters: new tables walk through it by their index and start over after the last, so
 * index 6 offers "hall" again. The list is also the source of the SeatOption type and of the check
 * on stored names.
 */
export const pensionSeatOptions = ['hall', 'room', 'window', 'private', 'villa', 'outdoor'] as const
type SeatOption = (typeof pensionSeatOptions)[number]

/**
 * Applied when stored tables are read, so a table stored with 80 seats opens with 60.
 */
export const MOST_SEATS = 60

export interface PensionTableRow {
  /**
   * For a stored table this is its id, and it is sent back as table_id, so a table keeps its
   * identity through an edit.
   */
  localId: string
  tableName: string
  capacity: number
  seatOption: SeatOption
}

export interface PackageSubMenuEntry {
  localId: string
  itemName: string
  /** "1份", "2인분" … */
  qtyText: string
  /** Only shown. */
  price: string
  description: string
  picture: SinglePicture
  /** In the menu's price, else it costs extra. */
  included: boolean
}

export interface PackageMenuEntry {
  localId: string
  menuName: string
  /**
   * Text as typed in the field; it becomes a number when the form is sent.
   */
  price: string
  description: string
  picture: SinglePicture
  subMenus: readonly PackageSubMenuEntry[]
}

export interface PensionDateRule extends DateRule {
  action: 'open' | 'block'
}

/**
 * Starts from emptyRestaurant for a new restaurant or from readRestaurant for a stored one, and
 * ends in sendRestaurant.
 */
export interface RestaurantForm {
  /** What is edited, with its place as it is stored; nothing for a new one. */
  edited?: EditedListing & { region: string; address: string }
  media: readonly PublishMediaItem[]
  title: string
  description: string
  price: string
  place: ChosenPlace
  tableLayouts: readonly PensionTableRow[]
  checkinTime: string
  checkoutTime: string
  /** Guests can order a menu along with their table. */
  preOrderEnabled: boolean
  packageMenus: readonly PackageMenuEntry[]
  dateRuleList: readonly PensionDateRule[]
  contactName: string
  contactMobile: string
  bookingNotice: string
}

/**
 * The hours match those that mapPensionDetail fills in when none are stored.
 */
export const emptyRestaurant = (place: ChosenPlace): RestaurantForm => ({
  media: [],
  title: '',
  description: '',
  price: '',
  place,
  tableLayouts: [],
  checkinTime: '14:00',
  checkoutTime: '12:00',
  preOrderEnabled: false,
  packageMenus: [],
  dateRuleList: [],
  contactName: '',
  contactMobile: '',
  bookingNotice: '',
})

/** The seats that it offers change from one new table to the next. */
export const createPensionTableDraft = (index = 0): PensionTableRow => ({
  localId: makeMediaItemId('table'),
  tableName: '',
  capacity: 4,
  seatOption: pensionSeatOptions[index % pensionSeatOptions.length] ?? 'hall',
})

export const emptyMenu = (): PackageMenuEntry => ({
  localId: makeMediaItemId('package'),
  menuName: '',
  price: '',
  description: '',
  picture: noPicture,
  subMenus: [],
})

/**
 * A new dish counts as part of the menu's price, just as a stored dish without the flag does.
 */
export const emptySubMenu = (): PackageSubMenuEntry => ({
  localId: makeMediaItemId('submenu'),
  itemName: '',
  qtyText: '',
  price: '',
  description: '',
  picture: noPicture,
  included: true,
})

/** The name of a table, or its number. */
export const pensionTableDisplayName = ({ tableName }: { tableName: string }, position: number) =>
  tableName || t('publish.form.tableLayouts.defaultName', { index: position + 1 })

// Read from what is stored

const seatOf = (name: string): SeatOption =>
  pensionSeatOptions.find((option) => option === name) ?? 'hall'

/**
 * The name is trimmed so that one of mere spaces becomes empty and the table is shown by its
 * number. A seat option that isn't in the list, such as the empty one of a made-up table, becomes
 * "hall".
 */
const storedTable = (table: PensionTableLayout): PensionTableRow => ({
  localId: table.id,
  tableName: table.tableName.trim(),
  capacity: Math.min(MOST_SEATS, table.capacity),
  seatOption: seatOf(table.seatOption),
})

/**
 * The stored file name takes the place of an upload's id, so a picture that the host leaves alone
 * goes back under the same name.
 */
const storedPicture = ({ imageName, imageUrl }: { imageName: string; imageUrl: string }) => ({
  fileId: imageName,
  url: imageUrl,
  isUploading: false,
})

/**
 * Stored menus and dishes carry no local ids, so the empty entries are spread first to supply
 * fresh ones. Prices turn into text for the fields: 12000 becomes "12000", and menuFields turns it
 * back.
 */
const storedMenus = ({ packageMenus }: PensionDetail): PackageMenuEntry[] =>
  packageMenus.map((menu) => ({
    ...emptyMenu(),
    menuName: menu.menuName,
    price: String(menu.price),
    description: menu.description,
    picture: storedPicture(menu),
    subMenus: menu.subMenus.map((dish) => ({
      ...emptySubMenu(),
      itemName: dish.itemName,
      qtyText: dish.qtyText,
      price: String(dish.price),
      description: dish.description,
      picture: storedPicture(dish),
      included: dish.included,
    })),
  }))

/** Booked days are nobody's to change. */
const storedRules = ({ calendarDays }: PensionDetail): PensionDateRule[] =>
  calendarDays
    .filter(({ hasRule, reservationId }) => hasRule && !reservationId)
    .map(({ date, dayState, stateNote }) => ({
      key: dateRuleKey({ mode: 'single', dates: [date] }),
      mode: 'single',
      dates: [date],
      action: dayState === 'blocked' ? 'block' : 'open',
      note: stateNote,
    }))

/**
 * One of the two ids is enough to ask for the restaurant. With neither, no request is made and an
 * empty form comes back.
 */
export async function readRestaurant(ids: EditedListing): Promise<RestaurantForm> {
  if (!ids.itemsId && !ids.commonId) {
    return { ...emptyRestaurant({ text: '' }), edited: { ...ids, region: '', address: '' } }
  }
  const { data } = await v1Request(
    'member_pension',
    'host_listing_detail',
    { items_id: ids.itemsId, items_commonid: ids.commonId },
    { withAuth: true },
  )
  const detail = mapPensionDetail(asRecord(data).listing_info)
  // An answer without the restaurant is none: saved, an empty form would wipe what is stored.
  unlessGone(detail, detail.itemsId, detail.itemsCommonId)
  // The place gets its text but no chosen `place`; that absence is how placeFields later knows
  // that the host has kept the stored one. The stored region and address travel along in `edited`
  // for that case.
  return {
    edited: { ...ids, region: detail.regionText, address: detail.addressText },
    media: storedMedia(detail),
    title: detail.title,
    description: detail.description || detail.mobileBody,
    price: String(detail.defaultPrice),
    place: { text: detail.addressText || detail.regionText },
    tableLayouts: detail.tableLayouts.map(storedTable),
    checkinTime: detail.checkinTime,
    checkoutTime: detail.checkoutTime,
    preOrderEnabled: detail.preOrderEnabled,
    packageMenus: storedMenus(detail),
    dateRuleList: storedRules(detail),
    contactName: detail.contactName,
    contactMobile: detail.contactMobile,
    bookingNotice: detail.bookingNotice,
  }
}

// Sent

/** The form shows the street alone. Unless another place was chosen, its region goes back with it. */
function placeFields({ place, edited }: RestaurantForm) {
  const fields = tradePlaceFields(place)
  // A new restaurant, or a newly chosen place, is described fully by the place itself. Past this
  // line the host has kept the stored place, and the stored parts are spread last so that they win
  // over what the bare text gave.
  if (!edited || place.place) return fields
  const { region, address: stored } = edited
  const address = streetOf(region, stored)
  const fullAddress = joinPlace(region, stored)
  return { ...fields, area: region, area_info: region, addressinfo: address, address, fullAddress }
}

/**
 * Everything but ASCII letters, digits, "_" and "-" is taken out of the id: "table 2" becomes
 * "table2". If nothing is left, the position names the table, so the first one becomes "table_1".
 * An unnamed table is stored under its displayed default name, in the language of that moment.
 */
const tableFields = (table: PensionTableRow, position: number) => ({
  table_id: table.localId.replace(/[^\w-]/g, '') || `table_${position + 1}`,
  table_name: pensionTableDisplayName(table, position),
  capacity: table.capacity,
  seat_option: table.seatOption,
})

const pictureFields = ({ fileId, url }: SinglePicture) => ({ image_name: fileId, image_url: url })

/**
 * `included` goes out as 1 or 0. The 0 has to be sent, because mapSubMenu reads a missing flag as
 * included.
 */
const menuFields = (menu: PackageMenuEntry) => ({
  menu_name: menu.menuName,
  price: toNumber(menu.price),
  description: menu.description,
  ...pictureFields(menu.picture),
  sub_menus: menu.subMenus.map((dish) => ({
    item_name: dish.itemName,
    qty_text: dish.qtyText,
    price: toNumber(dish.price),
    description: dish.description,
    ...pictureFields(dish.picture),
    included: Number(dish.included),
  })),
})

/**
 * The form has no price or guest limit for single days, so those two are fixed. `date` repeats the
 * first entry of `date_list`, and is empty when the rule has no dates.
 */
const ruleFields = ({ dates, action, note }: PensionDateRule) => ({
  date: dates[0] ?? '',
  date_list: dates,
  action,
  custom_price: '',
  guest_limit: 0,
  state_note: note,
})

/**
 * Resolves once the backend has answered; a failed request rejects through to the caller.
 */
export async function sendRestaurant(form: RestaurantForm): Promise<void> {
  const { edited, tableLayouts, media } = form
  // The 1 keeps the result usable without tables, since Math.max of nothing is -Infinity. Tables
  // for 4, 8 and 2 give 8, which is sent both as the most guests and as the seats of a table.
  const largest = Math.max(1, ...tableLayouts.map(({ capacity }) => capacity))
  // Seat options are sent once each, in the order of the tables that first use them. The ids are
  // added only for an edit; spreading an undefined `edited` adds nothing.
  const fields = {
    title: form.title,
    body: form.description,
    price: form.price,
    ...placeFields(form),
    max_guest_count: largest,
    min_guest_count: 1,
    table_count: tableLayouts.length,
    table_capacity: largest,
    seat_options: [...new Set(tableLayouts.map(({ seatOption }) => seatOption))],
    table_layouts: tableLayouts.map(tableFields),
    pre_order_enabled: Number(form.preOrderEnabled),
    min_stay_nights: 1,
    max_stay_nights: 1,
    checkin_time: form.checkinTime,
    checkout_time: form.checkoutTime,
    contact_name: form.contactName,
    contact_mobile: form.contactMobile,
    booking_notice: form.bookingNotice,
    day_rules: form.dateRuleList.map(ruleFields),
    package_menus: form.packageMenus.map(menuFields),
    image_names: imageNames(media),
    items_video: uploadedVideo(media)?.serverFileId ?? '',
    items_commend: 0,
    ...(edited && { items_id: edited.itemsId, items_commonid: edited.commonId }),
  }
  const action = edited ? 'update_listing_info' : 'publish_listing'
  await v1PostJson('member_pension', action, fields, { withAuth: true })
}
