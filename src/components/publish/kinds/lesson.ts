/*
 * Describes the form for a lesson, both for publishing and for editing. The chosen `salaryMode`
 * splits it in two: "calendar" asks for days with `LessonDays`, any other mode for an amount and a
 * headcount. `payRows` and `checks` must agree on that split, or a row that isn't shown could
 * block sending. Unlike most kinds, it takes its wording from the `lesson` texts, so it has its
 * own `text` and `named`. Once sent, it leads to the home tab.
 */
import ChipField from '~/components/form/ChipField.vue'
import CountField from '~/components/form/CountField.vue'
import LongTextField from '~/components/form/LongTextField.vue'
import MediaField from '~/components/form/MediaField.vue'
import PlaceField from '~/components/form/PlaceField.vue'
import PriceField from '~/components/form/PriceField.vue'
import TextField from '~/components/form/TextField.vue'
import TimeField from '~/components/form/TimeField.vue'
import {
  emptyLesson,
  readLesson,
  salaryModes,
  sendLesson,
  type LessonForm,
} from '~/data/lessons/publish'
import { fillContact } from '~/data/viewer'
import type { lesson as texts } from '~/texts/sections/lesson'
import { t } from '~/texts/translate'
import { dayAhead, needed, uploaded } from '../checks'
import { rowsOf, type PublishKind } from '../publishKind'
import LessonDays from '../rows/LessonDays.vue'
import { onHomeTab, phoneNumber } from './common'

const row = rowsOf<LessonForm>()
type TextName = keyof (typeof texts)['form']
/**
 * Turns "salaryAmountPlaceholder" into "salaryAmount", and drops names without that ending. So
 * `named` accepts only fields that have a placeholder text.
 */
type WithPlaceholder<Name> = Name extends `${infer Field}Placeholder` ? Field : never

const text = (name: TextName) => t(`lesson.form.${name}`)
/**
 * The label normally has the bare field name. Where it doesn't, the second argument names it:
 * `named('title', 'titleLabel')` joins "titleLabel" with "titlePlaceholder".
 */
const named = (name: WithPlaceholder<TextName>, label = name as TextName) => ({
  label: text(label),
  placeholder: text(`${name}Placeholder`),
})

/** What it pays for each hour, month … or on which days it takes place. */
const payRows = ({ salaryMode }: LessonForm) =>
  salaryMode === 'calendar'
    ? [row('dateRuleList', LessonDays, {})]
    : [
        row('salaryAmount', PriceField, named('salaryAmount')),
        row('hiringCount', CountField, { label: text('hiringCount') }),
      ]

/**
 * Days written as year-month-day sort correctly as text: "2999-05-02" comes after "2020-05-01",
 * whatever order the rules stand in. `flatMap` makes a new list, so sorting leaves the form
 * untouched. Without any days the result is empty, which the checks count as missing.
 */
const lastDay = ({ dateRuleList }: LessonForm): string =>
  dateRuleList
    .flatMap(({ dates }) => dates)
    .sort()
    .at(-1) ?? ''

export const lesson: PublishKind<LessonForm> = {
  name: 'lesson',
  empty: emptyLesson,
  fill: (form) => fillContact('lesson', form),
  edit: {
    title: () => t('mine.myContent.editTitle'),
    // Either spelling of the id is accepted; a missing or unreadable one becomes 0.
    read: (query) => readLesson(Number(query.post_id || query.postId) || 0),
  },
  buttonTexts: 'lesson.form',

  // Takes the form because the first card depends on it: another `salaryMode` brings other rows.
  // The mode "per_lesson" is stored with an underscore but has its text under "perLesson", hence
  // the one exception among the names.
  cards: (form) => [
    {
      hint: text('pageSubtitle'),
      rows: [
        row('salaryMode', ChipField, {
          label: text('salaryModeTitle'),
          items: salaryModes.map((key) => ({
            key,
            name: t(`lesson.salaryModes.${key === 'per_lesson' ? 'perLesson' : key}`),
          })),
        }),
        ...payRows(form),
      ],
    },
    {
      title: text('workTimeTitle'),
      rows: [
        [
          row('workStartTime', TimeField, {
            label: text('workStartTime'),
            placeholder: text('selectTime'),
          }),
          row('workEndTime', TimeField, {
            label: text('workEndTime'),
            placeholder: text('selectTime'),
          }),
        ],
      ],
    },
    {
      title: text('contentTitle'),
      rows: [
        row('title', TextField, named('title', 'titleLabel')),
        row('body', LongTextField, named('body', 'bodyLabel')),
        row('place', PlaceField, {
          label: text('locationTitle'),
          placeholder: text('selectLocation'),
          hint: text('locationSubtitle'),
          title: text('locationSheetTitle'),
          required: text('addressEmpty'),
        }),
      ],
    },
    {
      title: text('contactTitle'),
      rows: [
        [
          row('contactName', TextField, named('contactName')),
          row('contactMobile', TextField, { ...named('contactMobile'), ...phoneNumber }),
        ],
      ],
    },
    {
      rows: [
        row('media', MediaField, {
          label: t('publish.form.upload.title'),
          hint: text('mediaSubtitle'),
          rules: {
            kind: 'lesson',
            max: 9,
            hasVideo: true,
            keepsOrder: true,
            shrinksAll: true,
            isQuiet: true,
          },
        }),
      ],
    },
  ],

  // The amount is compared as a number, since "0.00" is a text that isn't empty and would pass
  // `needed`. The negated comparison also catches text that is no number, because NaN > 0 is
  // false. In calendar mode the amount isn't asked for. There, a new lesson needs a last day that
  // isn't over, whereas an edited one needs just any day, so a lesson that has already taken place
  // can still be corrected. The upload messages are mapped to this form's own names.
  checks: (form) => [
    needed('title', form.title, text('titleBodyRequired')),
    needed('body', form.body, text('titleBodyRequired')),
    {
      row: 'salaryAmount',
      wrong: form.salaryMode !== 'calendar' && !(Number(form.salaryAmount) > 0),
      text: text('salaryAmountRequired'),
    },
    needed('workStartTime', form.workStartTime, text('workTimeRequired')),
    needed('workEndTime', form.workEndTime, text('workTimeRequired')),
    needed('contactName', form.contactName, text('contactRequired')),
    needed('contactMobile', form.contactMobile, text('contactRequired')),
    needed('place', form.place.text, text('locationRequired')),
    ...(form.salaryMode === 'calendar'
      ? [(form.edited ? needed : dayAhead)('dateRuleList', lastDay(form), text('dateRuleRequired'))]
      : []),
    ...uploaded('media', form.media, (name) =>
      text(name === 'uploadPending' ? 'mediaUploading' : 'mediaFailed'),
    ),
  ],

  send: sendLesson,
  after: onHomeTab('lesson'),
}
