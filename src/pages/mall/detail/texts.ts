import type { MallGoodsDetail } from '~/data/shop/goods/detail'

/** 1.2万, and 10万 without a decimal: in every language. */
export function countText(count: number): string {
  if (count < 10_000) return String(count)
  return `${(count / 10_000).toFixed(count < 100_000 ? 1 : 0)}万`
}

/** Nobody here vouches for what a seller sells. */
const PROMISES = /官方|险|保障|正品|정품|보장|보험/

export const shownTags = ({ serviceTags }: Pick<MallGoodsDetail, 'serviceTags'>): string[] =>
  serviceTags.filter((tag) => !PROMISES.test(tag))
