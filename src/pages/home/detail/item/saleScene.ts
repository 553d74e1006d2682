import { normalizeUsedSaleScene, type SaleScene } from '~/data/usedGoods/scene'
import { isRecord, numberIn, textIn, type LooseRecord } from '~/data/values'

/** The scene that a record names; without one, the facts that only cars or only flats have tell it. */
export function resolveFeedSaleScene(item: {
  saleScene: string
  raw: LooseRecord
}): SaleScene | '' {
  const named = normalizeUsedSaleScene(item.saleScene)
  if (named) return named
  const row = isRecord(item.raw.items_info) ? item.raw.items_info : item.raw
  if (textIn(row, 'car_model_year', 'car_mileage_km')) return 'used_car'
  if (textIn(row, 'estate_trade_kind') || numberIn(row, 'estate_supply_area_sqm')) {
    return 'real_estate'
  }
  return ''
}

export const filterFeedItemsBySaleScene = <Item extends { saleScene: string; raw: LooseRecord }>(
  items: readonly Item[],
  scene: SaleScene | '',
): Item[] => items.filter((item) => !scene || resolveFeedSaleScene(item) === scene)
