/*
 * Turns the fields of a member's own car into texts: its status, the changes it may go through,
 * its vehicle data and its price. The functions keep no state; `statusActions` decides which
 * changes are offered, and builds on `statusText` for most of their labels.
 */
import { formatMoney, parseAmountText } from '~/common/amount'
import { joinTexts } from '~/components/listing/texts'
import type { MyUsedCarItem } from '~/data/myListings'
import { t } from '~/texts/translate'
import { word } from './words'

export type TradeStatus = 'available' | 'reserved' | 'paused' | 'completed'

export const statusText = (status: string): string => {
  const key = `usedCar.manage.actions.${status}`
  const text = t(key)
  // `t` answers with the key itself when it has no text, so an unknown status is shown as it came.
  return text === key ? status : text
}

interface StatusAction {
  status: TradeStatus
  text: string
  /** The most likely next one. */
  isFirst?: boolean
}

/** What a car can change to. A sold one stays sold. */
export function statusActions(status: string): StatusAction[] {
  const completed = { status: 'completed', text: statusText('completed') } as const
  const reserved = { status: 'reserved', text: statusText('reserved') } as const
  const paused = { status: 'paused', text: word('stop') } as const
  if (status === 'completed') return []
  if (status === 'reserved') {
    // Going back to available is worded as cancelling the reservation, not as the name of the new
    // status.
    return [{ status: 'available', text: word('cancelReserved'), isFirst: true }, paused, completed]
  }
  if (status === 'paused') {
    return [
      { status: 'available', text: statusText('available'), isFirst: true },
      reserved,
      completed,
    ]
  }
  // Reached by available cars and also by an empty or unknown status; no change is marked as the
  // likely one.
  return [reserved, paused, completed]
}

export const vehicleText = ({ bodyTypeLabel, modelYear, mileageKm }: MyUsedCarItem): string =>
  joinTexts(
    bodyTypeLabel,
    modelYear && t('usedCar.manage.modelYear', { year: modelYear }),
    mileageKm ? t('usedCar.manage.mileage', { value: mileageKm }) : '',
  )

/** "¥ 6.8万", "¥ 9800.00" */
export function priceText(price: number): string {
  const amount = parseAmountText(price)
  // 68000 is divided to 6.8 and reads "¥ 6.8万"; 9999 stays below the limit and reads "¥ 9999.00".
  return `¥ ${amount >= 10_000 ? `${(amount / 10_000).toFixed(1)}万` : formatMoney(amount)}`
}
