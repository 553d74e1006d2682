/*
 * Describes the form for farm produce as a table: how its record starts, is filled and is read
 * back, which rows stand on the cards, what is checked, and what follows after sending. A row and
 * a check meet by the name of a field in `ProduceForm`. The field `delivery` steers both `cards`
 * and `checks`, and the two have to agree on when a pickup address is asked for. Reading and
 * sending are left to the data module.
 */
import ChipField from '~/components/form/ChipField.vue'
import LongTextField from '~/components/form/LongTextField.vue'
import MediaField from '~/components/form/MediaField.vue'
import PlaceField from '~/components/form/PlaceField.vue'
import TextField from '~/components/form/TextField.vue'
import { currentPlace } from '~/components/form/usePlaceChoice'
import { emptyProduce, readProduce, sendProduce, type ProduceForm } from '~/data/produce/publish'
import { fillContact } from '~/data/viewer'
import { t } from '~/texts/translate'
import { needed, uploaded } from '../checks'
import { editedIds } from '../editedIds'
import { rowsOf, type PublishKind } from '../publishKind'
import ProductRows from '../rows/ProductRows.vue'
import { named, onHomeTab, phoneNumber, text, writtenRows } from './common'

const row = rowsOf<ProduceForm>()
const own = (name: string) => t(`agriculture.publish.${name}`)
/**
 * A function and not a constant, so both texts are looked up whenever the cards are built and
 * follow a change of language.
 */
const pickupAddress = () => ({
  label: own('pickupAddress'),
  placeholder: own('pickupAddressPlaceholder'),
})

export const produce: PublishKind<ProduceForm> = {
  name: 'produce',
  empty: () => emptyProduce(currentPlace()),
  fill: (form) => fillContact('produce', form),
  edit: {
    title: () => t('mine.myContent.editTitle'),
    read: (query) => readProduce(editedIds(query)),
  },

  // Reads `delivery` and no other field, so typing elsewhere gives no reason to build the cards
  // anew. With pickup among the choices the second card asks for an address; with delivery alone,
  // or nothing chosen yet, a notice stands in its place.
  cards: ({ delivery }) => [
    {
      hint: own('subtitle'),
      rows: [
        row('media', MediaField, {
          label: text('upload.title'),
          hint: own('mediaSubtitle'),
          rules: { kind: 'produce', max: 9, hasVideo: true, keepsOrder: true, shrinksAll: true },
        }),
        ...writtenRows(),
        row('place', PlaceField, {
          ...named('location'),
          title: text('locationSheet.tradeTitle'),
        }),
      ],
    },
    {
      rows: [
        row('delivery', ChipField, {
          label: own('deliveryTitle'),
          hint: own('deliverySubtitle'),
          items: (['pickup', 'delivery'] as const).map((key) => ({
            key,
            name: t(`agriculture.common.${key}`),
          })),
        }),
        delivery.includes('pickup')
          ? row('pickupAddress', TextField, pickupAddress())
          : row('notice', LongTextField, named('bookingNotice')),
        [
          row('contactName', TextField, named('contactName')),
          row('contactMobile', TextField, { ...named('contactMobile'), ...phoneNumber }),
        ],
      ],
    },
    { rows: [row('produceItems', ProductRows, {})] },
  ],

  // The pickup address can only be wrong while its row is on the screen: with `['delivery']` an
  // empty one passes, with `['pickup', 'delivery']` it does not. The notice that stands there
  // otherwise may stay empty.
  checks: (form) => [
    needed('title', form.title, text('required')),
    needed('description', form.description, text('required')),
    needed('place', form.place.text, text('locationRequired')),
    { row: 'delivery', wrong: !form.delivery.length, text: own('deliveryRequired') },
    {
      row: 'pickupAddress',
      wrong: form.delivery.includes('pickup') && !form.pickupAddress,
      text: own('pickupAddressRequired'),
    },
    needed('contactName', form.contactName, text('required')),
    needed('contactMobile', form.contactMobile, text('required')),
    { row: 'produceItems', wrong: !form.produceItems.length, text: own('produceEmpty') },
    ...uploaded('media', form.media, text),
  ],

  send: sendProduce,
  after: onHomeTab('agriculture'),
}
