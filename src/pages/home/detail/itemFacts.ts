/*
 * Turns what is stored about a car or a flat into rows of label and text. Each export checks the
 * kind of the item first and answers an empty list for another kind. Small helpers turn unknown
 * numbers and codes into empty strings, and the exports drop the rows that are empty, so a missing
 * fact needs no check of its own.
 */
import { groupDigits, toPyeong } from '~/common/amount'
import type { PageItem } from '~/data/usedGoods/pageItem'
import type { UsedEstateInfo, UsedVehicleInfo } from '~/data/usedGoods/scene'
import { t } from '~/texts/translate'

/** A fact as a row or a field shows it. */
export interface InfoRow {
  label: string
  value: string
}

/** The text of a code that a form has stored; nothing for a code that nobody knows. */
function codeLabel(group: string, code: string): string {
  // An untranslated key is told by t giving the key back. An empty code takes the key as its text
  // without asking t, and so ends in the same empty answer.
  const key = `publish.form.${group}.${code}`
  const text = code ? t(key) : key
  return text === key ? '' : text
}

/**
 * The vehicle counts only when the scene says car; the result may still be null.
 */
const carOf = ({ saleScene, vehicle }: PageItem): UsedVehicleInfo | null =>
  saleScene === 'used_car' ? vehicle : null

/**
 * Zero and less mean unknown here: 48000 with "km" gives "48,000km", while 0 gives no text and so
 * no row.
 */
const amountText = (amount: number, unit: string): string =>
  amount > 0 ? groupDigits(amount) + unit : ''

/**
 * Year and month come from a date such as "2020-07"; parts after the month are ignored. Without a
 * month the registration is left out, even if the year is known.
 */
function ageText({ modelYear, registrationDate }: UsedVehicleInfo): string {
  const [year = '', month = ''] = registrationDate.split('-')
  return [
    modelYear && t('publish.form.car.modelYearLabel', { year: modelYear }),
    month && t('publish.form.car.registrationLabel', { year, month }),
  ]
    .filter(Boolean)
    .join(' / ')
}

export function vehicleSpecRows(item: PageItem): InfoRow[] {
  const car = carOf(item)
  if (!car) return []
  const values = {
    bodyType: car.bodyTypeLabel || codeLabel('car.bodyTypes', car.bodyType),
    modelYear: ageText(car),
    mileage: amountText(car.mileageKm, 'km'),
    displacement: amountText(car.displacementCc, 'cc'),
    fuel: car.fuelTypeLabel || codeLabel('car.fuelTypes', car.fuelType),
    transmission: car.transmissionLabel || codeLabel('car.transmissions', car.transmission),
  }
  // The keys serve twice: their order is the order of the rows, and their names complete the
  // translation keys. Renaming one breaks its label.
  return Object.entries(values)
    .map(([name, value]) => ({ label: t(`usedDetail.vehicle.${name}`), value }))
    .filter(({ value }) => value)
}

export function vehicleOptionLabels(item: PageItem): string[] {
  const car = carOf(item)
  if (!car) return []
  // One label is enough for the codes to be ignored.
  const labels = car.optionLabels.length
    ? car.optionLabels
    : car.optionList.map((code) => codeLabel('car.options', code))
  return labels.filter(Boolean)
}

/**
 * A stored pyeong figure wins over the converted one: 98.6 and 29.8 give "98.6㎡ · 29.8평". Without
 * square metres there is no text, even if pyeong is known.
 */
const areaText = (sqm: number, pyeong: number): string =>
  sqm > 0 ? `${sqm}㎡ · ${pyeong > 0 ? pyeong : toPyeong(sqm)}평` : ''

/**
 * One known count is enough to show both, so no rooms and 2 baths reads as 0 rooms and 2 baths.
 */
const roomsText = ({ roomCount, bathroomCount }: UsedEstateInfo): string =>
  roomCount > 0 || bathroomCount > 0
    ? [
        t('usedDetail.estate.roomCount', { count: roomCount }),
        t('usedDetail.estate.bathCount', { count: bathroomCount }),
      ].join(' / ')
    : ''

/**
 * As with the rooms, one known number shows both, the other as it is stored.
 */
const floorText = ({ floorCurrent, floorTotal }: UsedEstateInfo): string =>
  floorCurrent > 0 || floorTotal > 0 ? `${floorCurrent}층 / ${floorTotal}층` : ''

const facilitiesText = ({ facilityLabels, facilityList }: UsedEstateInfo): string => {
  const labels = facilityLabels.length
    ? facilityLabels
    : facilityList.map((code) => codeLabel('estate.facilities', code))
  return labels.filter(Boolean).join(' · ')
}

/** What is known of a flat, the most telling first. The units are written alike in both languages. */
export function estateDetailRows({
  saleScene,
  estate,
  tradeStatus,
  tradeStatusLabel,
}: PageItem): InfoRow[] {
  if (saleScene !== 'real_estate' || !estate) return []
  const label = (group: string, code: string) => codeLabel(`estate.${group}`, code)
  const { direction, maintenanceFee } = estate
  // The order here is what readers see, and compactInfoRows cuts the list short, so moving an
  // entry changes the summary as well. A direction whose code has no translation shows as it was
  // stored.
  const values = {
    tradeKind: estate.tradeKindLabel || label('tradeKinds', estate.tradeKind),
    buildingUsage: estate.buildingUsage,
    supplyArea: areaText(estate.supplyAreaSqm, estate.supplyAreaPyeong),
    privateArea: areaText(estate.privateAreaSqm, estate.privateAreaPyeong),
    roomsAndBaths: roomsText(estate),
    floor: floorText(estate),
    direction: label('directions', direction) || direction,
    maintenanceFee: maintenanceFee > 0 ? `${groupDigits(maintenanceFee)}원` : '',
    approvalDate: estate.approvalDate,
    loanAvailable: estate.loanAvailableLabel || label('loanOptions', estate.loanAvailable),
    moveIn: estate.moveInText,
    petAllowed: estate.petAllowedLabel || label('availability', estate.petAllowed),
    parking: estate.parkingAvailableLabel || label('availability', estate.parkingAvailable),
    facilities: facilitiesText(estate),
    status: tradeStatusLabel || label('tradeStatuses', tradeStatus),
  }
  // Trimming comes before the filter, so a value of blanks alone makes no row.
  return Object.entries(values)
    .map(([name, value]) => ({ label: t(`usedDetail.estate.${name}`), value: value.trim() }))
    .filter(({ value }) => value)
}
