/*
 * Adds to the common used kind what only a thing has: a category, a price that may be waived, and
 * a pickup card whose checks count only while pickup is switched on.
 */
import { fillPickup } from '~/data/usedGoods/pickupWish'
import {
  emptyUsedThing,
  readUsedThing,
  sendUsedThing,
  type UsedThingForm,
} from '~/data/usedGoods/publishThing'
import { dayAhead, needed } from '../checks'
import { rowsOf } from '../publishKind'
import CategoryRow from '../rows/CategoryRow.vue'
import PickupRow from '../rows/PickupRow.vue'
import { named, text } from './common'
import { usedKind } from './used'

const row = rowsOf<UsedThingForm>()

/**
 * A new post has its date checked by `dayAhead`, an edit only by `needed`, so a stored day isn't
 * held to the rule for new ones.
 */
const pickupChecks = ({ pickup, edited }: UsedThingForm) => [
  needed('pickup.phone', pickup.phone, text('pickup.phoneRequired')),
  (edited ? needed : dayAhead)('pickup.date', pickup.date, text('pickup.dateRequired')),
  needed('pickup.timeStart', pickup.timeStart, text('pickup.timeRequired')),
  needed('pickup.timeEnd', pickup.timeEnd, text('pickup.timeRequired')),
]

/**
 * A thing given away passes the price check with an empty amount, because `isFree` is asked first.
 */
export const usedThing = usedKind<UsedThingForm>({
  name: 'usedThing',
  empty: emptyUsedThing,
  fill: ({ pickup }) => ({ pickup: fillPickup(pickup) }),
  read: readUsedThing,
  send: sendUsedThing,
  canBeFree: true,
  category: () => row('category', CategoryRow, named('category')),
  extras: () => [{ rows: [row('pickup', PickupRow, {})] }],

  checks: (form) => [
    { row: 'category', wrong: !form.category.id, text: text('categorySheet.required') },
    needed('price', form.price.isFree || form.price.amount, text('required')),
    ...(form.pickup.isOn ? pickupChecks(form) : []),
  ],
})
