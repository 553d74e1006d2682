/*
 * Lone Chinese texts for lists that are empty, offline or failed.
 */
import type { TextPairs } from '../pairs'

export const loadMore = {
  noData: '暂无数据',
  noNetwork: '网络未连接，请检查网络',
  toSet: '去设置',
  error: '加载失败，请重试',
} satisfies TextPairs
