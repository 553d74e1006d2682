import { isRecord, numberIn, textIn, textOf, type LooseRecord } from '../../../../data/values'

export type SaleScene = 'personal_used' | 'used_car' | 'real_estate'

/** Routes and cards write some scenes without their first word or without the line between. */
const SCENES: Readonly<Record<string, SaleScene>> = {
  personal_used: 'personal_used',
  used: 'personal_used',
  used_car: 'used_car',
  usedcar: 'used_car',
  real_estate: 'real_estate',
  realestate: 'real_estate',
}

/** Empty for anything that is no scene. */
export function normalizeUsedSaleScene(value: unknown): SaleScene | '' {
  const word = textOf(value).trim().replaceAll('-', '_').toLowerCase()
  return Object.hasOwn(SCENES, word) ? (SCENES[word] ?? '') : ''
}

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
