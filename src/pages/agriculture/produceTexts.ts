/*
 * Puts into words how produce is handed over and how many items a listing has. Pickup stands
 * before delivery, and the order form falls back to the first way in that list.
 */
import type { AgricultureListing } from '~/data/produce/listing'
import { t } from '~/texts/translate'

type Ways = Pick<AgricultureListing, 'pickupEnabled' | 'deliveryEnabled'>

export type DeliveryMode = 'pickup' | 'delivery'

/** How one gets what is sold here. */
export const waysOf = ({ pickupEnabled, deliveryEnabled }: Ways): DeliveryMode[] => [
  ...(pickupEnabled ? (['pickup'] as const) : []),
  ...(deliveryEnabled ? (['delivery'] as const) : []),
]

export const wayText = (way: DeliveryMode): string => t(`agriculture.common.${way}`)

export const produceCountText = (count: number): string =>
  t('agriculture.list.produceCount', { count })

/**
 * With neither way enabled, the count is the only chip.
 */
export const produceChips = (listing: Ways & { produceCount: number }): string[] => [
  ...waysOf(listing).map(wayText),
  produceCountText(listing.produceCount),
]
