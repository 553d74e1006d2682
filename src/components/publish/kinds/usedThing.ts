import { currentPlace } from '~/components/form/usePlaceChoice'
import {
  emptyUsedThing,
  readUsedThing,
  sendUsedThing,
  type UsedThingForm,
} from '~/data/usedGoods/publishThing'
import { needed } from '../checks'
import { editedIds } from '../editedIds'
import { rowsOf, type PublishKind } from '../publishKind'
import CategoryRow from '../rows/CategoryRow.vue'
import PickupRow from '../rows/PickupRow.vue'
import { firstChecks, mediaCard, named, onHomeTab, text, writtenRows } from './common'
import { lastChecks, priceCard, usedEdit } from './used'

const row = rowsOf<UsedThingForm>()

const pickupChecks = ({ pickup }: UsedThingForm) => [
  needed('pickup.phone', pickup.phone, text('pickup.phoneRequired')),
  needed('pickup.date', pickup.date, text('pickup.dateRequired')),
  needed('pickup.timeStart', pickup.timeStart, text('pickup.timeRequired')),
  needed('pickup.timeEnd', pickup.timeEnd, text('pickup.timeRequired')),
]

export const usedThing: PublishKind<UsedThingForm> = {
  name: 'usedThing',
  empty: () => emptyUsedThing(currentPlace()),
  edit: { ...usedEdit, read: (query) => readUsedThing(editedIds(query)) },

  cards: () => [
    mediaCard('usedThing'),
    { rows: [...writtenRows(), row('category', CategoryRow, named('category'))] },
    priceCard({ canBeFree: true }),
    { rows: [row('pickup', PickupRow, {})] },
  ],

  checks: (form) => [
    ...firstChecks(form),
    { row: 'category', wrong: !form.category.id, text: text('categorySheet.required') },
    needed('price', form.price.isFree || form.price.amount, text('required')),
    ...(form.pickup.isOn ? pickupChecks(form) : []),
    ...lastChecks(form),
  ],

  send: sendUsedThing,
  after: onHomeTab,
}
