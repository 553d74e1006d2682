/*
 * Holds the texts, rows, checks and closing steps that several kinds of forms share. `formTexts`
 * binds the text lookup to one kind, and the rows take their labels and placeholders from it. The
 * exported `text` and `named` are bound to `usedThing`; a form with other wording makes its own
 * pair or passes it in, as `writtenRows` allows. `firstChecks` tests the rows for title,
 * description and place.
 */
import { tellChange } from '~/common/tellChange'
import LongTextField from '~/components/form/LongTextField.vue'
import MediaField from '~/components/form/MediaField.vue'
import type { MediaRules } from '~/components/form/mediaRules'
import TextField from '~/components/form/TextField.vue'
import type { KindName, kinds } from '~/config/kinds'
import type { ChosenPlace } from '~/data/places'
import type { PublishMediaItem } from '~/data/publishMedia'
import { publishText } from '~/texts/publishText'
import type { communityPublish } from '~/texts/sections/communityPublish'
import type { publish } from '~/texts/sections/publish'
import type { TextParams } from '~/texts/translate'
import { needed } from '../checks'
import { rowsOf, type AfterPublishing, type Card, type Check } from '../publishKind'

// Most forms begin alike, and what stands on the home tab ends there

interface Written {
  title: string
  description: string
}

/**
 * Only names found in both groups remain, since `named` looks up a label and a placeholder for
 * each.
 */
type Labelled<Texts extends { form: { labels: object; placeholders: object } }> = Extract<
  keyof Texts['form']['labels'],
  keyof Texts['form']['placeholders']
>
/** What has a label and a placeholder in the form of a kind. */
export type FieldName<Kind extends KindName> =
  | Labelled<typeof publish>
  | ((typeof kinds)[Kind]['form'] extends `/pages/community-publish/${string}`
      ? Labelled<typeof communityPublish>
      : never)

/** What the form says of a kind. Most rows have their label and their placeholder under one name. */
export function formTexts<Kind extends KindName>(kind: Kind) {
  const text = (name: string, params?: TextParams): string =>
    publishText(kind, `form.${name}`, params)
  const named = (name: FieldName<Kind>) => ({
    label: text(`labels.${name}`),
    placeholder: text(`placeholders.${name}`),
  })
  return { text, named }
}
export const { text, named } = formTexts('usedThing')

const leadsOn = { enterkeyhint: 'next' } as const
export const phoneNumber = { inputmode: 'numeric', maxlength: 20 } as const
/**
 * `inputmode` merely suggests a keyboard in HTML; other characters can still get in, so number
 * rows need a check such as `numeric` as well.
 */
export const digits = { inputmode: 'numeric', maxlength: 12 } as const

const media = rowsOf<{ media: readonly PublishMediaItem[] }>()
const written = rowsOf<Written>()

/** `hint` is the name of its text. */
export function mediaRow(kind: KindName, hint: string, rules: Omit<MediaRules, 'kind'>) {
  // Hides the `text` of the module, so that title and hint are looked up for the given kind and
  // not for `usedThing`.
  const { text } = formTexts(kind)
  return media('media', MediaField, {
    label: text('upload.title'),
    hint: text(`upload.${hint}`),
    rules: { kind, ...rules },
  })
}

export const mediaCard = (kind: KindName): Card<{ media: readonly PublishMediaItem[] }> => ({
  hint: text('hint'),
  rows: [mediaRow(kind, 'mixedTip', { max: 9, hasVideo: true })],
})

/**
 * `say` must know "title" and "description". The community forms pass their own, so the same two
 * rows appear there in other words.
 */
export const writtenRows = (say = named) => [
  written('title', TextField, { ...say('title'), ...leadsOn }),
  written('description', LongTextField, say('description')),
]

/**
 * A place made of blanks alone counts as missing, because its text is trimmed first.
 */
export const firstChecks = (form: Written & { place: ChosenPlace }): Check[] => [
  needed('title', form.title, text('required')),
  needed('description', form.description, text('required')),
  needed('place', form.place.text.trim(), text('required')),
]

export const onHomeTab = (list: AfterPublishing<object>['list']): AfterPublishing<object> => ({
  // Passes on no details of what was published, only that the feed changed.
  tell: () => tellChange('homeFeedChanged'),
  tab: '/pages/home/index',
  list,
})
