/*
 * Turns the vehicle data of an item into labelled rows and option names. Both exports pass through
 * carOf first, so an item of another kind gives empty lists. Stored labels win over codes, and
 * whatever ends up empty is left out.
 */
import { groupDigits } from '~/common/amount'
import type { UsedVehicleInfo } from '~/data/usedGoods/scene'
import { t } from '~/texts/translate'
import { codeLabel } from './codeLabel'
import type { FeedItem } from './feedItem'
import type { InfoRow } from './itemTexts'

const carOf = ({ saleScene, vehicle }: FeedItem): UsedVehicleInfo | null =>
  saleScene === 'used_car' ? vehicle : null

const amountText = (amount: number, unit: string): string =>
  amount > 0 ? groupDigits(amount) + unit : ''

/**
 * "2020-07" splits into year 2020 and month 07. A date without a month gives no registration part,
 * and the slash appears only when both parts are there.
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

export function vehicleSpecRows(item: FeedItem): InfoRow[] {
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
  // Rows keep the order of the keys above, and each key also picks its label text.
  return Object.entries(values)
    .map(([name, value]) => ({ label: t(`usedDetail.vehicle.${name}`), value }))
    .filter(({ value }) => value)
}

export function vehicleOptionLabels(item: FeedItem): string[] {
  const car = carOf(item)
  if (!car) return []
  // Codes are translated only when there are no labels at all; the two lists are never mixed.
  const labels = car.optionLabels.length
    ? car.optionLabels
    : car.optionList.map((code) => codeLabel('car.options', code))
  return labels.filter(Boolean)
}
