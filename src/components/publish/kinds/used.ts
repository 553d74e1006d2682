/*
 * Builds the kinds for used goods out of what they have in common: photos, title and text, price
 * with place, editing and the general checks. Each kind hands in a smaller table, and `usedKind`
 * sets its cards around the price and its checks between the shared ones. A part that is left out
 * adds no card, and without `read` the kind has no `edit`.
 */
import PlaceField from '~/components/form/PlaceField.vue'
import { currentPlace } from '~/components/form/usePlaceChoice'
import type { KindName } from '~/config/kinds'
import type { ChosenPlace } from '~/data/places'
import type { UsedForm, UsedItemKey } from '~/data/usedGoods/publish'
import { t } from '~/texts/translate'
import { uploaded, wellSpoken } from '../checks'
import { editedIds } from '../editedIds'
import { rowsOf, type Card, type Check, type PublishKind, type Row } from '../publishKind'
import PriceRow from '../rows/PriceRow.vue'
import PriceSwitches from '../rows/PriceSwitches.vue'
import { firstChecks, mediaCard, named, onHomeTab, text, writtenRows } from './common'

const row = rowsOf<UsedForm>()

/**
 * Two rows work on the one field `price`, so a value given by either must keep the parts that the
 * other edits.
 */
const priceCard = (canBeFree = false): Card<UsedForm> => ({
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

/** Where a used thing, a car and a flat differ. */
interface UsedKind<Form> {
  name: KindName
  empty(place: ChosenPlace): Form
  fill?(form: Form): Partial<Form>
  /** Where the form also changes what is there. */
  read?(edited: UsedItemKey): Promise<Form>
  send(form: Form): Promise<void>
  canBeFree?: boolean
  /** Below title and text. */
  category?(): Row<Form>
  /** Above the price. */
  facts?(form: Form): readonly Card<Form>[]
  /** Below the price. */
  extras?(): readonly Card<Form>[]
  /** After those of title, text and place. */
  checks(form: Form): readonly Check[]
}

export const usedKind = <Form extends UsedForm>({
  read,
  ...kind
}: UsedKind<Form>): PublishKind<Form> => ({
  name: kind.name,
  // Asked for at each call and not when the kind is built, which happens once as its module loads.
  empty: () => kind.empty(currentPlace()),
  fill: kind.fill,
  edit: read && {
    title: () => t('mine.myContent.editTitle'),
    action: () => t('common.save'),
    read: (query) => read(editedIds(query)),
  },

  cards: (form) => [
    mediaCard(kind.name),
    { rows: [...writtenRows(), ...(kind.category ? [kind.category()] : [])] },
    ...(kind.facts?.(form) ?? []),
    priceCard(kind.canBeFree),
    ...(kind.extras?.() ?? []),
  ],

  checks: (form) => [
    ...firstChecks(form),
    ...kind.checks(form),
    ...uploaded('media', form.media, text),
    ...wellSpoken({
      title: form.title,
      description: form.description,
      place: form.place.text,
    }),
  ],

  send: kind.send,
  after: onHomeTab('used'),
})
