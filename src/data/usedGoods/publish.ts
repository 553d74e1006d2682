import { v1PostJson } from '~/common/v1Api'
import { htmlToPlainText } from '../html'
import { editUsedItemBasic } from '../myListings'
import { tradePlaceFields, type ChosenPlace } from '../places'
import { imageNames, storedItem, uploadedVideo, type PublishMediaItem } from '../publishMedia'
import { asRecord, isRecord, numberIn, parseListField, textIn, textOf } from '../values'
import { findUsedItem } from './calls'
import type { UsedItemDetail } from './detail'

// What the forms of used things, cars and flats have in common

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

export interface UsedForm {
  /** What is edited, as it was stored when the form was opened; nothing for a new one. */
  edited?: UsedItemKey & { stored?: UsedItemDetail }
  media: readonly PublishMediaItem[]
  title: string
  description: string
  price: UsedPrice
  place: ChosenPlace
}

export const emptyUsedForm = (place: ChosenPlace): UsedForm => ({
  media: [],
  title: '',
  description: '',
  price: { amount: '', isFree: false, isNegotiable: false },
  place,
})

function decoded(name: string): string {
  try {
    return decodeURIComponent(name)
  } catch {
    return name
  }
}

/** Names stand in lists, in records and in texts with commas, some of them as addresses. */
const fileNames = (value: unknown): string[] =>
  parseListField(value)
    .map((entry) =>
      isRecord(entry)
        ? textIn(entry, 'name', 'fileName', 'file_id', 'fileId', 'url', 'src')
        : textOf(entry),
    )
    .map((name) => decoded(name.split(/[?#]/)[0]?.split('/').at(-1) ?? '').trim())
    .filter(Boolean)

/** A picture whose name is missing must not be lost with the next save: addresses add a width to it. */
const nameIn = (address: string): string | undefined =>
  fileNames(address)[0]?.replace(/_\d+(\.\w+)$/, '$1')

function storedMedia({ images, videos, raw }: UsedItemDetail): PublishMediaItem[] {
  const info = asRecord(raw.items_info)
  const lists = [info.image_all, info.items_image, raw.image_all, raw.items_image]
  const names = [...new Set(lists.flatMap(fileNames))]
  const film = textIn(info, 'items_video') || textIn(raw, 'items_video')
  const [url] = videos
  return [
    ...images.map((image, position) =>
      storedItem('image', { url: image, fileId: names[position] ?? nameIn(image) }),
    ),
    ...(url || film ? [storedItem('video', { url, fileId: film, posterUrl: images[0] })] : []),
  ]
}

function toForm(item: UsedItemDetail, edited: UsedItemKey): UsedForm {
  const info = asRecord(item.raw.items_info)
  const isFree =
    numberIn(info, 'personal_is_free') === 1 ||
    textIn(info, 'personal_trade_type').toLowerCase() === 'free'
  const { areaInfo, address } = item.pickupService
  return {
    edited: { ...edited, stored: item },
    media: storedMedia(item),
    title: item.title,
    description: htmlToPlainText(item.body),
    price: {
      amount: isFree ? '' : String(item.price),
      isFree,
      isNegotiable: numberIn(info, 'personal_allow_offer') === 1,
    },
    place: { text: item.regionText || areaInfo || address || item.region },
  }
}

/** The fields that a kind has of its own come with `own`. An address without ids opens an empty form. */
export async function readUsedForm<Own extends object>(
  edited: UsedItemKey,
  own: (item: UsedItemDetail) => Own,
  empty: UsedForm & Own,
): Promise<UsedForm & Own> {
  if (!edited.itemsId && !edited.commonId) return { ...empty, edited }
  // Saved, a form that was filled from nothing would wipe what is stored.
  const item = await findUsedItem(edited)
  return { ...toForm(item, edited), ...own(item) }
}

export const priceText = ({ price }: UsedForm): string => (price.isFree ? '0' : price.amount || '0')

/**
 * A text keeps its markup and blanks until it is touched, a place its id, and an old price stands
 * beside the new one.
 */
function keptFields({ edited, description, place }: UsedForm) {
  const { body = '', price = 0, marketPrice = 0, raw } = edited?.stored ?? {}
  const addressId = numberIn(raw?.items_info, 'personal_address_id')
  return {
    ...(description === htmlToPlainText(body) && { body }),
    ...(marketPrice && marketPrice !== price && { market_price: String(marketPrice) }),
    ...(!place.place && { address_id: addressId }),
  }
}

/** Publishes, or saves what is edited. */
export async function sendUsedForm(form: UsedForm, own: Record<string, unknown>): Promise<void> {
  const { edited, title, description, price, media } = form
  const place = tradePlaceFields(form.place)
  const fields = {
    title,
    price: priceText(form),
    market_price: priceText(form),
    body: description,
    ...place,
    ...keptFields(form),
    allow_offer: Number(price.isNegotiable),
    is_free: Number(price.isFree),
    trade_type: price.isFree ? 'free' : 'sale',
    items_commend: 0,
    image_names: imageNames(media),
    items_video: uploadedVideo(media)?.serverFileId ?? '',
    ...own,
  }
  if (!edited) {
    await v1PostJson('member_personal_store', 'publish_items', fields, { withAuth: true })
    return
  }
  await editUsedItemBasic({
    ...fields,
    items_id: edited.itemsId,
    items_commonid: edited.commonId,
    region_text: place.fullAddress,
  })
}
