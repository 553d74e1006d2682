import { t } from '~/texts/translate'
import { tradePlaceFields, type ChosenPlace } from '../places'
import { fillPickup, noPickup, rememberPickup, type PickupWish } from './pickupWish'
import {
  emptyUsedForm,
  priceText,
  readUsedForm,
  sendUsedForm,
  type UsedForm,
  type UsedItemKey,
} from './publish'

export interface ChosenCategory {
  id: number
  name: string
  /** With the categories above it. */
  path: string
}

export interface UsedThingForm extends UsedForm {
  category: ChosenCategory
  pickup: PickupWish
}

export const emptyUsedThing = (place: ChosenPlace): UsedThingForm => ({
  ...emptyUsedForm(place),
  category: { id: 0, name: '', path: '' },
  pickup: fillPickup(noPickup),
})

export const readUsedThing = (edited: UsedItemKey): Promise<UsedThingForm> =>
  readUsedForm(
    edited,
    ({ categoryId: id, categoryName: name, pickupService: pickup }) => ({
      category: { id, name, path: name },
      pickup: {
        isOn: pickup.enabled,
        phone: pickup.phone,
        date: pickup.date,
        timeStart: pickup.timeStart,
        timeEnd: pickup.timeEnd,
        memo: pickup.memo,
      },
    }),
    emptyUsedThing({ text: '' }),
  )

export async function sendUsedThing(form: UsedThingForm): Promise<void> {
  const { category, pickup, place, edited } = form
  const { isOn } = pickup
  const stored = edited?.stored?.pickupService
  // Where the runner calls, until the thing is somewhere else.
  const known = isOn && !place.place && stored?.enabled ? stored : undefined
  await sendUsedForm(form, {
    cate_id: category.id,
    cate_name: category.name || t('publish.types.main'),
    pickup_service_enabled: Number(isOn),
    // Everybody can read them in the reply about the thing: they go out only where a runner calls.
    pickup_phone: isOn ? pickup.phone : '',
    pickup_memo: isOn ? pickup.memo : '',
    pickup_date: pickup.date,
    pickup_time_start: pickup.timeStart,
    pickup_time_end: pickup.timeEnd,
    pickup_area_info: known?.areaInfo || tradePlaceFields(place).fullAddress,
    // The form has no fields for these two.
    pickup_address: known?.address ?? '',
    pickup_service_fee: stored?.serviceFee ?? 0,
    pickup_final_price: priceText(form),
  })
  rememberPickup(pickup)
}
