/*
 * Supplies what a used car needs beyond the general used-goods form, which `usedKind` builds
 * around it. `hasCarFacts` decides for a given form whether the specification cards appear and
 * whether their rows are checked. The price is checked in either case. Choices are made from the
 * configured codes, with one text for each code.
 */
import ChipField from '~/components/form/ChipField.vue'
import DateField from '~/components/form/DateField.vue'
import SelectField from '~/components/form/SelectField.vue'
import TextField from '~/components/form/TextField.vue'
import { parseAmountText } from '~/common/amount'
import { dayText } from '~/common/dates'
import { carCodes } from '~/config/usedCodes'
import { emptyCar, hasCarFacts, readCar, sendCar, type CarForm } from '~/data/usedGoods/publishCar'
import { needed, numeric } from '../checks'
import { rowsOf, type Card } from '../publishKind'
import { digits, named, text } from './common'
import { usedKind } from './used'

const row = rowsOf<CarForm>()

const choices = (group: keyof typeof carCodes) =>
  carCodes[group].map((key) => ({ key: key as string, name: text(`car.${group}.${key}`) }))

const FIRST_YEAR = 1980

/** From next year's models down. */
function modelYears() {
  // Worked out whenever the cards are built, so the list moves on with the calendar.
  const newest = new Date().getFullYear() + 1
  // In 2025 the newest is 2026 and the length 2026 - 1980 + 1 = 47: ages 0 to 46 run from 2026
  // down to 1980, both included.
  return Array.from({ length: newest - FIRST_YEAR + 1 }, (_none, age) => {
    const year = String(newest - age)
    return { key: year, name: text('car.modelYearLabel', { year }) }
  })
}

function registrationText(date: string): string {
  // "2021-05" gives a label for 2021 and 05. An empty date splits into one empty part, so `month`
  // is undefined and the label stays empty.
  const [year, month] = date.split('-')
  return month ? text('car.registrationLabel', { year, month }) : ''
}

const neededFacts = [
  ...(['bodyType', 'fuelType', 'modelYear', 'registrationDate'] as const),
  ...(['mileageKm', 'displacementCc', 'transmission'] as const),
]

const factCards = ({ registrationDate }: CarForm): Card<CarForm>[] => [
  {
    title: text('sections.usedCarSpecs'),
    hint: text('sections.usedCarSpecsHint'),
    rows: [
      [
        row('bodyType', SelectField, { ...named('carBodyType'), items: choices('bodyTypes') }),
        row('fuelType', SelectField, { ...named('carFuelType'), items: choices('fuelTypes') }),
      ],
      [
        row('modelYear', SelectField, { ...named('carModelYear'), items: modelYears() }),
        row('registrationDate', DateField, {
          ...named('carRegistrationDate'),
          unit: 'month',
          max: dayText(Date.now()),
          text: registrationText(registrationDate),
        }),
      ],
      [
        row('mileageKm', TextField, { ...named('carMileageKm'), ...digits, unit: 'km' }),
        row('displacementCc', TextField, {
          ...named('carDisplacementCc'),
          ...digits,
          unit: 'cc',
        }),
      ],
      row('transmission', SelectField, {
        ...named('carTransmission'),
        items: choices('transmissions'),
      }),
    ],
  },
  {
    rows: [
      row('options', ChipField, {
        label: text('sections.carOptions'),
        hint: text('sections.carOptionsHint'),
        items: choices('options'),
      }),
    ],
  },
]

/**
 * An empty mileage passes `numeric` and is caught by `needed`; "8万" passes `needed` and is caught
 * by `numeric`. A mileage of "0" passes both, being a text that isn't empty.
 */
const factChecks = (form: CarForm) => [
  ...neededFacts.map((name) => needed(name, form[name], text('car.required'))),
  ...(['mileageKm', 'displacementCc'] as const).map((name) =>
    numeric(name, form[name], text('car.required')),
  ),
]

export const car = usedKind<CarForm>({
  name: 'car',
  empty: emptyCar,
  read: readCar,
  send: sendCar,

  facts: (form) => (hasCarFacts(form) ? factCards(form) : []),
  // Asks the same question as `facts`: a row that isn't shown must not block publishing.
  checks: (form) => [
    ...(hasCarFacts(form) ? factChecks(form) : []),
    needed('price', parseAmountText(form.price.amount), text('car.priceRequired')),
  ],
})
