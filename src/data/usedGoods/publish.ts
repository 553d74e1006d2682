import { dayText } from '~/common/dates'
import { v1PostJson } from '~/common/v1Api'
import { t } from '~/texts/translate'
import { htmlToPlainText } from '../html'
import { editUsedItemBasic } from '../myListings'
import { keptUnder } from '../ownStore'
import { tradePlaceFields, type ChosenPlace } from '../places'
import { imageNames, storedItem, uploadedVideo, type PublishMediaItem } from '../publishMedia'
import { asRecord, isRecord, numberIn, parseListField, textIn, textOf } from '../values'
import { memberContact, pickupOwner } from '../viewer'
import { fetchUsedItemDetail } from './calls'
import type { UsedItemDetail } from './detail'

export interface UsedItemKey {
  itemsId: number
  commonId: number
}

export interface UsedPrice {
  /** In yuan; "0" for what is given away. */
  amount: string
  isFree: boolean
  isNegotiable: boolean
}

export interface ChosenCategory {
  id: number
  name: string
  /** With the categories above it. */
  path: string
}

/** When a runner of the service may fetch the thing. */
export interface PickupWish {
  isOn: boolean
  phone: string
  date: string
  timeStart: string
  timeEnd: string
  memo: string
}

interface UsedForm {
  /** What is edited; nothing for a new one. */
  edited?: UsedItemKey
  media: readonly PublishMediaItem[]
  title: string
  description: string
  price: UsedPrice
  place: ChosenPlace
}

export interface UsedThingForm extends UsedForm {
  category: ChosenCategory
  pickup: PickupWish
}

const emptyForm = (place: ChosenPlace): UsedForm => ({
  media: [],
  title: '',
  description: '',
  price: { amount: '', isFree: false, isNegotiable: false },
  place,
})

const noPickup = { isOn: false, phone: '', date: '', timeStart: '', timeEnd: '', memo: '' }

export const emptyUsedThing = (place: ChosenPlace): UsedThingForm => ({
  ...emptyForm(place),
  category: { id: 0, name: '', path: '' },
  pickup: fillPickup(noPickup),
})

// The last pickup that a member asked for fills the next one

const lastPickup = keptUnder(() => [`PUBLISH_PICKUP_SERVICE_LAST_INFO_${pickupOwner()}`])

/** Fills what is still empty. */
export function fillPickup(pickup: PickupWish): PickupWish {
  const [stored] = lastPickup.read()
  const known = (name: string) => textIn(stored, name)
  const date = known('date')
  return {
    isOn: pickup.isOn,
    phone: pickup.phone || known('phone').replace(/\s/g, '') || memberContact('produce').mobile,
    date: pickup.date || (date < dayText(Date.now()) ? '' : date),
    timeStart: pickup.timeStart || known('timeStart'),
    timeEnd: pickup.timeEnd || known('timeEnd'),
    memo: pickup.memo || known('memo'),
  }
}

function rememberPickup({ isOn, ...pickup }: PickupWish) {
  const { phone, date, timeStart, timeEnd } = pickup
  if (!isOn || !phone || !date || !timeStart || !timeEnd) return
  lastPickup.write({ ...pickup, phone: phone.replace(/\s/g, ''), updatedAt: Date.now() })
}

// Read from what is stored

