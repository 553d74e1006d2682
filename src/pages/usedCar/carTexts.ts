import {
  formatPrice,
  formatRelativeTime,
  formatVehicleMeta,
  joinTexts,
  resolveTradeStatusLabel,
  shortPlace,
} from '~/components/listing/texts'
import type { UsedItem } from '~/data/usedGoods/item'
import { t } from '~/texts/translate'

/** A car on offer, for a `ListingCard`. */
export const carLines = (car: UsedItem) => ({
  title: car.title,
  images: [car.highImages, car.images, [car.cover]].find(([first]) => first) ?? [],
  hasVideo: car.videoSources.length > 0,
  ribbon: resolveTradeStatusLabel(car.tradeStatus.toLowerCase(), 'car'),
  price: car.isFree ? t('publish.form.priceSheet.free') : formatPrice(car.price),
  priceNote: car.vehicle ? formatVehicleMeta(car.vehicle) : '',
  meta: joinTexts(shortPlace(car.regionText, car.storeName), formatRelativeTime(car.sortTime)),
  // Most are in the category of all cars.
  tags: [car.categoryName].filter((name) => name && name !== t('usedCar.list.pageTitle')),
})
