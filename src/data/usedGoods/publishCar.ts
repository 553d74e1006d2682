/*
 * Adds a car's facts to the common form of used things, for a new car as well as for an edited
 * one. Reading and sending are left to `publish.ts`; the code here converts between the stored
 * vehicle and the form's texts, and between those texts and the fields that are sent.
 */
import { parseAmountText } from '~/common/amount'
import { t } from '~/texts/translate'
import type { ChosenPlace } from '../places'
import {
  emptyUsedForm,
  readUsedForm,
  sendUsedForm,
  type UsedForm,
  type UsedItemKey,
} from './publish'
import type { UsedVehicleInfo } from './scene'

/** Codes as in `config/usedCodes`, numbers as they were typed. */
interface CarFacts {
  bodyType: string
  modelYear: string
  /** Year and month. */
  registrationDate: string
  mileageKm: string
  displacementCc: string
  fuelType: string
  transmission: string
  options: readonly string[]
}

export interface CarForm extends UsedForm, CarFacts {}

/**
 * Without a car each fact gets its default. The `??` stands inside `String`, so a missing number
 * becomes an empty text and not "undefined", while a 0 is kept as "0".
 */
const toFacts = (car?: UsedVehicleInfo | null): CarFacts => ({
  bodyType: car?.bodyType ?? '',
  modelYear: car?.modelYear ?? '',
  registrationDate: car?.registrationDate ?? '',
  mileageKm: String(car?.mileageKm ?? ''),
  displacementCc: String(car?.displacementCc ?? ''),
  fuelType: car?.fuelType ?? 'unknown',
  transmission: car?.transmission ?? 'automatic',
  options: car?.optionList ?? [],
})

export const emptyCar = (place: ChosenPlace): CarForm => ({ ...emptyUsedForm(place), ...toFacts() })

export const readCar = (edited: UsedItemKey): Promise<CarForm> =>
  readUsedForm(edited, ({ vehicle }) => toFacts(vehicle), emptyCar({ text: '' }))

/** A flat that its seller once listed as a car has none of a car's facts, and is edited without. */
export const hasCarFacts = ({ edited }: UsedForm): boolean => edited?.stored?.vehicle !== null

/**
 * Mileage and displacement are typed texts and are parsed here; the rest goes out as the form
 * holds it.
 */
const factFields = (form: CarForm) => ({
  car_body_type: form.bodyType,
  car_model_year: form.modelYear,
  car_registration_date: form.registrationDate,
  car_mileage_km: parseAmountText(form.mileageKm),
  car_displacement_cc: parseAmountText(form.displacementCc),
  car_fuel_type: form.fuelType,
  car_transmission: form.transmission,
  car_option_list: form.options,
})

/**
 * `sendUsedForm` spreads these fields last, so they win over common ones of the same name. A new
 * form has no stored item, and undefined isn't null, so its facts are sent; spreading false adds
 * nothing.
 */
export const sendCar = (form: CarForm): Promise<void> =>
  sendUsedForm(form, {
    sale_scene: 'used_car',
    cate_id: 0,
    cate_name: t('publish.types.usedCar'),
    ...(hasCarFacts(form) && factFields(form)),
  })
