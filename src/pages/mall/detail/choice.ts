import { normalizeSign, resolveSkuItemsId, type GoodsSku } from '~/data/shop/goods/options'
import type { MallGoodsDetail } from '~/data/shop/goods/detail'

/** By option group the chosen value. */
export type Chosen = Readonly<Record<string, string>>

type Goods = Pick<
  MallGoodsDetail,
  'id' | 'stock' | 'optionGroups' | 'specMap' | 'skuList' | 'optionImageMap' | 'selectedOptionMap'
>

/** Groups without values ask nothing. */
export const openGroup = ({ optionGroups }: Goods, chosen: Chosen) =>
  optionGroups.find(({ id, values }) => values.length > 0 && !chosen[id])

export function chosenSku({ skuList }: Goods, chosen: Chosen): GoodsSku | undefined {
  const sign = normalizeSign(Object.values(chosen).join('|'))
  return sign ? skuList.find((sku) => (sku.normalizedSign || sku.sign) === sign) : undefined
}

/** What is sold with these options; 0 for a combination that isn't. */
export function chosenItemsId(goods: Goods, chosen: Chosen): number {
  const { id, optionGroups, specMap, skuList, selectedOptionMap } = goods
  const isOwn = optionGroups.every((group) => chosen[group.id] === selectedOptionMap[group.id])
  const isListed = skuList.length > 0 || Object.keys(specMap).length > 0
  const isUnsold = !isOwn && isListed && !openGroup(goods, chosen)
  return chosenSku(goods, chosen)?.itemsId || resolveSkuItemsId(specMap, chosen, isUnsold ? 0 : id)
}

/** 0 sets no limit. */
export const chosenStock = (goods: Goods, chosen: Chosen): number =>
  chosenSku(goods, chosen)?.stock ?? goods.stock

/** The picture of a chosen value, such as a colour; empty where none has its own. */
export function chosenImage(goods: Goods, chosen: Chosen): string {
  const own = Object.values(chosen).map((id) => goods.optionImageMap[id.trim()])
  const ofValues = goods.optionGroups.map(
    (group) => group.values.find(({ id }) => id === chosen[group.id])?.image,
  )
  return [...own, ...ofValues, chosenSku(goods, chosen)?.image].find(Boolean) ?? ''
}
