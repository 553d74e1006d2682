import { formatExactAmount, formatWanAmount, groupDigits } from '~/common/amount'
import { kinds } from '~/config/kinds'
import { localizePlace } from '~/data/bilingual'
import { writtenText } from '~/data/html'
import { memberDisplayName } from '~/data/names'
import type { PageItem } from '~/data/usedGoods/pageItem'
import { usedKindOf } from '~/data/usedGoods/scene'
import { formatEstateMeta, formatVehicleMeta } from '~/components/listing/texts'
import { t } from '~/texts/translate'
import { estateDetailRows, type InfoRow } from './itemFacts'
import { word } from './words'

/** Cars and flats have no categories but their own names. */
export const detailChipList = (item: PageItem): string[] => [
  ...new Set(
    [t(kinds[usedKindOf(item.saleScene)].textKey), item.categoryName, item.tradeStatusLabel]
      .map((text) => text.trim())
      .filter(Boolean),
  ),
]

export const titlePriceText = ({ price }: PageItem): string =>
  formatExactAmount(price, { currency: t('index.currency') })

export function favoriteCountText({ likes, comments }: PageItem): string {
  const count = likes || comments
  return count > 0 ? groupDigits(count) + word('liked') : word('browsing')
}

/** For the badge over the pictures; nothing while the item can be had. */
export function reservedText({ tradeStatus, saleScene }: PageItem): string {
  if (tradeStatus.trim().toLowerCase() !== 'reserved') return ''
  return t(
    saleScene === 'real_estate'
      ? 'publish.form.estate.tradeStatuses.reserved'
      : 'usedCar.manage.actions.reserved',
  )
}

export const sellerName = ({ seller }: PageItem): string =>
  memberDisplayName(
    { nickname: seller.nickname, member_name: seller.memberName || seller.name },
    '-',
  )

const MOST_ROWS = 4

/** Where it is, and of a flat what somebody wants to know first. A car's facts stand above its text. */
export const compactInfoRows = (item: PageItem): InfoRow[] =>
  [
    { label: t('usedDetail.locationLabel'), value: localizePlace(item.region) },
    ...estateDetailRows(item),
  ]
    .filter(({ value }) => value)
    .slice(0, MOST_ROWS)

export const cardPriceText = ({ price }: PageItem): string =>
  price > 0
    ? formatWanAmount(price, { currency: t('index.currency') })
    : t('publish.form.priceSheet.free')

/** On a small card, beside the price: how old a car is, how large a flat, and else where a thing is. */
export function cardFactsText({ vehicle, estate, region }: PageItem): string {
  const facts = vehicle ? formatVehicleMeta(vehicle) : estate ? formatEstateMeta(estate) : ''
  return facts || localizePlace(region)
}

/** The lines of a text that may have been written with markup. */
export const detailBodyText = ({ detailBody, desc }: PageItem): string =>
  writtenText(detailBody || desc)
