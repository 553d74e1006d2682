import LongTextField from '~/components/form/LongTextField.vue'
import MediaField from '~/components/form/MediaField.vue'
import TextField from '~/components/form/TextField.vue'
import type { KindName } from '~/config/kinds'
import { notes } from '~/config/signals'
import type { ChosenPlace } from '~/data/places'
import type { PublishMediaItem } from '~/data/publishMedia'
import { leaveNote } from '~/platform/store'
import { t, type TextParams } from '~/texts/translate'
import { needed } from '../checks'
import { rowsOf, type AfterPublishing, type Card, type Check } from '../publishKind'

// What stands on the home tab begins alike and ends there

interface Written {
  title: string
  description: string
}

export const text = (name: string, params?: TextParams): string => t(`publish.form.${name}`, params)

/** Most rows have their label and their placeholder under one name. */
export const named = (name: string) => ({
  label: text(`labels.${name}`),
  placeholder: text(`placeholders.${name}`),
})

const leadsOn = { enterkeyhint: 'next' } as const
export const phoneNumber = { inputmode: 'numeric', maxlength: 20 } as const

const media = rowsOf<{ media: readonly PublishMediaItem[] }>()
const written = rowsOf<Written>()

export const mediaCard = (kind: KindName): Card<{ media: readonly PublishMediaItem[] }> => ({
  hint: text('hint'),
  rows: [
    media('media', MediaField, {
      label: text('upload.title'),
      hint: text('upload.mixedTip'),
      rules: { kind, max: 9, hasVideo: true },
    }),
  ],
})

export const writtenRows = () => [
  written('title', TextField, { ...named('title'), ...leadsOn }),
  written('description', LongTextField, named('description')),
]

export const firstChecks = (form: Written & { place: ChosenPlace }): Check[] => [
  needed('title', form.title, text('required')),
  needed('description', form.description, text('required')),
  needed('place', form.place.text.trim(), text('required')),
]

export const onHomeTab: AfterPublishing<object> = {
  tell: () => leaveNote(notes.homeFeedChanged, Date.now()),
  tab: '/pages/home/index',
}
