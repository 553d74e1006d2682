import { pickLocalizedText } from '~/data/bilingual'
import { resolveUploadUrl } from '~/data/media'
import {
  asRecord,
  fields,
  firstPresent,
  firstText,
  hasOwnKey,
  numberOrDefault,
  parseAmount,
  recordIn,
  textIn,
  textOf,
  toBool,
  toValueList,
  type LooseRecord,
} from '~/data/values'

/** A combination of options that is sold. */
export interface GoodsSku {
  itemsId: number
  /** The ids of its option values. */
  sign: string
  normalizedSign: string
  colorId: string
  price: number
  stock: number
  image: string
}

export interface GoodsOptionGroup {
  id: string
  name: string
  values: { id: string; name: string; image: string; selected: boolean }[]
}

/** Signs hold value ids, some with the group's before them, in any order: "9_9|10_10" is "10|9". */
export const normalizeSign = (sign: string): string =>
  sign
    .split('|')
    .map((part) => part.split('_').at(-1)?.trim() ?? '')
    .filter(Boolean)
    .sort()
    .join('|')

/** The item that is sold with these values (by option group), else the fallback. */
export function resolveSkuItemsId(
  specMap: LooseRecord,
  selectedOptionMap: Readonly<Record<string, unknown>>,
  fallback: unknown,
): number {
  const known = numberOrDefault(fallback)
  const chosen = Object.values(selectedOptionMap).map((id) => textOf(id).trim())
  // Ids are sorted as texts, so 10 comes before 9.
  const sign = chosen.filter(Boolean).sort().join('|')
  if (!sign) return known
  if (hasOwnKey(specMap, sign)) return numberOrDefault(specMap[sign], known)
  const wanted = normalizeSign(sign)
  const match = Object.keys(specMap).find((each) => normalizeSign(each) === wanted)
  return match === undefined ? known : numberOrDefault(specMap[match], known)
}

function mapSku(row: unknown): GoodsSku {
  const present = (...names: string[]) => firstPresent(...fields(row, ...names))
  const sign = firstText(...fields(row, 'sign', 'spec_sign', 'specSign'))
  return {
    itemsId: numberOrDefault(present('items_id', 'itemsId', 'id')),
    sign,
    normalizedSign: normalizeSign(sign),
    colorId: firstText(...fields(row, 'color_id', 'colorId')),
    price: parseAmount(present('items_price_raw', 'items_price', 'price')),
    stock: numberOrDefault(present('items_storage', 'storage', 'stock')),
    image: resolveUploadUrl(present('items_image_url', 'image_url', 'image', 'thumb')),
  }
}

/** The first picture of each colour, then those that values have on their own. */
function mapOptionImages(skus: readonly GoodsSku[], images: LooseRecord): Record<string, string> {
  const known: Record<string, string> = {}
  for (const { colorId, image } of skus) if (colorId && image) known[colorId] ??= image
  for (const [id, path] of Object.entries(images)) known[id] ??= resolveUploadUrl(path)
  return known
}

export interface GoodsOptions {
  optionGroups: GoodsOptionGroup[]
  /** By option group the value that the item itself has. */
  selectedOptionMap: Record<string, string>
  /** From the sign of a combination to its item. */
  specMap: LooseRecord
  skuList: GoodsSku[]
  /** By option value. */
  optionImageMap: Record<string, string>
}

export function mapGoodsOptions(data: unknown): GoodsOptions {
  const info = recordIn(data, 'items_info')
  const skuList = toValueList(asRecord(data).sku_list)
    .map(mapSku)
    .filter((sku) => sku.itemsId || sku.sign || sku.colorId || sku.image)
  const images = { ...recordIn(info, 'spec_image'), ...recordIn(data, 'spec_image') }
  const optionImageMap = mapOptionImages(skuList, images)

  const allValues = toValueList(info.spec_value)
  const optionGroups = toValueList(info.spec_name).map((group) => {
    const id = textIn(group, 'id')
    return {
      id,
      name: pickLocalizedText(asRecord(group).name),
      values: allValues
        .filter((value) => textIn(value, 'pid') === id)
        .map((value) => {
          const valueId = textIn(value, 'id')
          return {
            id: valueId,
            name: pickLocalizedText(asRecord(value).name),
            image: optionImageMap[valueId] ?? '',
            selected: toBool(asRecord(value).select),
          }
        }),
    }
  })
  const selected = optionGroups.flatMap(({ id, values }): [string, string][] => {
    const value = values.find((each) => each.selected)
    return value ? [[id, value.id]] : []
  })
  return {
    optionGroups,
    selectedOptionMap: Object.fromEntries(selected),
    specMap: recordIn(data, 'spec_list'),
    skuList,
    optionImageMap,
  }
}
