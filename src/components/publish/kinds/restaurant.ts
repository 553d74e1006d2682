/*
 * Describes the form for a restaurant: a new record, a stored one read for an edit, the cards from
 * photos down to contact, and the checks. A row edits the field that it names, and a check marks
 * the row of the same name, so renaming a field touches both lists. Media, title and text rows
 * come from `common`, reading and sending from the data module. What makes a menu complete is
 * decided beside the menu rows, in `hasInvalidPackageMenus`.
 */
import LongTextField from '~/components/form/LongTextField.vue'
import PlaceField from '~/components/form/PlaceField.vue'
import PriceField from '~/components/form/PriceField.vue'
import SwitchField from '~/components/form/SwitchField.vue'
import TextField from '~/components/form/TextField.vue'
import TimeField from '~/components/form/TimeField.vue'
import { currentPlace } from '~/components/form/usePlaceChoice'
import {
  emptyRestaurant,
  readRestaurant,
  sendRestaurant,
  type RestaurantForm,
} from '~/data/restaurants/publish'
import { t } from '~/texts/translate'
import { needed, uploaded, wellSpoken } from '../checks'
import { editedIds } from '../editedIds'
import { rowsOf, type PublishKind } from '../publishKind'
import BookableDays from '../rows/BookableDays.vue'
import MenuRows from '../rows/MenuRows.vue'
import { hasInvalidPackageMenus } from '../rows/menus'
import TableRows from '../rows/TableRows.vue'
import { firstChecks, mediaCard, named, onHomeTab, phoneNumber, text, writtenRows } from './common'

const row = rowsOf<RestaurantForm>()
/** A row that is a section of its own. */
const section = (name: string) => ({
  label: text(`sections.${name}`),
  hint: text(`sections.${name}Hint`),
})

export const restaurant: PublishKind<RestaurantForm> = {
  name: 'restaurant',
  // The place is asked for at each call, so a form starts from the one that holds at that moment
  // and not from the one at loading.
  empty: () => emptyRestaurant(currentPlace()),
  edit: {
    title: () => t('pension.manage.editListingTitle'),
    action: () => t('pension.manage.editListingSubmit'),
    read: (query) => readRestaurant(editedIds(query)),
  },

  // Reads only `price`, because that row is handed a finished text besides its value: a price of
  // 96 gives "¥ 96 / " and the unit. While the price is empty the text stays empty too, so no
  // currency sign stands there alone.
  cards: ({ price }) => [
    mediaCard('restaurant'),
    { rows: writtenRows() },
    {
      title: text('sections.stayBasics'),
      hint: text('sections.stayBasicsHint'),
      rows: [
        [
          row('price', PriceField, {
            label: text('labels.defaultNightPrice'),
            text: price && `¥ ${price} / ${text('priceSheet.nightUnit')}`,
          }),
          row('place', PlaceField, {
            ...named('location'),
            title: text('locationSheet.tradeTitle'),
          }),
        ],
        row('tableLayouts', TableRows, {}),
        [
          row('checkinTime', TimeField, named('checkinTime')),
          row('checkoutTime', TimeField, named('checkoutTime')),
        ],
      ],
    },
    {
      rows: [
        row('packageMenus', MenuRows, section('packageMenus')),
        row('preOrderEnabled', SwitchField, {
          label: text('labels.preOrderEnabled'),
          hint: text('preOrderHint'),
        }),
      ],
    },
    { rows: [row('dateRuleList', BookableDays, section('specialPricing'))] },
    {
      title: text('sections.contact'),
      hint: text('sections.contactHint'),
      rows: [
        [
          row('contactName', TextField, named('contactName')),
          row('contactMobile', TextField, { ...named('contactMobile'), ...phoneNumber }),
        ],
        row('bookingNotice', LongTextField, named('bookingNotice')),
      ],
    },
  ],

  // Two checks mark the row `packageMenus`. The first wants at least one menu once pre-ordering is
  // on; the second looks into the menus that are there, and an empty list passes it. So a
  // restaurant without pre-ordering may have no menu, but a menu with the price 0 is wrong either
  // way. What is missing comes before whatever `wellSpoken` has to say about the texts.
  checks: (form) => [
    ...firstChecks(form),
    needed('contactName', form.contactName, text('required')),
    needed('contactMobile', form.contactMobile, text('required')),
    {
      row: 'tableLayouts',
      wrong: !form.tableLayouts.length,
      text: text('tableLayouts.required'),
    },
    {
      row: 'packageMenus',
      wrong: form.preOrderEnabled && !form.packageMenus.length,
      text: text('preOrderMenuRequired'),
    },
    {
      row: 'packageMenus',
      wrong: hasInvalidPackageMenus(form.packageMenus),
      text: text('packageMenus.invalid'),
    },
    needed('price', form.price, text('required')),
    ...uploaded('media', form.media, text),
    ...wellSpoken({
      title: form.title,
      description: form.description,
      place: form.place.text,
      contactName: form.contactName,
      bookingNotice: form.bookingNotice,
    }),
  ],

  send: sendRestaurant,
  after: onHomeTab('pension'),
}
