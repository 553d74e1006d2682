import { toTimestampMs } from '~/common/dates'
import { formatWanAmount, groupDigits, toCents, toPyeong } from '~/common/amount'
import { drawingTime } from '~/common/drawingTime'
import type { KindName } from '~/config/kinds'
import { localizePlace } from '~/data/bilingual'
import type { UsedEstateInfo, UsedVehicleInfo } from '~/data/usedGoods/scene'
import type { UsedItem } from '~/data/usedGoods/item'
import { isKorean } from '~/texts/locale'
import { t as text } from '~/texts/translate'

const MINUTE = 60_000
const HOUR = 60 * MINUTE
const DAY = 24 * HOUR

/** Empty without a time, and for one that is still to come. */
export function formatRelativeTime(time: number): string {
  const then = toTimestampMs(time)
  const age = drawingTime() - then
  if (!then || age < 0) return ''
  const ago = (unit: string, length: number) =>
    text(`homeUI.time.${unit}`, { count: Math.floor(age / length) })
  if (age < MINUTE) return text('homeUI.time.justNow')
  if (age < HOUR) return ago('minutesAgo', MINUTE)
  return age < DAY ? ago('hoursAgo', HOUR) : ago('daysAgo', DAY)
}

/** What costs nothing is a matter for talks. */
export const formatPrice = (price: number): string =>
  price > 0
    ? formatWanAmount(price, { currency: text('index.currency') })
    : text('publish.form.priceSheet.negotiable')

/** Restaurants name the price of their cheapest table. */
export function formatPensionPrice(
  price: number,
  withoutPrice = text('publish.form.priceSheet.negotiable'),
): string {
  const rounded = toCents(price)
  return price > 0 ? localizedText(`${rounded}元起`, `${rounded}원부터`) : withoutPrice
}

export const localizedText = (zh: string, ko: string): string => (isKorean() ? ko : zh)

export const joinTexts = (...texts: string[]): string => texts.filter(Boolean).join(' · ')

/** Where a card's thing is: the smallest part of its region, or what else is known, whole. */
export function shortPlace(region: string, otherwise = ''): string {
  const [place = otherwise.trim() || '-'] = region
    .split(/[\s,，/]+/)
    .filter(Boolean)
    .slice(-1)
  return localizePlace(place)
}

/** Codes that have no text stay out of sight. */
function knownText(key: string): string {
  const found = text(key)
  return found === key ? '' : found
}

export const formatVehicleMeta = ({ modelYear, mileageKm }: UsedVehicleInfo): string =>
  joinTexts(
    Number(modelYear) > 0 ? text('publish.form.car.modelYearLabel', { year: modelYear }) : '',
    mileageKm > 0 ? text('usedCar.manage.mileage', { value: groupDigits(mileageKm) }) : '',
  )

export function formatEstateMeta(estate: UsedEstateInfo): string {
  const { tradeKind, tradeKindLabel, supplyAreaSqm, supplyAreaPyeong } = estate
  const pyeong = supplyAreaPyeong > 0 ? supplyAreaPyeong : toPyeong(supplyAreaSqm)
  const rounded = (area: number) => (area > 0 ? Math.round(area * 10) / 10 : 0)
  return joinTexts(
    tradeKindLabel || knownText(`publish.form.estate.tradeKinds.${tradeKind}`),
    pyeong > 0
      ? text('publish.form.estate.areaSummary', {
          sqm: rounded(supplyAreaSqm),
          pyeong: rounded(pyeong),
        })
      : '',
  )
}

/** Nothing for what can be had. Flats have words of their own. */
export function resolveTradeStatusLabel(status: string, kind: KindName): string {
  if (!status || status === 'available') return ''
  const texts = kind === 'flat' ? 'publish.form.estate.tradeStatuses' : 'usedCar.manage.actions'
  return knownText(`${texts}.${status}`)
}

/** Shown while a runner of the service sells the thing for its owner. */
export function pickupServiceBadgeText(item: UsedItem): string {
  const { enabled, status, badgeTextZh, badgeTextKo } = item.pickupService
  if (!enabled) return ''
  if (status === 'picking') return text('usedDetail.pickup.statusPicking')
  return (
    localizedText(badgeTextZh, badgeTextKo) ||
    item.pickupServiceBadge ||
    text('usedDetail.pickup.badge')
  )
}
