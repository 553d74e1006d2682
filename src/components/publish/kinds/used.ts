import { type KindName } from '~/config/kinds'
import { notes } from '~/config/signals'
import type { UsedForm } from '~/data/usedGoods/publish'
import LongTextField from '~/components/form/LongTextField.vue'
import MediaField from '~/components/form/MediaField.vue'
import PlaceField from '~/components/form/PlaceField.vue'
import TextField from '~/components/form/TextField.vue'
import { leaveNote } from '~/platform/store'
import { t, type TextParams } from '~/texts/translate'
import { needed, uploaded, wellSpoken } from '../checks'
import { rowsOf, type AfterPublishing, type Card, type Check } from '../publishKind'
import PriceRow from '../rows/PriceRow.vue'
import PriceSwitches from '../rows/PriceSwitches.vue'

// What used things, cars and flats have in common

const row = rowsOf<UsedForm>()

export const text = (name: string, params?: TextParams): string => t(`publish.form.${name}`, params)

/** Most rows have their label and their placeholder under one name. */
export const named = (name: string) => ({
  label: text(`labels.${name}`),
  placeholder: text(`placeholders.${name}`),
})

const leadsOn = { enterkeyhint: 'next' } as const
export const digits = { inputmode: 'numeric', maxlength: 12 } as const

export const mediaCard = (kind: KindName): Card<UsedForm> => ({
  hint: text('hint'),
  rows: [
    row('media', MediaField, {
      label: text('upload.title'),
      hint: text('upload.mixedTip'),
      rules: { kind, max: 9, hasVideo: true },
    }),
  ],
})

export const writtenRows = () => [
  row('title', TextField, { ...named('title'), ...leadsOn }),
  row('description', LongTextField, named('description')),
]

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

export const firstChecks = ({ title, description, place }: UsedForm): Check[] => [
  needed('title', title, text('required')),
  needed('description', description, text('required')),
  needed('place', place.text.trim(), text('required')),
]

export const lastChecks = ({ media, title, description, place }: UsedForm): Check[] => [
  ...uploaded('media', media, text),
  ...wellSpoken({ title, description, place: place.text }),
]

export const usedEdit = {
  title: () => t('mine.myContent.editTitle'),
  action: () => t('common.save'),
}

export const afterUsed: AfterPublishing<UsedForm> = {
  tell: () => leaveNote(notes.homeFeedChanged, Date.now()),
  tab: '/pages/home/index',
}
