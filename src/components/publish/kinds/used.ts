import PlaceField from '~/components/form/PlaceField.vue'
import type { UsedForm } from '~/data/usedGoods/publish'
import { t } from '~/texts/translate'
import { uploaded, wellSpoken } from '../checks'
import { rowsOf, type Card, type Check } from '../publishKind'
import PriceRow from '../rows/PriceRow.vue'
import PriceSwitches from '../rows/PriceSwitches.vue'
import { named, text } from './common'

// What used things, cars and flats have in common

const row = rowsOf<UsedForm>()

export const digits = { inputmode: 'numeric', maxlength: 12 } as const

export const priceCard = ({ canBeFree = false } = {}): Card<UsedForm> => ({
  rows: [
    [
      row('price', PriceRow, { label: text('labels.price') }),
      row('place', PlaceField, {
        ...named('tradeLocation'),
        title: text('locationSheet.tradeTitle'),
      }),
    ],
    row('price', PriceSwitches, { canBeFree }),
  ],
})

export const lastChecks = ({ media, title, description, place }: UsedForm): Check[] => [
  ...uploaded('media', media, text),
  ...wellSpoken({ title, description, place: place.text }),
]

export const usedEdit = {
  title: () => t('mine.myContent.editTitle'),
  action: () => t('common.save'),
}
