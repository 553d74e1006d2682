import { findKind, kinds } from '~/config/kinds'
import { asRecord, fields, firstText } from '~/data/values'

/** Trade types of what members offer each other; the rest of the favourites are goods of the shop. */
const USED_FAVORITE_KINDS: readonly string[] = [
  'pension',
  'restaurant',
  'food',
  'dining',
  'agriculture',
  'job',
  'lesson',
  'used_car',
  'real_estate',
  'personal_used',
]

/** The kinds by which members sort their used-side favourites, in the order of the tabs. */
export const USED_FAVORITE_SUBTYPES = [
  'personal_used',
  'pension',
  'used_car',
  'real_estate',
  'agriculture',
  'lesson',
] as const

export type UsedSubtype = (typeof USED_FAVORITE_SUBTYPES)[number]

const SCOPES: Readonly<Record<string, string>> = {
  product: 'mall',
  goods: 'mall',
  items: 'mall',
  mall: 'mall',
  flea: 'used',
  personal: 'used',
  personal_used: 'used',
  used: 'used',
  community: 'community',
}

/** The first text of these fields: the record's own come before those of the row it was made of. */
const textAnywhere = (record: unknown, ...names: string[]): string =>
  firstText(...fields(record, ...names), ...fields(asRecord(record).raw, ...names))

const saleSceneOf = (record: unknown) =>
  textAnywhere(record, 'saleScene', 'personalSaleScene', 'personal_sale_scene')

const tradeTypeOf = (record: unknown) =>
  textAnywhere(record, 'personalTradeType', 'tradeType', 'personal_trade_type')

/** "mall", "used" or "community"; empty when the record doesn't say. */
function favoriteScopeOf(record: unknown): string {
  const names = ['favoriteScope', 'favorite_scope', 'scope', 'channel', 'contentType']
  return SCOPES[textAnywhere(record, ...names, 'content_type').toLowerCase()] ?? ''
}

/** Whether a member offers it, rather than the shop. */
export function isUsedFavorite(record: unknown): boolean {
  const scope = favoriteScopeOf(record)
  if (scope === 'used' || scope === 'mall') return scope === 'used'
  return saleSceneOf(record) !== '' || USED_FAVORITE_KINDS.includes(tradeTypeOf(record))
}

export type GoodsChannel = 'mall' | 'used'

export function favoriteChannelOf(record: unknown): GoodsChannel {
  const scope = favoriteScopeOf(record)
  return (scope ? scope === 'used' : isUsedFavorite(record)) ? 'used' : 'mall'
}

export function normalizeUsedSubtype(value: unknown): UsedSubtype | '' {
  const name = firstText(value).toLowerCase()
  const kind = USED_FAVORITE_KINDS.includes(name) && findKind(name)
  return (kind && USED_FAVORITE_SUBTYPES.find((each) => each === kinds[kind].wire[0])) || ''
}

export const usedSubtypeOf = (record: unknown): UsedSubtype =>
  normalizeUsedSubtype(textAnywhere(record, 'favoriteSubtype', 'favorite_subtype')) ||
  normalizeUsedSubtype(tradeTypeOf(record)) ||
  normalizeUsedSubtype(saleSceneOf(record)) ||
  'personal_used'