/** Names stand in lists, in records and in texts with commas, some of them as addresses. */
function fileNames(value: unknown): string[] {
  return parseListField(value)
    .map((entry) =>
      typeof entry === 'object'
        ? textIn(entry, 'name', 'fileName', 'file_id', 'fileId', 'url', 'src')
        : textOf(entry),
    )
    .map((name) => name.split(/[?#]/)[0]?.split('/').at(-1) ?? '')
    .map((name) => {
      try {
        return decodeURIComponent(name).trim()
      } catch {
        return name.trim()
      }
    })
    .filter(Boolean)
}

function storedMedia({ images, videos, raw }: UsedItemDetail): PublishMediaItem[] {
  const info = asRecord(raw.items_info)
  const lists = [info.image_all, info.items_image, raw.image_all, raw.items_image]
  const names = [...new Set(lists.flatMap(fileNames))]
  const video = textIn(info, 'items_video') || textIn(raw, 'items_video')
  return [
    ...images.map((url, position) => storedItem('image', { url, fileId: names[position] })),
    ...(videos[0] || video
      ? [storedItem('video', { url: videos[0], fileId: video, posterUrl: images[0] })]
      : []),
  ]
}

function storedForm(item: UsedItemDetail, edited: UsedItemKey): UsedForm {
  const info = asRecord(item.raw.items_info)
  const isFree =
    numberIn(info, 'personal_is_free') === 1 ||
    textIn(info, 'personal_trade_type').toLowerCase() === 'free'
  const { areaInfo, address } = item.pickupService
  return {
    edited,
    media: storedMedia(item),
    title: item.title,
    description: htmlToPlainText(item.body),
    price: {
      amount: isFree || !item.price ? '' : String(item.price),
      isFree,
      isNegotiable: numberIn(info, 'personal_allow_offer') === 1,
    },
    place: { text: item.regionText || areaInfo || address || item.region },
  }
}

/** An answer without the thing is none: saved, an empty form would wipe what is stored. */
async function fetchStored(edited: UsedItemKey): Promise<UsedItemDetail> {
  const item = await fetchUsedItemDetail(edited)
  if (!isRecord(item.raw.items_info)) throw new Error('')
  return item
}

export async function readUsedThing(edited: UsedItemKey): Promise<UsedThingForm> {
  const item = await fetchStored(edited)
  const { pickupService: pickup, categoryName: name } = item
  return {
    ...storedForm(item, edited),
    category: { id: item.categoryId, name, path: name },
    pickup: {
      isOn: pickup.enabled,
      phone: pickup.phone,
      date: pickup.date,
      timeStart: pickup.timeStart,
      timeEnd: pickup.timeEnd,
      memo: pickup.memo,
    },
  }
}

// Sent

function commonFields({ title, description, price, place, media }: UsedForm) {
  const amount = price.isFree ? '0' : price.amount || '0'
  return {
    title,
    price: amount,
    market_price: amount,
    body: description,
    ...tradePlaceFields(place),
    allow_offer: Number(price.isNegotiable),
    is_free: Number(price.isFree),
    trade_type: price.isFree ? 'free' : 'sale',
    items_commend: 0,
    image_names: imageNames(media),
    items_video: uploadedVideo(media)?.serverFileId ?? '',
  }
}

/** Everybody can read what goes out here: the number only where a runner has to call it. */
function pickupFields({ pickup, price, place }: UsedThingForm) {
  const { isOn } = pickup
  return {
    pickup_service_enabled: Number(isOn),
    pickup_phone: isOn ? pickup.phone : '',
    pickup_date: pickup.date,
    pickup_time_start: pickup.timeStart,
    pickup_time_end: pickup.timeEnd,
    pickup_memo: isOn ? pickup.memo : '',
    pickup_area_info: tradePlaceFields(place).fullAddress,
    pickup_address: '',
    pickup_service_fee: 0,
    pickup_final_price: price.isFree ? '0' : price.amount || '0',
  }
}

async function send({ edited, place }: UsedForm, fields: Record<string, unknown>): Promise<void> {
  if (!edited) {
    await v1PostJson('member_personal_store', 'publish_items', fields, { withAuth: true })
    return
  }
  await editUsedItemBasic({
    ...fields,
    items_id: edited.itemsId,
    items_commonid: edited.commonId,
    region_text: tradePlaceFields(place).fullAddress,
  })
}

export async function sendUsedThing(form: UsedThingForm): Promise<void> {
  await send(form, {
    ...commonFields(form),
    cate_id: form.category.id,
    cate_name: form.category.name || t('publish.types.main'),
    ...pickupFields(form),
  })
  rememberPickup(form.pickup)
}
