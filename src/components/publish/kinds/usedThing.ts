import { notes } from '~/config/signals'
import {
  emptyUsedThing,
  readUsedThing,
  sendUsedThing,
  type UsedThingForm,
} from '~/data/usedGoods/publish'
import { leaveNote } from '~/platform/store'
import { publishText } from '~/texts/publishText'
import { t } from '~/texts/translate'
import LongTextField from '~/components/form/LongTextField.vue'
import MediaField from '~/components/form/MediaField.vue'
import PlaceField from '~/components/form/PlaceField.vue'
import TextField from '~/components/form/TextField.vue'
import { currentPlace } from '~/components/form/usePlaceChoice'
import { needed, uploaded, wellSpoken } from '../checks'
import { editedIds } from '../editedIds'
import { rowsOf, type PublishKind } from '../publishKind'
import CategoryRow from '../rows/CategoryRow.vue'
import PickupRow from '../rows/PickupRow.vue'
import PriceRow from '../rows/PriceRow.vue'
import PriceSwitches from '../rows/PriceSwitches.vue'

const row = rowsOf<UsedThingForm>()
const text = (name: string) => publishText('usedThing', `form.${name}`)
const named = (name: string) => ({
  label: text(`labels.${name}`),
  placeholder: text(`placeholders.${name}`),
})

export const usedThing: PublishKind<UsedThingForm> = {
  name: 'usedThing',
  empty: () => emptyUsedThing(currentPlace()),
  edit: {
    title: () => t('mine.myContent.editTitle'),
    action: () => t('common.save'),
    read: (query) => readUsedThing(editedIds(query)),
  },

  cards: () => [
    {
      rows: [
        row('media', MediaField, {
          label: text('upload.title'),
          hint: text('upload.mixedTip'),
          rules: { kind: 'usedThing', max: 9, hasVideo: true },
        }),
      ],
    },
    {
      rows: [
        row('title', TextField, named('title')),
        row('description', LongTextField, named('description')),
        row('category', CategoryRow, named('category')),
      ],
    },
    {
      rows: [
        [
          row('price', PriceRow, { label: text('labels.price') }),
          row('place', PlaceField, {
            ...named('tradeLocation'),
            title: text('locationSheet.tradeTitle'),
          }),
        ],
        row('price', PriceSwitches, { canBeFree: true }),
      ],
    },
    { rows: [row('pickup', PickupRow, {})] },
  ],

  checks: ({ media, title, description, category, price, place, pickup }) => [
    needed('title', title, text('required')),
    needed('description', description, text('required')),
    needed('place', place.text.trim(), text('required')),
    { row: 'category', wrong: !category.id, text: text('categorySheet.required') },
    needed('price', price.isFree || price.amount, text('required')),
    ...(pickup.isOn
      ? [
          needed('pickup.phone', pickup.phone, text('pickup.phoneRequired')),
          needed('pickup.date', pickup.date, text('pickup.dateRequired')),
          needed('pickup.timeStart', pickup.timeStart, text('pickup.timeRequired')),
          needed('pickup.timeEnd', pickup.timeEnd, text('pickup.timeRequired')),
        ]
      : []),
    ...uploaded('media', media, text),
    ...wellSpoken({ title, description, place: place.text }),
  ],

  send: async (form) => {
    await sendUsedThing(form)
    return { id: 0 }
  },
  after: {
    tell: () => leaveNote(notes.homeFeedChanged, Date.now()),
    tab: '/pages/home/index',
  },
}
