import { makeMediaItemId } from '~/common/publish'
import { unlessGone, v1PostJson } from '~/common/v1Api'
import type { EditedListing } from '../listing'
import { joinPlace, streetOf, type ChosenPlace } from '../places'
import {
  imageNames,
  noPicture,
  storedMedia,
  uploadedVideo,
  type PublishMediaItem,
  type SinglePicture,
} from '../publishMedia'
import { toNumber } from '../values'
import { fillContact } from '../viewer'
import { fetchAgricultureDetail } from './calls'
import type { ProduceItem } from './listing'

export interface ProduceFormItem {
  localId: string
  itemName: string
  picture: SinglePicture
  /** In yuan, for one unit. */
  price: string
  stock: number
  /** What the form began with. A stock that is still the same follows what is sold meanwhile. */
  storedStock?: number
  unitText: string
}

export interface ProduceForm {
  /**
   * What is edited, with its address as the form shows it at first; nothing for a new one. The form has
   * no fields for its region and for the notice of what can be fetched: they go back as they were.
   */
  edited?: EditedListing & { region: string; address: string; pickupNotice: string }
  media: readonly PublishMediaItem[]
  title: string
  description: string
  place: ChosenPlace
  delivery: readonly ('pickup' | 'delivery')[]
  contactName: string
  contactMobile: string
  /** Where buyers fetch it. */
  pickupAddress: string
  /** What buyers read where nothing can be fetched. */
  notice: string
  produceItems: readonly ProduceFormItem[]
}

export const emptyProduce = (place: ChosenPlace): ProduceForm => ({
  media: [],
  title: '',
  description: '',
  place,
  delivery: ['pickup', 'delivery'],
  ...fillContact('produce'),
  pickupAddress: '',
  notice: '',
  produceItems: [],
})

export const emptyProduct = (): ProduceFormItem => ({
  localId: makeMediaItemId('produce'),
  itemName: '',
  picture: noPicture,
  price: '',
  stock: 0,
  unitText: '',
})

// Read from what is stored

const storedProduct = (item: ProduceItem): ProduceFormItem => ({
  localId: item.itemId ? `edit_${item.itemId}` : emptyProduct().localId,
  itemName: item.itemName,
  picture: { fileId: item.imageName, url: item.image, isUploading: false },
  price: item.price ? String(item.price) : '',
  stock: Math.max(0, item.stock),
  storedStock: Math.max(0, item.stock),
  unitText: item.unitText,
})

export async function readProduce(ids: EditedListing): Promise<ProduceForm> {
  if (!ids.itemsId && !ids.commonId) {
    const edited = { ...ids, region: '', address: '', pickupNotice: '' }
    return { ...emptyProduce({ text: '' }), edited }
  }
  const detail = await fetchAgricultureDetail(ids)
  // An answer without the listing is none: saved, an empty form would wipe what is stored.
  unlessGone(detail, detail.itemsId, detail.itemsCommonId)
  const address = detail.addressText || detail.regionText
  return {
    edited: {
      ...ids,
      region: detail.regionText,
      address,
      pickupNotice: detail.pickupEnabled ? detail.bookingNotice : '',
    },
    media: storedMedia(detail),
    title: detail.title,
    description: detail.description || detail.mobileBody,
    place: { text: address },
    delivery: [
      ...(detail.pickupEnabled ? (['pickup'] as const) : []),
      ...(detail.deliveryEnabled ? (['delivery'] as const) : []),
    ],
    ...fillContact('produce', detail),
    // The district alone may be where it is fetched.
    pickupAddress: detail.addressText || (detail.pickupEnabled ? detail.regionText : ''),
    notice: detail.bookingNotice,
    produceItems: detail.produceItems.map(storedProduct),
  }
}

// Sent

/** The address is where buyers fetch it; where they can't, it is the place itself. */
function placeFields({ edited, place: { text, place }, delivery, pickupAddress }: ProduceForm) {
  const pickup = delivery.includes('pickup') ? pickupAddress : ''
  const stored = (!place && edited?.region) || ''
  const areaInfo = place?.areaInfo || stored
  const shown = pickup || place?.detailAddress || place?.address || text
  // What was typed anew goes out as it is. The area alone may be where buyers fetch it.
  const address =
    shown === edited?.address ? streetOf(areaInfo, shown) || (pickup && areaInfo) : shown
  return {
    // The backend doesn't know the places of this phone.
    address_id: toNumber(place?.id),
    area_id: place?.areaId ?? 0,
    area: place?.area ?? '',
    area_info: areaInfo,
    province_id: place?.provinceId ?? 0,
    city_id: place?.cityId ?? 0,
    province: place?.province ?? '',
    city: place?.city ?? '',
    township: place?.township ?? '',
    addressinfo: address,
    address,
    fullAddress: pickup ? joinPlace(areaInfo || text, pickup) : joinPlace(stored, text),
  }
}

/** The products with what is left of them by now. */
async function withoutSold({ edited, produceItems }: ProduceForm) {
  if (!edited) return produceItems
  const stored = (await readProduce(edited)).produceItems
  return produceItems.map((item) => {
    const left = stored.find(({ localId }) => localId === item.localId)?.stock
    return item.stock === item.storedStock ? { ...item, stock: left ?? item.stock } : item
  })
}

const productFields = (item: ProduceFormItem) => ({
  item_name: item.itemName,
  image_name: item.picture.fileId,
  price: toNumber(item.price),
  stock: item.stock,
  unit_text: item.unitText,
})

export async function sendProduce(form: ProduceForm): Promise<void> {
  const { edited, delivery, media } = form
  const hasPickup = delivery.includes('pickup')
  const fields = {
    ...(edited && { items_id: edited.itemsId, items_commonid: edited.commonId }),
    title: form.title,
    body: form.description,
    pickup_enabled: Number(hasPickup),
    delivery_enabled: Number(delivery.includes('delivery')),
    contact_name: form.contactName,
    contact_mobile: form.contactMobile,
    booking_notice: hasPickup ? (edited?.pickupNotice ?? '') : form.notice,
    image_names: imageNames(media),
    items_video: uploadedVideo(media)?.serverFileId ?? '',
    produce_items: (await withoutSold(form)).map(productFields),
    ...placeFields(form),
  }
  const action = edited ? 'update_listing_info' : 'publish_listing'
  await v1PostJson('member_agriculture', action, fields, { withAuth: true })
}
