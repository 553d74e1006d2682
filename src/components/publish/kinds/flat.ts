/*
 * Supplies the property details of a flat to the general used-goods form built by `usedKind`.
 * Unlike a car's, these cards are shown for every form, so their checks always apply. Choices come
 * from the configured codes, while areas and counts are typed and have to be tested as numbers.
 * The lists `areas` and `counts` steer those tests.
 */
import ChipField from '~/components/form/ChipField.vue'
import DateField from '~/components/form/DateField.vue'
import PriceField from '~/components/form/PriceField.vue'
import SelectField from '~/components/form/SelectField.vue'
import TextField from '~/components/form/TextField.vue'
import { parseAmountText } from '~/common/amount'
import { estateCodes } from '~/config/usedCodes'
import { emptyFlat, sendFlat, type FlatForm } from '~/data/usedGoods/publishFlat'
import { needed, numeric } from '../checks'
import { rowsOf } from '../publishKind'
import AreaRow from '../rows/AreaRow.vue'
import { digits, named, text, type FieldName } from './common'
import { usedKind } from './used'

const row = rowsOf<FlatForm>()

/**
 * A code added to a group needs a text under `estate`, in the same group and with the same key, or
 * its choice has no name.
 */
const choices = (group: keyof typeof estateCodes) =>
  estateCodes[group].map((key) => ({ key: key as string, name: text(`estate.${group}.${key}`) }))
/**
 * The field name and the group are separate because they differ: `estatePetAllowed` and
 * `estateParkingAvailable` both offer the `availability` group.
 */
const select = (name: FieldName<'flat'>, group: keyof typeof estateCodes) => ({
  ...named(name),
  items: choices(group),
})
const count = (name: FieldName<'flat'>) => ({ ...named(name), ...digits })

/**
 * Areas must be numbers above zero. Counts, in the next list, must be numbers only if something is
 * typed.
 */
const areas = ['supplyAreaSqm', 'privateAreaSqm'] as const
const counts = ['roomCount', 'bathroomCount', 'floorCurrent', 'floorTotal'] as const

export const flat = usedKind<FlatForm>({
  name: 'flat',
  empty: emptyFlat,
  send: sendFlat,

  facts: () => [
    {
      title: text('sections.realEstateSpecs'),
      hint: text('sections.realEstateSpecsHint'),
      rows: [
        [
          row('tradeKind', SelectField, select('estateTradeKind', 'tradeKinds')),
          row('tradeStatus', SelectField, select('estateTradeStatus', 'tradeStatuses')),
        ],
        row('buildingUsage', TextField, named('estateBuildingUsage')),
        [
          row('supplyAreaSqm', AreaRow, named('estateSupplyAreaSqm')),
          row('privateAreaSqm', AreaRow, named('estatePrivateAreaSqm')),
        ],
        [
          row('roomCount', TextField, count('estateRoomCount')),
          row('bathroomCount', TextField, count('estateBathroomCount')),
        ],
        [
          row('floorCurrent', TextField, count('estateFloorCurrent')),
          row('floorTotal', TextField, count('estateFloorTotal')),
        ],
        [
          row('direction', SelectField, select('estateDirection', 'directions')),
          row('maintenanceFee', PriceField, named('estateMaintenanceFee')),
        ],
        [
          row('moveIn', DateField, named('estateMoveInText')),
          row('petAllowed', SelectField, select('estatePetAllowed', 'availability')),
        ],
        row('parkingAvailable', SelectField, select('estateParkingAvailable', 'availability')),
      ],
    },
    {
      rows: [
        row('facilities', ChipField, {
          label: text('sections.realEstateFacilities'),
          hint: text('sections.realEstateFacilitiesHint'),
          items: choices('facilities'),
        }),
      ],
    },
  ],

  // An empty area passes `numeric` and fails the test above zero; "0" does the same. "84.5" passes
  // both. An empty `roomCount` raises nothing, because counts are left out of the second round.
  // The messages are alike for both rounds, but the notes differ: one says that it is no number,
  // the other that it is missing.
  checks: (form) => [
    needed('tradeKind', form.tradeKind, text('estate.required')),
    needed('buildingUsage', form.buildingUsage, text('estate.required')),
    // Before areas are asked for: "84㎡" isn't missing, it is no number.
    ...[...areas, ...counts].map((name) => numeric(name, form[name], text('estate.required'))),
    ...areas.map((name) => needed(name, parseAmountText(form[name]) > 0, text('estate.required'))),
    needed('price', parseAmountText(form.price.amount), text('estate.priceRequired')),
  ],
})
