import {
  formatPrice,
  formatRelativeTime,
  formatVehicleMeta,
  joinTexts,
  resolveTradeStatusLabel,
  shortPlace,
} from '~/components/listing/texts'
import { compactRegionLabel } from '~/components/region/regionNames'
import { fallbackRegionTree } from '~/data/knownRegions'
import { localizeRegionTree } from '~/data/regions'
import type { UsedItem } from '~/data/usedGoods/item'
import { getCurrentLocale } from '~/texts/locale'
import { t } from '~/texts/translate'

/** The district alone: many sellers name street and house as well. */
function placeOf({ regionText, storeName }: UsedItem): string {
  const regions = localizeRegionTree(fallbackRegionTree, getCurrentLocale())
  return shortPlace(regionText && compactRegionLabel(regionText, regions), storeName)
}

/** A car on offer, for a `ListingCard`. */
export const carLines = (car: UsedItem) => ({
  title: car.title,
  images: [car.highImages, car.images, [car.cover]].find(([first]) => first) ?? [],
  hasVideo: car.videoSources.length > 0,
  ribbon: resolveTradeStatusLabel(car.tradeStatus.toLowerCase(), 'car'),
  price: car.isFree ? t('publish.form.priceSheet.free') : formatPrice(car.price),
  priceNote: car.vehicle ? formatVehicleMeta(car.vehicle) : '',
  meta: joinTexts(placeOf(car), formatRelativeTime(car.sortTime)),
  // Most are in the category of all cars.
  tags: [car.categoryName].filter((name) => name && name !== t('usedCar.list.pageTitle')),
})
